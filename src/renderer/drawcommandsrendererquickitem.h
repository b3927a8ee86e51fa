#pragma once

#include <QQuickItem>

namespace velmo::renderer {
class IScenegraphDrawCommand;
}

namespace velmo::qmlcomponents {

/// The base of all items that describe their picture as a tree of draw commands. It draws nothing while its engine has
/// no TSpriteTextureProvider, and draws again and again while a sprite is still being decoded.
class TScenegraphDrawCommandsRendererQuickItem : public QQuickItem {
    Q_OBJECT

public:
    explicit TScenegraphDrawCommandsRendererQuickItem(QQuickItem* parent = nullptr);

    /// Null for nothing. Called while the scene graph synchronises, when the GUI thread does nothing else.
    virtual const renderer::IScenegraphDrawCommand* getDrawCommands() = 0;

protected:
    /// Such an item doesn't ask for the next frame when it draws: that would come on top of those that the player's
    /// limit allows.
    virtual bool isUpdatedInEveryFrame() const { return false; }

    QSGNode* updatePaintNode(QSGNode* oldNode, UpdatePaintNodeData*) override;
};

}
