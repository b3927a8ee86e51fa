#pragma once

#include "world/world.h"

namespace localworld {

/// What an account has for preys and hunting tasks, and from them.
struct TPreyPurse {
    explicit TPreyPurse(const TAccount& account)
        : wildcards(account.isPremium() ? 12 : 0), tokens(account.isPremium() ? 85 : 0)
    {
    }

    int wildcards = 0;
    /// The reward of the tasks.
    int tokens = 0;
    /// "prey" and "task", when their last slots were bought.
    std::set<QString> boughtSlots = {};
};

/// The kind of the client's message boxes about both.
inline constexpr int HuntingBox = 21;

/// Preys and tasks have three slots; the last one is for premium, or bought.
inline constexpr int HuntingSlotCount = 3;
inline constexpr int AnyCreaturePrice = 4;
/// Refuses to take that price twice for one choice.
inline constexpr char AllAreOffered[] = "You choose from all creatures already.";
/// The kind is "prey" or "task".
bool isUnlocked(const TPlayer& player, const QString& kind, int slot);

/// Nothing for a race that is neither prey nor wanted.
std::optional<int> difficultyOf(const TScenery& scenery, const TThing& race);
/// All that can be hunted, by their numbers.
std::vector<const TThing*> huntedRaces(const TScenery& scenery);
/// Refuses what can't be hunted.
const TThing& readRace(TRequest& request);

/// The creatures that a slot offers. Every 20 minutes a new list is free.
struct TOfferedRaces {
    std::vector<const TThing*> races = {};
    /// In the world's time.
    qint64 nextFreeTime = 0;

    /// A second that has begun counts.
    int secondsUntilFree(const TWorld& world) const;
    using TRaces = std::vector<const TThing*>;
    struct TTaken {
        TRaces hunted;
        /// By the other lists.
        TRaces offered;
    };

    /// Such as the player can beat, but no geese for heroes; none that he hunts, and none that the other lists offer,
    /// while there are others.
    void fill(TWorld& world, const TPlayer& player, const TTaken& taken);
    /// Refuses who hasn't enough.
    void buy(TWorld& world, TPlayer& player, const TTaken& taken);
};

/// What the player hunts already, and what the other lists of his preys or tasks offer.
template <typename THunts>
TOfferedRaces::TTaken takenFrom(const TOfferedRaces& list, const THunts& hunts)
{
    TOfferedRaces::TTaken taken;
    for (const auto& hunt : hunts) {
        taken.hunted.push_back(hunt.race);
        if (&hunt.offered != &list)
            taken.offered.insert(taken.offered.end(), hunt.offered.races.begin(), hunt.offered.races.end());
    }
    return taken;
}

/// In gold, also for giving up a task.
int priceOfNewList(const TPlayer& player);
/// These refuse who hasn't enough.
void payWildcards(TPlayer& player, int count);
void payTokens(TPlayer& player, int count);

}
