#include "world/subjects/subjects.h"

/// All rules of the game, in the order in which they join. Characters come first, since others look for them as they
/// join. Each has a file of its name, with a function such as addCharacters.
// clang-format off
#define VELMO_SUBJECTS(SUBJECT) \
    SUBJECT(Characters) \
    SUBJECT(Entering) \
    SUBJECT(Daylight) \
    SUBJECT(Condition) \
    SUBJECT(Walking) \
    SUBJECT(Inhabitants) \
    SUBJECT(Belongings) \
    SUBJECT(Depot) \
    SUBJECT(Containers) \
    SUBJECT(Moving) \
    SUBJECT(Looking) \
    SUBJECT(Inspection) \
    SUBJECT(Using) \
    SUBJECT(Furniture) \
    SUBJECT(Fight) \
    SUBJECT(Spells) \
    SUBJECT(Loot) \
    SUBJECT(Treasures) \
    SUBJECT(Talk) \
    SUBJECT(Channels) \
    SUBJECT(People) \
    SUBJECT(Shops) \
    SUBJECT(PlayerTrade) \
    SUBJECT(CharacterTrade) \
    SUBJECT(Party) \
    SUBJECT(Buddies) \
    SUBJECT(Outfits) \
    SUBJECT(Blessings) \
    SUBJECT(Bestiary) \
    SUBJECT(CharacterPages) \
    SUBJECT(Honours) \
    SUBJECT(Friends) \
    SUBJECT(Coins) \
    SUBJECT(Store) \
    SUBJECT(Tournament) \
    SUBJECT(SearchOptions) \
    SUBJECT(Complaints) \
    SUBJECT(Analysers) \
    SUBJECT(Highscores) \
    SUBJECT(Prey) \
    SUBJECT(HuntingTasks) \
    SUBJECT(Vocations) \
    SUBJECT(Newcomers) \
    SUBJECT(Quests) \
    SUBJECT(Ferry) \
    SUBJECT(Teams) \
    SUBJECT(Companion) \
    SUBJECT(Market) \
    SUBJECT(Imbuing) \
    SUBJECT(DailyReward) \
    SUBJECT(Exploring) \
    SUBJECT(Houses) \
    SUBJECT(Visitors) \
    SUBJECT(Summons)
// clang-format on

namespace localworld {

#define VELMO_DECLARE(Name) void add##Name(TWorld&);
VELMO_SUBJECTS(VELMO_DECLARE)
#undef VELMO_DECLARE

void addSubjects(TWorld& world)
{
#define VELMO_ADD(Name) add##Name(world);
    VELMO_SUBJECTS(VELMO_ADD)
#undef VELMO_ADD
}

}
