#pragma once

#include "sprites/spritesheetid.h"
#include "worldmap/worldmapcoordinate.h"

#include <QColor>
#include <QRect>

namespace velmo::sprites {

enum class ESpriteIdentifierKind {
    ImageResource = 1,
    AppearanceInstanceSpriteInfo = 2,
    AssetSpritesheet = 3,
    MinimapTile = 4,
    EffectWrapper = 5
};

/// Names something that can be drawn; TSpriteResolver makes its pixels. Equal identifiers have equal pictures, so that
/// textures can be kept by them; when a minimap tile changes, a game action tells. Whoever has only a reference keeps a
/// clone.
class ISpriteIdentifier {
public:
    virtual ~ISpriteIdentifier() = default;

    virtual ESpriteIdentifierKind kind() const = 0;
    virtual std::unique_ptr<ISpriteIdentifier> clone() const = 0;
    /// Only for one of the same class; others compare with spriteIdentifiersEqual.
    virtual bool equals(const ISpriteIdentifier& other) const = 0;
    virtual quint32 hash() const = 0;
};

bool spriteIdentifiersEqual(const ISpriteIdentifier& a, const ISpriteIdentifier& b);
quint32 spriteIdentifierHash(const ISpriteIdentifier& identifier);

enum class EResourceKind { Image = 1 };

/// Something from the resource bundle.
class IResourceSpriteIdentifier {
public:
    virtual ~IResourceSpriteIdentifier() = default;
    virtual EResourceKind resourceKind() const = 0;
};

/// A part of an image of the resource bundle.
class TImageResourceSpriteIdentifier : public IResourceSpriteIdentifier, public ISpriteIdentifier {
public:
    TImageResourceSpriteIdentifier(const QString& path, const QRect& sourceRect) : path(path), sourceRect(sourceRect) {}

    const QString& getPath() const { return path; }
    const QRect& getSourceRect() const { return sourceRect; }

    EResourceKind resourceKind() const override { return EResourceKind::Image; }
    ESpriteIdentifierKind kind() const override { return ESpriteIdentifierKind::ImageResource; }
    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override;

private:
    QString path;
    QRect sourceRect;
};

/// A whole picture of the assets, such as one of the encyclopedia's map.
class TAssetSpritesheetIdentifier : public ISpriteIdentifier {
public:
    /// The scale is the number of the picture's pixels per logical pixel; it doesn't tell pictures apart.
    TAssetSpritesheetIdentifier(const TSpritesheetID& name, float scale) : name(name), scale(scale) {}

    const TSpritesheetID& getName() const { return name; }
    float getScale() const { return scale; }

    ESpriteIdentifierKind kind() const override { return ESpriteIdentifierKind::AssetSpritesheet; }
    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override;

private:
    TSpritesheetID name;
    float scale;
};

enum class EMinimapTileImage { Color = 0, UnexploredMask = 1 };

/// A picture of a tile of the explored minimap.
class TMinimapTileSpritesheetIdentifier : public ISpriteIdentifier {
public:
    /// The tile is named by its first field.
    TMinimapTileSpritesheetIdentifier(const worldmap::TWorldMapCoordinate& tile, EMinimapTileImage image, float scale)
        : tile(tile), image(image), scale(scale)
    {
    }

    const worldmap::TWorldMapCoordinate& getTile() const { return tile; }
    EMinimapTileImage getImage() const { return image; }
    float getScale() const { return scale; }

    ESpriteIdentifierKind kind() const override { return ESpriteIdentifierKind::MinimapTile; }
    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override;

private:
    worldmap::TWorldMapCoordinate tile;
    EMinimapTileImage image;
    float scale;
};

enum class ESpriteEffect {
    /// Mixes the picture with the colour.
    Tint = 0,
    /// Gives every pixel the colour and keeps the form.
    Recolor = 1
};

/// Another identifier's picture with an effect on it.
class TEffectWrapperSpritesheetIdentifier : public ISpriteIdentifier {
public:
    TEffectWrapperSpritesheetIdentifier(std::unique_ptr<ISpriteIdentifier> wrapped, ESpriteEffect effect,
                                        const QColor& color)
        : wrapped(std::move(wrapped)), effect(effect), color(color)
    {
    }

    const ISpriteIdentifier& getWrapped() const { return *wrapped; }
    ESpriteEffect getEffect() const { return effect; }
    const QColor& getColor() const { return color; }

    ESpriteIdentifierKind kind() const override { return ESpriteIdentifierKind::EffectWrapper; }
    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override;

private:
    std::unique_ptr<ISpriteIdentifier> wrapped;
    ESpriteEffect effect;
    QColor color;
};

}
