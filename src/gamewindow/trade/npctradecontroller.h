#pragma once

#include "gamewindow/qmlrows.h"
#include "gamewindow/sidebar/sidebarwidgetcontrollerbase.h"
#include "qmlcomponents/objectlook.h"
#include "trade/npctradestorage.h"

namespace velmo::config {
struct TNpcTradeOptions;
}

namespace velmo::trade {

struct TPurchase;

/// A row of the trader's list.
class TQmlTradableGood : public QObject {
    Q_OBJECT
    Q_PROPERTY(velmo::qmlcomponents::TObjectLook look READ look CONSTANT)
    Q_PROPERTY(bool canBeTraded READ canBeTraded CONSTANT)
    Q_PROPERTY(int maximumTradeAmount READ maximumTradeAmount CONSTANT)
    Q_PROPERTY(QString name READ name CONSTANT)
    Q_PROPERTY(QString priceAndWeight READ priceAndWeight CONSTANT)

public:
    struct TRow {
        TNPCTradeGood good;
        ETradeDirection direction = ETradeDirection::Buy;
        int maximumAmount = 0;

        bool operator==(const TRow&) const = default;
    };

    explicit TQmlTradableGood(const TRow& row) : row(row) {}

    qmlcomponents::TObjectLook look() const { return qmlcomponents::TObjectLook(row.good.object); }
    bool canBeTraded() const { return row.maximumAmount > 0; }
    int maximumTradeAmount() const { return row.maximumAmount; }
    QString name() const { return row.good.name; }
    QString priceAndWeight() const;

private:
    const TRow row;
};

}

namespace velmo::gamewindow {

/// The widget in which the player buys from a person of the world and sells to him. The chosen good stays chosen while
/// the list is sorted or its limits change.
class TNPCTradeController : public TSidebarWidgetControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString bankBalance READ bankBalance NOTIFY currencyBalanceChanged)
    Q_PROPERTY(QString inventoryBalance READ inventoryBalance NOTIFY currencyBalanceChanged)
    Q_PROPERTY(QString totalBalance READ totalBalance NOTIFY currencyBalanceChanged)
    Q_PROPERTY(QList<QObject*> traderInventory READ traderInventory NOTIFY traderInventoryChanged)
    Q_PROPERTY(bool npcIsBuying READ isPlayerBuying NOTIFY traderInventoryChanged)
    Q_PROPERTY(int selectedGoodIndex READ selectedGoodIndex NOTIFY selectedGoodChanged)
    Q_PROPERTY(int amountPreselected READ amountPreselected NOTIFY amountPreselectedChange)
    Q_PROPERTY(int currencyTypeId READ currencyTypeId NOTIFY currencyChanged)
    Q_PROPERTY(QString currencyName READ currencyName NOTIFY currencyChanged)
    Q_PROPERTY(bool currencyIsGold READ currencyIsGold NOTIFY currencyChanged)

public:
    TNPCTradeController(QQuickItem* gameWindowQuickItem, QQmlEngine* engine);
    ~TNPCTradeController() override;

    QString bankBalance() const;
    QString inventoryBalance() const;
    /// In the trader's currency, as alternative texts.
    QString totalBalance() const;
    QList<QObject*> traderInventory() const { return listOf(rowObjects); }
    bool isPlayerBuying() const { return storage && storage->direction() == trade::ETradeDirection::Buy; }
    /// -1 for none.
    int selectedGoodIndex() const { return selectedIndex; }
    int amountPreselected() const { return amount; }
    /// 0 for a currency that is no object.
    int currencyTypeId() const;
    QString currencyName() const;
    bool currencyIsGold() const { return storage && !storage->hasCurrency(); }

    Q_INVOKABLE void switchToBuyItems() { switchTo(trade::ETradeDirection::Buy); }
    Q_INVOKABLE void switchToSellItems() { switchTo(trade::ETradeDirection::Sell); }
    Q_INVOKABLE void traderGoodsSelected(int row);
    Q_INVOKABLE void setAmountPreselected(int count);
    /// -1 for the options alone.
    Q_INVOKABLE void contextMenuRequested(int row);
    Q_INVOKABLE void lookSelectedGoods();
    Q_INVOKABLE void buyOrSellSelectedGoods(int count);
    Q_INVOKABLE QString buyOrSellPrice(int count) const;

    void saveWidgetOptions() override;
    void onRequestClose() override;

signals:
    void traderInventoryChanged();
    /// Also when its price may have changed.
    void selectedGoodChanged();
    void amountPreselectedChange();
    void currencyBalanceChanged();
    void currencyChanged();

private:
    using TRow = trade::TQmlTradableGood::TRow;

    void onGameSessionChanged() override;
    void onWidgetOptionsChanged() override;
    void onTraderInventoryChanged() { rebuildTimer.start(); }
    void onAvailableCurrencyBalanceMightHaveChagned();

    void switchTo(trade::ETradeDirection direction);
    void rebuild();
    void select(int row);
    /// Null for a row that isn't there.
    const TRow* rowAt(int index) const;
    /// The chosen row, if so many can be asked for at all.
    const TRow* rowToTrade(int count) const;
    qint64 availableBalance() const;
    int maximumAmount(const trade::TNPCTradeGood& good) const;
    trade::TPurchase purchaseOf(const trade::TNPCTradeGood& good) const;

    void addMenuEntriesFor(const trade::TNPCTradeGood& good);
    void addOptionEntries();
    /// An entry that is checked if the option is checkedAt, and that sets it to chosen.
    template <typename TValue>
    void addOptionEntry(const QString& text, TValue config::TNpcTradeOptions::*option, TValue checkedAt, TValue chosen);

    /// Empty without a session.
    std::shared_ptr<trade::TNPCTradeStorage> storage;
    std::vector<TRow> rows;
    /// One for each row.
    TQmlRows<trade::TQmlTradableGood> rowObjects;
    int selectedIndex = -1;
    int amount = 1;
    qint64 lastBalance = 0;
    /// Gathers the changes of one turn of the event loop.
    QTimer rebuildTimer;
};

}
