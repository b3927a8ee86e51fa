#include "world/storecatalog.h"
#include "world/subjects/belongings.h"
#include "world/subjects/blessings.h"
#include "world/subjects/boost.h"
#include "world/subjects/characters.h"
#include "world/subjects/coins.h"
#include "world/subjects/dailyreward.h"
#include "world/subjects/hunting.h"
#include "world/subjects/outfits.h"
#include "world/subjects/purchases.h"

#include <bit>

namespace localworld {

namespace {

/// How the client names the place in the store that it wants to see.
enum class ETarget : quint8 { HomePage, CategoryType, Category, OfferType, Offer, Search };
/// What a purchase needs to know; the same numbers are in the table.
enum EService { PlainPurchase, NewName, WorldTransfer = 9, Hireling, TournamentTicket, MainCharacter };
enum class EHighlight : quint8 { None, New, Sale, Timed };

constexpr int NewestOffers = 10;
constexpr int MostSearchResults = 20;
constexpr int BoostMinutes = 60;

const TStoreCatalog& catalog()
{
    return TStoreCatalog::instance();
}

/// What the blessings that the player lacks cost one by one.
int priceOfMissingBlessings(const TPlayer& player)
{
    int price = 0;
    for (const TStoreOffer* offer : catalog().onShelf("Blessings")) {
        const auto blessings = unsigned(offer->number("blessings"));
        if (std::has_single_bit(blessings) && !(player.blessings & blessings))
            price += offer->amounts.front().price;
    }
    return price;
}

/// Empty when at most the price is in the way.
QString obstacleTo(TWorld& world, TPlayer& player, const TStoreOffer& offer)
{
    const int look = offer.look(world.scenery);
    if ((look && owns(player, look)) || (offer.has("once") && player.account->record<TPurchases>().count(offer.name())))
        return "You have this already.";
    if (offer.has("boost") && player.record<TExperienceBoost>().isActive(world))
        return "You are boosted already.";
    const int blessings = offer.number("blessings");
    if (blessings && player.blessings & BeginnersBlessing)
        return "You need no blessing yet.";
    if (blessings && (player.blessings & blessings) == blessings)
        return "You have this blessing.";
    if (blessings && !std::has_single_bit(unsigned(blessings)) &&
        priceOfMissingBlessings(player) < offer.amounts.front().price)
        return "Cheaper one by one.";
    const QString slot = offer.thing->value("slot");
    if (!slot.isEmpty() && isUnlocked(player, slot, HuntingSlotCount - 1))
        return "You have this already.";
    return {};
}

// Showing

void writePicture(TByteWriter& out, const QString& appearance, const QString& picture)
{
    enum EPicture { Image, Mount, Outfit, Object };
    enum EColour { White = 0, FadedOrange = 40, FadedViolet = 52, Grey = 57 };

    const TScenery& scenery = TScenery::instance();
    if (appearance == "image") {
        out.u8(Image).text(picture + ".png");
    } else if (appearance == "object") {
        out.u8(Object).u16(scenery.type(picture.toLower()).id);
    } else {
        const int look = scenery.things.find("outfit", picture).id;
        out.u8(appearance == "mount" ? Mount : Outfit).u16(look);
        if (appearance != "mount")
            out.u8(White).u8(FadedViolet).u8(Grey).u8(FadedOrange);
    }
}

void writeAmount(TByteWriter& out, const TWorld& world, const TStoreOffer& offer, const TStoreAmount& amount,
                 const QString& obstacle)
{
    enum ECurrency { Coins = 0, TournamentCoins = 2 };
    constexpr int Day = 24 * 60 * 60;

    out.u32(amount.offerId).u16(amount.pieces).u32(amount.price);
    out.u8(offer.costsTournamentCoins() ? TournamentCoins : Coins).u8(!obstacle.isEmpty());
    if (!obstacle.isEmpty())
        out.u8(1).text(obstacle);
    if (amount.priceBefore > 0)
        out.u8(EHighlight::Sale).u32(world.startDate + offer.number("sale") * Day).u32(amount.priceBefore);
    else
        out.u8(offer.has("new") ? EHighlight::New : offer.has("timed") ? EHighlight::Timed : EHighlight::None);
}

void writeOffer(TByteWriter& out, TRequest& request, const TStoreOffer& offer)
{
    enum ETryOn { No, Outfit, Mount };

    const QString obstacle = obstacleTo(request.world, request.player, offer);
    out.text(offer.name()).u8(offer.amounts.size());
    for (const TStoreAmount& amount : offer.amounts)
        writeAmount(out, request.world, offer, amount, obstacle);
    writePicture(out, offer.appearance, offer.picture);
    out.u8(offer.appearance == "outfit" ? Outfit : offer.appearance == "mount" ? Mount : No);
    out.text(offer.thing->value("tag"));
    out.u16(offer.number("popularity")).u32(offer.number("newness")).u8(offer.number("service") != PlainPurchase);

    const bool isBundle = offer.contents.size() > 1;
    out.u16(isBundle ? offer.contents.size() : 0);
    for (const TPortion& part : isBundle ? offer.contents : std::vector<TPortion>()) {
        out.text(part.type->counted(part.amount));
        writePicture(out, "object", part.type->name);
    }
}

/// The answer to all requests for offers; what else the page has follows.
TByteWriter offersMessage(TRequest& request, const QString& page, const std::vector<const TStoreOffer*>& offers,
                          int preselected = 0)
{
    constexpr int KeepOrder = 0;

    std::set<QString> tags;
    for (const TStoreOffer* offer : offers)
        tags.insert(offer->thing->value("tag"));
    tags.erase(QString());

    auto out = message(EToClient::StoreOffers).text(page).u32(preselected).u8(KeepOrder).u8(tags.size());
    for (const QString& tag : tags)
        out.text(tag);
    out.text("").u16(offers.size());
    for (const TStoreOffer* offer : offers)
        writeOffer(out, request, *offer);
    return out;
}

void showHomePage(TRequest& request)
{
    constexpr int SecondsPerBanner = 8, KeepOrder = 0, ByPage = 0;

    auto out = offersMessage(request, "Home", catalog().newest(NewestOffers));
    const auto& banners = request.world.scenery.rules.all("banner");
    out.u8(banners.size());
    for (const TThing& banner : banners) {
        out.text(banner.value("picture") + ".png").u8(ETarget::Offer).u32(banner.value("opens").toInt());
        out.u8(KeepOrder).u8(ByPage);
    }
    request.player.send(out.u8(SecondsPerBanner));
}

void showShelf(TRequest& request, const QString& shelf, int preselected = 0)
{
    request.player.send(offersMessage(request, shelf, catalog().onShelf(shelf), preselected));
}

void showShelfOf(TRequest& request, const TStoreOffer* offer, int offerId = 0)
{
    if (offer)
        showShelf(request, offer->shelf, offerId ? offerId : offer->thing->id);
    else
        showHomePage(request);
}

void showOfferOpenedBy(TRequest& request, const char* property)
{
    const int number = request.in.u8();
    showShelfOf(request, catalog().find([&](const TStoreOffer& offer) { return offer.isOpenedBy(property, number); }));
}

void search(TRequest& request, const QString& text)
{
    std::vector<const TStoreOffer*> found = catalog().named(text);
    const bool hasMore = found.size() > MostSearchResults;
    found.resize(std::min<size_t>(found.size(), MostSearchResults));
    request.player.send(offersMessage(request, "Search", found).u8(hasMore));
}

void showOffers(TRequest& request)
{
    switch (ETarget(request.in.u8())) {
    case ETarget::HomePage:
        return showHomePage(request);
    case ETarget::CategoryType:
        return showOfferOpenedBy(request, "categorytype");
    case ETarget::Category:
        return showShelf(request, request.in.text());
    case ETarget::OfferType:
        return showOfferOpenedBy(request, "offertype");
    case ETarget::Offer: {
        const int id = int(request.in.u32());
        return showShelfOf(request, catalog().findById(id), id);
    }
    case ETarget::Search:
        return search(request, request.in.text());
    }
}

void showCategories(TRequest& request)
{
    const auto& shelves = catalog().shelves();
    auto out = message(EToClient::StoreCategories).u16(shelves.size());
    for (const TThing& shelf : shelves) {
        const QString picture = shelf.value("picture");
        out.text(shelf.name).u8(EHighlight::None).u8(!picture.isEmpty());
        if (!picture.isEmpty())
            out.text(picture + ".png");
        out.text(shelf.content);
    }
    request.player.send(out);
}

void describe(TRequest& request)
{
    const int id = int(request.in.u32());
    const TStoreOffer* const offer = catalog().findById(id);
    refuseUnless(offer);
    const QString scope = offer->appearance == "mount" || offer->appearance == "outfit" ? "\n\n{account}"
                          : !offer->contents.empty()                                    ? "\n\n{inbox}"
                          : offer->has("boost")                                         ? "\n\n{limit|one}"
                                                                                        : "";
    request.player.send(message(EToClient::OfferDescription).u32(id).text(offer->thing->content + scope));
}

// Buying

void refusePurchase(TPlayer& player, const QString& reason)
{
    constexpr int PurchaseFailed = 0;
    player.send(message(EToClient::StoreError).u8(PurchaseFailed).text(reason));
}

void askForMore(TRequest& request, const TStoreOffer& offer, int offerId)
{
    const int service = offer.number("service");
    auto out = message(EToClient::RequestPurchaseData).u32(offerId).u8(service);
    if (service == WorldTransfer) {
        constexpr bool IsExpress = false, IsPremiumOnly = false;
        constexpr int OpenPvp = 0, OptionalPvp = 1, Conditions = 5;
        // Nobody moves to another PvP type, and our own two worlds differ in that.
        const int pvpType = request.world.hasOptionalPvp ? OptionalPvp : OpenPvp;
        out.u8(IsExpress).u8(2).text("Tinmarsh").u8(IsPremiumOnly).u8(false).u8(pvpType);
        out.text("Brassfield").u8(IsPremiumOnly).u8(true).u8(pvpType);
        out.raw(QByteArray(Conditions, 0));
    } else if (service == TournamentTicket) {
        constexpr bool IsLate = false;
        out.text(RestrictedContender).u8(2).text("Here").text("There").u8(4).u8(1).u8(2).u8(3).u8(4);
        out.u8(2).text("Fountain").text("Pier").u8(IsLate);
    } else if (service == MainCharacter) {
        std::vector<TPlayer*> others;
        for (const TAccount::TCharacter& character : request.player.account->characters)
            if (TPlayer* const other = request.world.character(character.name);
                other && character.name != request.player.account->mainCharacter())
                others.push_back(other);
        out.u8(others.size());
        for (const TPlayer* other : others)
            out.text(other->name).text(homeOf(*other)).text(other->vocationName()).u16(other->level);
    }
    request.player.send(out);
}

/// False when the account has no such character.
bool makeMainCharacter(TAccount& account, const QString& name)
{
    const auto chosen = std::ranges::find(account.characters, name, &TAccount::TCharacter::name);
    if (chosen == account.characters.end())
        return false;
    std::rotate(account.characters.begin(), chosen, chosen + 1);
    return true;
}

void putIntoStoreInbox(TWorld& world, TPlayer& player, const TObjectType& type, int pieces)
{
    const int pile = type.isCumulative ? TObject::LargestPile : 1;
    for (; pieces > 0; pieces -= pile)
        putInto(world, *player.worn(ESlot::StoreInbox), TObject::make(type, std::min(pieces, pile)));
}

void prolongPremium(const TWorld& world, TAccount& account, int days)
{
    constexpr int Day = 24 * 60 * 60;
    // Without an end, there is nothing to prolong.
    if (account.premiumUntil)
        account.premiumUntil = std::max(*account.premiumUntil, world.date()) + days * Day;
}

/// Returns what the buyer reads about it.
QString handOver(TRequest& request, const TStoreOffer& offer, int pieces)
{
    TWorld& world = request.world;
    TPlayer& player = request.player;
    if (const int look = offer.look(world.scenery)) {
        own(player, look);
        return "You find it where you choose your outfit.";
    }
    if (!offer.contents.empty()) {
        for (const TPortion& portion : offer.contents)
            putIntoStoreInbox(world, player, *portion.type, portion.amount * pieces);
        return "Look into your store inbox.";
    }
    if (offer.has("boost")) {
        player.record<TExperienceBoost>().prolong(world, BoostMinutes);
        return "For one hour, starting now.";
    }
    if (const int blessings = offer.number("blessings")) {
        bless(world, player, blessings, offer.name() + " from the store");
        return "May you never need a blessing.";
    }
    TPreyPurse& purse = player.account->record<TPreyPurse>();
    if (const QString slot = offer.thing->value("slot"); !slot.isEmpty()) {
        purse.boughtSlots.insert(slot);
        return "It waits in the prey dialog.";
    }
    if (offer.has("wildcards")) {
        purse.wildcards += pieces;
        return "You find them in the prey dialog.";
    }
    if (offer.has("accesses")) {
        player.account->record<TRewardTickets>().accesses += pieces;
        return "Look at the reward wall.";
    }
    if (const int days = offer.number("premium")) {
        prolongPremium(world, *player.account, days);
        return "Thank you for supporting the game.";
    }
    const int service = offer.number("service");
    return service == NewName || service == WorldTransfer ? "It takes effect with the next server save."
                                                          : "It is written down in your account.";
}

void buy(TRequest& request)
{
    constexpr int Purchased = 0;

    TPlayer& player = request.player;
    const int offerId = int(request.in.u32());
    const int service = request.in.u8();
    const TStoreOffer* const offer = catalog().findById(offerId);
    if (!offer)
        return refusePurchase(player, "The store has nothing like that.");

    const TStoreAmount& amount = *std::ranges::find(offer->amounts, offerId, &TStoreAmount::offerId);
    const auto currency = offer->costsTournamentCoins() ? TBooking::ECurrency::Tournament : TBooking::ECurrency::Coins;
    const QString obstacle = coinsOf(request.world, player, currency) < amount.price
                                 ? "You don't have enough coins."
                                 : obstacleTo(request.world, player, *offer);
    if (!obstacle.isEmpty())
        return refusePurchase(player, obstacle);
    if (service != offer->number("service"))
        return askForMore(request, *offer, offerId);
    if (service == MainCharacter && !makeMainCharacter(*player.account, request.in.text()))
        return refusePurchase(player, "You have no such character.");
    if (service == NewName && request.world.character(request.in.text()))
        return refusePurchase(player, "Somebody has this name already.");
    if (service == TournamentTicket)
        player.account->record<TTicketChoices>() = {request.in.text(), request.in.u8(), request.in.text()};

    const QString pieces = amount.pieces > 1 ? QString(", %1 pieces").arg(amount.pieces) : "";
    spend(request.world, player, amount.price, currency, offer->name() + pieces);
    player.account->record<TPurchases>().pieces[offer->name()] += amount.pieces;
    const QString place = handOver(request, *offer, amount.pieces);
    const QString bought = amount.pieces > 1 ? QString("%1 x %2").arg(amount.pieces).arg(offer->name()) : offer->name();
    const char* const verb = amount.pieces > 1 || isPlural(offer->name()) ? "are" : "is";
    player.send(
        message(EToClient::StoreSuccess).u8(Purchased).text(QString("%1 %2 yours. %3").arg(bought, verb, place)));
}

void letButtonGlow(TWorld&, TPlayer& player)
{
    constexpr bool HasSale = true, HasNewOffers = true;
    player.send(message(EToClient::StoreButtonIndicators).u8(HasSale).u8(HasNewOffers));
}

}

void addStore(TWorld& world)
{
    world.entered.push_back(letButtonGlow);
    world.on(EFromClient::RequestStoreCategories, showCategories);
    world.on(EFromClient::RequestStoreOffers, showOffers);
    world.on(EFromClient::GetOfferDescription, describe);
    world.on(EFromClient::BuyStoreOffer, buy);
    // How the store is used interests nobody here.
    world.on(EFromClient::StoreEvent, [](TRequest&) {});
}

}
