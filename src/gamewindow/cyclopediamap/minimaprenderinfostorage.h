#pragma once

#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "renderer/resourcespritesmanager.h"
#include "renderer/worldmapcamera.h"
#include "shared/qtconnectionmanager.h"

#include <QLine>

namespace velmo::cyclopedia {
class TCyclopediaMapStorage;
}

namespace velmo::minimap {

/// Chooses what the encyclopedia's world map shows in the camera's view: pictures of the land, marks and names. Also
/// tells what lies on a field.
class TMinimapRenderInfoStorage : public QObject {
    Q_OBJECT

public:
    struct TShownMarks {
        bool npcs = false;
        bool passages = false;
        bool houses = false;
        /// By their symbols.
        std::set<int> minimapMarkers = {};

        bool operator==(const TShownMarks&) const = default;
    };

    TMinimapRenderInfoStorage();

    const std::shared_ptr<renderer::TWorldMapCamera>& getCamera() const { return camera; }
    const std::shared_ptr<cyclopedia::TCyclopediaMapStaticDataStorage>& getStaticMapData() const { return staticData; }
    const sprites::TResourceSpritesManager* getResourceSprites() const { return resourceSprites; }

    // What it draws from; each may be empty.
    void setStaticMapData(std::shared_ptr<cyclopedia::TCyclopediaMapStaticDataStorage> storage);
    void setCyclopediaMapStorage(std::shared_ptr<cyclopedia::TCyclopediaMapStorage> storage);
    void setResourceSprites(const sprites::TResourceSpritesManager* sprites) { resourceSprites = sprites; }

    void setShownMarks(const TShownMarks& marks);
    cyclopedia::EMapTileKind getTileType() const { return tileType; }
    void setTileType(cyclopedia::EMapTileKind type);
    /// What is chosen: sub-areas, or a passage; (0, 0, 0) is none.
    void setRenderInfos(std::set<quint16> subAreaIds, const worldmap::TWorldMapCoordinate& passage);

    /// In the detail that suits the camera's scale, on its floor and floorCount - 1 floors below.
    worldmap::TMapItems getMapTileRenderInfos(int floorCount) const;
    /// Those that are drawn as icons.
    const worldmap::TMapItems& getDynamicRenderInfos();
    /// The names of areas and sub-areas. None below the ground, where no sub-area is highlighted either.
    worldmap::TMapItems getAreaRenderInfos() const;
    const worldmap::TMapItems& getHighlightedSubAreaRenderInfos();
    /// The border around all of them, as lines between world pixels.
    const std::vector<QLine>& getHighlightedOutline();
    /// The marks whose icon touches the field, or the next ones to the right and below, the topmost first; then the
    /// sub-areas that have the field.
    worldmap::TMapItems getRenderInfosAtCoordinate(const worldmap::TWorldMapCoordinate& field);

    /// The camera doesn't tell it.
    void onItemSizeChanged() { onCameraViewportChanged(); }

signals:
    void renderInfosChanged();

private:
    void onMarksChanged();
    void onCameraViewportChanged();
    bool isShown(const worldmap::TGenericWorldMapAreaData& mark) const;
    bool isOnShownFloor(const worldmap::TGenericWorldMapAreaData& mark) const;
    QRect iconRect(const worldmap::TGenericWorldMapAreaData& mark) const;
    worldmap::TAreaCaptionLook lookOfSubArea(quint16 subAreaId) const;
    worldmap::TAreaCaptionLook lookOfArea(quint16 areaId) const;

    const std::shared_ptr<renderer::TWorldMapCamera> camera = std::make_shared<renderer::TWorldMapCamera>();
    std::shared_ptr<cyclopedia::TCyclopediaMapStaticDataStorage> staticData;
    std::shared_ptr<cyclopedia::TCyclopediaMapStorage> mapStorage;
    const sprites::TResourceSpritesManager* resourceSprites = nullptr;
    shared::TQtConnectionManager staticDataConnections;
    shared::TQtConnectionManager mapStorageConnections;

    TShownMarks shownMarks;
    cyclopedia::EMapTileKind tileType = cyclopedia::EMapTileKind::Satellite;
    std::set<quint16> highlightedSubAreaIds;
    worldmap::TWorldMapCoordinate selectedPassage;

    // Empty when they have to be gathered anew.
    std::optional<worldmap::TMapItems> dynamicInfos;
    std::optional<worldmap::TMapItems> highlightedInfos;
    std::optional<std::vector<QLine>> highlightedOutline;
};

/// The icon of a mark and its place in the row of pictures. Empty for what has no icon.
struct TMapIcon {
    sprites::EResourceSprite sprite;
    int column = 0;
};
std::optional<TMapIcon> iconOf(const worldmap::TGenericWorldMapAreaData& mark);

/// Where the icon's middle lies, in pixels of the item.
QPointF iconCenter(const renderer::TWorldMapCamera& camera, const worldmap::TGenericWorldMapAreaData& mark);

}
