#pragma once

#include <QString>

namespace velmo::shared {

// What the player reads for numbers of the game.

/// 1 knight, 2 paladin, 3 sorcerer, 4 druid.
QString vocationText(int vocation, bool isPromoted);
/// Physical for an unknown type.
QString damageTypeText(int damageType);
/// Empty for an unknown group.
QString spellCooldownGroupText(int group);
QString worldPvpTypeText(int type);

/// As the news documents spell the category, which is not translated. Throws std::invalid_argument for an unknown one.
QString newsCategoryText(int category);

}
