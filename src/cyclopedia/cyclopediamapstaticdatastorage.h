#pragma once

#include "cyclopedia/mapitemindex.h"

#include <map>
#include <QImage>
#include <QObject>
#include <set>

namespace velmo::input {
class IGameAction;
}
namespace velmo::minimap {
class TMinimapMarkerStorage;
struct TMinimapMarker;
}

namespace velmo::protobuf::map {
class MapFile;
}

namespace velmo::cyclopedia {

class THousesStorage;
struct TStaticHouseInformation;

enum class EMapTileKind { Satellite = 0, Minimap = 1, LocalMinimap = 2 };

/// A part of the world with a name, made of sub-areas.
struct TMapAreaInformation {
    QString name;
    /// Another name, which the team finder shows and searches.
    QString alias;
    std::set<quint16> subAreaIds;
    worldmap::TWorldMapCuboid area;
    /// (0, 0, 0) until the file or the middle of the area has given one.
    worldmap::TWorldMapCoordinate label;
    bool rejectsDonations = false;
};

struct TMapSubAreaInformation {
    QString name;
    QString alias;
    /// 0 for a sub-area that no area lists.
    quint16 areaId = 0;
    worldmap::TWorldMapCuboid area = {};
    worldmap::TWorldMapCoordinate label = {};
    QString maskFile = {};
    /// In fields.
    QSize maskSize = {};
    /// A pixel for each field; opaque ones belong to the sub-area. Null until the file is decoded.
    QImage mask = {};
};

/// The part of the encyclopedia's world map that is the same for everybody and comes with the assets: areas, people and
/// the pictures of the land. The minimap's markers and the houses are looked up here as well. There is one for the
/// client's whole life; what a session knows stands in TCyclopediaMapStorage.
class TCyclopediaMapStaticDataStorage : public QObject,
                                        public std::enable_shared_from_this<TCyclopediaMapStaticDataStorage> {
    Q_OBJECT

public:
    static constexpr char ContextProperty[] = "MinimapManager";

    explicit TCyclopediaMapStaticDataStorage(std::shared_ptr<minimap::TMinimapMarkerStorage> minimapMarkers);

    /// A damaged file gives what could be read of it.
    void loadMapData(const QByteArray& file);
    /// Empty when a game has ended.
    void updateHouseMarkers(std::shared_ptr<THousesStorage> newHouses);

    // What overlaps or touches the area, on its floor. Tiles also come from the floors below it, floorCount in all.
    /// People, the minimap's markers and houses.
    worldmap::TMapItems getMarkersInExtent(const worldmap::TWorldMapCuboid& area) const;
    worldmap::TMapItems getSubAreasInExtent(const worldmap::TWorldMapCuboid& area) const;
    /// Areas, and the labels of areas and sub-areas.
    worldmap::TMapItems getAreaLabelsInExtent(const worldmap::TWorldMapCuboid& area) const;
    worldmap::TMapItems getMapTilesInExtent(EMapTileKind kind, const worldmap::TWorldMapCuboid& area,
                                            int floorCount) const;

    /// Empty for a field without one.
    std::shared_ptr<const minimap::TMinimapMarker> findMinimapMarker(const worldmap::TWorldMapCoordinate& field) const;

    const std::map<quint16, TMapAreaInformation>& getAreas() const { return areas; }
    const std::map<quint16, TMapSubAreaInformation>& getSubAreas() const { return subAreas; }
    std::set<quint16> getAreaIds() const;
    // Empty for unknown ids.
    QString getAreaName(quint16 areaId) const;
    QString getSubAreaName(quint16 subAreaId) const;
    std::set<quint16> getSubAreaIdsOfArea(quint16 areaId) const;

    /// False until the sub-area's mask is there.
    bool isCoordinateInSubArea(quint16 subAreaId, const worldmap::TWorldMapCoordinate& field) const;
    /// The most detailed pictures that are not finer than wanted, or else the coarsest; in pixels for one field.
    float getMapFileScaleFactor(EMapTileKind kind, float wanted) const;

public slots:
    /// The houses may come after a game has begun.
    void rebuildHouseMarkers();
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    /// From now on pictures can be decoded.
    void onGameClientMainWindowInitialized();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    /// A picture that the map file names. When it can't be loaded, that is an error only for a mask.
    void newAssetDataToLoad(const QString& file, bool isMask);
    /// Those of the minimap, or of the houses.
    void minimapMarkersChanged();

private:
    struct TTiles {
        TMapItemIndex index;
        std::set<float> scaleFactors;
    };

    void addPicture(const protobuf::map::MapFile& picture);
    void addHouseMarkers(const TStaticHouseInformation& house, worldmap::EHouseMarkerKind kind);
    void requestMasks();
    void placeAreas();
    void placeLabels();
    void addLocalMinimapTiles();
    void buildNpcMarkers();

    const std::shared_ptr<minimap::TMinimapMarkerStorage> minimapMarkers;
    std::shared_ptr<THousesStorage> houses;
    std::map<quint16, TMapAreaInformation> areas;
    std::map<quint16, TMapSubAreaInformation> subAreas;
    std::vector<std::pair<worldmap::TWorldMapCoordinate, worldmap::TNPCMarkerWorldMapAreaData>> npcs;
    worldmap::TWorldMapCuboid world{{}, 0, 0};

    TMapItemIndex npcMarkers;
    TMapItemIndex houseMarkers;
    TMapItemIndex areaLabels;
    TMapItemIndex subAreaPlaces;
    std::map<EMapTileKind, TTiles> tiles;

    bool canDecodePictures = false;
    std::set<QString> requestedMasks;
};

}
