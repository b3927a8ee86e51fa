#pragma once

#include "input/mouseinputtogameactionmapper.h"

#include <optional>

namespace velmo::input {

/// The mouse control schemes by the numbers that the options give them: classic (1), legacy (2) and smart left
/// click (3).
const std::map<quint8, std::vector<TMouseInputMapping>>& mouseControlSchemes();

/// The loot scheme whose click loots in this control scheme at first; none when only a menu does.
std::optional<int> lootSchemeOf(quint8 controlScheme);

/// Changes the classic scheme so that the loot scheme's click starts quick loot: the right click (0), Shift and
/// the right click (1, as it is already) or the left click (2).
void applyLootScheme(std::vector<TMouseInputMapping>& classicMappings, int lootScheme);

}
