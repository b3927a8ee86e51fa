#pragma once

#include <optional>
#include <QString>

namespace velmo::game {

// A blessing is one bit. This one protects new characters and can't be bought.
inline constexpr int AdventurersBlessing = 1;

bool isBlessing(int blessing);
QString blessingName(int blessing);
/// Its cell in the strip "blessings-icons".
int blessingIconIndex(int blessing);
/// The type of offer under which the store sells it.
std::optional<int> blessingOfferType(int blessing);

}
