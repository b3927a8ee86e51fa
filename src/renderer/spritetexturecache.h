#pragma once

#include "renderer/spritetexture.h"

#include <unordered_map>

namespace velmo::sprites {
class ISpriteIdentifier;
}

namespace velmo::renderer {

/// The textures that have been made, by sprite. Those in the atlas stay until a texture comes that lies outside it, as
/// all do when it is full; then the least recently used ones go. Those outside it live only as long as somebody draws
/// them. The software renderer has no atlas: there all stay until they are too many. Only for the thread that renders.
class TSpriteTextureCache {
public:
    /// In pixels. The software renderer has no atlas to tell when it is enough.
    static constexpr quint32 SoftwareCostLimit = 4096 * 4096;

    explicit TSpriteTextureCache(bool softwareRenderer) : softwareRenderer(softwareRenderer) {}

    /// Empty when there is none, or only a stale one.
    TSpriteTexturePointer lookup(const sprites::ISpriteIdentifier& identifier);
    /// A usable texture that is there already stays.
    void insert(const sprites::ISpriteIdentifier& identifier, const TSpriteTexturePointer& texture);
    void remove(const sprites::ISpriteIdentifier& identifier);
    void clear();

    /// Gives up about this fraction of the kept pixels, none of which is being drawn. Once a frame at most.
    void evict(double fraction);
    void beginFrame();

    quint32 getUsedCost() const { return usedCost; }

private:
    /// Points at the clone that its entry owns, or at what is looked for.
    using TKey = const sprites::ISpriteIdentifier*;
    struct THash {
        std::size_t operator()(TKey key) const;
    };
    struct TEqual {
        bool operator()(TKey a, TKey b) const;
    };
    template <class Pointer>
    struct TEntry {
        std::shared_ptr<const sprites::ISpriteIdentifier> identifier;
        /// Of the last use for a kept texture, of the insertion for the others.
        quint32 frame;
        Pointer texture;
    };
    template <class Pointer>
    using TTable = std::unordered_map<TKey, TEntry<Pointer>, THash, TEqual>;
    using TKeptTextures = TTable<TSpriteTexturePointer>;

    void makeRoomFor(const TSpriteTexture& texture);
    void drop(TKeptTextures::iterator entry);
    void dropLeastRecentlyUsed(quint32 cost);
    void ageLooseTextures();

    const bool softwareRenderer;
    quint32 frame = 0;
    bool evictedThisFrame = false;
    /// Of the kept textures.
    quint32 usedCost = 0;
    quint32 costLimit = 0;
    TKeptTextures kept;
    TTable<std::weak_ptr<TSpriteTexture>> loose;
};

}
