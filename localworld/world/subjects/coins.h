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
    /// Traded on the market, for so much gold each; 0 for all others.
    int piecePrice = 0;
    /// To several buyers.
    bool isInParts = false;
};

/// What an account has beside its ordinary coins.
struct TPurse {
    int tournamentCoins = 40;
    /// The latest first.
    std::deque<TBooking> history;
};

/// Coins are traded in packets of so many.
inline constexpr int CoinsInPacket = 20;

int coinsOf(TWorld& world, TPlayer& player, TBooking::ECurrency currency);
// All three book it, too. Before coins go, the caller has made sure that there are enough.
/// The transferable ones go last.
void spend(TWorld& world, TPlayer& player, int coins, TBooking::ECurrency currency, const QString& description);
void winTournamentCoins(TWorld& world, TPlayer& player, int coins, const QString& description);
/// Transferable ones come or go.
void moveCoins(TWorld& world, TPlayer& player, int change, const QString& description, int piecePrice = 0,
               TBooking::EKind kind = TBooking::EKind::Purchase);

}
