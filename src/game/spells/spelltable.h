#pragma once

#include "creatures/creatureproperties.h"

#include <map>
#include <QString>
#include <set>

/// What the client knows of spells by itself: the server names them by their ids.
namespace velmo::game {

/// The server's ids of spells. getSpellTable() doesn't have all of them.
enum class ESpell : quint8 { None };

/// While the cooldown of a group runs, all its spells wait.
enum class ESpellGroup : quint8 { None, Attack, Healing, Support, Special, Conjure, Crippling, Focus, UltimateStrikes };

enum ESpellType { InstantSpell = 1, RuneSpell };

/// One bit for each vocation that may cast a spell.
namespace ProfessionMask {

constexpr quint8 of(creatures::EVocation vocation)
{
    return quint8(vocation <= creatures::EVocation::Druid ? 1 << int(vocation) : 0);
}

inline constexpr quint8 Nobody = 0;
inline constexpr quint8 Knight = of(creatures::EVocation::Knight);
inline constexpr quint8 Paladin = of(creatures::EVocation::Paladin);
inline constexpr quint8 Sorcerer = of(creatures::EVocation::Sorcerer);
inline constexpr quint8 Druid = of(creatures::EVocation::Druid);
inline constexpr quint8 Fighters = Knight | Paladin;
inline constexpr quint8 Mages = Sorcerer | Druid;
inline constexpr quint8 Everybody = Fighters | Mages;

}

/// What spells and runes both have. Cooldowns are milliseconds.
struct TSpellCommonInfo {
    ESpellGroup groupPrimary = ESpellGroup::None;
    ESpellGroup groupSecondary = ESpellGroup::None;
    quint16 minimumCasterLevel = 0;
    quint8 allowedProfessions = ProfessionMask::Nobody;
    quint16 manaCost = 0;
    qint64 cooldown = 0;
    qint64 cooldownPrimaryGroup = 0;
    qint64 cooldownSecondaryGroup = 0;

    bool allows(creatures::EVocation vocation) const
    {
        return (allowedProfessions & ProfessionMask::of(vocation)) != 0;
    }
};

struct TSpellInfo : TSpellCommonInfo {
    ESpell enumId = ESpell::None;
    QString name;
    /// The words that cast it, in lower case.
    QString formulaRaw;
    /// What the player types after the words.
    QString parameterHints;
    /// Its cell in the strips of spell icons.
    quint8 iconIndex = 0;
    quint32 goldPrice = 0;
    ESpellType type = InstantSpell;
    bool premiumOnly = false;
    quint8 soulPointsCost = 0;

    bool takesParameter() const { return !parameterHints.isEmpty(); }
};

struct TSpellWordsMatch {
    /// What follows the words; the whole text when it is no spell.
    QString parameters;
    ESpell spell = ESpell::None;
};

/// The names are translated at the first call.
const std::map<ESpell, TSpellInfo>& getSpellTable();
/// Null for an unknown spell.
const TSpellInfo* findSpell(ESpell spell);

/// The text that casts the spell; empty for an unknown one.
QString getSpellWords(ESpell spell, const QString& parameters);
/// The spell with the longest words that begin the text, in upper or lower case. Only one that takes a parameter may
/// be followed by more.
TSpellWordsMatch findSpellByWords(const QString& text);

std::set<creatures::EVocation> professionsFromMask(quint8 mask);

}
