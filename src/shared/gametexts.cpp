#include "shared/gametexts.h"

#include <iterator>
#include <QCoreApplication>
#include <stdexcept>

namespace velmo::shared {
namespace {

constexpr const char* Vocations[][2] = {
    {"knight", "knight_promoted"},
    {"paladin", "paladin_promoted"},
    {"sorcerer", "sorcerer_promoted"},
    {"druid", "druid_promoted"},
};

constexpr const char* SpellCooldownGroups[] = {
    "spellcooldown_spell_attack",  "spellcooldown_spell_healing",          "spellcooldown_spell_support",
    "spellcooldown_spell_special", "spellcooldown_spell_conjure",          "spellcooldown_spell_crippling",
    "spellcooldown_spell_focus",   "spellcooldown_spell_ultimate_strikes",
};

constexpr const char* WorldPvpTypes[] = {
    "world_pvp_open", "world_pvp_optional", "world_pvp_hardcore", "world_pvp_retro_open", "world_pvp_retro_hardcore",
};

constexpr const char* NewsCategories[] = {
    "CLIENT FEATURES", "USEFUL INFO", "GAME CONTENTS", "MAJOR UPDATES", "SUPPORT",
};

/// The entry of a table, or null.
template <typename Entry, std::size_t Size>
const Entry* entryAt(const Entry (&table)[Size], int index)
{
    return index >= 0 && index < int(Size) ? &table[index] : nullptr;
}

}

QString vocationText(int vocation, bool isPromoted)
{
    const auto* keys = entryAt(Vocations, vocation - 1);
    return qtTrId(keys ? (*keys)[isPromoted] : "none");
}

QString spellCooldownGroupText(int group)
{
    const auto* key = entryAt(SpellCooldownGroups, group - 1);
    return key ? qtTrId(*key) : QString();
}

QString worldPvpTypeText(int type)
{
    const auto* key = entryAt(WorldPvpTypes, type);
    return qtTrId(key ? *key : "dummy_unknown");
}

QString newsCategoryText(int category)
{
    const auto* text = entryAt(NewsCategories, category);
    if (!text)
        throw std::invalid_argument("Implement me: missing case statement!");
    return *text;
}

}
