#pragma once

#include "world/world.h"

namespace localworld {

/// What an account can use at the reward wall.
struct TRewardTickets {
    /// Each collects a reward away from the altar.
    int accesses = 3;
    /// Each saves the streak of a day that was missed.
    int jokers = 2;
};

/// Whether the wall has a reward for the player now.
bool isRewardWaiting(TWorld& world, TPlayer& player);
int collectedRewards(TWorld& world, TPlayer& player);
/// How many rewards in a row.
int rewardStreak(TWorld& world, TPlayer& player);

}
