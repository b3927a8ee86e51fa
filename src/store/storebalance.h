#pragma once

#include "shared/numbers.h"

#include <QObject>
#include <QVariant>

namespace velmo::store {

/// The coins of an account.
struct TStoreBalance {
    int totalBalance = 0;
    /// Those that can be given to others.
    int confirmedBalance = 0;
    int reservedVelmoCoins = 0;
    int tournamentCoinBalance = 0;
    /// Otherwise the numbers mean nothing.
    bool isValid = false;

    /// The reserved coins alone are no change that anybody has to see.
    bool isShownLike(const TStoreBalance& other) const;
};

/// A balance as QML reads it. A new balance is a new object.
class TQmlStoreBalance : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool isValid READ isValid CONSTANT)
    Q_PROPERTY(bool isUpdating READ isUpdating CONSTANT)
    Q_PROPERTY(int totalBalance READ totalBalance CONSTANT)
    Q_PROPERTY(QString totalBalanceString READ totalBalanceString CONSTANT)
    Q_PROPERTY(int confirmedBalance READ confirmedBalance CONSTANT)
    Q_PROPERTY(QString confirmedBalanceString READ confirmedBalanceString CONSTANT)
    Q_PROPERTY(int tournamentCoinBalance READ tournamentCoinBalance CONSTANT)
    Q_PROPERTY(QString tournamentCoinBalanceString READ tournamentCoinBalanceString CONSTANT)
    Q_PROPERTY(int reservedVelmoCoins READ reservedVelmoCoins CONSTANT)
    Q_PROPERTY(QString reservedVelmoCoinsString READ reservedVelmoCoinsString CONSTANT)
    /// By EStoreCurrency, each with "image", "name", and the account's "amount", also as "text".
    Q_PROPERTY(QVariantList coins READ coins CONSTANT)

public:
    TQmlStoreBalance(const TStoreBalance& balance, bool isUpdating) : balance(balance), updating(isUpdating) {}

    bool isValid() const { return balance.isValid; }
    /// The server is counting anew, after a purchase for example.
    bool isUpdating() const { return updating; }
    int totalBalance() const { return balance.totalBalance; }
    QString totalBalanceString() const { return text(balance.totalBalance); }
    int confirmedBalance() const { return balance.confirmedBalance; }
    QString confirmedBalanceString() const { return text(balance.confirmedBalance); }
    int tournamentCoinBalance() const { return balance.tournamentCoinBalance; }
    QString tournamentCoinBalanceString() const { return text(balance.tournamentCoinBalance); }
    int reservedVelmoCoins() const { return balance.reservedVelmoCoins; }
    QString reservedVelmoCoinsString() const { return text(balance.reservedVelmoCoins); }
    QVariantList coins() const;

private:
    static QString text(int amount) { return shared::formatNumberWithSeparators(amount); }

    const TStoreBalance balance;
    const bool updating;
};

}
