#pragma once

#include "minimap/waypointcostmap.h"

#include <memory>
#include <QImage>

namespace velmo::minimap {

/// The north-west field of a tile.
using TMinimapTileID = worldmap::TWorldMapCoordinate;

TMinimapTileID minimapTileIdForField(const worldmap::TWorldMapCoordinate& field);

/// The palettes of a tile's two images, and of their files.
const QVector<QRgb>& minimapColorTable();
const QVector<QRgb>& waypointCostColorTable();

/// 256 x 256 fields of the explored map: for each its colour and what a step onto it costs, as two images with a byte
/// a field. Copies are cheap and share their pixels until one is written. A field outside of the tile reads as
/// unexplored and can't be written; floors are not compared.
class TMinimapTile {
public:
    static constexpr int Size = TWaypointCostMap::TileSize;
    static constexpr quint8 Unexplored = 0;

    /// Without images: for containers and Qt's queued signals.
    TMinimapTile() = default;
    /// With nothing explored.
    explicit TMinimapTile(const TMinimapTileID& id);
    /// Loaded and not changed. Only the images' indices count, not their palettes. An image that isn't sound is taken
    /// for an unexplored one.
    TMinimapTile(const TMinimapTileID& id, QImage colors, QImage waypointCosts);
    /// Indexed and of a tile's size.
    static bool isSound(const QImage& image);

    const TMinimapTileID& getTileID() const { return id; }

    QColor getColor(const worldmap::TWorldMapCoordinate& field) const;
    /// Each channel is rounded down to a multiple of 51.
    void setColor(const worldmap::TWorldMapCoordinate& field, const QColor& color);
    void setColorIndex(const worldmap::TWorldMapCoordinate& field, int index);
    const QImage& getColorImage() const { return colorImage; }
    /// Black where nothing is explored, else clear. It is made once and doesn't follow later changes.
    const QImage& getUnexploredMaskImage();

    int getWaypointCost(const worldmap::TWorldMapCoordinate& field) const;
    void setWaypointCost(const worldmap::TWorldMapCoordinate& field, quint8 cost, bool impassable);
    const QImage& getWaypointCostImage() const { return waypointCostImage; }

    void setColorAndWaypointCost(const worldmap::TWorldMapCoordinate& field, const QColor& color, quint8 cost,
                                 bool impassable);

    /// What the disk has of it is in it, so that saving it loses nothing.
    bool isLoaded() const { return loaded; }
    void setLoaded() { loaded = true; }
    /// Stays true after it was saved.
    bool isChanged() const { return changed; }
    /// Whether fields have changed since then.
    bool isUnsaved() const { return unsaved; }
    void setSaved();
    /// After that earlier state of the tile couldn't be written: what was new in it still has to be.
    void setSavedAs(const TMinimapTile& unwritten);

    /// Takes what it doesn't know itself from a tile that is in its file, and is loaded and changed afterwards.
    void mergeFrom(const TMinimapTile& other);
    /// Takes the fields that haven't changed here since it was saved: another client may know better by now.
    void mergeNewsFrom(const TMinimapTile& other);

private:
    quint8 read(const QImage& image, const worldmap::TWorldMapCoordinate& field, quint8 outside) const;
    void write(QImage& image, const worldmap::TWorldMapCoordinate& field, quint8 value);

    TMinimapTileID id;
    QImage colorImage;
    QImage waypointCostImage;
    QImage unexploredMaskImage;
    /// mergeNewsFrom keeps the fields that differ from these.
    QImage savedColorImage;
    QImage savedWaypointCostImage;
    bool loaded = false;
    bool changed = false;
    bool unsaved = false;
};

std::shared_ptr<TMinimapTile> makeMinimapTile(const TMinimapTileID& id);

}

Q_DECLARE_METATYPE(velmo::minimap::TMinimapTile)
