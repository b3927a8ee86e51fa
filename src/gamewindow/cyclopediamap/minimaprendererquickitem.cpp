#include "gamewindow/cyclopediamap/minimaprendererquickitem.h"

#include "config/characterconfigurationmanager.h"
#include "cyclopedia/cyclopediamapcharacterconfigurationstorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "game/igamesession.h"
#include "minimap/minimapmarkerstorage.h"

#include <cmath>
#include <QQmlContext>

namespace velmo::qmlcomponents {

using cyclopedia::TCyclopediaMapStaticDataStorage;
using minimap::TMinimapRenderInfoStorage;

namespace {

/// The names of areas give way to those of sub-areas while the map is zoomed in between these scales.
constexpr float OnlyAreas = 1.0f / 32;
constexpr float OnlySubAreas = 1.0f / 16;

template <typename T>
T* contextObject(const QObject* item, const char* name)
{
    const QQmlContext* const context = qmlContext(item);
    return context ? qobject_cast<T*>(context->engine()->rootContext()->contextProperty(name).value<QObject*>())
                   : nullptr;
}

}

TMinimapRendererQuickItem::TMinimapRendererQuickItem(QQuickItem* parent)
    : TScenegraphDrawCommandsRendererQuickItem(parent)
{
    connect(&renderInfos, &TMinimapRenderInfoStorage::renderInfosChanged, this,
            &TMinimapRendererQuickItem::onRenderInfosChanged);
}

TMinimapRendererQuickItem::~TMinimapRendererQuickItem() = default;

void TMinimapRendererQuickItem::componentComplete()
{
    QQuickItem::componentComplete();
    captionTemplate =
        std::make_unique<QQmlComponent>(qmlEngine(this), QUrl("qrc:/qmlcomponents/AreaCaptionTemplate.qml"));
    if (captionTemplate->isError())
        throw std::runtime_error(captionTemplate->errorString().toStdString());

    if (auto* const staticData =
            contextObject<TCyclopediaMapStaticDataStorage>(this, TCyclopediaMapStaticDataStorage::ContextProperty))
        renderInfos.setStaticMapData(staticData->shared_from_this());
    renderInfos.setResourceSprites(
        contextObject<sprites::TResourceSpritesManager>(this, sprites::TResourceSpritesManager::ContextProperty));
    onRenderInfosChanged();
}

void TMinimapRendererQuickItem::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    sessionConnections.disconnectAll();
    configuration = session ? session->getCyclopediaMapCharacterConfigurationStorage() : nullptr;
    renderInfos.setCyclopediaMapStorage(session ? session->getCyclopediaMapStorage() : nullptr);
    const auto apply = &TMinimapRendererQuickItem::applyConfiguration;
    sessionConnections.follow(configuration, &TConfiguration::configurationChangedFromUserInput, this, apply);
    if (configuration)
        sessionConnections.follow(session->getCharacterConfigurationManager(),
                                  &config::TCharacterConfigurationManager::configurationLoadedForCharacter, this,
                                  apply);
    applyConfiguration();
}

void TMinimapRendererQuickItem::turn(ESwitch which, bool on)
{
    if (configuration && on != isOn(which))
        configuration->setOn(which, on);
}

void TMinimapRendererQuickItem::applyConfiguration()
{
    renderInfos.setShownMarks({getShowNPCMarkers(), getShowPassages(), getShowHouses(),
                               configuration ? configuration->getSelectedMarkers() : std::set<int>()});
    drawCommands.levelSeparator = configuration ? configuration->getShadingValue() : 0;
    onRenderInfosChanged();
    emit propertyChanged();
}

// Properties

void TMinimapRendererQuickItem::setShowExploreOverlay(bool show)
{
    if (std::exchange(drawCommands.showExploreOverlay, show) == show)
        return;
    onRenderInfosChanged();
    emit propertyChanged();
}

void TMinimapRendererQuickItem::setShowAreaCaptions(bool show)
{
    if (std::exchange(showAreaCaptions, show) == show)
        return;
    onRenderInfosChanged();
    emit propertyChanged();
}

void TMinimapRendererQuickItem::setShowZones(bool show)
{
    if (std::exchange(drawCommands.showZones, show) == show)
        return;
    onRenderInfosChanged();
    emit propertyChanged();
}

void TMinimapRendererQuickItem::setTileType(EMinimapTileType type)
{
    if (type == getTileType() || type >= EMinimapTileType::_EMinimapTileType_AfterLast)
        return;
    renderInfos.setTileType(cyclopedia::EMapTileKind(type));
    emit tileTypeChanged();
}

int TMinimapRendererQuickItem::getLevelSeparator() const
{
    return configuration ? int(std::lround(configuration->getShadingValue() * 100)) : 0;
}

void TMinimapRendererQuickItem::setLevelSeparator(int percent)
{
    if (configuration && percent != getLevelSeparator())
        configuration->setShadingValue(float(percent) / 100);
}

QVariantList TMinimapRendererQuickItem::getMinimapMarkersFilter() const
{
    QVariantList shown;
    for (int symbol = 0; symbol < minimap::TMinimapMarker::SymbolCount; ++symbol)
        shown += configuration && configuration->getSelectedMarkers().contains(symbol);
    return shown;
}

void TMinimapRendererQuickItem::setMinimapMarkersFilter(const QVariantList& shown)
{
    if (!configuration || shown == getMinimapMarkersFilter())
        return;
    std::set<int> symbols;
    for (int symbol = 0; symbol < std::min(shown.size(), minimap::TMinimapMarker::SymbolCount); ++symbol)
        if (shown[symbol].toBool())
            symbols.insert(symbol);
    configuration->setSelectedMarkers(std::move(symbols));
}

TMinimapRendererQuickItem::EMinimapTileType TMinimapRendererQuickItem::getUserSelectedTileType() const
{
    return configuration && !configuration->isOn(ESwitch::SurfaceView) ? EMinimapTileType::Minimap
                                                                       : EMinimapTileType::Satellite;
}

void TMinimapRendererQuickItem::setUserSelectedTileType(EMinimapTileType type)
{
    if (configuration && type != getUserSelectedTileType())
        configuration->setOn(ESwitch::SurfaceView, type == EMinimapTileType::Satellite);
}

// The picture

void TMinimapRendererQuickItem::onRenderInfosChanged()
{
    needsRebuild = true;
    polish();
}

void TMinimapRendererQuickItem::geometryChanged(const QRectF& newGeometry, const QRectF& oldGeometry)
{
    QQuickItem::geometryChanged(newGeometry, oldGeometry);
    renderInfos.getCamera()->setItemSize(newGeometry.size().toSize());
    renderInfos.onItemSizeChanged();
}

void TMinimapRendererQuickItem::updatePolish()
{
    if (std::exchange(needsRebuild, false)) {
        drawCommands.updateSpriteDrawCommands();
        updateCaptions();
    }
    update();
}

const renderer::IScenegraphDrawCommand* TMinimapRendererQuickItem::getDrawCommands()
{
    drawCommands.updatePulse();
    return drawCommands.getDrawCommand().get();
}

void TMinimapRendererQuickItem::updateCaptions()
{
    auto outOfSight = std::exchange(captions, {});
    if (!showAreaCaptions || !captionTemplate)
        return;

    const float scale = renderInfos.getCamera()->getScaleFactor();
    const float subAreaOpacity = std::clamp((scale - OnlyAreas) / (OnlySubAreas - OnlyAreas), 0.0f, 1.0f);
    const auto show = [&](const cyclopedia::TAreaData& area, const auto& record,
                          const worldmap::TWorldMapCuboid& place) {
        const float opacity = area.isArea ? 1 - subAreaOpacity : subAreaOpacity;
        if (opacity == 0)
            return;
        captions.insert(outOfSight.extract(area));
        auto& caption = captions[area];
        if (!caption) {
            caption = std::make_unique<TAreaCaptionController>(area, *captionTemplate, this);
            connect(caption.get(), &TAreaCaptionController::clicked, this, &TMinimapRendererQuickItem::areaClicked);
        }
        caption->show(record.name, record.look, renderInfos.getCamera()->mapCuboidToRect(place), opacity);
    };
    for (const auto& name : renderInfos.getAreaRenderInfos()) {
        if (const auto* const area = name.as<worldmap::TAreaWorldMapAreaData>())
            show({true, area->areaId}, *area, name.area);
        else if (const auto* const subArea = name.as<worldmap::TSubAreaWorldMapAreaData>())
            show({false, subArea->subAreaId}, *subArea, name.area);
    }
}

}
