#include "renderer/drawcommandsrendererquickitem.h"

#include "renderer/drawcommandsnode.h"
#include "renderer/spritetextureprovider.h"

namespace velmo::qmlcomponents {

TScenegraphDrawCommandsRendererQuickItem::TScenegraphDrawCommandsRendererQuickItem(QQuickItem* parent)
    : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    setTransformOrigin(TopLeft);
}

QSGNode* TScenegraphDrawCommandsRendererQuickItem::updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*)
{
    auto* root = static_cast<TQSGScenegraphDrawCommandsNode*>(oldNode);
    if (!root) {
        auto* const textureProvider = renderer::TSpriteTextureProvider::of(*this);
        if (!textureProvider)
            return nullptr;
        root = new TQSGScenegraphDrawCommandsNode(textureProvider);
    }
    if (!root->synchronize(getDrawCommands()) && !isUpdatedInEveryFrame())
        update();
    return root;
}

}
