#include "world/subjects/houses.h"

#include "shared/numbers.h"
#include "world/world.h"

/// Renting houses: auctions, moving out, handing over. What the tables call a minute is one; a day that players agree
/// on passes in a minute, too.
namespace localworld {

namespace {

/// The numbers of these enumerations are the protocol's.
enum class EHouseAction : quint8 { ShowTown, Bid, MoveOut, HandOver, Stay, Keep, AcceptOffer, RefuseOffer };
enum class ETenancy : quint8 { InAuction, Free, Rented, HandedOver, GivenUp };

/// Why somebody can't do what he wants with a house; he reads a text for each. 0 stands for no reason.
enum EBidObstacle : quint8 {
    NotInAuction = 1,
    NoPremiumToBid = 3,
    BidTooLow = 6,
    TooPoorToBid = 7,
    LevelTooLow = 10,
    AccountHasHouse = 11,
    HasHouse = 12,
    BidsElsewhere = 13
};
enum EOwnerObstacle : quint8 {
    NotOwner = 1,
    GivenUpAlready = 2,
    OfferedAlready = 3,
    DateTooNear = 4,
    NobodyOfThatName = 7,
    OfferedToHimself = 8,
    HeirHasHouse = 10,
    NothingToCallOff = 19
};
enum EHeirObstacle : quint8 { NotOffered = 1, AcceptedAlready = 2, HeirOwnsHouse = 4, TooPoorToAccept = 6 };

constexpr int SecondsOfDay = 24 * 60 * 60;
constexpr int MillisecondsOfMinute = 60 * 1000;
constexpr int MinutesOfAuction = 15;

struct THouse {
    const TMapHouse* plan = nullptr;
    ETenancy tenancy = ETenancy::Free;
    bool isRenovated = false;

    /// In seconds since the world began, as paidUntil.
    qint64 auctionEnd = 0;
    qint64 bid = 0;
    QString bidder;
    /// The most that each would pay.
    std::map<QString, qint64> limits;

    QString tenant;
    qint64 paidUntil = 0;
    /// When he leaves, or somebody else gets the house.
    qint64 lastDay = 0;
    /// When that day has come, in the world's time.
    qint64 leavingTime = 0;
    QString heir;
    bool hasHeirAccepted = false;
    qint64 price = 0;

    bool isRented() const { return tenancy >= ETenancy::Rented; }
    bool isGuildHall() const { return plan->kind == "guild hall"; }

    /// By 5%, but not above his limit.
    void raiseBid(const QString& name, qint64 limit)
    {
        bidder = name;
        bid = std::min(limit, bid + std::max<qint64>(1, bid / 20));
    }
};

/// The town that a client looks at; an empty name stands for the houses that its player has to do with.
struct TShownTown {
    std::optional<QString> name;
};

THouse emptied(const THouse& house)
{
    THouse result;
    result.plan = house.plan;
    result.isRenovated = house.isRenovated;
    return result;
}

class THouses {
public:
    explicit THouses(TWorld& world);

private:
    using TAct = quint8 (THouses::*)(TRequest&, THouse&);

    void answer(TRequest& request);
    quint8 bid(TRequest& request, THouse& house);
    quint8 moveOut(TRequest& request, THouse& house);
    quint8 handOver(TRequest& request, THouse& house);
    /// The tenant has changed his mind about the plan.
    template <ETenancy Plan>
    quint8 stay(TRequest& request, THouse& house);
    quint8 acceptOffer(TRequest& request, THouse& house);
    quint8 refuseOffer(TRequest& request, THouse& house);

    void startAuction(THouse& house, int minutes);
    void raise(THouse& house);
    void endAuction(THouse& house);
    void rentTo(THouse& house, QString tenant);
    /// Once the day has come, unless plans have changed.
    void leaveOn(THouse& house, qint64 day);
    void leave(THouse& house);

    quint8 obstacleToBid(const TPlayer& player, const THouse& house) const;
    /// To moving out as well as to handing over.
    quint8 obstacleToLeave(const TPlayer& player, const THouse& house, qint64 day) const;
    quint8 obstacleToAccept(const TPlayer& player, const THouse& house) const;
    /// Another one of the kind, house or guild hall, that the player's account rents; null when there is none.
    const THouse* findOther(const TPlayer& player, const THouse& house) const;

    void report(TPlayer& player);
    QByteArray overviewFor(const TPlayer& player) const;
    void describe(TByteWriter& out, const TPlayer& player, const THouse& house) const;

    TWorld& world;
    std::vector<THouse> houses;
};

THouses::THouses(TWorld& world) : world(world)
{
    for (const TMapHouse& plan : world.scenery.map.houses())
        houses.emplace_back().plan = &plan;
    for (const TThing& line : world.scenery.rules.all("tenancy")) {
        const auto house = std::ranges::find(houses, line.id, [](const THouse& house) { return house.plan->id; });
        checkProtocol(house != houses.end(), "the plan has no such house");
        house->isRenovated = line.has("renovation");
        if (line.has("rented")) {
            rentTo(*house, line.content);
        } else if (line.has("auction")) {
            house->bidder = line.content;
            house->bid = line.value("bid").toInt();
            if (!line.content.isEmpty())
                house->limits[line.content] = line.value("limit").toInt();
            startAuction(*house, line.value("minutes").toInt());
        }
    }
    constexpr int FirstPause = 10;
    for (THouse& house : houses) {
        if (house.tenancy == ETenancy::Free && !house.isRenovated)
            world.after(FirstPause * MillisecondsOfMinute, [this, &house] { startAuction(house, MinutesOfAuction); });
    }
    world.on(EFromClient::CyclopediaHouseAction, [this](TRequest& request) { answer(request); });
    world.reports.push_back([this](TWorld&, TPlayer& player) { report(player); });
}

void THouses::answer(TRequest& request)
{
    static constexpr TAct Acts[] = {&THouses::bid,
                                    &THouses::moveOut,
                                    &THouses::handOver,
                                    &THouses::stay<ETenancy::GivenUp>,
                                    &THouses::stay<ETenancy::HandedOver>,
                                    &THouses::acceptOffer,
                                    &THouses::refuseOffer};
    TPlayer& player = request.player;
    const auto action = EHouseAction(request.in.u8());
    if (action == EHouseAction::ShowTown) {
        player.record<TShownTown>().name = request.in.text();
        player.client.lastReports.erase({EToClient::CyclopediaCurrentHouseData, 0});
        return;
    }

    refuseUnless(action <= EHouseAction::RefuseOffer);
    const int id = int(request.in.u32());
    const auto house = std::ranges::find(houses, id, [](const THouse& house) { return house.plan->id; });
    refuseUnless(house != houses.end());
    const quint8 obstacle = (this->*Acts[int(action) - 1])(request, *house);
    auto out = message(EToClient::CyclopediaHouseActionResult).u32(quint32(id)).u8(action).u8(obstacle);
    if (action == EHouseAction::Bid && obstacle == 0)
        out.u8(house->bidder != player.name);
    player.send(out);
}

// Auctions

quint8 THouses::bid(TRequest& request, THouse& house)
{
    constexpr int SecondsToThink = 20;
    const qint64 limit = qint64(request.in.u64());
    TPlayer& player = request.player;
    if (const quint8 obstacle = obstacleToBid(player, house))
        return obstacle;
    if (limit <= house.bid)
        return BidTooLow;
    if (limit + house.plan->rent > player.bankBalance)
        return TooPoorToBid;
    house.limits[player.name] = limit;
    if (house.bidder != player.name) {
        house.raiseBid(player.name, limit);
        world.after(SecondsToThink * 1000, [this, &house] { raise(house); });
    }
    return 0;
}

void THouses::startAuction(THouse& house, int minutes)
{
    house.tenancy = ETenancy::InAuction;
    house.auctionEnd = world.now() / 1000 + 60 * minutes;
    world.after(qint64(minutes) * MillisecondsOfMinute, [this, &house] { endAuction(house); });
}

/// In turns, until only one would still pay more.
void THouses::raise(THouse& house)
{
    if (house.tenancy != ETenancy::InAuction)
        return;
    for (;;) {
        const auto rival = std::ranges::find_if(
            house.limits, [&](const auto& limit) { return limit.first != house.bidder && limit.second > house.bid; });
        if (rival == house.limits.end())
            return;
        house.raiseBid(rival->first, rival->second);
    }
}

void THouses::endAuction(THouse& house)
{
    raise(house);
    if (house.bidder.isEmpty())
        return startAuction(house, MinutesOfAuction);
    if (TPlayer* const winner = world.character(house.bidder)) {
        const qint64 price = house.bid + house.plan->rent;
        winner->bankBalance = std::max<qint64>(0, winner->bankBalance - price);
        if (winner->isInWorld)
            winner->tell(ETextMode::Event,
                         QString("%1 is yours. Bid and first rent, %2 gold, went from your bank.")
                             .arg(house.plan->name, velmo::shared::formatNumberWithSeparators(price)));
    }
    rentTo(house, house.bidder);
}

quint8 THouses::obstacleToBid(const TPlayer& player, const THouse& house) const
{
    constexpr int LeastLevel = 8;
    if (house.tenancy != ETenancy::InAuction)
        return NotInAuction;
    if (!player.account->isPremium())
        return NoPremiumToBid;
    if (player.level < LeastLevel)
        return LevelTooLow;
    if (const THouse* const other = findOther(player, house))
        return other->tenant == player.name ? HasHouse : AccountHasHouse;
    const auto isWanted = [&](const THouse& other) {
        return &other != &house && other.tenancy == ETenancy::InAuction && other.limits.contains(player.name);
    };
    return std::ranges::any_of(houses, isWanted) ? BidsElsewhere : 0;
}

const THouse* THouses::findOther(const TPlayer& player, const THouse& house) const
{
    const auto found = std::ranges::find_if(houses, [&](const THouse& other) {
        const auto isTenant = [&](const TAccount::TCharacter& character) { return character.name == other.tenant; };
        return &other != &house && other.isRented() && other.isGuildHall() == house.isGuildHall() &&
               std::ranges::any_of(player.account->characters, isTenant);
    });
    return found == houses.end() ? nullptr : &*found;
}

// Tenants

void THouses::rentTo(THouse& house, QString tenant)
{
    constexpr int DaysPaid = 30;
    house = emptied(house);
    house.tenancy = ETenancy::Rented;
    house.tenant = std::move(tenant);
    house.paidUntil = world.now() / 1000 + DaysPaid * SecondsOfDay;
}

quint8 THouses::obstacleToLeave(const TPlayer& player, const THouse& house, qint64 day) const
{
    if (house.tenant != player.name)
        return NotOwner;
    if (house.tenancy != ETenancy::Rented)
        return house.tenancy == ETenancy::GivenUp ? GivenUpAlready : OfferedAlready;
    return day < world.date() ? DateTooNear : 0;
}

quint8 THouses::moveOut(TRequest& request, THouse& house)
{
    const qint64 day = request.in.u32();
    if (const quint8 obstacle = obstacleToLeave(request.player, house, day))
        return obstacle;
    house.tenancy = ETenancy::GivenUp;
    leaveOn(house, day);
    return 0;
}

quint8 THouses::handOver(TRequest& request, THouse& house)
{
    constexpr int SecondsToThink = 10;
    const qint64 day = request.in.u32();
    const QString name = request.in.text();
    const qint64 price = qint64(request.in.u64());
    if (const quint8 obstacle = obstacleToLeave(request.player, house, day))
        return obstacle;
    const TPlayer* const heir = world.character(name);
    const TCreature* const villager = heir ? heir : world.creature(name);
    if (!villager)
        return NobodyOfThatName;
    if (villager == &request.player)
        return OfferedToHimself;
    if (heir && findOther(*heir, house))
        return HeirHasHouse;

    house.tenancy = ETenancy::HandedOver;
    house.heir = villager->name;
    house.hasHeirAccepted = false;
    house.price = price;
    leaveOn(house, day);
    // Villagers accept by themselves, and so do strangers who aren't here. His own other characters wait until he plays
    // them.
    if (!heir || (!heir->isLoggedIn && heir->account != request.player.account))
        world.after(SecondsToThink * 1000,
                    [&house, asked = house.heir] { house.hasHeirAccepted |= house.heir == asked; });
    return 0;
}

template <ETenancy Plan>
quint8 THouses::stay(TRequest& request, THouse& house)
{
    if (house.tenant != request.player.name)
        return NotOwner;
    if (house.tenancy != Plan)
        return NothingToCallOff;
    house.tenancy = ETenancy::Rented;
    return 0;
}

quint8 THouses::acceptOffer(TRequest& request, THouse& house)
{
    const quint8 obstacle = obstacleToAccept(request.player, house);
    if (obstacle == 0)
        house.hasHeirAccepted = true;
    return obstacle;
}

quint8 THouses::refuseOffer(TRequest& request, THouse& house)
{
    if (house.tenancy != ETenancy::HandedOver || house.heir != request.player.name)
        return NotOffered;
    house.tenancy = ETenancy::Rented;
    return 0;
}

quint8 THouses::obstacleToAccept(const TPlayer& player, const THouse& house) const
{
    if (house.tenancy != ETenancy::HandedOver || house.heir != player.name)
        return NotOffered;
    if (house.hasHeirAccepted)
        return AcceptedAlready;
    if (findOther(player, house))
        return HeirOwnsHouse;
    return house.price > player.bankBalance ? TooPoorToAccept : 0;
}

void THouses::leaveOn(THouse& house, qint64 day)
{
    house.lastDay = day;
    const qint64 delay = std::max<qint64>(1, (day - world.date()) / SecondsOfDay) * MillisecondsOfMinute;
    house.leavingTime = world.now() + delay;
    world.after(delay, [this, &house, plan = house.tenancy] {
        if (house.tenancy == plan && house.leavingTime <= world.now())
            leave(house);
    });
}

void THouses::leave(THouse& house)
{
    const bool isHandedOver = house.tenancy == ETenancy::HandedOver;
    TPlayer* const heir = isHandedOver ? world.character(house.heir) : nullptr;
    const bool canPay = !heir || heir->bankBalance >= house.price;
    if (isHandedOver && !(house.hasHeirAccepted && canPay)) {
        house.tenancy = ETenancy::Rented;
        return;
    }
    if (isHandedOver) {
        if (heir)
            heir->bankBalance -= house.price;
        if (TPlayer* const tenant = world.character(house.tenant))
            tenant->bankBalance += house.price;
        return rentTo(house, house.heir);
    }
    house = emptied(house);
    startAuction(house, MinutesOfAuction);
}

// What players read

void THouses::report(TPlayer& player)
{
    player.record<TTenancy>().houses =
        int(std::ranges::count_if(houses, [&](const THouse& house) { return house.tenant == player.name; }));
    player.report(overviewFor(player));
    const auto& town = player.record<TShownTown>().name;
    if (!town)
        return;
    std::vector<const THouse*> shown;
    for (const THouse& house : houses) {
        const bool concernsPlayer =
            house.tenant == player.name || house.heir == player.name || house.limits.contains(player.name);
        if (town->isEmpty() ? concernsPlayer : house.plan->town == *town)
            shown.push_back(&house);
    }
    auto out = message(EToClient::CyclopediaCurrentHouseData).u16(quint16(shown.size()));
    for (const THouse* const house : shown)
        describe(out, player, *house);
    player.report(out);
}

QByteArray THouses::overviewFor(const TPlayer& player) const
{
    constexpr quint32 AnyTime = 0;
    constexpr int MostBids = 1, MostHouses = 1, MostGuildHalls = 1;
    std::vector<int> own, auctioned;
    int bids = 0, guildHalls = 0;
    for (const THouse& house : houses) {
        if (house.tenant == player.name) {
            own.push_back(house.plan->id);
            guildHalls += house.isGuildHall();
        }
        if (house.tenancy == ETenancy::InAuction)
            auctioned.push_back(house.plan->id);
        bids += house.tenancy == ETenancy::InAuction && house.limits.contains(player.name);
    }
    auto out = message(EToClient::CyclopediaStaticHouseData).u32(AnyTime).u8(quint8(bids));
    out.u8(quint8(int(own.size()) - guildHalls)).u8(quint8(guildHalls));
    out.u8(MostBids).u8(MostHouses).u8(MostGuildHalls).u8(quint8(own.size()));
    for (const int id : own)
        out.u32(quint32(id));
    out.u16(quint16(auctioned.size()));
    for (const int id : auctioned)
        out.u32(quint32(id));
    return out;
}

void THouses::describe(TByteWriter& out, const TPlayer& player, const THouse& house) const
{
    const bool isOwn = house.tenant == player.name;
    out.u32(quint32(house.plan->id)).u8(!house.isRenovated).u8(house.tenancy);
    if (house.tenancy == ETenancy::InAuction) {
        const auto ownLimit = house.limits.find(player.name);
        const bool hasLimit = ownLimit != house.limits.end();
        out.text(house.bidder).u8(hasLimit).u8(obstacleToBid(player, house));
        if (!house.bidder.isEmpty())
            out.u32(quint32(world.startDate + house.auctionEnd)).u64(quint64(house.bid));
        if (hasLimit)
            out.u64(quint64(ownLimit->second));
        return;
    }
    if (!house.isRented())
        return;

    out.text(house.tenant).u32(quint32(world.startDate + house.paidUntil)).u8(isOwn);
    if (isOwn) {
        const quint8 obstacle = obstacleToLeave(player, house, world.date());
        out.u8(obstacle).u8(obstacle);
    }
    if (house.tenancy == ETenancy::Rented)
        return;
    out.u32(quint32(house.lastDay));
    if (house.tenancy == ETenancy::HandedOver) {
        const bool isOffered = house.heir == player.name;
        out.text(house.heir).u8(house.hasHeirAccepted).u64(quint64(house.price)).u8(isOffered);
        if (isOffered)
            out.u8(obstacleToAccept(player, house)).u8(0);
    }
    if (isOwn)
        out.u8(0);
}

}

void addHouses(TWorld& world)
{
    world.add<THouses>();
}

}
