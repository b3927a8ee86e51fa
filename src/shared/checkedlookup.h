#pragma once

#include <stdexcept>

namespace velmo::shared {

/// The value of a key that must be in the map; throws std::out_of_range when it isn't.
template <class Map, class Key>
auto& checkedLookup(Map& map, const Key& key)
{
    const auto found = map.find(key);
    if (found == map.end())
        throw std::out_of_range("The table has no such entry.");
    return found->second;
}

}
