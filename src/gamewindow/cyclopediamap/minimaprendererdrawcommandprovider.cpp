#include "gamewindow/cyclopediamap/minimaprendererdrawcommandprovider.h"

#include "gamewindow/cyclopediamap/minimaprenderinfostorage.h"
#include "renderer/projection.h"
#include "renderer/resourcespritesmanager.h"
#include "renderer/spritenodes.h"
#include "sprites/spriteidentifier.h"
#include "worldmap/protocolareas.h"

namespace velmo::minimap {

using namespace renderer;
using namespace sprites;
using namespace worldmap;
using cyclopedia::EMapTileKind;

namespace {

const QColor SatelliteSea(39, 76, 165);
const QColor MinimapSea(51, 102, 153);
constexpr float VeilOpacity = 0.55f;
constexpr float OtherFloorOpacity = 0.4f;
/// Of the pulse that all highlights share.
constexpr float ZoneOpacity = 0.75f;
/// In pixels of the item.
constexpr float OutlineWidth = 2;
/// Against a picture of the world in its full size.
constexpr float OnePixelPerField = 1.0f / FieldPixels;

QColor seaColor(EMapTileKind kind)
{
    return kind == EMapTileKind::Satellite ? SatelliteSea
           : kind == EMapTileKind::Minimap ? MinimapSea
                                           : QColor(Qt::black);
}

/// In world pixels.
QRect worldRect(const TWorldMapCuboid& area)
{
    return {toWorldPixel(area.highestTopLeftCoordinate), QSize(area.extent.x, area.extent.y) * FieldPixels};
}

/// With the fields that are cut at the right and at the lower edge.
QRect seenBy(const TWorldMapCamera& camera)
{
    return worldRect(camera.getVisibleCuboid()).adjusted(0, 0, 2 * FieldPixels, 2 * FieldPixels);
}

std::shared_ptr<const ISpriteIdentifier> pictureOf(const TGenericWorldMapAreaData& tile)
{
    if (const auto* const picture = tile.as<TMapTileMapAreaData>())
        return std::make_shared<TAssetSpritesheetIdentifier>(picture->file, picture->scaleFactor / FieldPixels);
    const auto* const explored = tile.as<TMinimapTileMapAreaData>();
    return std::make_shared<TMinimapTileSpritesheetIdentifier>(explored->tile, EMinimapTileImage::Color,
                                                               OnePixelPerField);
}

template <typename TCommand>
TCommand& add(TScenegraphDrawCommandWithChilds& parent, std::unique_ptr<TCommand> command)
{
    TCommand& added = *command;
    parent.addChild(std::move(command));
    return added;
}

}

void TMinimapRendererScenegraphDrawCommandProvider::updateSpriteDrawCommands()
{
    const TWorldMapCamera& camera = *infos.getCamera();
    const int floor = camera.getVisibleCuboid().highestTopLeftCoordinate.z;

    auto tree = std::make_unique<TGroup>();
    tree->addChild(std::make_unique<TColoredRectangleScenegraphDrawCommand>(seaColor(infos.getTileType()),
                                                                            QRect(QPoint(0, 0), camera.getItemSize())));
    auto& world = add(*tree, makeCameraDrawCommand(camera.getMatrix()));
    addFloors(world, floor);
    if (showExploreOverlay)
        addExploreOverlay(world);
    addZones(world);
    addIcons(*tree, floor);
    root = std::move(tree);
    updatePulse();
}

void TMinimapRendererScenegraphDrawCommandProvider::addFloors(TGroup& parent, int floor) const
{
    const bool isLayered = floor <= GroundFloor && infos.getTileType() != EMapTileKind::LocalMinimap;
    const int lowest = isLayered ? GroundFloor : floor;
    std::map<int, TGroup*> groups;
    for (int drawn = lowest; drawn >= floor; --drawn)
        groups[drawn] = &add(parent, std::make_unique<TGroup>());

    // A picture that is shown smaller than it is would flicker when the view moves.
    const float pixelsForField = infos.getCamera()->getScaleFactor() * FieldPixels;
    for (const TGenericWorldMapAreaData& tile : infos.getMapTileRenderInfos(lowest - floor + 1)) {
        const auto* const picture = tile.as<TMapTileMapAreaData>();
        auto sprite = std::make_unique<TSpriteScenegraphDrawCommand>(pictureOf(tile), worldRect(tile.area));
        sprite->smoothTextureFiltering = picture && picture->scaleFactor > pixelsForField;
        groups.at(tile.area.highestTopLeftCoordinate.z)->addChild(std::move(sprite));
    }

    if (levelSeparator > 0 && isLayered) {
        QColor shade(Qt::black);
        shade.setAlphaF(levelSeparator);
        for (int below = lowest; below > floor; --below)
            groups[below]->addChild(
                std::make_unique<TColoredRectangleScenegraphDrawCommand>(shade, seenBy(*infos.getCamera())));
    }
}

void TMinimapRendererScenegraphDrawCommandProvider::addExploreOverlay(TGroup& parent) const
{
    if (!infos.getStaticMapData())
        return;
    auto& veil = add(parent, std::make_unique<TOpacityScenegraphDrawCommand>(VeilOpacity));
    const auto tiles = infos.getStaticMapData()->getMapTilesInExtent(EMapTileKind::LocalMinimap,
                                                                     infos.getCamera()->getVisibleCuboid(), 1);
    QRegion aroundTheWorld(seenBy(*infos.getCamera()));
    for (const TGenericWorldMapAreaData& tile : tiles) {
        const auto* const explored = tile.as<TMinimapTileMapAreaData>();
        veil.addChild(std::make_unique<TSpriteScenegraphDrawCommand>(
            std::make_shared<TMinimapTileSpritesheetIdentifier>(explored->tile, EMinimapTileImage::UnexploredMask,
                                                                OnePixelPerField),
            worldRect(tile.area)));
        aroundTheWorld -= worldRect(tile.area);
    }
    for (const QRect& sea : aroundTheWorld)
        veil.addChild(std::make_unique<TColoredRectangleScenegraphDrawCommand>(Qt::black, sea));
}

void TMinimapRendererScenegraphDrawCommandProvider::addZones(TGroup& parent)
{
    zones = nullptr;
    if (!showZones || infos.getHighlightedSubAreaRenderInfos().empty())
        return;
    zones = &add(parent, std::make_unique<TOpacityScenegraphDrawCommand>(0.0f));
    zones->setNeedsFurtherUpdates(true);
    for (const TGenericWorldMapAreaData& subArea : infos.getHighlightedSubAreaRenderInfos()) {
        auto mask = std::make_unique<TAssetSpritesheetIdentifier>(subArea.as<TSubAreaWorldMapAreaData>()->maskFile,
                                                                  OnePixelPerField);
        zones->addChild(
            std::make_unique<TSpriteScenegraphDrawCommand>(std::make_shared<TEffectWrapperSpritesheetIdentifier>(
                                                               std::move(mask), ESpriteEffect::Recolor, HighlightColor),
                                                           worldRect(subArea.area)));
    }
    addOutline(parent);
}

void TMinimapRendererScenegraphDrawCommandProvider::addOutline(TGroup& parent) const
{
    const TWorldMapCamera& camera = *infos.getCamera();
    const int half = std::max(1, int(OutlineWidth / 2 / camera.getScaleFactor()));
    const QRect visible = worldRect(camera.getVisibleCuboid()).adjusted(0, 0, FieldPixels, FieldPixels);
    for (const QLine& line : infos.getHighlightedOutline()) {
        const QRect stroke(line.p1() - QPoint(half, half), line.p2() + QPoint(half - 1, half - 1));
        if (stroke.intersects(visible))
            parent.addChild(std::make_unique<TColoredRectangleScenegraphDrawCommand>(HighlightColor, stroke));
    }
}

void TMinimapRendererScenegraphDrawCommandProvider::updatePulse()
{
    if (zones)
        zones->opacity = ZoneOpacity * highlightAlpha();
}

void TMinimapRendererScenegraphDrawCommandProvider::addIcons(TGroup& parent, int floor) const
{
    const TResourceSpritesManager* const sprites = infos.getResourceSprites();
    if (!sprites)
        return;
    auto& icons = add(parent, std::make_unique<TGroup>());
    auto& others = add(parent, std::make_unique<TOpacityScenegraphDrawCommand>(OtherFloorOpacity));
    for (const TGenericWorldMapAreaData& mark : infos.getDynamicRenderInfos()) {
        const auto icon = iconOf(mark);
        if (!icon)
            continue;
        const QPointF center = iconCenter(*infos.getCamera(), mark);
        const QSize size = sprites->getSpriteRectCenteredAt(icon->sprite, center).size();
        (mark.area.highestTopLeftCoordinate.z == floor ? icons : others)
            .addChild(TResourceSpritesManager::createImageResourceSpriteDrawCommand(
                sprites->getPath(icon->sprite), QRect(QPoint(icon->column * size.width(), 0), size), center));
    }
}

}
