#pragma once

#include "world/world.h"

namespace localworld {

/// What a character has earned, by the numbers of the tables.
struct THonours {
    /// With the time at which each was found, in seconds since 1970.
    std::map<int, qint64> achievements;
    std::set<int> titles;
    /// 0 for none. One that can be lost only shows while it is earned.
    int wornTitle = 0;
};

/// Counts what the character has done, such as "catch a fish": some of the honours are for that.
void noteDeed(TPlayer& player, const QString& deed);

/// What the tables say of the character, and what he has earned since.
THonours& honoursOf(TWorld& world, TPlayer& player);
/// Leaves none that he could still earn.
void findAllAchievements(TWorld& world, TPlayer& player);
/// As others see it; empty for none.
QString wornTitle(TWorld& world, TPlayer& player);
int achievementPoints(TWorld& world, TPlayer& player);
std::vector<const TThing*> badgesOf(TWorld& world, const TAccount& account);
/// In points.
int loyaltyOf(const TAccount& account);
/// Empty for few points.
QString loyaltyTitle(qint64 points);

}
