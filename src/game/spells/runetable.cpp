#include "game/spells/runetable.h"

#include <algorithm>

namespace velmo::game {

namespace {

using enum ESpellGroup;
using namespace ProfessionMask;

constexpr struct {
    quint16 objectType;
    quint8 spell;
    ESpellGroup group;
    quint8 professions;
    quint16 level;
    quint16 magicLevel;
    quint16 mana;
    qint64 cooldown;
    qint64 groupCooldown;
} Rows[] = {
    {3148, 30, Support, Everybody, 17, 3, 0, 2000, 2000},
    {3149, 55, Attack, Everybody, 37, 10, 0, 2000, 2000},
    {3152, 4, Healing, Everybody, 15, 1, 0, 1000, 1000},
    {3153, 31, Healing, Everybody, 15, 0, 0, 1000, 1000},
    {3155, 21, Attack, Everybody, 45, 15, 0, 2000, 2000},
    {3156, 94, Attack, Druid, 27, 8, 0, 2000, 2000},
    {3158, 114, Attack, Everybody, 28, 4, 0, 2000, 2000},
    {3160, 5, Healing, Everybody, 24, 4, 0, 1000, 1000},
    {3161, 115, Attack, Everybody, 30, 4, 0, 2000, 2000},
    {3164, 27, Attack, Everybody, 18, 3, 0, 2000, 2000},
    {3165, 54, Attack, Druid, 54, 18, 1400, 6000, 2000},
    {3166, 33, Attack, Everybody, 41, 9, 0, 2000, 2000},
    {3172, 26, Attack, Everybody, 14, 0, 0, 2000, 2000},
    {3173, 91, Attack, Everybody, 25, 4, 0, 2000, 2000},
    {3174, 7, Attack, Everybody, 15, 0, 0, 2000, 2000},
    {3175, 116, Attack, Everybody, 28, 4, 0, 2000, 2000},
    {3176, 32, Attack, Everybody, 29, 5, 0, 2000, 2000},
    {3177, 12, Support, Everybody, 16, 5, 0, 2000, 2000},
    {3178, 14, Support, Everybody, 27, 4, 0, 2000, 2000},
    {3179, 77, Attack, Everybody, 24, 3, 0, 2000, 2000},
    {3180, 86, Attack, Everybody, 32, 9, 0, 2000, 2000},
    {3182, 130, Attack, Paladin, 27, 4, 0, 2000, 2000},
    {3188, 25, Attack, Everybody, 15, 1, 0, 2000, 2000},
    {3189, 15, Attack, Everybody, 27, 4, 0, 2000, 2000},
    {3190, 28, Attack, Everybody, 33, 6, 0, 2000, 2000},
    {3191, 16, Attack, Everybody, 30, 4, 0, 2000, 2000},
    {3192, 17, Attack, Everybody, 27, 5, 0, 2000, 2000},
    {3195, 50, Attack, Everybody, 27, 7, 0, 2000, 2000},
    {3197, 78, Support, Everybody, 21, 4, 0, 2000, 2000},
    {3198, 8, Attack, Everybody, 25, 3, 0, 2000, 2000},
    {3200, 18, Attack, Everybody, 31, 6, 0, 2000, 2000},
    {3202, 117, Attack, Everybody, 28, 4, 0, 2000, 2000},
    {3203, 83, Support, Everybody, 27, 4, 0, 2000, 2000},
    {17512, 168, Attack, Everybody, 1, 0, 0, 2000, 2000},
    {21351, 180, Attack, Paladin | Mages, 1, 0, 0, 2000, 2000},
    {21352, 179, Attack, Paladin | Mages, 1, 0, 0, 2000, 2000},
};

}

const std::map<quint16, TRuneInfo>& getRuneTable()
{
    static const auto table = [] {
        std::map<quint16, TRuneInfo> runes;
        for (const auto& row : Rows)
            runes[row.objectType] = {
                {row.group, None, row.level, row.professions, row.mana, row.cooldown, row.groupCooldown, 0},
                row.objectType,
                ESpell(row.spell),
                row.magicLevel};
        return runes;
    }();
    return table;
}

const TRuneInfo* findRune(quint16 objectTypeId)
{
    const auto found = getRuneTable().find(objectTypeId);
    return found == getRuneTable().end() ? nullptr : &found->second;
}

bool findRuneTypeForSpell(ESpell spell, quint16& objectTypeId)
{
    const auto found = std::ranges::find_if(Rows, [spell](const auto& row) { return ESpell(row.spell) == spell; });
    if (found == std::end(Rows))
        return false;
    objectTypeId = found->objectType;
    return true;
}

}
