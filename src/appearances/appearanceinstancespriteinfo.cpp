#include "appearances/appearanceinstancespriteinfo.h"

#include "sprites/hashcombine.h"
#include "sprites/spritefromspritesheetinfo.h"

#include <algorithm>

namespace velmo::appearances {

using sprites::hashCombine;
using sprites::ISpriteIdentifier;
using sprites::TSpriteFromSpritesheetInfo;

namespace {

/// A missing sprite counts as the empty one.
const std::shared_ptr<const TSpriteFromSpritesheetInfo>&
orEmpty(const std::shared_ptr<const TSpriteFromSpritesheetInfo>& sprite)
{
    return sprite ? sprite : TSpriteFromSpritesheetInfo::empty();
}

}

bool isEqualSpriteInfo(const TSpriteInfoPointer& a, const TSpriteInfoPointer& b)
{
    return a == b || (a && b && spriteIdentifiersEqual(*a, *b));
}

TSpritesheetAppearanceInstanceSpriteInfo::TSpritesheetAppearanceInstanceSpriteInfo(
    std::shared_ptr<const TSpriteFromSpritesheetInfo> sprite, const QRect& boundingRect)
    : sprite(std::move(sprite)), boundingRect(boundingRect)
{
}

quint32 TSpritesheetAppearanceInstanceSpriteInfo::getSpriteId() const
{
    return orEmpty(sprite)->spriteId;
}

std::unique_ptr<ISpriteIdentifier> TSpritesheetAppearanceInstanceSpriteInfo::clone() const
{
    return std::make_unique<TSpritesheetAppearanceInstanceSpriteInfo>(*this);
}

bool TSpritesheetAppearanceInstanceSpriteInfo::equals(const ISpriteIdentifier& other) const
{
    return getSpriteId() == static_cast<const TSpritesheetAppearanceInstanceSpriteInfo&>(other).getSpriteId();
}

QSize TSpritesheetAppearanceInstanceSpriteInfo::getSpriteSize() const
{
    return orEmpty(sprite)->rect.size();
}

TMaskedAppearanceInstanceSpriteInfo::TMaskedAppearanceInstanceSpriteInfo(
    std::shared_ptr<const TSpriteFromSpritesheetInfo> base, std::shared_ptr<const TSpriteFromSpritesheetInfo> mask,
    const TOutfitColorSet& colors, const QRect& boundingRect)
    : base(std::move(base)), mask(std::move(mask)), colors(colors), boundingRect(boundingRect)
{
}

std::unique_ptr<ISpriteIdentifier> TMaskedAppearanceInstanceSpriteInfo::clone() const
{
    return std::make_unique<TMaskedAppearanceInstanceSpriteInfo>(*this);
}

bool TMaskedAppearanceInstanceSpriteInfo::equals(const ISpriteIdentifier& other) const
{
    const auto& that = static_cast<const TMaskedAppearanceInstanceSpriteInfo&>(other);
    return orEmpty(base)->spriteId == orEmpty(that.base)->spriteId &&
           orEmpty(mask)->spriteId == orEmpty(that.mask)->spriteId && colors == that.colors;
}

quint32 TMaskedAppearanceInstanceSpriteInfo::hash() const
{
    return hashCombine(hashCombine(hashCombine(0, orEmpty(base)->spriteId), orEmpty(mask)->spriteId), colors.code);
}

QSize TMaskedAppearanceInstanceSpriteInfo::getSpriteSize() const
{
    return orEmpty(base)->rect.size();
}

std::unique_ptr<ISpriteIdentifier> TLayeredAppearanceInstanceSpriteInfo::clone() const
{
    return std::make_unique<TLayeredAppearanceInstanceSpriteInfo>(*this);
}

bool TLayeredAppearanceInstanceSpriteInfo::equals(const ISpriteIdentifier& other) const
{
    const auto& that = static_cast<const TLayeredAppearanceInstanceSpriteInfo&>(other);
    return std::equal(layers.begin(), layers.end(), that.layers.begin(), that.layers.end(), isEqualSpriteInfo);
}

quint32 TLayeredAppearanceInstanceSpriteInfo::hash() const
{
    quint32 hash = 0;
    for (const auto& layer : layers)
        hash = hashCombine(hash, spriteIdentifierHash(*layer));
    return hash;
}

std::unique_ptr<ISpriteIdentifier> TCreatureMarkAppearanceInstanceSpriteInfo::clone() const
{
    return std::make_unique<TCreatureMarkAppearanceInstanceSpriteInfo>(*this);
}

bool TCreatureMarkAppearanceInstanceSpriteInfo::equals(const ISpriteIdentifier& other) const
{
    return colors == static_cast<const TCreatureMarkAppearanceInstanceSpriteInfo&>(other).colors;
}

quint32 TCreatureMarkAppearanceInstanceSpriteInfo::hash() const
{
    quint32 hash = 0;
    for (const auto& color : colors)
        hash = hashCombine(hash, color.rgb());
    return hash;
}

std::unique_ptr<ISpriteIdentifier> TWorldmapHighlightBaseplateSpriteInfo::clone() const
{
    return std::make_unique<TWorldmapHighlightBaseplateSpriteInfo>(*this);
}

bool TWorldmapHighlightBaseplateSpriteInfo::equals(const ISpriteIdentifier& other) const
{
    return frame == static_cast<const TWorldmapHighlightBaseplateSpriteInfo&>(other).frame;
}

std::unique_ptr<ISpriteIdentifier> TDummyAppearanceInstanceSpriteInfo::clone() const
{
    return std::make_unique<TDummyAppearanceInstanceSpriteInfo>(*this);
}

}
