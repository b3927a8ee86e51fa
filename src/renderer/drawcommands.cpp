#include "renderer/drawcommands.h"

#include "appearances/appearanceinstancespriteinfo.h"

namespace velmo::renderer {

TScenegraphDrawCommandBase::TScenegraphDrawCommandBase()
{
    static unsigned nextId = 0;
    id = int(nextId++);
}

bool TScenegraphDrawCommandBase::isEqual(const IScenegraphDrawCommand& other) const
{
    return other.getKind() == getKind() && other.getId() == id;
}

TScenegraphDrawCommandWithChilds::TScenegraphDrawCommandWithChilds(const TScenegraphDrawCommandWithChilds& other)
    : TScenegraphDrawCommandBase(other)
{
    for (const auto& child : other.children)
        addChild(child->clone());
}

bool TScenegraphDrawCommandWithChilds::isEqual(const IScenegraphDrawCommand& other) const
{
    return other.getKind() == getKind() &&
           std::ranges::equal(children, static_cast<const TScenegraphDrawCommandWithChilds&>(other).children,
                              [](const auto& a, const auto& b) { return a->isEqual(*b); });
}

TDrawCommandPointer TScenegraphDrawCommandWithChilds::clone() const
{
    return std::make_unique<TScenegraphDrawCommandWithChilds>(*this);
}

TDrawCommandPointer TCameraScenegraphDrawCommand::clone() const
{
    return std::make_unique<TCameraScenegraphDrawCommand>(*this);
}

std::unique_ptr<TCameraScenegraphDrawCommand> makeCameraDrawCommand(const QMatrix4x4& matrix)
{
    auto camera = std::make_unique<TCameraScenegraphDrawCommand>();
    camera->matrix = matrix;
    return camera;
}

TDrawCommandPointer TOpacityScenegraphDrawCommand::clone() const
{
    return std::make_unique<TOpacityScenegraphDrawCommand>(*this);
}

TDrawCommandPointer TSpriteScenegraphDrawCommand::clone() const
{
    return std::make_unique<TSpriteScenegraphDrawCommand>(*this);
}

TAppearanceInstanceSpriteScenegraphDrawCommand::TAppearanceInstanceSpriteScenegraphDrawCommand(
    const TSpriteInfoPointer& spriteInfo, QPoint position)
{
    setSprite(spriteInfo, position);
}

void TAppearanceInstanceSpriteScenegraphDrawCommand::setSprite(const TSpriteInfoPointer& spriteInfo, QPoint position)
{
    if (spriteIdentifier != spriteInfo) {
        spriteIdentifier = spriteInfo;
        targetRect = spriteInfo->getBoundingRect();
    }
    targetRect.moveTopLeft(position);
}

TDrawCommandPointer TColoredRectangleScenegraphDrawCommand::clone() const
{
    return std::make_unique<TColoredRectangleScenegraphDrawCommand>(*this);
}

}
