#pragma once

#include "world/world.h"

namespace localworld {

/// A player with one gets more experience. The store sells it, and some days of the reward wall give it.
struct TExperienceBoost {
    /// In the world's time.
    qint64 end = 0;

    bool isActive(const TWorld& world) const { return end > world.now(); }
    void prolong(const TWorld& world, int minutes) { end = std::max(end, world.now()) + qint64(minutes) * 60 * 1000; }
};

}
