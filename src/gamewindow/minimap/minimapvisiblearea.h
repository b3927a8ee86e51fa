#pragma once

#include "shared/qtconnectionmanager.h"
#include "worldmap/worldmapcoordinate.h"

#include <QMatrix4x4>
#include <QSize>

namespace velmo::config {
class TSidebarOptions;
}
namespace velmo::game {
class IGameSession;
}

namespace velmo::minimap {

/// Which fields of which floor the minimap shows, how large, and at which of its pixels. The zoom is remembered for
/// the character.
class TMinimapVisibleArea : public QObject {
    Q_OBJECT

public:
    void setGameSession(const std::shared_ptr<game::IGameSession>& session);

    /// The north-west field; its floor is the one that is shown.
    const worldmap::TWorldMapCoordinate& getPosition() const { return position; }
    const worldmap::TWorldMapExtent& getExtent() const { return extent; }
    /// Just outside of the area.
    worldmap::TWorldMapCoordinate getBottomRightCorner() const
    {
        return position.translatedBy({extent.x, extent.y, 0});
    }
    worldmap::TWorldMapCoordinate getCenter() const { return position.translatedBy({extent.x / 2, extent.y / 2, 0}); }
    void setCenter(const worldmap::TWorldMapCoordinate& center);
    /// Like zooming, it keeps the centre.
    void setSizeInPixels(int width, int height);

    // These stop at the ends of the world.
    void scrollHorizontally(int deltaFields);
    void scrollVertically(int deltaFields);
    int getLayer() const { return position.z; }
    void setLayer(int layer);
    void changeLayer(int deltaLayers) { setLayer(position.z + deltaLayers); }

    void zoomIn() { setZoomLevel(zoomLevel + 1); }
    void zoomOut() { setZoomLevel(zoomLevel - 1); }
    /// Pixels of a field: from 0.5 to 4.
    float getScaleFactor() const;

    bool isTileVisible(const worldmap::TWorldMapCoordinate& tileId) const;
    /// Also when it lies a few fields outside, for the symbols of markers there.
    bool isCoordinateVisible(const worldmap::TWorldMapCoordinate& field) const;

    /// From fields to pixels.
    QMatrix4x4 getTransformation() const;
    worldmap::TWorldMapCoordinate mapPixelToCoordinate(int x, int y) const;
    /// Of the field's middle.
    QPoint mapCoordinateToPixel(int x, int y) const;

public slots:
    void restoreZoomLevelFromOptions();

private:
    void setZoomLevel(float level);
    void updateExtent();
    /// Of the world at the area's upper left. It is a whole one, so that the picture doesn't shimmer when it scrolls.
    QPointF firstPixel() const;

    shared::TQtConnectionManager connections;
    std::shared_ptr<config::TSidebarOptions> sidebarOptions;
    worldmap::TWorldMapCoordinate position;
    worldmap::TWorldMapExtent extent{1, 1, 1};
    /// The scale is 2 to this power.
    float zoomLevel = 0;
    QSize pixelSize{1, 1};
};

}
