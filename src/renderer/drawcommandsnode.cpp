#include "renderer/drawcommandsnode.h"

#include "renderer/spritenodes.h"
#include "renderer/spritetextureprovider.h"
#include "sprites/spriteidentifier.h"

#include <QSGSimpleRectNode>

namespace velmo::qmlcomponents {

using namespace renderer;

namespace {

const TSpriteScenegraphDrawCommand* asPlainSprite(const IScenegraphDrawCommand& command)
{
    if (command.getKind() != EDrawCommandKind::Sprite)
        return nullptr;
    const auto& sprite = static_cast<const TSpriteScenegraphDrawCommand&>(command);
    return sprite.highlighted ? nullptr : &sprite;
}

}

TQSGScenegraphDrawCommandsNode::TQSGScenegraphDrawCommandsNode(TSpriteTextureProvider* textureProvider)
    : textureProvider(textureProvider)
{
}

TQSGScenegraphDrawCommandsNode::~TQSGScenegraphDrawCommandsNode() = default;

bool TQSGScenegraphDrawCommandsNode::synchronize(const IScenegraphDrawCommand* root)
{
    incomplete = false;
    TCursor cursor{this};
    if (root && textureProvider)
        synchronizeCommand(cursor, *root);
    releaseRest(cursor);

    std::swap(usedTextures, previousTextures);
    usedTextures.clear();
    recentIdentifiers.clear();
    return !incomplete;
}

void TQSGScenegraphDrawCommandsNode::synchronizeChildren(QSGNode* node, const TScenegraphDrawCommandWithChilds& group)
{
    const auto& children = group.getChildren();
    const bool inRuns = children.size() >= FewestChildrenForRuns && !textureProvider->isSoftwareRenderer();

    TCursor cursor{node};
    for (auto child = children.begin(); child != children.end(); ++child) {
        if (const auto* const sprite = inRuns ? asPlainSprite(**child) : nullptr) {
            if (!appendToRun(cursor, *sprite))
                appendFormerToRun(cursor, *sprite, child + 1 == children.end() ? nullptr : asPlainSprite(*child[1]));
        } else {
            endRun(cursor);
            synchronizeCommand(cursor, **child);
        }
    }
    endRun(cursor);
    releaseRest(cursor);
}

void TQSGScenegraphDrawCommandsNode::synchronizeCommand(TCursor& cursor, const IScenegraphDrawCommand& command)
{
    incomplete |= command.needsFurtherUpdates();
    switch (command.getKind()) {
    case EDrawCommandKind::Group:
        // Without a matrix, the software renderer forgets where the item stands.
        synchronizePlaced(cursor, static_cast<const TScenegraphDrawCommandWithChilds&>(command), {});
        break;
    case EDrawCommandKind::Camera: {
        const auto& camera = static_cast<const TCameraScenegraphDrawCommand&>(command);
        synchronizePlaced(cursor, camera, camera.matrix);
        break;
    }
    case EDrawCommandKind::Opacity: {
        const auto& group = static_cast<const TOpacityScenegraphDrawCommand&>(command);
        auto* const node = nextNode<QSGOpacityNode>(cursor);
        node->setOpacity(group.opacity);
        synchronizeChildren(node, group);
        break;
    }
    case EDrawCommandKind::Sprite:
        synchronizeSprite(cursor, static_cast<const TSpriteScenegraphDrawCommand&>(command));
        break;
    case EDrawCommandKind::ColoredRectangle: {
        const auto& rectangle = static_cast<const TColoredRectangleScenegraphDrawCommand&>(command);
        auto* const node = nextNode<QSGSimpleRectNode>(cursor);
        node->setColor(rectangle.color);
        if (node->rect() != rectangle.rect)
            node->setRect(rectangle.rect);
        break;
    }
    }
}

void TQSGScenegraphDrawCommandsNode::synchronizePlaced(TCursor& cursor, const TScenegraphDrawCommandWithChilds& group,
                                                       const QMatrix4x4& matrix)
{
    auto* const node = nextNode<QSGTransformNode>(cursor);
    if (node->matrix() != matrix)
        node->setMatrix(matrix);
    synchronizeChildren(node, group);
}

void TQSGScenegraphDrawCommandsNode::synchronizeSprite(TCursor& cursor, const TSpriteScenegraphDrawCommand& sprite)
{
    // The software renderer runs no shader, so it gets a picture that is highlighted already.
    const bool tinted = sprite.highlighted && textureProvider->isSoftwareRenderer();
    const auto* const texture =
        tinted ? getTexture(sprites::TEffectWrapperSpritesheetIdentifier(sprite.spriteIdentifier->clone(),
                                                                         sprites::ESpriteEffect::Tint, HighlightColor))
               : getTexture(*sprite.spriteIdentifier);
    if (!texture) {
        // What stood here stays until the new picture has come.
        if (cursor.candidate)
            cursor.candidate = cursor.candidate->nextSibling();
    } else if (sprite.highlighted) {
        nextNode<TQSGHighlightedSpriteNode>(cursor, sprite, *texture);
        incomplete = true;
    } else {
        nextNode<TQSGSpriteNode>(cursor, sprite, *texture);
    }
}

bool TQSGScenegraphDrawCommandsNode::appendToRun(TCursor& cursor, const TSpriteScenegraphDrawCommand& sprite)
{
    incomplete |= sprite.needsFurtherUpdates();
    const auto* const texture = getRepeatedTexture(*sprite.spriteIdentifier);
    if (!texture)
        return false;

    if (!cursor.run || !cursor.run->canAppend(**texture, sprite.smoothTextureFiltering)) {
        endRun(cursor);
        cursor.run = nextNode<TQSGSpriteRunNode>(cursor);
        cursor.run->begin(*texture, sprite.smoothTextureFiltering);
    }
    cursor.run->append(sprite.targetRect.topLeft(), **texture);
    return true;
}

void TQSGScenegraphDrawCommandsNode::appendFormerToRun(TCursor& cursor, const TSpriteScenegraphDrawCommand& sprite,
                                                       const TSpriteScenegraphDrawCommand* next)
{
    if (!cursor.run && cursor.candidate && typeid(*cursor.candidate) == typeid(TQSGSpriteRunNode)) {
        cursor.run = nextNode<TQSGSpriteRunNode>(cursor);
        cursor.run->beginAgain();
    }
    if (!cursor.run)
        return;

    // A sprite that is new here has none before it, but may have moved the next one from its place.
    const auto* const nextTexture = next ? getRepeatedTexture(*next->spriteIdentifier) : nullptr;
    const bool isNew = nextTexture && cursor.run->hadNext(next->targetRect.topLeft(), **nextTexture);
    std::span<const TSpriteTexturePointer> formerTextures;
    if (!isNew)
        formerTextures = previousTextures;
    if (auto former = cursor.run->appendFormer(sprite.targetRect, formerTextures))
        usedTextures.push_back(std::move(former));
}

void TQSGScenegraphDrawCommandsNode::endRun(TCursor& cursor)
{
    if (cursor.run)
        std::exchange(cursor.run, nullptr)->end();
}

void TQSGScenegraphDrawCommandsNode::releaseRest(TCursor& cursor)
{
    while (cursor.candidate)
        releaseNode(std::exchange(cursor.candidate, cursor.candidate->nextSibling()));
}

void TQSGScenegraphDrawCommandsNode::releaseNode(QSGNode* node)
{
    node->parent()->removeChildNode(node);
    TCursor children{node};
    releaseRest(children);

    if (auto* const sprite = dynamic_cast<TQSGSpriteNode*>(node))
        sprite->reset();
    else if (auto* const run = dynamic_cast<TQSGSpriteRunNode*>(node))
        run->reset();
    pools[typeid(*node)].emplace_back(node);
}

template <class Node, class... Content>
Node* TQSGScenegraphDrawCommandsNode::nextNode(TCursor& cursor, const Content&... content)
{
    QSGNode* const candidate = cursor.candidate;
    const bool fits = candidate && typeid(*candidate) == typeid(Node);
    auto* const node = static_cast<Node*>(fits ? candidate : takeFromPool<Node>());
    if constexpr (sizeof...(content) > 0)
        node->update(content...);

    if (!candidate) {
        cursor.parent->appendChildNode(node);
    } else if (!fits) {
        cursor.parent->insertChildNodeAfter(node, candidate);
        releaseNode(candidate);
    }
    cursor.candidate = node->nextSibling();
    return node;
}

template <class Node>
QSGNode* TQSGScenegraphDrawCommandsNode::takeFromPool()
{
    auto& pool = pools[typeid(Node)];
    if (pool.empty())
        return new Node;
    QSGNode* const node = pool.back().release();
    pool.pop_back();
    return node;
}

const TSpriteTexturePointer* TQSGScenegraphDrawCommandsNode::getTexture(const sprites::ISpriteIdentifier& identifier)
{
    auto texture = textureProvider->getOrCreateTexture(identifier);
    incomplete |= !texture || texture->stale;
    return texture ? &usedTextures.emplace_back(std::move(texture)) : nullptr;
}

const TSpriteTexturePointer*
TQSGScenegraphDrawCommandsNode::getRepeatedTexture(const sprites::ISpriteIdentifier& identifier)
{
    constexpr std::size_t Places = 2039;

    recentIdentifiers.resize(Places);
    auto& [known, index] = recentIdentifiers[reinterpret_cast<quintptr>(&identifier) % Places];
    if (known != &identifier) {
        if (!getTexture(identifier))
            return nullptr;
        known = &identifier;
        index = usedTextures.size() - 1;
    }
    return &usedTextures[index];
}

}
