#include "world/subjects/blessings.h"

#include "world/marks.h"

#include <bit>
#include <span>

namespace localworld {

namespace {

constexpr quint16 AllBlessings[] = {BeginnersBlessing, 2, 4, 8, 16, 32, 64, 128, 256};
constexpr auto Givable = std::span(AllBlessings).subspan<1>();

enum class EProtection : quint8 { None = 1, Partial, Full };

struct TBlessingEvent {
    qint64 date = 0;
    bool isGain = false;
    QString description;
};
/// Of a player, the latest first.
using TBlessingHistory = std::deque<TBlessingEvent>;

void reportBlessings(TWorld&, TPlayer& player)
{
    const int count = std::popcount(player.blessings);
    const EProtection protection = count == 0  ? EProtection::None
                                   : count < 5 ? EProtection::Partial
                                               : EProtection::Full;
    player.report(message(EToClient::Blessings).u16(player.blessings).u8(protection));
}

void showDialog(TRequest& request)
{
    constexpr int FromStore = 0, NothingLost = 0;
    constexpr bool WearsAmulet = false;
    TPlayer& player = request.player;
    auto out = message(EToClient::BlessingsDialog).u8(std::size(AllBlessings));
    for (const quint16 blessing : AllBlessings)
        out.u16(blessing).u8((player.blessings & blessing) != 0).u8(FromStore);

    // In percent: what promotion saves, from and to how likely blessings outlast a death by players, what a death by
    // monsters costs, and how likely things are lost.
    const int chanceToKeep = player.blessings & BeginnersBlessing ? 100 : 0;
    const qint64 atStake = experienceAtStake(player);
    const int loss = atStake == 0 ? 0 : int(100 * atStake / player.experience);
    out.u8(player.isPromoted())
        .u8(SavedByPromotion)
        .u8(chanceToKeep)
        .u8(chanceToKeep)
        .u8(loss)
        .u8(NothingLost)
        .u8(NothingLost);
    const auto& history = player.record<TBlessingHistory>();
    out.u8(skullOf(player) == ESkull::Red).u8(WearsAmulet).u8(history.size());
    for (const TBlessingEvent& event : history)
        out.u32(event.date).u8(event.isGain).text(event.description);
    player.send(out);
}

void record(TPlayer& player, const TBlessingEvent& event)
{
    constexpr size_t LongestHistory = 50;
    auto& history = player.record<TBlessingHistory>();
    history.push_front(event);
    history.resize(std::min(history.size(), LongestHistory));
}

}

bool bless(TWorld& world, TPlayer& player)
{
    const auto lacking =
        std::ranges::find_if(Givable, [&](quint16 blessing) { return !(player.blessings & blessing); });
    if (lacking == Givable.end())
        return false;
    bless(world, player, *lacking, "Blessed in the temple of Velmstead");
    return true;
}

void bless(TWorld& world, TPlayer& player, quint16 blessings, const QString& occasion)
{
    player.blessings |= blessings;
    record(player, {world.date(), true, occasion});
    world.showEffect(player.position, "Pillar of Light");
}

qint64 experienceAtStake(const TPlayer& player)
{
    if (player.blessings != 0)
        return 0;
    const qint64 progress = player.experience - TPlayer::experienceOfLevel(player.level);
    return player.isPromoted() ? progress * (100 - SavedByPromotion) / 100 : progress;
}

bool loseBlessings(TWorld& world, TPlayer& player)
{
    if (player.blessings == 0 || player.blessings & BeginnersBlessing)
        return false;
    record(player, {world.date(), false, "All blessings, lost in death"});
    player.blessings = 0;
    return true;
}

void addBlessings(TWorld& world)
{
    world.reports.push_back(reportBlessings);
    world.on(EFromClient::BlessingsDialog, showDialog);
}

}
