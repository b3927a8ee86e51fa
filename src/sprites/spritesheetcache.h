#pragma once

#include "sprites/spritesheetid.h"

#include <list>
#include <QHash>

namespace velmo::sprites {

/// The decoded sheets that were used last. Not for several threads: TSpritesheetManager guards it.
class TSpritesheetCache {
public:
    /// The capacity is a number of sheets.
    explicit TSpritesheetCache(quint32 capacity) : capacity(capacity) {}

    /// Drops the sheet that was not used for the longest time when the cache is full.
    void insert(const TSpritesheetID& id, const TSpritesheetPointer& sheet);
    /// Empty when the sheet isn't there.
    TSpritesheetPointer get(const TSpritesheetID& id);

private:
    struct TEntry {
        TSpritesheetID id;
        TSpritesheetPointer sheet;
    };

    quint32 capacity;
    /// The most recently used comes last.
    std::list<TEntry> entries;
    QHash<TSpritesheetID, std::list<TEntry>::iterator> entriesById;
};

/// How many sheets to keep on a computer with so many bytes of memory.
quint32 automaticSpritesheetCacheSize(quint64 installedMemory);

}
