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
    constexpr quint64 GiB = quint64(1) << 30;
    constexpr quint64 SheetBytes = 600'000;
    constexpr quint64 FewestSheets = 350;
    constexpr quint64 MostSheetsMore = 2000;

    const quint64 spareMemory = installedMemory > 4 * GiB ? installedMemory - 4 * GiB : 0;
    return quint32(std::min(std::min(spareMemory / 2, 2 * GiB) / SheetBytes, MostSheetsMore) + FewestSheets);
}

}
