#include "shared/text/gametexts.h"

#include <iterator>
#include <QCoreApplication>
#include <stdexcept>

namespace velmo::shared {
namespace {

constexpr const char* Vocations[][2] = {
    {QT_TRID_NOOP("knight"), QT_TRID_NOOP("knight_promoted")},
    {QT_TRID_NOOP("paladin"), QT_TRID_NOOP("paladin_promoted")},
    {QT_TRID_NOOP("sorcerer"), QT_TRID_NOOP("sorcerer_promoted")},
    {QT_TRID_NOOP("druid"), QT_TRID_NOOP("druid_promoted")},
};

constexpr const char* DamageTypes[] = {
    QT_TRID_NOOP("damagetype_physical"),  QT_TRID_NOOP("damagetype_fire"),      QT_TRID_NOOP("damagetype_earth"),
    QT_TRID_NOOP("damagetype_energy"),    QT_TRID_NOOP("damagetype_ice"),       QT_TRID_NOOP("damagetype_holy"),
    QT_TRID_NOOP("damagetype_death"),     QT_TRID_NOOP("damagetype_healing"),   QT_TRID_NOOP("damagetype_drowning"),
    QT_TRID_NOOP("damagetype_lifeleech"), QT_TRID_NOOP("damagetype_manadrain"),
};

constexpr const char* SpellCooldownGroups[] = {
    QT_TRID_NOOP("spellcooldown_spell_attack"),  QT_TRID_NOOP("spellcooldown_spell_healing"),
    QT_TRID_NOOP("spellcooldown_spell_support"), QT_TRID_NOOP("spellcooldown_spell_special"),
    QT_TRID_NOOP("spellcooldown_spell_conjure"), QT_TRID_NOOP("spellcooldown_spell_crippling"),
    QT_TRID_NOOP("spellcooldown_spell_focus"),   QT_TRID_NOOP("spellcooldown_spell_ultimate_strikes"),
};

constexpr const char* WorldPvpTypes[] = {
    QT_TRID_NOOP("world_pvp_open"),       QT_TRID_NOOP("world_pvp_optional"),       QT_TRID_NOOP("world_pvp_hardcore"),
    QT_TRID_NOOP("world_pvp_retro_open"), QT_TRID_NOOP("world_pvp_retro_hardcore"),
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
    return qtTrId(keys ? (*keys)[isPromoted] : QT_TRID_NOOP("none"));
}

QString damageTypeText(int damageType)
{
    const auto* key = entryAt(DamageTypes, damageType);
    return qtTrId(key ? *key : DamageTypes[0]);
}

QString spellCooldownGroupText(int group)
{
    const auto* key = entryAt(SpellCooldownGroups, group - 1);
    return key ? qtTrId(*key) : QString();
}

QString worldPvpTypeText(int type)
{
    const auto* key = entryAt(WorldPvpTypes, type);
    return qtTrId(key ? *key : QT_TRID_NOOP("dummy_unknown"));
}

QString newsCategoryText(int category)
{
    const auto* text = entryAt(NewsCategories, category);
    if (!text)
        throw std::invalid_argument("There is no news category " + std::to_string(category));
    return *text;
}

}
