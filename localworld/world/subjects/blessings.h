#pragma once

#include "world/world.h"

namespace localworld {

/// Nobody can give it. Who has it loses nothing in death.
constexpr quint16 BeginnersBlessing = 1;

/// Gives one that the player lacks. False when he has them all.
bool bless(TWorld& world, TPlayer& player);
/// Gives these, a bit for each.
void bless(TWorld& world, TPlayer& player, quint16 blessings, const QString& occasion);
/// How much of his experience a death costs the player: without any blessing his way towards the next level, of which a
/// promotion saves a part.
qint64 experienceAtStake(const TPlayer& player);
/// In percent.
constexpr int SavedByPromotion = 30;
/// In death. False when none is lost.
bool loseBlessings(TWorld& world, TPlayer& player);

}
