#pragma once

#include "config/icharacterconfigurationbase.h"

#include <map>
#include <memory>
#include <QColor>
#include <unordered_map>

namespace velmo::appearances {
class TAppearancesManager;
struct TNpcTradeData;
}
namespace velmo::game {
class TPremiumTimeStorage;
}

namespace velmo::cyclopedia {

/// What one object of a type is worth in gold: by the prices of the world's traders, by its market, or as the player
/// has set it. Traders who deal in what a quest gives don't count; any other currency counts like gold. It belongs to
/// the client, so that a world's market prices stay known after the session. A price of 0 is unknown.
class TItemPriceStorage : public config::ICharacterConfigurationBase {
    Q_OBJECT

public:
    enum class EValueSource { Npc, Market };
    Q_ENUM(EValueSource)

    using TPrices = std::unordered_map<quint16, quint32>;

    /// Without a premium status, the player's own prices don't count.
    TItemPriceStorage(std::shared_ptr<const appearances::TAppearancesManager> appearancesManager,
                      std::shared_ptr<const game::TPremiumTimeStorage> premiumTime);

    QString configurationKey() const override { return "itemprices"; }
    QJsonObject toJson() const override;
    /// Replaces the player's own prices and all sources: they may be those of the last character.
    void fromJson(const QJsonObject& object) override;

    // These ask for the market's prices when they need them and there are none yet.
    /// Of loot.
    quint32 getItemValue(quint16 type);
    /// Of what is used up.
    quint32 getWasteValue(quint16 type);
    /// From 0 for what is worth nothing to 5 for a million and more.
    int getValueTier(quint16 type);
    /// In the markup that shared::convertColorMarkup reads.
    QString formatWithValueColor(quint16 type, const QString& text);
    quint32 getMarketPrice(quint16 type);
    static QColor getTierColor(int tier);

    /// The most that a trader pays, and for a coin its worth.
    quint32 getNpcBuyPrice(quint16 type) const;
    /// The most that a trader asks.
    quint32 getNpcSalePrice(quint16 type) const;

    // The setters tell whether they have changed something.
    quint32 getCustomSalePrice(quint16 type) const;
    bool setCustomSalePrice(quint16 type, quint32 price);
    /// The other source stands in where this one has no price.
    EValueSource getPrimaryValueSource(quint16 type) const;
    bool setPrimaryValueSource(quint16 type, EValueSource source);

    /// Before each session: an unanswered request of the last one is forgotten.
    void setMarketWorld(const QString& name);
    bool hasMarketPrices() const { return marketPrices.contains(world); }
    void requestMarketPricesIfNeeded();
    /// A world keeps the first prices that it gets.
    void setMarketPrices(TPrices prices);

signals:
    void requestMarketStatistics();
    void marketPricesAvailable();
    /// For whoever shows or sums up what things are worth.
    void valuesChanged();

private:
    quint32 highestNpcPrice(quint16 type, quint32 appearances::TNpcTradeData::*price) const;
    quint32 chooseBetweenMarketAnd(quint32 npcPrice, quint16 type);

    std::shared_ptr<const appearances::TAppearancesManager> appearancesManager;
    std::shared_ptr<const game::TPremiumTimeStorage> premiumTime;
    TPrices customSalePrices;
    std::map<quint16, EValueSource> primaryValueSources;
    /// By world.
    std::map<QString, TPrices> marketPrices;
    QString world;
    bool marketStatisticsRequested = false;
};

}
