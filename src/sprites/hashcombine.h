#pragma once

#include <bit>
#include <QtGlobal>

namespace velmo::sprites {

/// Mixes a value into a hash, the same on all platforms.
constexpr quint32 hashCombine(quint32 seed, quint32 value)
{
    value = std::rotl(value * 0xcc9e2d51u, 15) * 0x1b873593u;
    return std::rotl(seed ^ value, 13) * 5 + 0xe6546b64u;
}

}
