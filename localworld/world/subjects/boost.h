#pragma once

#include "world/world.h"

namespace localworld {

/// A player with one gets half as much experience again. The store sells it, and some days of the reward wall give it.
class TExperienceBoost {
public:
    int secondsLeft(const TWorld& world) const { return int(std::max<qint64>(end - world.now(), 0) / 1000); }
    /// What the reward wall gave is used last.
    int rewardSecondsLeft(const TWorld& world) const { return std::min(rewardSeconds, secondsLeft(world)); }
    /// What it adds.
    int percent(const TWorld& world) const { return isActive(world) ? 50 : 0; }
    bool isActive(const TWorld& world) const { return end > world.now(); }

    void prolong(const TWorld& world, int minutes) { end = std::max(end, world.now()) + qint64(minutes) * 60 * 1000; }
    void prolongByReward(const TWorld& world, int minutes)
    {
        rewardSeconds = rewardSecondsLeft(world) + minutes * 60;
        prolong(world, minutes);
    }

private:
    /// In the world's time.
    qint64 end = 0;
    int rewardSeconds = 0;
};

}
