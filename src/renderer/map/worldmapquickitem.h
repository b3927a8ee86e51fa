#pragma once

#include "renderer/drawcommands.h"
#include "renderer/drawcommandsrendererquickitem.h"

#include <QImage>
#include <QQuickPaintedItem>

namespace velmo::renderer {
class TWorldMapCameraViewport;
}

namespace velmo::worldmap {

class TWorldMapRenderProvider;
class TWorldMapViewport;

/// Draws the sprites of a render provider, without light.
class TWorldMapQuickItem : public qmlcomponents::TScenegraphDrawCommandsRendererQuickItem {
    Q_OBJECT
    Q_PROPERTY(float renderScaleFactor MEMBER renderScaleFactor NOTIFY scaleFactorChanged)
    Q_PROPERTY(bool smoothTextureFiltering MEMBER smoothTextureFiltering NOTIFY smoothTextureFilteringChanged)

public:
    explicit TWorldMapQuickItem(QQuickItem* parent = nullptr);

    /// For a view that follows the player, whose owner updates it in every frame. Without a provider the item draws
    /// nothing.
    void setProviderAndViewport(std::shared_ptr<const TWorldMapRenderProvider> provider,
                                std::shared_ptr<const TWorldMapViewport> followed);
    /// For a view that moves freely; the camera alone then decides place and scale.
    void setProviderAndCamera(std::shared_ptr<const TWorldMapRenderProvider> provider,
                              std::shared_ptr<const renderer::TWorldMapCameraViewport> camera);

    const renderer::IScenegraphDrawCommand* getDrawCommands() override;

signals:
    void scaleFactorChanged();
    void smoothTextureFilteringChanged();

protected:
    bool isUpdatedInEveryFrame() const override { return !cameraViewport; }

private:
    QMatrix4x4 cameraMatrix() const;
    void setNumberOfSprites(std::size_t count);

    std::shared_ptr<const TWorldMapRenderProvider> renderProvider;
    std::shared_ptr<const TWorldMapViewport> viewport;
    std::shared_ptr<const renderer::TWorldMapCameraViewport> cameraViewport;
    float renderScaleFactor = 1;
    bool smoothTextureFiltering = false;

    /// Its children, and those that it can spare at present, are used again in every frame.
    renderer::TCameraScenegraphDrawCommand rootCommand;
    std::vector<renderer::TDrawCommandPointer> spareCommands;
};

/// The light map as a picture with one pixel for each field, for a document to stretch over the map.
class TLightmapPaintedItem : public QQuickPaintedItem {
    Q_OBJECT

public:
    using QQuickPaintedItem::QQuickPaintedItem;

    void setProviderAndViewport(std::shared_ptr<const TWorldMapRenderProvider> provider,
                                std::shared_ptr<const TWorldMapViewport> followed);
    /// Takes the size of this frame's light map, and the place of its first field in the unscaled view.
    void updateFrame();

    void paint(QPainter* painter) override;

private:
    std::shared_ptr<const TWorldMapRenderProvider> renderProvider;
    std::shared_ptr<const TWorldMapViewport> viewport;
    QImage picture;
};

}
