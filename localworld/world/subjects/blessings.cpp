#include "world/subjects/blessings.h"

#include "world/marks.h"

#include <bit>

namespace localworld {

namespace {

/// The first bit is the beginner's blessing, which nobody can give.
constexpr quint16 Givable[] = {2, 4, 8, 16, 32, 64, 128, 256};

enum class EProtection : quint8 { None = 1, Partial, Full };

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
    constexpr int FromStore = 0, Gained = 1, NothingLost = 0;
    constexpr bool WearsAmulet = false;
    TPlayer& player = request.player;
    auto out = message(EToClient::BlessingsDialog).u8(std::size(Givable));
    for (const quint16 blessing : Givable)
        out.u16(blessing).u8((player.blessings & blessing) != 0).u8(FromStore);

    // By how many percent a death costs less: through promotion, at least and at most by players, and by monsters.
    const int relief = player.blessings == 0 ? 0 : 100;
    out.u8(player.isPromoted()).u8(0).u8(relief).u8(relief).u8(relief).u8(NothingLost).u8(NothingLost);
    out.u8(skullOf(player) == ESkull::Red).u8(WearsAmulet).u8(player.blessingDates.size());
    for (const qint64 date : player.blessingDates)
        out.u32(date).u8(Gained).text("Blessed in the temple of Velmstead");
    player.send(out);
}

}

bool bless(TWorld& world, TPlayer& player)
{
    constexpr size_t LongestHistory = 50;
    const auto lacking =
        std::ranges::find_if(Givable, [&](quint16 blessing) { return !(player.blessings & blessing); });
    if (lacking == std::end(Givable))
        return false;
    player.blessings |= *lacking;
    player.blessingDates.push_front(world.date());
    player.blessingDates.resize(std::min(player.blessingDates.size(), LongestHistory));
    world.showEffect(player.position, "Pillar of Light");
    return true;
}

void addBlessings(TWorld& world)
{
    world.reports.push_back(reportBlessings);
    world.on(EFromClient::BlessingsDialog, showDialog);
}

}
