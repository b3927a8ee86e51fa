#pragma once

#include <memory>
#include <QColor>
#include <QMatrix4x4>
#include <QRect>
#include <vector>

namespace velmo::appearances {
class IAppearanceInstanceSpriteInfo;
}
namespace velmo::sprites {
class ISpriteIdentifier;
}

/// What an item wants drawn, as a tree of plain data that knows neither the world nor the scene graph.
/// TQSGScenegraphDrawCommandsNode makes nodes and textures of it.
namespace velmo::renderer {

enum class EDrawCommandKind { Group = 1, Camera = 2, Opacity = 3, Sprite = 4, ColoredRectangle = 5 };

class IScenegraphDrawCommand {
public:
    virtual ~IScenegraphDrawCommand() = default;

    virtual EDrawCommandKind getKind() const = 0;
    /// A command equals only its clones; a group any group of its kind with equal children.
    virtual bool isEqual(const IScenegraphDrawCommand& other) const = 0;
    virtual int getId() const = 0;
    virtual bool hasChildren() const = 0;
    virtual std::unique_ptr<IScenegraphDrawCommand> clone() const = 0;
    /// The item is to be drawn again in the next frame.
    virtual bool needsFurtherUpdates() const = 0;
};

using TDrawCommandPointer = std::unique_ptr<IScenegraphDrawCommand>;

class TScenegraphDrawCommandBase : public IScenegraphDrawCommand {
public:
    bool isEqual(const IScenegraphDrawCommand& other) const override;
    int getId() const final { return id; }
    bool hasChildren() const override { return false; }
    bool needsFurtherUpdates() const final { return furtherUpdates; }
    void setNeedsFurtherUpdates(bool needed) { furtherUpdates = needed; }

protected:
    TScenegraphDrawCommandBase();

private:
    int id;
    bool furtherUpdates = false;
};

/// Later children are drawn over earlier ones.
class TScenegraphDrawCommandWithChilds : public TScenegraphDrawCommandBase {
public:
    TScenegraphDrawCommandWithChilds() = default;
    TScenegraphDrawCommandWithChilds(const TScenegraphDrawCommandWithChilds& other);

    EDrawCommandKind getKind() const override { return EDrawCommandKind::Group; }
    bool isEqual(const IScenegraphDrawCommand& other) const final;
    bool hasChildren() const final { return !children.empty(); }
    TDrawCommandPointer clone() const override;

    const std::vector<TDrawCommandPointer>& getChildren() const { return children; }
    std::vector<TDrawCommandPointer>& getChildren() { return children; }
    void addChild(TDrawCommandPointer child) { children.push_back(std::move(child)); }

private:
    std::vector<TDrawCommandPointer> children;
};

class TCameraScenegraphDrawCommand : public TScenegraphDrawCommandWithChilds {
public:
    QMatrix4x4 matrix;

    EDrawCommandKind getKind() const final { return EDrawCommandKind::Camera; }
    TDrawCommandPointer clone() const final;
};

std::unique_ptr<TCameraScenegraphDrawCommand> makeCameraDrawCommand(const QMatrix4x4& matrix);

class TOpacityScenegraphDrawCommand : public TScenegraphDrawCommandWithChilds {
public:
    float opacity;

    explicit TOpacityScenegraphDrawCommand(float opacity) : opacity(opacity) {}

    EDrawCommandKind getKind() const final { return EDrawCommandKind::Opacity; }
    TDrawCommandPointer clone() const final;
};

class TSpriteScenegraphDrawCommand : public TScenegraphDrawCommandBase {
public:
    /// Identifiers never change, so commands share them.
    std::shared_ptr<const sprites::ISpriteIdentifier> spriteIdentifier;
    /// The picture begins at its top-left corner and keeps its own size.
    QRect targetRect;
    bool highlighted = false;
    bool smoothTextureFiltering = false;

    TSpriteScenegraphDrawCommand() = default;
    TSpriteScenegraphDrawCommand(std::shared_ptr<const sprites::ISpriteIdentifier> identifier, const QRect& targetRect)
        : spriteIdentifier(std::move(identifier)), targetRect(targetRect)
    {
    }

    EDrawCommandKind getKind() const final { return EDrawCommandKind::Sprite; }
    TDrawCommandPointer clone() const final;
};

/// Draws a sprite of the map, or of an item that shows an object or a creature.
class TAppearanceInstanceSpriteScenegraphDrawCommand : public TSpriteScenegraphDrawCommand {
public:
    using TSpriteInfoPointer = std::shared_ptr<const appearances::IAppearanceInstanceSpriteInfo>;

    TAppearanceInstanceSpriteScenegraphDrawCommand() = default;
    TAppearanceInstanceSpriteScenegraphDrawCommand(const TSpriteInfoPointer& spriteInfo, QPoint position);

    /// Lets a command that is kept from frame to frame draw something else.
    void setSprite(const TSpriteInfoPointer& spriteInfo, QPoint position);
};

class TColoredRectangleScenegraphDrawCommand : public TScenegraphDrawCommandBase {
public:
    QColor color;
    QRectF rect;

    TColoredRectangleScenegraphDrawCommand(const QColor& color, const QRect& rect) : color(color), rect(rect) {}

    EDrawCommandKind getKind() const final { return EDrawCommandKind::ColoredRectangle; }
    TDrawCommandPointer clone() const final;
};

/// Keeps a tree for an item to draw.
class IScenegraphDrawCommandProvider {
public:
    virtual ~IScenegraphDrawCommandProvider() = default;

    /// Empty when there is nothing to draw.
    virtual const TDrawCommandPointer& getDrawCommand() const = 0;
};

}
