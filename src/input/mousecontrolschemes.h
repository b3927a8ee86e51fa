#pragma once

#include "input/mouseinputtogameactionmapper.h"

namespace velmo::input {

/// The mouse control schemes by the numbers that the options give them: classic (1), legacy (2) and smart left
/// click (3).
const std::map<quint8, std::vector<TMouseInputMapping>>& mouseControlSchemes();

/// Changes the classic scheme so that the loot scheme's click starts quick loot: the right click (0), Shift and
/// the right click (1, as it is already) or the left click (2).
void applyLootScheme(std::vector<TMouseInputMapping>& classicMappings, int lootScheme);

}
