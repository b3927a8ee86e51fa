#pragma once

#include "shared/numbers.h"
#include "shared/qtconnectionmanager.h"
#include "store/storebalance.h"

#include <memory>

namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

/// What the player can pay with, collected from the storages of the session for all QML documents: they find it as
/// shared::ContextProperty::StoreAndResourceBalance.
class TStoreAndResourceBalanceHelperController : public QObject {
    Q_OBJECT
    Q_PROPERTY(QObject* storeBalance READ getStoreBalance NOTIFY storeBalanceChanged)
    Q_PROPERTY(qulonglong totalGoldBalance READ totalGoldBalance NOTIFY goldBalanceChanged)
    Q_PROPERTY(qulonglong bankGoldBalance READ bankGoldBalance NOTIFY goldBalanceChanged)
    Q_PROPERTY(qulonglong inventoryGoldBalance READ inventoryGoldBalance NOTIFY goldBalanceChanged)
    Q_PROPERTY(qulonglong guildBankGoldBalance READ guildBankGoldBalance NOTIFY goldBalanceChanged)
    Q_PROPERTY(QString totalGoldBalanceString READ totalGoldBalanceString NOTIFY goldBalanceChanged)
    Q_PROPERTY(QString bankGoldBalanceString READ bankGoldBalanceString NOTIFY goldBalanceChanged)
    Q_PROPERTY(QString inventoryGoldBalanceString READ inventoryGoldBalanceString NOTIFY goldBalanceChanged)
    Q_PROPERTY(bool hasGuildBankGoldBalance READ hasGuildBankGoldBalance NOTIFY goldBalanceChanged)
    Q_PROPERTY(int tournamentTicketVouchers MEMBER tournamentTicketVouchers NOTIFY tournamentTicketVouchersChanged)
    Q_PROPERTY(int preyWildcards MEMBER preyWildcards NOTIFY preyWildcardsChanged)
    Q_PROPERTY(int preyHuntingTaskTokens MEMBER preyHuntingTaskTokens NOTIFY preyHuntingTaskTokensChanged)

public:
    explicit TStoreAndResourceBalanceHelperController(QObject* parent);

    /// Without a session the last amounts stay.
    void connectToGameSession(std::shared_ptr<game::IGameSession> session);

    QObject* getStoreBalance() const { return storeBalance.get(); }
    /// What the player can spend: the guild's gold is not his.
    quint64 totalGoldBalance() const { return gold.bank + gold.inventory; }
    quint64 bankGoldBalance() const { return gold.bank; }
    quint64 inventoryGoldBalance() const { return gold.inventory; }
    quint64 guildBankGoldBalance() const { return gold.guildBank; }
    QString totalGoldBalanceString() const { return text(totalGoldBalance()); }
    QString bankGoldBalanceString() const { return text(gold.bank); }
    QString inventoryGoldBalanceString() const { return text(gold.inventory); }
    bool hasGuildBankGoldBalance() const { return gold.hasGuildBank; }

    /// Nobody can afford a negative price.
    Q_INVOKABLE bool canAffordWithTotalGoldBalance(int Price) const;

signals:
    void goldBalanceChanged();
    void storeBalanceChanged();
    void tournamentTicketVouchersChanged();
    void preyWildcardsChanged();
    void preyHuntingTaskTokensChanged();

private:
    struct TGold {
        quint64 bank = 0;
        quint64 inventory = 0;
        quint64 guildBank = 0;
        bool hasGuildBank = false;

        bool operator==(const TGold&) const = default;
    };

    static QString text(quint64 amount) { return shared::formatNumberWithSeparators(qint64(amount)); }

    void onGoldBalanceChanged();
    void onStoreBalanceChanged();
    void onTournamentTicketVouchersChanged();
    void onPreyWildcardsChanged();
    void onPreyHuntingTaskTokensChanged();

    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager connections;
    TGold gold;
    std::unique_ptr<store::TQmlStoreBalance> storeBalance;
    int tournamentTicketVouchers = 0;
    int preyWildcards = 0;
    int preyHuntingTaskTokens = 0;
};

}
