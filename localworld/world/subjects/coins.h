#pragma once

#include "world/world.h"

namespace localworld {

/// Coins that have come or gone, as the history shows them.
struct TBooking {
    enum class EKind : quint8 { Purchase, Gift, Refund };
    enum class ECurrency : quint8 { Coins, Transferable, Tournament };

    qint64 date = 0;
    EKind kind = EKind::Purchase;
    int amount = 0;
    ECurrency currency = ECurrency::Coins;
    QString description;
    /// Sold on the market, for so much gold each; 0 for all others.
    int piecePrice = 0;
};

/// What an account has beside its ordinary coins.
struct TPurse {
    int tournamentCoins = 40;
    /// The latest first.
    std::deque<TBooking> history;
};

int coinsOf(TWorld& world, TPlayer& player, TBooking::ECurrency currency);
/// Books it, too. The caller has made sure that there are enough; the transferable ones go last.
void spend(TWorld& world, TPlayer& player, int coins, TBooking::ECurrency currency, const QString& description);

}
