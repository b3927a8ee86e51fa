#include "shared/numbers.h"
#include "world/subjects/belongings.h"
#include "world/subjects/coins.h"
#include "world/subjects/depot.h"
#include "world/subjects/honours.h"

#include <cmath>

namespace localworld {

namespace {

enum class EKind : quint8 { Buy, Sell };
enum class EEnd : quint8 { Cancelled = 1, Expired, Accepted };

// Targets that are no things.
constexpr int OwnOffers = 0xFFFE;
constexpr int OwnHistory = 0xFFFF;

constexpr int Day = 24 * 60 * 60;
constexpr char CoinsBought[] = "Coins bought on the market";
constexpr int MostOffers = 100;

struct TOffer {
    /// In seconds since 1970; with the number it is the offer's name.
    quint32 end = 0;
    quint16 number = 0;
    EKind kind{};
    const TObjectType* type = nullptr;
    /// 0 when it is gone, which clients learn with the next list.
    int amount = 0;
    int price = 0;
    /// Empty for an anonymous one.
    QString bidder{};
    /// Null for offers of the villagers.
    TPlayer* owner = nullptr;
    EEnd state{};

    qint64 total() const { return qint64(amount) * price; }
};

struct THistory {
    std::vector<TOffer> ended;
};

qint64 feeOf(qint64 total)
{
    return std::clamp<qint64>((total + 99) / 100, 20, 100'000);
}

/// The offers of everybody. Goods come from the depot and the stash and go to the depot, but coins belong to the
/// account; gold that somebody earns goes to the bank.
class TMarket {
public:
    explicit TMarket(TWorld& world) : world(world)
    {
        answer(EFromClient::MarketBrowse, &TMarket::browse);
        answer(EFromClient::MarketCreate, &TMarket::create);
        answer(EFromClient::MarketCancel, &TMarket::cancel);
        answer(EFromClient::MarketAccept, &TMarket::accept);
        world.on(EFromClient::MarketLeave, [this](TRequest& request) {
            visitors.erase(&request.player);
            // The answer to his last trade may have opened the market anew.
            request.player.send(message(EToClient::MarketLeave));
        });
        world.leaving.push_back([this](TWorld&, TPlayer& player) { visitors.erase(&player); });
        world.uses.push_back([this](TRequest& request, TObject& object) {
            if (object.type->name != "counter")
                return false;
            enter(request.player);
            return true;
        });
        world.heard.push_back([this](const THeard& heard) {
            if (heard.listener.name == "Orla Penn" && heard.text.contains("market", Qt::CaseInsensitive))
                enter(heard.speaker);
        });
    }

private:
    /// What is refused shows in the market's own message.
    void answer(EFromClient type, void (TMarket::*operation)(TRequest&))
    {
        constexpr int MarketMessage = 42;
        world.on(type, [this, operation](TRequest& request) {
            try {
                (this->*operation)(request);
            } catch (const TRefusal& refusal) {
                request.player.send(message(EToClient::Text).u8(MarketMessage).text(refusal.text));
            }
        });
    }

    /// Also tells who is there already what has changed.
    void enter(TPlayer& player)
    {
        visitors.try_emplace(&player);
        std::map<int, int> goods = storedGoods(player);
        std::erase_if(goods, [this](const auto& stored) {
            return stored.second == 0 || priceOf(*world.scenery.findType(stored.first)) == 0;
        });
        auto out = message(EToClient::MarketEnter).u8(runningOffersOf(player)).u16(goods.size());
        for (const auto& [typeId, count] : goods)
            out.u16(typeId).u16(std::min(count, 0xFFFF));
        player.send(out);
    }

    /// Pieces by type. A container with something in it isn't sold.
    std::map<int, int> storedGoods(TPlayer& player) const
    {
        TObjects objects = depotOf(world, player).everythingInside();
        std::erase_if(objects, [](const TObjectPointer& object) { return !object->content.empty(); });
        std::map<int, int> goods = countByType(objects);
        for (const auto& [typeId, count] : player.stash)
            goods[typeId] += count;
        return goods;
    }

    int runningOffersOf(const TPlayer& player) const
    {
        return int(std::ranges::count_if(
            offers, [&](const TOffer& offer) { return offer.owner == &player && offer.amount > 0; }));
    }

    static bool isCoin(const TObjectType& type) { return type.name == "transferable velmo coin"; }

    int priceOf(const TObjectType& type) const
    {
        const TThing* const goods = world.scenery.rules.findOrNull("goods", type.name);
        return goods ? goods->value("price").toInt() : 0;
    }

    /// Once for each kind of thing, when somebody first asks for it.
    void stock(const TObjectType& type)
    {
        const int price = priceOf(type);
        if (price == 0 || !stocked.insert(type.id).second)
            return;
        // In percent of the usual price, and rounded towards it: of cheap things, a coin more or less is a bad offer.
        const auto add = [&](EKind kind, int markup) {
            static const QStringList bidders{"Bren Oakes", "Halvard Quince", "Tova Ashdown", "Oswin Pell", ""};
            offers.push_back({.end = quint32(world.date() + world.between(1, 30) * Day),
                              .number = ++lastNumber,
                              .kind = kind,
                              .type = &type,
                              .amount = isCoin(type)        ? CoinsInPacket * world.between(1, 20)
                                        : type.isCumulative ? world.between(10, 400)
                                                            : world.between(1, 5),
                              .price = price + price * markup / 100,
                              .bidder = bidders[world.between(0, 4)]});
        };
        for (int count = world.between(2, 6); count > 0; --count)
            add(EKind::Sell, world.between(0, 14));
        for (int count = world.between(1, 5); count > 0; --count)
            add(EKind::Buy, world.between(-14, -1));
        if (type.id % 12 == 0)
            add(EKind::Sell, 100);
    }

    static TByteWriter& writeOffer(TByteWriter& out, const TOffer& offer, int target, int amount)
    {
        out.u32(offer.end).u16(offer.number);
        if (target == OwnOffers || target == OwnHistory)
            out.u16(offer.type->id);
        out.u16(amount).u32(offer.price);
        if (target == OwnHistory)
            out.u8(offer.state);
        return target == OwnOffers || target == OwnHistory ? out : out.text(offer.bidder);
    }

    void send(TPlayer& player, int target, const std::vector<TOffer>& shown)
    {
        if (const auto visitor = visitors.find(&player); visitor != visitors.end())
            visitor->second = target;
        auto out = message(EToClient::MarketBrowse).u16(target);
        for (const EKind kind : {EKind::Buy, EKind::Sell}) {
            out.u32(std::ranges::count(shown, kind, &TOffer::kind));
            for (const TOffer& offer : shown) {
                if (offer.kind == kind)
                    writeOffer(out, offer, target, offer.amount);
            }
        }
        player.send(out);
    }

    /// To everybody who looks at a list that has the offer.
    void sendChange(const TOffer& offer)
    {
        for (const auto& [visitor, target] : visitors) {
            if (target == offer.type->id || (target == OwnOffers && visitor == offer.owner))
                send(*visitor, target, {offer});
        }
    }

    void sendDetails(TPlayer& player, const TObjectType& type) const
    {
        constexpr int Texts = 16, Armour = 0, Attack = 1, Description = 4, MinimumLevel = 7, Weight = 14, Slots = 15,
                      Days = 30;
        const TThing* const goods = world.scenery.rules.findOrNull("goods", type.name);
        std::array<QString, Texts> texts;
        texts[Description] = goods->content.endsWith('.') ? goods->content.chopped(1) : goods->content;
        texts[Armour] = type.armour > 0 ? QString::number(type.armour) : QString();
        texts[Attack] = type.attack > 0 ? QString::number(type.attack) : QString();
        texts[MinimumLevel] = type.thing->value("market.minimum_level");
        texts[Weight] = QString("%1 oz").arg(type.weight / 100.0, 0, 'f', 2);
        texts[Slots] = goods->value("slots");

        auto out = message(EToClient::MarketDetail).u16(type.id);
        for (const QString& text : texts)
            out.text(text);
        const quint32 price = quint32(priceOf(type));
        // Offers to sell are taken at the usual price, as the encyclopedia tells it.
        for (const quint32 percent : {90, 100}) {
            const quint32 average = std::max(1u, price * percent / 100);
            out.u8(Days);
            for (int day = 0; day < Days; ++day) {
                const quint32 trades = quint32(1 + (type.id * 7 + day * 13) % 40);
                const quint32 spread = average * quint32(5 + (type.id + day) % 10) / 100;
                out.u32(trades).u32(trades * average).u32(average + spread).u32(average - spread);
            }
        }
        player.send(out);
    }

    void browse(TRequest& request)
    {
        TPlayer& player = request.player;
        const int target = request.in.u16();
        std::vector<TOffer> shown;
        if (target == OwnHistory) {
            shown = player.record<THistory>().ended;
        } else if (target == OwnOffers) {
            std::ranges::copy_if(offers, std::back_inserter(shown),
                                 [&](const TOffer& offer) { return offer.owner == &player; });
        } else {
            const TObjectType* const type = world.scenery.findType(target);
            refuseUnless(type && priceOf(*type) > 0, "That is not traded here.");
            if (!visitors.contains(&player)) {
                refuseUnless(depotBeside(world, player).has_value(), "The market is in the depot.");
                enter(player);
            }
            stock(*type);
            std::ranges::copy_if(offers, std::back_inserter(shown),
                                 [&](const TOffer& offer) { return offer.type == type; });
            sendDetails(player, *type);
        }
        send(player, target, shown);
    }

    void create(TRequest& request)
    {
        TPlayer& player = request.player;
        const auto kind = EKind(request.in.u8() != 0);
        const TObjectType& type = readType(request);
        const int amount = request.in.u16();
        const auto price = qint64(request.in.u32());
        const bool isAnonymous = request.in.u8() != 0;
        refuseUnless(priceOf(type) > 0, "That is not traded here.");
        refuseUnless(amount > 0 && price > 0 && amount * price <= 999'999'999, "Nobody understands that offer.");
        requireWholePackets(type, amount);
        refuseUnless(runningOffersOf(player) < MostOffers, "You have as many offers as one may have.");

        const qint64 fee = feeOf(amount * price);
        if (kind == EKind::Sell)
            requireGoods(player, type, amount);
        pay(world, player, kind == EKind::Buy ? amount * price + fee : fee);
        if (kind == EKind::Sell)
            take(player, type, amount, "Coins offered on the market");
        offers.push_back({.end = quint32(world.date() + 30 * Day),
                          .number = ++lastNumber,
                          .kind = kind,
                          .type = &type,
                          .amount = amount,
                          .price = int(price),
                          .bidder = isAnonymous ? QString() : player.name,
                          .owner = &player});
        enter(player);
        sendChange(offers.back());
    }

    void requireGoods(TPlayer& player, const TObjectType& type, int amount) const
    {
        if (isCoin(type)) {
            refuseUnless(player.account->transferableCoins >= amount, "You don't have so many coins to sell.");
            return;
        }
        refuseUnless(storedGoods(player)[type.id] >= amount, "You don't have so many in your depot.");
    }

    static void requireWholePackets(const TObjectType& type, int amount)
    {
        refuseUnless(!isCoin(type) || amount % CoinsInPacket == 0,
                     QString("Coins are traded in packets of %1.").arg(CoinsInPacket));
    }

    /// The text is for the history of the coins, as the price is, if there is one.
    void take(TPlayer& player, const TObjectType& type, int pieces, const QString& booking, int piecePrice = 0)
    {
        if (isCoin(type))
            return moveCoins(world, player, -pieces, booking, piecePrice);
        const int fromDepot = takePieces(world, depotOf(world, player).everythingInside(), type, pieces);
        takeFromStash(player, type.id, pieces - fromDepot);
    }

    TOffer& readOffer(TRequest& request)
    {
        const quint32 end = request.in.u32();
        const quint16 number = request.in.u16();
        const auto found = std::ranges::find_if(offers, [&](const TOffer& offer) {
            return offer.end == end && offer.number == number && offer.amount > 0;
        });
        refuseUnless(found != offers.end(), "This offer is gone.");
        return *found;
    }

    void store(TPlayer& player, const TObjectType& type, int pieces, const QString& booking, int piecePrice = 0)
    {
        if (isCoin(type))
            return moveCoins(world, player, pieces, booking, piecePrice);
        TObject& depot = depotOf(world, player);
        const int pile = type.isCumulative ? TObject::LargestPile : 1;
        for (; pieces > 0; pieces -= pile)
            putInto(world, depot, TObject::make(type, std::min(pieces, pile)));
    }

    void remember(TPlayer& player, TOffer offer, EEnd end)
    {
        // Parts of an offer are told apart by new numbers.
        offer.end = quint32(world.date());
        offer.number = ++lastNumber;
        offer.state = end;
        player.record<THistory>().ended.push_back(offer);
        if (const auto visitor = visitors.find(&player); visitor != visitors.end() && visitor->second == OwnHistory)
            send(player, OwnHistory, {offer});
    }

    /// The offer's kind is what the player has done.
    void tellTrade(TPlayer& player, const TOffer& part)
    {
        remember(player, part, EEnd::Accepted);
        if (player.isInWorld)
            player.tell(ETextMode::Event,
                        QString("Market: you have %1 %2 for %3 gold.")
                            .arg(part.kind == EKind::Sell ? "sold" : "bought", part.type->counted(part.amount),
                                 velmo::shared::formatNumberWithSeparators(part.total())));
    }

    void cancel(TRequest& request)
    {
        TPlayer& player = request.player;
        TOffer& offer = readOffer(request);
        refuseUnless(offer.owner == &player, "This is not your offer.");
        if (offer.kind == EKind::Sell)
            store(player, *offer.type, offer.amount, "Coins taken back from the market");
        else
            player.bankBalance += offer.total();
        remember(player, offer, EEnd::Cancelled);
        offer.amount = 0;
        enter(player);
        sendChange(offer);
    }

    void accept(TRequest& request)
    {
        TPlayer& player = request.player;
        TOffer& offer = readOffer(request);
        TOffer part = offer;
        part.amount = request.in.u16();
        refuseUnless(offer.owner != &player, "This is your own offer.");
        refuseUnless(part.amount > 0 && part.amount <= offer.amount, "There are not so many left.");
        requireWholePackets(*part.type, part.amount);
        const bool isBought = offer.kind == EKind::Sell;
        if (isBought) {
            pay(world, player, part.total());
            store(player, *part.type, part.amount, CoinsBought, part.price);
        } else {
            requireGoods(player, *part.type, part.amount);
            take(player, *part.type, part.amount, "Coins sold on the market", part.price);
            player.bankBalance += part.total();
            noteDeed(player, "sell on the market");
        }
        if (TPlayer* const owner = offer.owner) {
            if (isBought) {
                owner->bankBalance += part.total();
                noteDeed(*owner, "sell on the market");
            } else
                store(*owner, *part.type, part.amount, CoinsBought, part.price);
            tellTrade(*owner, part);
        }
        part.kind = isBought ? EKind::Buy : EKind::Sell;
        tellTrade(player, part);

        offer.amount -= part.amount;
        if (visitors.contains(offer.owner))
            enter(*offer.owner);
        enter(player);
        sendChange(offer);
    }

    TWorld& world;
    /// Whose market is open, and which list each has seen last: they learn what changes in it.
    std::map<TPlayer*, int> visitors;
    std::vector<TOffer> offers;
    std::set<int> stocked;
    quint16 lastNumber = 0;
};

}

void addMarket(TWorld& world)
{
    world.add<TMarket>();
}

}
