#include "world/subjects/dailyreward.h"

#include "world/subjects/belongings.h"
#include "world/subjects/boost.h"
#include "world/subjects/hunting.h"

namespace localworld {

namespace {

constexpr int Days = 7;
constexpr int SecondsBetweenRewards = 5 * 60;
constexpr int SecondsOfDay = 24 * 60 * 60;
constexpr int FreeBonusLimit = 3;

enum class EStreak : quint8 { Collected, Expired, Running, Frozen, Never };
enum class EResource : quint8 { InstantAccess = 20, Joker = 21 };

struct TStreak {
    struct TEvent {
        /// In the world's date.
        qint64 date;
        QString description;
        int length;
    };

    /// The next reward's place on the wall.
    int position = 0;
    bool isAtAltar = false;
    /// The latest first.
    std::vector<TEvent> history{};

    int length() const { return history.empty() ? 0 : history.front().length; }
    qint64 unlock() const { return history.empty() ? 0 : history.front().date + SecondsBetweenRewards; }
    qint64 expiry() const { return history.empty() ? 0 : history.front().date + SecondsOfDay; }
    /// One for each day that was missed, even in part.
    int jokersNeeded(qint64 now) const
    {
        return history.empty() || now < expiry() ? 0 : int((now - expiry()) / SecondsOfDay) + 1;
    }

    void collect(qint64 now, bool isSaved)
    {
        const int newLength = isSaved ? length() + 1 : 1;
        history.insert(history.begin(), {now, QString("Collected day %1").arg(position + 1), newLength});
        position = (position + 1) % Days;
    }
};

struct TFirstStreak {
    const char* name;
    int length;
    int hoursSinceLast;
};

/// Each shows another state of the wall: running, missed for a day and for three, just collected.
constexpr TFirstStreak FirstStreaks[] = {{"Aldric", 3, 10}, {"Brenna", 2, 36}, {"Dagny", 5, 84}, {"Corvin", 13, 0}};

TStreak firstStreakOf(const QString& name, qint64 now)
{
    TStreak streak;
    const auto* const first = std::ranges::find(FirstStreaks, name, &TFirstStreak::name);
    if (first == std::end(FirstStreaks))
        return streak;
    for (int daysAgo = first->length - 1; daysAgo >= 0; --daysAgo)
        streak.collect(now - first->hoursSinceLast * 60 * 60 - daysAgo * SecondsOfDay, true);
    return streak;
}

TStreak& streakOf(TWorld& world, TPlayer& player)
{
    auto& streak = player.record<std::optional<TStreak>>();
    if (!streak)
        streak = firstStreakOf(player.name, world.date());
    return *streak;
}

const TThing& rewardOf(const TWorld& world, int position, bool isPremium)
{
    return world.scenery.rules.find("reward",
                                    QString("day %1 %2").arg(position + 1).arg(isPremium ? "premium" : "free"));
}

void writeReward(TByteWriter& out, const TWorld& world, const TThing& reward)
{
    constexpr int ToPick = 1, Fixed = 2, Things = 1, Wildcards = 2, Boost = 3;
    const std::vector<TPortion> things = world.scenery.portions(reward.content);
    if (const int pick = reward.value("pick").toInt(); pick > 0) {
        out.u8(ToPick).u8(pick).u8(things.size());
        for (const TPortion& thing : things)
            out.u16(thing.type->id).text(thing.type->name).u32(thing.type->weight);
        return;
    }
    const int wildcards = reward.value("wildcards").toInt(), boost = reward.value("boost").toInt();
    out.u8(Fixed).u8(things.size() + (wildcards > 0) + (boost > 0));
    for (const TPortion& thing : things)
        out.u8(Things).u16(thing.type->id).text(thing.type->name).u8(thing.amount);
    if (wildcards > 0)
        out.u8(Wildcards).u8(wildcards);
    if (boost > 0)
        out.u8(Boost).u16(boost);
}

void sendRewards(TWorld& world, TPlayer& player)
{
    auto out = message(EToClient::DailyRewardBasic).u8(Days);
    for (int day = 0; day < Days; ++day) {
        for (const bool isPremium : {false, true})
            writeReward(out, world, rewardOf(world, day, isPremium));
    }
    const auto& bonuses = world.scenery.rules.all("resting");
    out.u8(bonuses.size());
    for (const TThing& bonus : bonuses)
        out.text(bonus.content).u8(bonus.id);
    player.send(out.u8(FreeBonusLimit));
}

void openWall(TWorld& world, TPlayer& player, bool isAtAltar)
{
    constexpr int NoNotice = 0;
    TStreak& streak = streakOf(world, player);
    streak.isAtAltar = isAtAltar;
    const EStreak state = streak.history.empty()            ? EStreak::Never
                          : streak.unlock() > world.date()  ? EStreak::Collected
                          : streak.expiry() <= world.date() ? EStreak::Expired
                                                            : EStreak::Running;
    sendRewards(world, player);
    auto out = message(EToClient::OpenRewardWall).u8(isAtAltar).u32(streak.unlock()).u8(streak.position).u8(NoNotice);
    out.u8(state);
    if (state == EStreak::Running)
        out.u32(streak.expiry());
    if (state == EStreak::Running || state == EStreak::Expired)
        out.u16(streak.jokersNeeded(world.date()));
    player.send(out.u16(streak.length()));
}

void sendHistory(TRequest& request)
{
    const auto& history = streakOf(request.world, request.player).history;
    auto out = message(EToClient::DailyRewardHistory).u8(history.size());
    for (const TStreak::TEvent& event : history)
        out.u32(event.date).u8(0).text(event.description).u16(event.length);
    request.player.send(out);
}

/// What the player gets; refuses a choice that isn't on offer.
std::vector<TPortion> readChoice(TRequest& request, const TThing& reward)
{
    const std::vector<TPortion> things = request.world.scenery.portions(reward.content);
    const int pick = reward.value("pick").toInt();
    if (pick == 0)
        return things;
    std::vector<TPortion> picked;
    int pieces = 0;
    for (int count = request.in.u8(); count > 0; --count) {
        const TObjectType& type = readType(request);
        const int amount = request.in.u8();
        refuseUnless(std::ranges::find(things, &type, &TPortion::type) != things.end());
        picked.push_back({&type, amount});
        pieces += amount;
    }
    refuseUnless(pieces == pick, QString("Choose exactly %1.").arg(pick));
    return picked;
}

void collect(TRequest& request)
{
    TWorld& world = request.world;
    TPlayer& player = request.player;
    TStreak& streak = streakOf(world, player);
    TRewardTickets& tickets = player.account->record<TRewardTickets>();
    refuseUnless(isRewardWaiting(world, player), "The next reward is not ready yet.");
    const bool usesAccess = request.in.u8() != 0;
    refuseUnless(usesAccess || streak.isAtAltar, "You have to stand at the altar for that.");
    refuseUnless(!usesAccess || tickets.accesses > 0, "You have no instant access left.");
    const TThing& reward = rewardOf(world, streak.position, player.account->isPremium());
    const std::vector<TPortion> things = readChoice(request, reward);

    tickets.accesses -= usesAccess;
    const int jokersNeeded = streak.jokersNeeded(world.date());
    const bool isSaved = tickets.jokers >= jokersNeeded;
    if (isSaved)
        tickets.jokers -= jokersNeeded;
    give(world, player, things);
    player.account->record<TPreyPurse>().wildcards += reward.value("wildcards").toInt();
    player.record<TExperienceBoost>().prolongByReward(world, reward.value("boost").toInt());
    streak.collect(world.date(), isSaved);
    openWall(world, player, streak.isAtAltar);
}

void report(TWorld& world, TPlayer& player)
{
    const TRewardTickets& tickets = player.account->record<TRewardTickets>();
    for (const auto& [resource, amount] :
         {std::pair(EResource::InstantAccess, tickets.accesses), {EResource::Joker, tickets.jokers}})
        player.report(message(EToClient::ResourceBalance).u8(resource).u64(amount), quint32(resource));
    player.report(message(EToClient::DailyRewardCollectionState).u8(isRewardWaiting(world, player)));
}

}

bool isRewardWaiting(TWorld& world, TPlayer& player)
{
    return streakOf(world, player).unlock() <= world.date();
}

int collectedRewards(TWorld& world, TPlayer& player)
{
    return int(streakOf(world, player).history.size());
}

int rewardStreak(TWorld& world, TPlayer& player)
{
    return streakOf(world, player).length();
}

void addDailyReward(TWorld& world)
{
    world.reports.push_back(report);
    world.on(EFromClient::OpenRewardWall, [](TRequest& request) { openWall(request.world, request.player, false); });
    world.on(EFromClient::DailyRewardHistory, sendHistory);
    constexpr int RewardBox = 40;
    world.on(EFromClient::CollectDailyReward, RewardBox, collect);
    world.uses.push_back([](TRequest& request, TObject& object) {
        if (object.type->name != "altar")
            return false;
        openWall(request.world, request.player, true);
        return true;
    });
}

}
