#pragma once

#include "container/containertypes.h"

#include <optional>
#include <QObject>
#include <variant>

namespace velmo::config {
class TSidebarOptions;
}
namespace velmo::container {
class TInventoryContainer;
}
namespace velmo::game {
class TPlayerData;
}

namespace velmo::trade {

/// Seen from the player.
enum class ETradeDirection { Buy, Sell };

/// Plain ints, as the options keep them.
namespace EGoodsOrder {
enum : int { Name, Price, Weight, OwnedAmount };
}

/// A line of a trader's offer. Prices and weight are those of one piece.
struct TNPCTradeGood {
    /// Never empty.
    container::TObjectPointer object;
    QString name;
    /// What the player gets, or 0 when the trader doesn't buy it.
    quint32 sellPrice = 0;
    /// What the player pays, or 0 when the trader doesn't sell it.
    quint32 buyPrice = 0;
    /// In hundredths of an ounce.
    quint32 weight = 0;

    quint16 typeId() const;
    quint32 price(ETradeDirection direction) const { return direction == ETradeDirection::Buy ? buyPrice : sellPrice; }
    bool operator==(const TNPCTradeGood& other) const;
};

struct TObjectTypeCurrency {
    quint16 typeId = 0;

    bool operator==(const TObjectTypeCurrency&) const = default;
};

/// Points that the server counts for the character.
struct TQuestFlagCurrency {
    QString name;

    bool operator==(const TQuestFlagCurrency&) const = default;
};

/// Empty for gold.
using TTradeCurrency = std::optional<std::variant<TObjectTypeCurrency, TQuestFlagCurrency>>;

/// The trade with a person of the world: his goods in the order that the player has chosen, his currency, and what the
/// player has to sell. TNPCTradeProtocolMessageHandler fills it.
class TNPCTradeStorage : public QObject {
    Q_OBJECT

public:
    /// Any of them may be empty; what needs it is then left out.
    TNPCTradeStorage(std::shared_ptr<game::TPlayerData> playerData,
                     std::shared_ptr<container::TInventoryContainer> inventory,
                     std::shared_ptr<config::TSidebarOptions> sidebarOptions);

    /// A new offer begins with buying.
    void setTraderOffer(const QString& traderName, std::vector<TNPCTradeGood> newGoods);
    const QString& traderName() const { return name; }
    /// Those that have a price in the present direction.
    std::vector<TNPCTradeGood> traderGoods() const;

    ETradeDirection direction() const { return tradeDirection; }
    void setDirection(ETradeDirection direction);

    /// Pieces by type.
    void setPlayerGoods(const std::map<quint16, quint8>& goodsByType);
    /// What is worn only counts where the options say so.
    quint8 sellableAmount(quint16 typeId) const;
    int freeCapacity() const { return capacity; }

    const TTradeCurrency& currency() const { return tradeCurrency; }
    void setCurrency(const TTradeCurrency& currency);
    /// Another one than gold.
    bool hasCurrency() const { return tradeCurrency.has_value(); }
    /// Null unless the currency is of this kind.
    template <typename TCurrency>
    const TCurrency* currencyAs() const
    {
        return tradeCurrency ? std::get_if<TCurrency>(&*tradeCurrency) : nullptr;
    }
    int questFlagCurrencyBalance() const { return questFlagBalance; }
    void setQuestFlagCurrencyBalance(int balance);

signals:
    void playerInventoryChanged();
    void traderInventoryChanged();
    void tradeCurrencyChanged();
    void questFlagCurrencyBalanceChanged();

private:
    void onEquippedItemsHaveChanged();
    void onPlayerDataChanged();
    void onNPCTradeOptionsChanged();
    void sortGoods();

    const std::shared_ptr<game::TPlayerData> playerData;
    const std::shared_ptr<container::TInventoryContainer> inventory;
    const std::shared_ptr<config::TSidebarOptions> sidebarOptions;

    ETradeDirection tradeDirection = ETradeDirection::Buy;
    QString name;
    std::vector<TNPCTradeGood> goods;
    std::map<quint16, quint8> playerGoods;
    int capacity = 0;
    TTradeCurrency tradeCurrency;
    int questFlagBalance = 0;
};

}
