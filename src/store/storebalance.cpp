#include "store/storebalance.h"

#include <QCoreApplication>
#include <tuple>

namespace velmo::store {
namespace {

struct TCoins {
    const char* image;
    const char* name;
    int TStoreBalance::*amount;
};

/// In the order of EStoreCurrency.
constexpr TCoins Coins[] = {
    {"qrc:/images/icon-velmocoin.png", QT_TRID_NOOP("currency_view_velmocoins_tooltip"), &TStoreBalance::totalBalance},
    {"qrc:/images/icon-velmocointransferable.png", QT_TRID_NOOP("currency_view_velmocoins_transferable_tooltip"),
     &TStoreBalance::confirmedBalance},
    {"qrc:/images/icon-tournamentcoin.png", QT_TRID_NOOP("currency_view_tournamentcoins_tooltip"),
     &TStoreBalance::tournamentCoinBalance},
};

}

bool TStoreBalance::isShownLike(const TStoreBalance& other) const
{
    const auto shown = [](const TStoreBalance& balance) {
        return std::tuple(balance.totalBalance, balance.confirmedBalance, balance.tournamentCoinBalance,
                          balance.isValid);
    };
    return shown(*this) == shown(other);
}

QVariantList TQmlStoreBalance::coins() const
{
    QVariantList all;
    for (const TCoins& coins : Coins) {
        const int amount = balance.*coins.amount;
        all.append(QVariantMap{
            {"image", coins.image}, {"name", qtTrId(coins.name)}, {"amount", amount}, {"text", text(amount)}});
    }
    return all;
}

}
