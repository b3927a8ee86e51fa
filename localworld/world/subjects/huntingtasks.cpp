#include "world/subjects/belongings.h"
#include "world/subjects/bestiary.h"
#include "world/subjects/hunting.h"

namespace localworld {

namespace {

enum class ETaskState : quint8 { Locked, Exhausted, ChooseFromList, ChooseFromAll, Running, Finished };
enum class ETaskAction { NewList, BetterReward, AnyCreature, Start, Cancel, TakeReward };

constexpr int BetterRewardPrice = 2;
constexpr int MostStars = 5;
/// A big hunt, compared with a small one.
constexpr int TimesTheKills = 4, TimesTheTokens = 5;

struct THuntingTask {
    ETaskState state = ETaskState::ChooseFromList;
    const TThing* race = nullptr;
    bool isBig = false;
    int kills = 0;
    int stars = 1;
    TOfferedRaces offered;
};

struct THuntingTasks {
    std::array<THuntingTask, HuntingSlotCount> all;
    /// As the client was told.
    bool isLastUnlocked = false;
    bool areReady = false;
};

class THuntingTaskSubject {
public:
    explicit THuntingTaskSubject(TWorld& world) : world(world)
    {
        world.entered.push_back([this](TWorld&, TPlayer& player) { showAll(player); });
        world.on(EFromClient::PreyHuntingTaskAction, HuntingBox, [this](TRequest& request) { act(request); });
        world.killed.push_back([this](const TKill& kill) {
            if (kill.killer)
                count(*kill.killer, kill.victim);
        });
        world.every(1000, [this] { offerNewTasks(); });
    }

private:
    const TThing& rewardsOf(const TThing& race) const
    {
        return world.scenery.rules.find("huntingtask", race.value("difficulty"));
    }
    int wantedKills(const THuntingTask& task) const
    {
        return rewardsOf(*task.race).value("kills").toInt() * (task.isBig ? TimesTheKills : 1);
    }
    static int tokens(const TThing& rewards, int stars, bool isBig)
    {
        return rewards.value("tokens").split(',').value(stars - 1).toInt() * (isBig ? TimesTheTokens : 1);
    }

    void prepare(TPlayer& player)
    {
        THuntingTasks& tasks = player.record<THuntingTasks>();
        if (std::exchange(tasks.areReady, true))
            return;
        for (const TThing& first : world.scenery.rules.all("firsttask")) {
            if (first.content != player.name)
                continue;
            THuntingTask& task = tasks.all[size_t(first.id)];
            task.race = &world.scenery.rules.find("monster", first.name);
            task.kills = first.value("kills").toInt();
            task.stars = first.value("stars").toInt();
            task.state = task.kills < wantedKills(task) ? ETaskState::Running : ETaskState::Finished;
        }
        for (THuntingTask& task : tasks.all) {
            if (!task.race)
                task.offered.fill(world, player, takenFrom(task.offered, tasks.all));
        }
    }

    void showAll(TPlayer& player)
    {
        prepare(player);
        const std::vector<const TThing*> races = huntedRaces(world.scenery);
        auto out = message(EToClient::PreyHuntingTaskBaseData).u16(races.size());
        for (const TThing* race : races)
            out.u16(race->id).u8(*difficultyOf(world.scenery, *race));
        const std::vector<TThing>& difficulties = world.scenery.rules.all("huntingtask");
        out.u8(difficulties.size() * MostStars);
        for (const TThing& rewards : difficulties) {
            const int kills = rewards.value("kills").toInt();
            for (int stars = 1; stars <= MostStars; ++stars) {
                out.u8(rewards.id).u8(stars).u16(kills).u16(tokens(rewards, stars, false));
                out.u16(kills * TimesTheKills).u16(tokens(rewards, stars, true));
            }
        }
        player.send(out);
        for (int slot = 0; slot < HuntingSlotCount; ++slot)
            show(player, slot);
    }

    static bool isTask(TPlayer& player, const TThing& race)
    {
        return std::ranges::count(player.record<THuntingTasks>().all, &race, &THuntingTask::race) > 0;
    }

    void show(TPlayer& player, int slot) const
    {
        using enum ETaskState;
        constexpr quint8 PremiumOrStore = 0;
        THuntingTasks& tasks = player.record<THuntingTasks>();
        const THuntingTask& task = tasks.all[size_t(slot)];
        const ETaskState state = isUnlocked(player, "task", slot) ? task.state : Locked;
        if (slot == HuntingSlotCount - 1)
            tasks.isLastUnlocked = state != Locked;
        auto out = message(EToClient::PreyHuntingTaskData).u8(slot).u8(state);
        if (state == Locked) {
            out.u8(PremiumOrStore);
        } else if (state == ChooseFromList || state == ChooseFromAll) {
            auto races = state == ChooseFromAll ? huntedRaces(world.scenery) : task.offered.races;
            std::erase_if(races, [&](const TThing* race) { return isTask(player, *race); });
            out.u16(races.size());
            for (const TThing* race : races)
                out.u16(race->id).u8(isKnownCompletely(player, *race));
        } else if (state != Exhausted) {
            out.u16(task.race->id).u8(task.isBig).u16(wantedKills(task)).u16(task.kills).u8(task.stars);
        }
        player.send(out.u32(task.offered.secondsUntilFree(world)));
    }

    void act(TRequest& request)
    {
        using enum ETaskState;
        TPlayer& player = request.player;
        const int slot = request.in.u8();
        refuseUnless(slot < HuntingSlotCount && isUnlocked(player, "task", slot), "This task is locked.");
        THuntingTask& task = player.record<THuntingTasks>().all[size_t(slot)];
        const bool hasTask = task.state == Running || task.state == Finished;
        switch (ETaskAction(request.in.u8())) {
        case ETaskAction::NewList:
            refuseUnless(!hasTask, "End your task first.");
            task.offered.buy(world, player, takenFrom(task.offered, player.record<THuntingTasks>().all));
            task.state = ChooseFromList;
            break;
        case ETaskAction::BetterReward:
            refuseUnless(task.state == Running && task.stars < MostStars, "It doesn't get better.");
            payWildcards(player, BetterRewardPrice);
            ++task.stars;
            break;
        case ETaskAction::AnyCreature:
            refuseUnless(!hasTask, "End your task first.");
            refuseUnless(task.state != ChooseFromAll, AllAreOffered);
            payWildcards(player, AnyCreaturePrice);
            task.state = ChooseFromAll;
            break;
        case ETaskAction::Start:
            start(request, task);
            break;
        case ETaskAction::Cancel:
            refuseUnless(task.state == Running, "There is no task to give up.");
            pay(world, player, priceOfNewList(player));
            clear(task);
            break;
        case ETaskAction::TakeReward:
            refuseUnless(task.state == Finished, "The task isn't finished.");
            player.account->record<TPreyPurse>().tokens += tokens(rewardsOf(*task.race), task.stars, task.isBig);
            clear(task);
            break;
        }
        show(player, slot);
    }

    void start(TRequest& request, THuntingTask& task)
    {
        using enum ETaskState;
        const bool isBig = request.in.u8();
        const TThing& race = readRace(request);
        refuseUnless(task.state == ChooseFromAll ||
                     (task.state == ChooseFromList && std::ranges::count(task.offered.races, &race) > 0));
        refuseUnless(!isBig || isKnownCompletely(request.player, race), "You don't know these creatures well enough.");
        refuseUnless(!isTask(request.player, race), "You hunt that creature already.");
        task.race = &race;
        task.offered.races.clear();
        task.isBig = isBig;
        task.kills = 0;
        task.stars = world.between(1, 3);
        task.state = Running;
    }

    /// The next list comes when it is free.
    static void clear(THuntingTask& task)
    {
        task.race = nullptr;
        task.state = ETaskState::Exhausted;
    }

    void offerNewTasks()
    {
        for (TPlayer* player : world.players()) {
            const int last = HuntingSlotCount - 1;
            if (isUnlocked(*player, "task", last) != player->record<THuntingTasks>().isLastUnlocked)
                show(*player, last);

            auto& tasks = player->record<THuntingTasks>().all;
            for (int slot = 0; slot < HuntingSlotCount; ++slot) {
                THuntingTask& task = tasks[size_t(slot)];
                if (task.state != ETaskState::Exhausted || task.offered.secondsUntilFree(world) > 0)
                    continue;
                task.offered.buy(world, *player, takenFrom(task.offered, tasks));
                task.state = ETaskState::ChooseFromList;
                show(*player, slot);
            }
        }
    }

    void count(TPlayer& player, const TCreature& victim)
    {
        auto& tasks = player.record<THuntingTasks>().all;
        for (int slot = 0; slot < HuntingSlotCount; ++slot) {
            THuntingTask& task = tasks[size_t(slot)];
            if (task.state != ETaskState::Running || task.race != victim.rule)
                continue;
            if (++task.kills >= wantedKills(task)) {
                task.state = ETaskState::Finished;
                player.tell(ETextMode::Event, QString("Your hunting task is done: %1.").arg(task.race->name));
            }
            show(player, slot);
        }
    }

    TWorld& world;
};

}

void addHuntingTasks(TWorld& world)
{
    world.add<THuntingTaskSubject>();
}

}
