#include "renderer/spritetexturecache.h"

#include "sprites/spriteidentifier.h"

#include <QSGTexture>

namespace velmo::renderer {

using sprites::ISpriteIdentifier;

namespace {

constexpr double EvictedFraction = 0.2;
/// While the atlas is less full than this, textures outside it that are older than so many frames are given up.
constexpr double RoomyAtlasUsage = 0.9;
constexpr quint32 LooseTextureFrames = 50;

}

std::size_t TSpriteTextureCache::THash::operator()(TKey key) const
{
    return key->hash();
}

bool TSpriteTextureCache::TEqual::operator()(TKey a, TKey b) const
{
    return sprites::spriteIdentifiersEqual(*a, *b);
}

TSpriteTexturePointer TSpriteTextureCache::lookup(const ISpriteIdentifier& identifier)
{
    if (const auto entry = kept.find(&identifier); entry != kept.end()) {
        entry->second.frame = frame;
        return entry->second.texture;
    }
    const auto entry = loose.find(&identifier);
    const auto texture = entry == loose.end() ? nullptr : entry->second.texture.lock();
    return texture && !texture->stale ? texture : nullptr;
}

void TSpriteTextureCache::insert(const ISpriteIdentifier& identifier, const TSpriteTexturePointer& texture)
{
    if (!texture || lookup(identifier))
        return;
    makeRoomFor(*texture);
    loose.erase(&identifier);

    const std::shared_ptr<const ISpriteIdentifier> key = identifier.clone();
    if (softwareRenderer || texture->texture->isAtlasTexture()) {
        kept.insert({key.get(), {key, frame, texture}});
        usedCost += texture->cost();
    } else {
        loose.insert({key.get(), {key, frame, texture}});
    }
}

void TSpriteTextureCache::remove(const ISpriteIdentifier& identifier)
{
    if (const auto entry = kept.find(&identifier); entry != kept.end()) {
        drop(entry);
    } else if (const auto texture = lookup(identifier)) {
        texture->stale = true;
        loose.erase(&identifier);
    }
}

void TSpriteTextureCache::clear()
{
    kept.clear();
    loose.clear();
    usedCost = 0;
    costLimit = 0;
}

void TSpriteTextureCache::evict(double fraction)
{
    if (std::exchange(evictedThisFrame, true))
        return;
    dropLeastRecentlyUsed(quint32(usedCost * fraction));
    ageLooseTextures();
}

void TSpriteTextureCache::beginFrame()
{
    ++frame;
    evictedThisFrame = false;
}

void TSpriteTextureCache::makeRoomFor(const TSpriteTexture& texture)
{
    if (evictedThisFrame)
        return;
    if (softwareRenderer) {
        costLimit = SoftwareCostLimit;
        if (usedCost >= costLimit)
            evict(EvictedFraction);
    } else if (texture.texture->isAtlasTexture()) {
        costLimit = std::max(costLimit, usedCost + texture.cost());
    } else {
        costLimit = usedCost;
        evict(EvictedFraction);
    }
}

void TSpriteTextureCache::drop(TKeptTextures::iterator entry)
{
    entry->second.texture->stale = true;
    usedCost -= entry->second.texture->cost();
    kept.erase(entry);
}

void TSpriteTextureCache::dropLeastRecentlyUsed(quint32 cost)
{
    std::vector<TKeptTextures::iterator> unused;
    for (auto entry = kept.begin(); entry != kept.end(); ++entry) {
        if (entry->second.texture.use_count() > 1)
            entry->second.frame = frame;
        else
            unused.push_back(entry);
    }
    std::ranges::sort(unused, {}, [](const auto& entry) { return entry->second.frame; });

    const quint32 costToKeep = usedCost - cost;
    for (auto entry = unused.begin(); entry != unused.end() && usedCost > costToKeep; ++entry)
        drop(*entry);
}

void TSpriteTextureCache::ageLooseTextures()
{
    std::erase_if(loose, [](const auto& entry) { return entry.second.texture.expired(); });
    if (costLimit != 0 && usedCost >= costLimit * RoomyAtlasUsage)
        return;
    for (const auto& [key, entry] : loose)
        if (frame - entry.frame > LooseTextureFrames)
            entry.texture.lock()->stale = true;
}

}
