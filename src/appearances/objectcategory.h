#pragma once

class QString;

namespace velmo::appearances {

/// Groups objects in lists and in the loot settings. Numbers 1 to 25 are those of the appearances file.
enum class EObjectCategory {
    None = 0,
    Armors = 1,
    Amulets = 2,
    Boots = 3,
    Containers = 4,
    Decoration = 5,
    Food = 6,
    HelmetsHats = 7,
    Legs = 8,
    Others = 9,
    Potions = 10,
    Rings = 11,
    Runes = 12,
    Shields = 13,
    Tools = 14,
    Valuables = 15,
    Ammunition = 16,
    Axes = 17,
    Clubs = 18,
    DistanceWeapons = 19,
    Swords = 20,
    WandsRods = 21,
    PremiumScrolls = 22,
    VelmoCoins = 23,
    CreatureProducts = 24,
    Quiver = 25,
    Retrieve = 27,
    Unsorted = 28,
    AllWeapons = 29,
    Gold = 30,
    Default = 31,
    All = 255
};

/// The name that the player reads.
QString getMarketCategoryTextKey(EObjectCategory category);

}
