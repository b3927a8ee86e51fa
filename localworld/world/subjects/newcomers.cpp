#include "world/subjects/newcomers.h"

#include "world/subjects/questbook.h"
#include "world/subjects/quests.h"
#include "world/subjects/talk.h"

namespace localworld {

namespace {

constexpr int FirstLevelWithoutArrow = 8;

struct TWelcome {
    bool isOver = false;
};

/// Where the player's quest goes on, as far as that is one place.
std::optional<TPosition> goalOf(TWorld& world, TPlayer& player)
{
    constexpr int Near = 4;
    const TQuestStep* const step = firstOpenStep(player);
    if (!step)
        return {};
    if (const TCreature* const person = world.creature(step->goal.person))
        return person->position;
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
        if (player->level >= FirstLevelWithoutArrow)
            continue;
        if (const auto goal = goalOf(world, *player))
            world.showEffect(*goal, "Tutorial Arrow");
    }
}

void welcome(TWorld& world, TPlayer& player)
{
    constexpr int PauseBeforeCall = 3000;
    if (!world.isLively || player.vocation != EVocation::None || std::exchange(player.record<TWelcome>().isOver, true))
        return;
    showHint(player, EHint::Welcome);
    world.after(PauseBeforeCall, [&world, &player] {
        const TCreature* const brunhild = world.creature("Brunhild");
        if (brunhild && player.isInWorld)
            say(world, *brunhild, ETextMode::Say, QString("Over here, %1! Come closer and say hi.").arg(player.name));
    });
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

void addNewcomers(TWorld& world)
{
    constexpr int PauseBetweenArrows = 3000;
    world.entered.push_back(welcome);
    world.entered.push_back(recommendNews);
    world.every(PauseBetweenArrows, [&world] {
        if (world.isLively)
            showArrows(world);
    });
}

}
