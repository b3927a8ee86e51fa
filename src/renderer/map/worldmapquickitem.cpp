#include "renderer/map/worldmapquickitem.h"

#include "renderer/map/worldmaprenderprovider.h"
#include "renderer/projection.h"
#include "renderer/worldmapcamera.h"
#include "worldmap/worldmapviewport.h"

#include <QPainter>

namespace velmo::worldmap {

using namespace renderer;

TWorldMapQuickItem::TWorldMapQuickItem(QQuickItem* parent) : TScenegraphDrawCommandsRendererQuickItem(parent)
{
    connect(this, &TWorldMapQuickItem::scaleFactorChanged, this, &QQuickItem::update);
    connect(this, &TWorldMapQuickItem::smoothTextureFilteringChanged, this, &QQuickItem::update);
}

void TWorldMapQuickItem::setProviderAndViewport(std::shared_ptr<const TWorldMapRenderProvider> provider,
                                                std::shared_ptr<const TWorldMapViewport> followed)
{
    renderProvider = std::move(provider);
    viewport = std::move(followed);
    update();
}

void TWorldMapQuickItem::setProviderAndCamera(std::shared_ptr<const TWorldMapRenderProvider> provider,
                                              std::shared_ptr<const TWorldMapCameraViewport> camera)
{
    renderProvider = std::move(provider);
    cameraViewport = std::move(camera);
    update();
}

const IScenegraphDrawCommand* TWorldMapQuickItem::getDrawCommands()
{
    if (!renderProvider || (!viewport && !cameraViewport)) {
        rootCommand.getChildren().clear();
        spareCommands.clear();
        return nullptr;
    }

    const TDrawList& draws = renderProvider->getDrawList();
    rootCommand.matrix = cameraMatrix();
    setNumberOfSprites(draws.size());
    auto child = rootCommand.getChildren().begin();
    for (const auto& draw : draws) {
        auto& sprite = static_cast<TAppearanceInstanceSpriteScenegraphDrawCommand&>(**child++);
        sprite.setSprite(draw.spriteInfo, draw.rect.topLeft());
        sprite.highlighted = draw.highlighted;
        sprite.smoothTextureFiltering = smoothTextureFiltering;
    }
    return &rootCommand;
}

QMatrix4x4 TWorldMapQuickItem::cameraMatrix() const
{
    if (cameraViewport)
        return cameraViewport->getTransformationMatrix();
    return viewMatrix(toWorldPixel(viewport->getCameraTopLeftSubfieldCoordinate()), renderScaleFactor);
}

void TWorldMapQuickItem::setNumberOfSprites(std::size_t count)
{
    auto& used = rootCommand.getChildren();
    while (used.size() + spareCommands.size() < count)
        spareCommands.push_back(std::make_unique<TAppearanceInstanceSpriteScenegraphDrawCommand>());

    auto& from = used.size() < count ? spareCommands : used;
    auto& to = used.size() < count ? used : spareCommands;
    while (used.size() != count) {
        to.push_back(std::move(from.back()));
        from.pop_back();
    }
}

void TLightmapPaintedItem::setProviderAndViewport(std::shared_ptr<const TWorldMapRenderProvider> provider,
                                                  std::shared_ptr<const TWorldMapViewport> followed)
{
    renderProvider = std::move(provider);
    viewport = std::move(followed);
}

void TLightmapPaintedItem::updateFrame()
{
    const TLightMap* const lightMap = renderProvider ? renderProvider->getLightMap() : nullptr;
    if (!lightMap)
        return;
    setPosition(toWorldPixel(lightMap->getOrigin()) - toWorldPixel(viewport->getCameraTopLeftSubfieldCoordinate()));
    setSize(lightMap->getSize());
    if (QImage image = lightMap->toImage(); image != picture) {
        picture = std::move(image);
        update();
    }
}

void TLightmapPaintedItem::paint(QPainter* painter)
{
    painter->setRenderHint(QPainter::SmoothPixmapTransform);
    painter->drawImage(0, 0, picture);
}

}
