#include "gamewindow/minimap/minimapquickitem.h"

#include "gamewindow/minimap/minimaprenderproviders.h"
#include "gamewindow/minimap/minimapvisiblearea.h"
#include "gamewindow/mousecursorcontroller.h"

#include <QQuickWindow>
#include <QSGImageNode>

namespace velmo::minimap {

using gamewindow::TMouseCursorController;

namespace {

/// The nodes of the tiles are its children, so that the scene graph frees them with it.
struct TTilesNode : QSGTransformNode {
    /// The cache key of a tile's picture, and how far its texture was enlarged.
    using TKey = std::pair<qint64, float>;

    std::map<TKey, QSGNode*> tiles;
};

}

TMinimapQuickItem::TMinimapQuickItem(QQuickItem* parent) : QQuickItem(parent)
{
    setAcceptHoverEvents(true);
    setFlag(ItemHasContents);
    setTransformOrigin(TopLeft);
}

void TMinimapQuickItem::setRenderProvider(std::shared_ptr<const TMinimapRenderProvider> provider,
                                          std::shared_ptr<const TMinimapVisibleArea> area)
{
    renderProvider = std::move(provider);
    visibleArea = std::move(area);
    update();
}

QSGNode* TMinimapQuickItem::updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*)
{
    if (!renderProvider || !visibleArea) {
        delete oldNode;
        return nullptr;
    }

    auto* const root = oldNode ? static_cast<TTilesNode*>(oldNode) : new TTilesNode;
    if (const QMatrix4x4 matrix = visibleArea->getTransformation(); matrix != root->matrix())
        root->setMatrix(matrix);

    // So the software renderer needn't scale a tile whenever it draws it.
    const bool isSoftware = window()->rendererInterface()->graphicsApi() == QSGRendererInterface::Software;
    const float enlargement = isSoftware ? visibleArea->getScaleFactor() : 1;

    auto unused = std::exchange(root->tiles, {});
    for (const auto& [origin, image] : renderProvider->getVisibleTiles()) {
        const TTilesNode::TKey key(image.cacheKey(), enlargement);
        if (!root->tiles.insert(unused.extract(key)).inserted)
            root->appendChildNode(root->tiles[key] = createTileNode({origin.x, origin.y}, image, enlargement));
    }
    for (const auto& [key, node] : unused)
        delete node;
    return root;
}

QSGNode* TMinimapQuickItem::createTileNode(QPoint origin, const QImage& image, float enlargement)
{
    ++uploadCount;
    // A picture of its own: while a texture shares the tile's, the next step would have to copy that.
    const QImage picture = image.scaled(image.size() * enlargement).convertToFormat(QImage::Format_RGB32);
    QSGImageNode* const node = window()->createImageNode();
    node->setRect(QRect(origin, image.size()));
    node->setTexture(window()->createTextureFromImage(picture));
    node->setOwnsTexture(true);
    node->setSourceRect(picture.rect());
    node->setFiltering(QSGTexture::Nearest);
    return node;
}

void TMinimapQuickItem::hoverEnterEvent(QHoverEvent* event)
{
    QQuickItem::hoverEnterEvent(event);
    if (TMouseCursorController::instance)
        TMouseCursorController::instance->onMinimapEntered();
}

void TMinimapQuickItem::hoverLeaveEvent(QHoverEvent* event)
{
    QQuickItem::hoverLeaveEvent(event);
    if (TMouseCursorController::instance)
        TMouseCursorController::instance->onMinimapExited();
}

}
