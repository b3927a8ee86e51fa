#include "sprites/spriteidentifier.h"

#include "sprites/hashcombine.h"

#include <initializer_list>
#include <typeinfo>

namespace velmo::sprites {

namespace {

quint32 hashOf(std::initializer_list<quint32> values)
{
    quint32 hash = 0;
    for (const quint32 value : values)
        hash = hashCombine(hash, value);
    return hash;
}

}

bool spriteIdentifiersEqual(const ISpriteIdentifier& a, const ISpriteIdentifier& b)
{
    return typeid(a) == typeid(b) && a.kind() == b.kind() && a.equals(b);
}

quint32 spriteIdentifierHash(const ISpriteIdentifier& identifier)
{
    return hashOf({quint32(identifier.kind()), identifier.hash()});
}

std::unique_ptr<ISpriteIdentifier> TImageResourceSpriteIdentifier::clone() const
{
    return std::make_unique<TImageResourceSpriteIdentifier>(*this);
}

bool TImageResourceSpriteIdentifier::equals(const ISpriteIdentifier& other) const
{
    const auto& that = static_cast<const TImageResourceSpriteIdentifier&>(other);
    return path == that.path && sourceRect == that.sourceRect;
}

quint32 TImageResourceSpriteIdentifier::hash() const
{
    return hashOf({qHash(path, 0), quint32(sourceRect.left()), quint32(sourceRect.top()), quint32(sourceRect.width()),
                   quint32(sourceRect.height())});
}

std::unique_ptr<ISpriteIdentifier> TAssetSpritesheetIdentifier::clone() const
{
    return std::make_unique<TAssetSpritesheetIdentifier>(*this);
}

bool TAssetSpritesheetIdentifier::equals(const ISpriteIdentifier& other) const
{
    return name == static_cast<const TAssetSpritesheetIdentifier&>(other).name;
}

quint32 TAssetSpritesheetIdentifier::hash() const
{
    return hashOf({qHash(name, 0)});
}

std::unique_ptr<ISpriteIdentifier> TMinimapTileSpritesheetIdentifier::clone() const
{
    return std::make_unique<TMinimapTileSpritesheetIdentifier>(*this);
}

bool TMinimapTileSpritesheetIdentifier::equals(const ISpriteIdentifier& other) const
{
    const auto& that = static_cast<const TMinimapTileSpritesheetIdentifier&>(other);
    return tile == that.tile && image == that.image && scale == that.scale;
}

quint32 TMinimapTileSpritesheetIdentifier::hash() const
{
    // The two zeros are equal and must hash alike.
    const quint32 scaleBits = scale == 0 ? 0 : std::bit_cast<quint32>(scale);
    return hashOf({quint32(std::hash<worldmap::TWorldMapCoordinate>()(tile)), scaleBits, quint32(image)});
}

std::unique_ptr<ISpriteIdentifier> TEffectWrapperSpritesheetIdentifier::clone() const
{
    return std::make_unique<TEffectWrapperSpritesheetIdentifier>(wrapped->clone(), effect, color);
}

bool TEffectWrapperSpritesheetIdentifier::equals(const ISpriteIdentifier& other) const
{
    const auto& that = static_cast<const TEffectWrapperSpritesheetIdentifier&>(other);
    return spriteIdentifiersEqual(*wrapped, *that.wrapped) && color == that.color && effect == that.effect;
}

quint32 TEffectWrapperSpritesheetIdentifier::hash() const
{
    return hashOf({spriteIdentifierHash(*wrapped), color.rgba(), quint32(effect)});
}

}
