#pragma once

#include "game/spells/spelltable.h"

namespace velmo::game {

/// An object that carries a spell. Using it has needs and cooldowns of its own, apart from those of conjuring it.
struct TRuneInfo : TSpellCommonInfo {
    quint16 objectTypeId = 0;
    /// Not always in the table of spells.
    ESpell spell = ESpell::None;
    quint16 minimumMagicLevel = 0;
};

/// By object type.
const std::map<quint16, TRuneInfo>& getRuneTable();
/// Null for any other object.
const TRuneInfo* findRune(quint16 objectTypeId);

inline bool isRuneType(quint16 objectTypeId)
{
    return findRune(objectTypeId) != nullptr;
}

/// Leaves the object type as it is when no rune carries the spell.
bool findRuneTypeForSpell(ESpell spell, quint16& objectTypeId);

}
