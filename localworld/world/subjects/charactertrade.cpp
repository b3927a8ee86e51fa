#include "shared/numbers.h"
#include "world/marks.h"
#include "world/subjects/coins.h"

namespace localworld {

namespace {

enum class EAction { AskConditions, AskHighlights, Check, Confirm };
enum class EData : quint8 { Conditions, Items, StoreItems, Highlights, Summary };
enum class EHighlightCategory : quint8 { Skills, Gold };

constexpr int Day = 24 * 3600;
constexpr int LongestDays = 21;
/// In coins of the store.
constexpr int LeastBid = 40;
constexpr int Fee = 15;

using TConditions = std::vector<std::pair<QString, bool>>;

TConditions conditionsOf(const TPlayer& player)
{
    return {{"The character has reached level 10.", player.level >= 10},
            {"The character has a vocation.", player.vocation != EVocation::None},
            {"The character bears no skull.", skullOf(player) == ESkull::None},
            {"The character is not in a fight.", !player.is(EState::Fighting)},
            {"The character is not in a party.", !player.party.leader}};
}

TByteWriter data(EData kind)
{
    return message(EToClient::CharacterTrade).u8(kind);
}

void sendConditions(TWorld& world, TPlayer& player)
{
    constexpr int OpenPvp = 0, OptionalPvp = 1;
    const TConditions conditions = conditionsOf(player);
    auto out = data(EData::Conditions).text(player.name).u16(player.level).u8(player.vocationNumber());
    out.raw(player.outfit.record()).u8(world.hasOptionalPvp ? OptionalPvp : OpenPvp);
    out.u32(world.date() + Day).u32(world.date() + LongestDays * Day).u16(LeastBid).u8(conditions.size());
    for (const auto& [text, isMet] : conditions)
        out.text(text).u8(isMet);
    player.send(out);
}

void sendItems(TPlayer& player, EData kind, const TObjects& objects)
{
    const std::map<int, int> counts = countByType(objects);
    auto out = data(kind).u16(counts.size());
    for (const auto& [typeId, count] : counts)
        out.u16(typeId).u32(count);
    player.send(out);
}

void sendHighlights(TPlayer& player)
{
    sendItems(player, EData::Items, player.carried());
    sendItems(player, EData::StoreItems, player.worn(ESlot::StoreInbox)->everythingInside());

    int id = 0;
    auto out = data(EData::Highlights).u8(2);
    out.u8(EHighlightCategory::Skills).text("Skills").u16(player.skills.size());
    for (size_t skill = 0; skill < player.skills.size(); ++skill)
        out.u16(++id).text(
            QString("Level %1 in %2").arg(QString::number(player.skills[skill].level), SkillNames[skill]));
    out.u8(EHighlightCategory::Gold).text("Gold").u16(1);
    player.send(out.u16(++id).text(
        QString("%1 gold in the bank").arg(velmo::shared::formatNumberWithSeparators(player.bankBalance))));
}

QStringList readFaults(TRequest& request)
{
    const qint64 bid = request.in.u32();
    const qint64 duration = request.in.u32() - request.world.date();
    QStringList faults;
    if (bid < LeastBid)
        faults += QString("The first bid must be at least %1 coins.").arg(LeastBid);
    // Filling in the form has taken some time.
    if (duration < Day / 2 || duration > LongestDays * Day)
        faults += QString("An auction lasts from one to %1 days.").arg(LongestDays);
    if (!std::ranges::all_of(conditionsOf(request.player), &TConditions::value_type::second))
        faults += "The character doesn't meet all conditions.";
    if (request.player.account->transferableCoins < Fee)
        faults += QString("The fee takes %1 coins that you can give away.").arg(Fee);
    return faults;
}

void act(TRequest& request)
{
    TPlayer& player = request.player;
    const auto action = EAction(request.in.u8());
    if (action == EAction::AskConditions)
        return sendConditions(request.world, player);
    if (action == EAction::AskHighlights)
        return sendHighlights(player);

    const QStringList faults = readFaults(request);
    if (action == EAction::Confirm && faults.isEmpty()) {
        moveCoins(request.world, player, -Fee, "Fee for the auction of " + player.name);
        return player.tell(ETextMode::Event, "Your auction is noted. In this small world nobody will bid.");
    }
    auto out = data(EData::Summary).u16(Fee).u8(faults.size());
    for (const QString& fault : faults)
        out.text(fault);
    player.send(out);
}

}

void addCharacterTrade(TWorld& world)
{
    world.on(EFromClient::CharacterTrade, act);
}

}
