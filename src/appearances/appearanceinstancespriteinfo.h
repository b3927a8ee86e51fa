#pragma once

#include "appearances/appearancetypespritesinfo.h"
#include "appearances/outfitconfiguration.h"
#include "sprites/spriteidentifier.h"

namespace velmo::appearances {

enum class ESpriteInfoKind {
    Spritesheet = 0,
    Masked = 1,
    Layered = 2,
    CreatureMark = 3,
    WorldmapHighlightBaseplate = 5,
    Dummy = 7
};

/// What one drawn picture consists of. Never changes, so that appearance instances can share it.
class IAppearanceInstanceSpriteInfo : public sprites::ISpriteIdentifier {
public:
    sprites::ESpriteIdentifierKind kind() const final
    {
        return sprites::ESpriteIdentifierKind::AppearanceInstanceSpriteInfo;
    }

    virtual ESpriteInfoKind getSpriteInfoKind() const = 0;
    /// The part of the picture that counts as the thing's body.
    virtual QRect getBoundingRect() const = 0;
    virtual QSize getSpriteSize() const = 0;
};

using TSpriteInfoPointer = std::shared_ptr<const IAppearanceInstanceSpriteInfo>;

/// Two empty pointers are equal.
bool isEqualSpriteInfo(const TSpriteInfoPointer& a, const TSpriteInfoPointer& b);

/// One sprite of a sheet.
class TSpritesheetAppearanceInstanceSpriteInfo : public IAppearanceInstanceSpriteInfo {
public:
    TSpritesheetAppearanceInstanceSpriteInfo(std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo> sprite,
                                             const QRect& boundingRect);

    virtual quint32 getSpriteId() const;
    const std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo>& getSprite() const { return sprite; }

    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override { return getSpriteId(); }
    ESpriteInfoKind getSpriteInfoKind() const override { return ESpriteInfoKind::Spritesheet; }
    QRect getBoundingRect() const override { return boundingRect; }
    QSize getSpriteSize() const override;

private:
    std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo> sprite;
    QRect boundingRect;
};

/// A sprite whose parts get the colours that a mask tells. Either sprite may be missing; nothing is drawn then.
class TMaskedAppearanceInstanceSpriteInfo : public IAppearanceInstanceSpriteInfo {
public:
    TMaskedAppearanceInstanceSpriteInfo(std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo> base,
                                        std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo> mask,
                                        const TOutfitColorSet& colors, const QRect& boundingRect);

    const std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo>& getBase() const { return base; }
    const std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo>& getMask() const { return mask; }
    const TOutfitColorSet& getColors() const { return colors; }

    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override;
    ESpriteInfoKind getSpriteInfoKind() const override { return ESpriteInfoKind::Masked; }
    QRect getBoundingRect() const override { return boundingRect; }
    QSize getSpriteSize() const override;

private:
    std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo> base;
    std::shared_ptr<const sprites::TSpriteFromSpritesheetInfo> mask;
    TOutfitColorSet colors;
    QRect boundingRect;
};

/// Pictures over each other, the lowest first.
class TLayeredAppearanceInstanceSpriteInfo : public IAppearanceInstanceSpriteInfo {
public:
    TLayeredAppearanceInstanceSpriteInfo(TSpriteInfos layers, const QRect& boundingRect)
        : layers(std::move(layers)), boundingRect(boundingRect)
    {
    }

    const TSpriteInfos& getLayers() const { return layers; }

    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override;
    ESpriteInfoKind getSpriteInfoKind() const override { return ESpriteInfoKind::Layered; }
    QRect getBoundingRect() const override { return boundingRect; }
    QSize getSpriteSize() const override { return layers.empty() ? QSize(0, 0) : layers.front()->getSpriteSize(); }

private:
    TSpriteInfos layers;
    QRect boundingRect;
};

/// The frames that mark a creature, the outermost first.
class TCreatureMarkAppearanceInstanceSpriteInfo : public IAppearanceInstanceSpriteInfo {
public:
    explicit TCreatureMarkAppearanceInstanceSpriteInfo(std::vector<QColor> colors) : colors(std::move(colors)) {}

    virtual const std::vector<QColor>& getMarkColors() const { return colors; }

    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override;
    ESpriteInfoKind getSpriteInfoKind() const override { return ESpriteInfoKind::CreatureMark; }
    QRect getBoundingRect() const override { return {0, 0, 32, 32}; }
    QSize getSpriteSize() const override { return {32, 32}; }

private:
    std::vector<QColor> colors;
};

/// The animated frame around the field that the mouse points at.
class TWorldmapHighlightBaseplateSpriteInfo : public IAppearanceInstanceSpriteInfo {
public:
    explicit TWorldmapHighlightBaseplateSpriteInfo(quint8 frame) : frame(frame) {}

    virtual quint8 getAnimationFrame() const { return frame; }

    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier& other) const override;
    quint32 hash() const override { return frame; }
    ESpriteInfoKind getSpriteInfoKind() const override { return ESpriteInfoKind::WorldmapHighlightBaseplate; }
    QRect getBoundingRect() const override { return {0, 0, 32, 32}; }
    QSize getSpriteSize() const override { return {32, 32}; }

private:
    quint8 frame;
};

/// Draws nothing.
class TDummyAppearanceInstanceSpriteInfo : public IAppearanceInstanceSpriteInfo {
public:
    std::unique_ptr<ISpriteIdentifier> clone() const override;
    bool equals(const ISpriteIdentifier&) const override { return true; }
    quint32 hash() const override { return 0; }
    ESpriteInfoKind getSpriteInfoKind() const override { return ESpriteInfoKind::Dummy; }
    QRect getBoundingRect() const override { return {}; }
    QSize getSpriteSize() const override { return {0, 0}; }
};

}
