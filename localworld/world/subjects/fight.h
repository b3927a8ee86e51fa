#pragma once

#include "world/world.h"

namespace localworld {

/// A kind of harm, with its pictures.
struct TElement {
    const char* name;
    const char* missile;
    const char* effect;
    /// Of the rising number.
    int colour;

    /// Plain force for an unknown name.
    static const TElement& named(const QString& name);
};

/// Of the weapon, or of the bare fists.
int attackOf(const TPlayer& player);
/// Of all that he wears, shield included.
int armourOf(const TPlayer& player);
bool mayAttack(TWorld& world, const TCreature& attacker, const TCreature& victim);
/// What to tell him; empty when he may.
QString whyNotAttack(TWorld& world, const TPlayer& player, const TCreature& victim);
/// Without an attacker for poison and burns.
void hurt(TWorld& world, TCreature& victim, int damage, TCreature* attacker = nullptr,
          const TElement& element = TElement::named({}));
void heal(TWorld& world, TCreature& creature, int points);
void restoreMana(TPlayer& player, int points);

}
