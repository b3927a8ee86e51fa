#include "sprites/spritesheetcache.h"

#include <algorithm>

namespace velmo::sprites {

void TSpritesheetCache::insert(const TSpritesheetID& id, const TSpritesheetPointer& sheet)
{
    if (entries.size() >= capacity && !entries.empty()) {
        entriesById.remove(entries.front().id);
        entries.pop_front();
    }
    if (!entriesById.contains(id))
        entriesById.insert(id, entries.insert(entries.end(), {id, sheet}));
}

TSpritesheetPointer TSpritesheetCache::get(const TSpritesheetID& id)
{
    const auto found = entriesById.constFind(id);
    if (found == entriesById.cend())
        return {};
    entries.splice(entries.end(), entries, *found);
    return entries.back().sheet;
}

quint32 automaticSpritesheetCacheSize(quint64 installedMemory)
{
    constexpr quint64 LeftToOthers = 4ull << 30;
    constexpr quint64 BytesOfSheet = 600'000;
    const quint64 spare = std::max(installedMemory, LeftToOthers) - LeftToOthers;
    return 350 + quint32(std::min<quint64>(spare / 2 / BytesOfSheet, 2000));
}

}
