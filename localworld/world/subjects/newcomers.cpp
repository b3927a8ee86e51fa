#include "world/subjects/newcomers.h"

#include "world/subjects/questbook.h"
#include "world/subjects/quests.h"
#include "world/subjects/talk.h"
#include "world/subjects/walking.h"

#include <set>

namespace localworld {

namespace {

constexpr int FirstLevelWithoutHelp = 8;

/// What people tell a newcomer when he needs it, each of it once.
struct TAdvice {
    const char* person;
    ETextMode mode;
    const char* text;
};
constexpr TAdvice WhereSheIs = {"Pip", ETextMode::Say, "She is over there. The one with the soup."};
constexpr TAdvice WhereNotToGo = {"Sergeant Gatley", ETextMode::Yell,
                                  "Not that way. The wolves have time, and you have a club."};
constexpr TAdvice HowToHeal = {"Brunhild", ETextMode::Yell, "Eat something!"};
constexpr TAdvice HowItHappens = {"Father Aldous", ETextMode::Say, "Everybody does that once."};

struct TNewcomer {
    bool isWelcomed = false;
    bool wasKilled = false;
    std::set<const TAdvice*> heard = {};
};

bool needsHelp(const TWorld& world, const TPlayer& player)
{
    return world.isLively && player.vocation == EVocation::None && player.level < FirstLevelWithoutHelp;
}

void advise(TWorld& world, TPlayer& player, const TAdvice& advice)
{
    const TCreature* const person = world.creature(advice.person);
    if (person && player.isInWorld && needsHelp(world, player) &&
        player.record<TNewcomer>().heard.insert(&advice).second)
        say(world, *person, advice.mode, advice.text);
}

/// The next place on the way of the player's quest, if there is one.
std::optional<TPosition> goalOf(TWorld& world, TPlayer& player)
{
    constexpr int Near = 4;
    const TQuestStep* const step = currentStep(player);
    if (!step)
        return {};
    if (const TCreature* const person = world.creature(step->goal.person))
        return person->position;
    if (const TCreature* const creature = nearestUncounted(world, player))
        return creature->position;
    std::optional<TPosition> next = step->goal.place;
    for (const TPosition& landmark : step->way) {
        if (!next || player.position.isNear(landmark, Near))
            next = landmark;
    }
    return next;
}

void showArrows(TWorld& world)
{
    for (TPlayer* player : world.players()) {
        if (player->level >= FirstLevelWithoutHelp)
            continue;
        if (const auto goal = goalOf(world, *player))
            world.showEffect(*goal, "Tutorial Arrow");
    }
}

/// To who hasn't found Brunhild by himself.
void letPipHelp(TWorld& world, TPlayer& player)
{
    constexpr int EarShot = 2, PauseOnTheWay = 500;
    TCreature* const pip = world.creature(WhereSheIs.person);
    const TQuestStep* const step = currentStep(player);
    if (!pip || !player.isInWorld || player.client.listener || !step || step->goal.person != "Brunhild")
        return;
    if (pip->position.isNear(player.position, EarShot))
        return advise(world, player, WhereSheIs);
    if (!walkTowards(world, *pip, player.position))
        return;
    walkOn(world, *pip);
    world.after(PauseOnTheWay, [&world, &player] { letPipHelp(world, player); });
}

void welcome(TWorld& world, TPlayer& player)
{
    constexpr int PauseBeforeCall = 3000, PauseBeforeHelp = 30'000;
    if (!needsHelp(world, player))
        return;
    TNewcomer& newcomer = player.record<TNewcomer>();
    if (std::exchange(newcomer.wasKilled, false))
        world.after(PauseBeforeCall, [&world, &player] { advise(world, player, HowItHappens); });
    if (std::exchange(newcomer.isWelcomed, true))
        return;
    showHint(player, EHint::Welcome);
    world.after(PauseBeforeCall, [&world, &player] {
        const TCreature* const brunhild = world.creature("Brunhild");
        if (brunhild && player.isInWorld)
            say(world, *brunhild, ETextMode::Say,
                QString("Over here, %1! Come and click me, or say hi.").arg(player.name));
    });
    world.after(PauseBeforeHelp, [&world, &player] { letPipHelp(world, player); });
}

void lookWhereHeGoes(TWorld& world, TPlayer& player)
{
    const TCreature* const gatley = world.creature(WhereNotToGo.person);
    if (gatley && player.position.z == gatley->position.z && player.position.y < gatley->position.y &&
        !isInVillage(world, player.position))
        advise(world, player, WhereNotToGo);
}

/// Brunhild stands near the cellar in which he has his first fights.
void lookHowHeFights(TWorld& world, const TBlow& blow)
{
    constexpr int Worrying = 40;
    TPlayer* const player = blow.victim.asPlayer();
    if (player && player->health > 0 && player->health * 100 < Worrying * player->maxHealth)
        advise(world, *player, HowToHeal);
}

/// The news button calls for what was written for players like him, and a click opens it.
void recommendNews(TWorld& world, TPlayer& player)
{
    enum ENews { ForNewcomers = 2, ForReturners };
    constexpr int PauseUntilNewsAreFetched = 5000;
    constexpr bool OpensOnlyWithAClick = true;
    const bool isNewcomer = player.vocation == EVocation::None;
    if (!world.isLively || (!isNewcomer && !player.account->wasAwayForLong))
        return;
    world.after(PauseUntilNewsAreFetched, [=, &player] {
        if (player.isInWorld)
            player.send(
                message(EToClient::ShowGameNews).u32(isNewcomer ? ForNewcomers : ForReturners).u8(OpensOnlyWithAClick));
    });
}

}

void showHint(TPlayer& player, EHint hint)
{
    player.send(message(EToClient::TutorialHint).u8(quint8(hint)));
}

void explainControls(TWorld& world, TPlayer& player)
{
    constexpr int PauseForReading = 8000;
    world.after(PauseForReading, [&world, &player] {
        if (player.isInWorld && needsHelp(world, player))
            showHint(player, EHint::Controls);
    });
}

void addNewcomers(TWorld& world)
{
    constexpr int PauseBetweenArrows = 3000;
    world.entered.push_back(welcome);
    world.entered.push_back(recommendNews);
    world.leaving.push_back(
        [](TWorld&, TPlayer& player) { player.record<TNewcomer>().wasKilled = player.health == 0; });
    world.visited.push_back(lookWhereHeGoes);
    world.hurt.push_back([&world](const TBlow& blow) { lookHowHeFights(world, blow); });
    world.every(PauseBetweenArrows, [&world] {
        if (world.isLively)
            showArrows(world);
    });
}

}
