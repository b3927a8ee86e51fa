#include "world/subjects/coins.h"

#include "shared/numbers.h"
#include "world/subjects/honours.h"

namespace localworld {

namespace {

using EKind = TBooking::EKind;
using ECurrency = TBooking::ECurrency;

constexpr int Day = 24 * 60 * 60;
constexpr int CoinsOnMarket = 3 * CoinsInPacket;
constexpr int GoldForCoin = 41200;

/// What somebody's coins have been through before the world began. Those of a paying player fill three pages.
void inventHistory(TWorld& world, TPurse& purse, const TAccount& account)
{
    if (!account.isPremium()) {
        purse.history = {{world.startDate - Day, EKind::Gift, account.coins, ECurrency::Coins,
                          QString("%1 coins to begin with").arg(account.coins)}};
        return;
    }
    struct {
        EKind kind;
        int amount;
        ECurrency currency;
        const char* description;
        int piecePrice = 0;
    } const habits[] = {
        {EKind::Purchase, -20, ECurrency::Coins, "Large Health Potion, 100 pieces"},
        {EKind::Purchase, -35, ECurrency::Coins, "XP Boost"},
        {EKind::Gift, 20, ECurrency::Transferable, "20 coins from Halvard, and a poem"},
        {EKind::Purchase, 250, ECurrency::Transferable, "Coins bought on the website"},
        {EKind::Purchase, -CoinsOnMarket, ECurrency::Transferable, "Coins sold on the market", GoldForCoin},
        {EKind::Purchase, -8, ECurrency::Coins, "Healing Rune, 50 pieces"},
    };
    constexpr int Entries = 60, Refund = 17;
    for (int i = 0; i < Entries; ++i) {
        const auto& habit = habits[i % std::size(habits)];
        purse.history.push_back({world.startDate - (i + 1) * 3 * Day - i * 777, habit.kind, habit.amount,
                                 habit.currency, habit.description, habit.piecePrice, i % 4 != 0});
    }
    purse.history[Refund] = {purse.history[Refund].date, EKind::Refund, 140, ECurrency::Coins,
                             "New Name: paid back. Nobody could pronounce it."};
}

TPurse& purseOf(TWorld& world, TPlayer& player)
{
    TPurse& purse = player.account->record<TPurse>();
    if (purse.history.empty())
        inventHistory(world, purse, *player.account);
    return purse;
}

void reportCoins(TWorld& world, TPlayer& player)
{
    constexpr bool IsValid = true;
    constexpr int Reserved = 0;
    const TAccount& account = *player.account;
    player.report(message(EToClient::CreditBalance)
                      .u8(IsValid)
                      .u32(account.coins)
                      .u32(account.transferableCoins)
                      .u32(Reserved)
                      .u32(purseOf(world, player).tournamentCoins));
}

void showHistory(TRequest& request, qint64 page, int pageSize)
{
    const std::deque<TBooking>& history = purseOf(request.world, request.player).history;
    const int count = int(history.size());
    pageSize = std::max(1, pageSize);
    const int first = int(std::clamp<qint64>(page * pageSize, 0, count));
    const int end = std::min(first + pageSize, count);
    auto out = message(EToClient::TransactionHistory).u32(page).u32((count + pageSize - 1) / pageSize).u8(end - first);
    for (int i = first; i < end; ++i) {
        const TBooking& booking = history[i];
        // The oldest has the number 1, so that new ones don't change the others'.
        out.u32(count - i).u32(booking.date).u8(booking.kind).u32(booking.amount).u8(booking.currency);
        out.text(booking.description).u8(booking.piecePrice > 0);
    }
    request.player.send(out);
}

void showDetails(TRequest& request)
{
    enum EDetails { Single, InParts };
    enum EPaidIn { Coins, Gold };

    const int number = int(request.in.u32());
    const std::deque<TBooking>& history = purseOf(request.world, request.player).history;
    refuseUnless(number >= 1 && number <= int(history.size()));
    const TBooking& sale = history[history.size() - number];
    auto out = message(EToClient::TransactionDetails).u32(number);
    if (!sale.isInParts) {
        out.u8(Single).u32(sale.date).text(sale.description).text(request.player.name);
        request.player.send(out.u32(sale.amount).u32(sale.piecePrice).u32(-sale.amount * sale.piecePrice));
        return;
    }

    const int sold = -sale.amount;
    out.u8(InParts).text(request.player.name).u32(sold + CoinsInPacket).u32(sold).u32(CoinsInPacket);
    out.u32(sale.piecePrice).u32(sold * sale.piecePrice).u16(4);
    for (const auto& [buyer, coins, hours] :
         {std::tuple("Marten", CoinsInPacket, 0), {"Edda", sold - CoinsInPacket, 20}}) {
        const qint64 date = sale.date - hours * 60 * 60;
        out.u32(date).text(QString("Sold to %1").arg(buyer)).u8(Coins).u32(-coins);
        out.u32(date)
            .text(QString("%1 coins at %2 gold")
                      .arg(velmo::shared::formatNumberWithSeparators(coins),
                           velmo::shared::formatNumberWithSeparators(sale.piecePrice)))
            .u8(Gold);
        out.u32(coins * sale.piecePrice);
    }
    request.player.send(out);
}

void sendStoreMessage(TPlayer& player, EToClient type, int kind, const QString& text)
{
    player.send(message(type).u8(kind).text(text));
}

void giveAway(TRequest& request)
{
    constexpr int TransferDone = 1, TransferFailed = 3;
    TPlayer& player = request.player;
    const QString name = request.in.text();
    const qint64 amount = request.in.u32();
    TPlayer* const recipient = request.world.character(name);
    const QString obstacle = !recipient                                   ? "Nobody here has that name."
                             : recipient->account == player.account       ? "They are in your purse already."
                             : amount < 1                                 ? "That is no gift."
                             : amount > player.account->transferableCoins ? "You can't give away so many."
                                                                          : "";
    if (!obstacle.isEmpty())
        return sendStoreMessage(player, EToClient::StoreError, TransferFailed, obstacle);

    // Clients show no number beside gifts.
    const QString coins = QString("%1 coins ").arg(amount);
    moveCoins(request.world, player, -int(amount), coins + "to " + recipient->name, 0, EKind::Gift);
    moveCoins(request.world, *recipient, int(amount), coins + "from " + player.name, 0, EKind::Gift);
    noteDeed(player, "give coins away");
    sendStoreMessage(player, EToClient::StoreSuccess, TransferDone,
                     QString("%1 has %2 coins of yours. They say thank you.")
                         .arg(recipient->name, velmo::shared::formatNumberWithSeparators(amount)));
}

}

int coinsOf(TWorld& world, TPlayer& player, ECurrency currency)
{
    return currency == ECurrency::Coins          ? player.account->coins
           : currency == ECurrency::Transferable ? player.account->transferableCoins
                                                 : purseOf(world, player).tournamentCoins;
}

void moveCoins(TWorld& world, TPlayer& player, int change, const QString& description, int piecePrice,
               TBooking::EKind kind)
{
    player.account->coins += change;
    player.account->transferableCoins += change;
    purseOf(world, player)
        .history.push_front({world.date(), kind, change, ECurrency::Transferable, description, piecePrice});
}

void spend(TWorld& world, TPlayer& player, int coins, ECurrency currency, const QString& description)
{
    TPurse& purse = purseOf(world, player);
    TAccount& account = *player.account;
    if (currency == ECurrency::Tournament) {
        purse.tournamentCoins -= coins;
    } else {
        account.coins -= coins;
        account.transferableCoins = std::min(account.transferableCoins, account.coins);
    }
    purse.history.push_front({world.date(), EKind::Purchase, -coins, currency, description});
}

void winTournamentCoins(TWorld& world, TPlayer& player, int coins, const QString& description)
{
    TPurse& purse = purseOf(world, player);
    purse.tournamentCoins += coins;
    purse.history.push_front({world.date(), EKind::Purchase, coins, ECurrency::Tournament, description});
}

void addCoins(TWorld& world)
{
    world.reports.push_back(reportCoins);
    world.on(EFromClient::OpenTransactionHistory, [](TRequest& request) { showHistory(request, 0, request.in.u8()); });
    world.on(EFromClient::GetTransactionHistory, [](TRequest& request) {
        const quint32 page = request.in.u32();
        showHistory(request, page, request.in.u8());
    });
    world.on(EFromClient::GetTransactionDetails, showDetails);
    world.on(EFromClient::TransferCurrency, giveAway);
}

}
