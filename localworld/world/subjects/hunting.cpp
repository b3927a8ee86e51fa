#include "world/subjects/hunting.h"

#include "world/subjects/belongings.h"

namespace localworld {

namespace {

constexpr size_t OfferedRaces = 9;
constexpr int MinutesBetweenFreeLists = 20;

/// As the table of hunting tasks counts.
int hardestFor(const TPlayer& player)
{
    enum { Easy = 2, Medium = 3, Hard = 4 };
    return player.level < 15 ? Easy : player.level < 40 ? Medium : Hard;
}

}

bool isUnlocked(const TPlayer& player, const QString& kind, int slot)
{
    return slot < HuntingSlotCount - 1 || player.account->isPremium() ||
           player.account->record<TPreyPurse>().boughtSlots.contains(kind);
}

std::optional<int> difficultyOf(const TScenery& scenery, const TThing& race)
{
    const TThing* const task = scenery.rules.findOrNull("huntingtask", race.value("difficulty"));
    return task ? std::optional(task->id) : std::nullopt;
}

std::vector<const TThing*> huntedRaces(const TScenery& scenery)
{
    std::vector<const TThing*> races;
    for (const TThing& race : scenery.rules.all("monster")) {
        if (difficultyOf(scenery, race))
            races.push_back(&race);
    }
    std::ranges::sort(races, {}, &TThing::id);
    return races;
}

const TThing& readRace(TRequest& request)
{
    const std::vector<const TThing*> races = huntedRaces(request.world.scenery);
    const auto found = std::ranges::find(races, int(request.in.u16()), &TThing::id);
    refuseUnless(found != races.end(), "Nobody hunts those.");
    return **found;
}

int TOfferedRaces::secondsUntilFree(const TWorld& world) const
{
    return int((std::max<qint64>(0, nextFreeTime - world.now()) + 999) / 1000);
}

void TOfferedRaces::fill(TWorld& world, const TPlayer& player, const TTaken& taken)
{
    const int hardest = hardestFor(player);
    TRaces suitable = huntedRaces(world.scenery);
    std::erase_if(suitable, [&](const TThing* race) {
        const int difficulty = *difficultyOf(world.scenery, *race);
        return difficulty > hardest || difficulty < hardest - 2 || std::ranges::count(taken.hunted, race) > 0;
    });
    // Else chance might bring the same list again.
    if (!races.empty())
        std::erase(suitable, races[size_t(world.between(0, int(races.size()) - 1))]);
    races = suitable;
    std::erase_if(races, [&](const TThing* race) { return std::ranges::count(taken.offered, race) > 0; });
    // The other lists may leave a beginner too few.
    if (races.size() < OfferedRaces)
        races = suitable;
    while (races.size() > OfferedRaces)
        races.erase(races.begin() + world.between(0, int(races.size()) - 1));
}

void TOfferedRaces::buy(TWorld& world, TPlayer& player, const TTaken& taken)
{
    // Clients count from the beginning of a second, so they call a list free up to one too early.
    if (secondsUntilFree(world) > 1)
        pay(world, player, priceOfNewList(player));
    else
        nextFreeTime = world.now() + MinutesBetweenFreeLists * 60 * 1000;
    fill(world, player, taken);
}

int priceOfNewList(const TPlayer& player)
{
    return 50 * player.level;
}

void payWildcards(TPlayer& player, int count)
{
    int& wildcards = player.account->record<TPreyPurse>().wildcards;
    refuseUnless(wildcards >= count, "You don't have enough wildcards.");
    wildcards -= count;
}

void payTokens(TPlayer& player, int count)
{
    int& tokens = player.account->record<TPreyPurse>().tokens;
    refuseUnless(tokens >= count, "You don't have enough tokens.");
    tokens -= count;
}

}
