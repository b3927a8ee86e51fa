#pragma once

#include "renderer/drawcommands.h"
#include "renderer/spritetexture.h"

#include <QPointer>
#include <QSGTransformNode>
#include <typeindex>
#include <unordered_map>

namespace velmo::renderer {
class TSpriteTextureProvider;
}

namespace velmo::qmlcomponents {

class TQSGSpriteRunNode;

/// The root of the nodes that show a tree of draw commands. A node of the right class is kept where it stands; those
/// that leave the tree wait in a pool for their next use.
class TQSGScenegraphDrawCommandsNode : public QSGTransformNode {
public:
    /// In a group with fewer children, each sprite has a node of its own.
    static constexpr std::size_t FewestChildrenForRuns = 32;

    explicit TQSGScenegraphDrawCommandsNode(renderer::TSpriteTextureProvider* textureProvider);
    ~TQSGScenegraphDrawCommandsNode() override;

    /// The root may be null. False when the next frame should do it again: a texture is missing or stale, or something
    /// moves.
    bool synchronize(const renderer::IScenegraphDrawCommand* root);

private:
    /// Walks over the children of a node while they are matched with commands.
    struct TCursor {
        QSGNode* parent;
        /// The next child, which may be used again.
        QSGNode* candidate = parent->firstChild();
        /// Takes further sprites until something else comes.
        TQSGSpriteRunNode* run = nullptr;
    };

    void synchronizeChildren(QSGNode* node, const renderer::TScenegraphDrawCommandWithChilds& group);
    void synchronizeCommand(TCursor& cursor, const renderer::IScenegraphDrawCommand& command);
    void synchronizePlaced(TCursor& cursor, const renderer::TScenegraphDrawCommandWithChilds& group,
                           const QMatrix4x4& matrix);
    void synchronizeSprite(TCursor& cursor, const renderer::TSpriteScenegraphDrawCommand& sprite);
    /// False while its texture is missing.
    bool appendToRun(TCursor& cursor, const renderer::TSpriteScenegraphDrawCommand& sprite);
    /// What stood there stays until the new picture has come. The next sprite may be null.
    void appendFormerToRun(TCursor& cursor, const renderer::TSpriteScenegraphDrawCommand& sprite,
                           const renderer::TSpriteScenegraphDrawCommand* next);
    static void endRun(TCursor& cursor);
    void releaseRest(TCursor& cursor);
    void releaseNode(QSGNode* node);

    /// The candidate if it is of this class, else a node that replaces it. A sprite's node is updated with the content
    /// before it joins the tree, where the software renderer looks at its texture at once.
    template <class Node, class... Content>
    Node* nextNode(TCursor& cursor, const Content&... content);
    template <class Node>
    QSGNode* takeFromPool();
    /// Null when there is none yet. Valid until the next call.
    const renderer::TSpriteTexturePointer* getTexture(const sprites::ISpriteIdentifier& identifier);
    /// The same for an identifier that lives as long as its command; most sprites of a frame are drawn many times.
    const renderer::TSpriteTexturePointer* getRepeatedTexture(const sprites::ISpriteIdentifier& identifier);

    QPointer<renderer::TSpriteTextureProvider> textureProvider;
    bool incomplete = false;
    std::unordered_map<std::type_index, std::vector<std::unique_ptr<QSGNode>>> pools;
    /// Keep what this frame and the one before draw from being evicted.
    std::vector<renderer::TSpriteTexturePointer> usedTextures;
    std::vector<renderer::TSpriteTexturePointer> previousTextures;
    /// Identifiers that this frame has met, placed by their address, each with its index in usedTextures. Empty unless
    /// there are runs.
    std::vector<std::pair<const sprites::ISpriteIdentifier*, std::size_t>> recentIdentifiers;
};

}
