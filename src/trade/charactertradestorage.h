#pragma once

#include "appearances/outfitconfiguration.h"

#include <QObject>
#include <vector>

namespace velmo::trade {

enum class ECharacterTradeDataType { BaseInfo, ItemHighlights, StoreItems, TextualHighlights, Summary };

/// The character that is to be sold, and what the server asks of it and of its auction.
struct TCharacterTradeBaseInfo {
    struct TSellCondition {
        QString text;
        bool isFulfilled = false;
    };

    QString name;
    QString profession;
    quint16 lookType = 0;
    appearances::TOutfitConfiguration outfit;
    QString worldType;
    quint16 level = 0;
    /// In seconds since 1970.
    quint32 minimumAuctionEnd = 0;
    quint32 maximumAuctionEnd = 0;
    quint32 minimumBid = 0;
    std::vector<TSellCondition> sellConditions;
};

struct TCharacterTradeItemInfo {
    quint16 typeId = 0;
    quint32 amount = 0;
};
using TCharacterTradeItems = std::vector<TCharacterTradeItemInfo>;

struct TCharacterTradeHighlightCategory {
    struct THighlight {
        quint32 id = 0;
        QString text;
    };

    int category = 0;
    QString name;
    std::vector<THighlight> highlights;
};

/// The server's verdict on a configuration. Without errors and a fee there is none yet.
struct TCharacterTradeSummaryInfo {
    std::vector<QString> errors;
    quint16 fee = 0;
};

/// What the server has said last about putting the character up for auction. Every setter announces its record, changed
/// or not.
class TCharacterTradeStorage : public QObject {
    Q_OBJECT

public:
    using EType = ECharacterTradeDataType;
    using TCategories = std::vector<TCharacterTradeHighlightCategory>;

    const TCharacterTradeBaseInfo& baseInfo() const { return base; }
    void setBaseInfo(TCharacterTradeBaseInfo info) { store(base, info, EType::BaseInfo); }

    const TCharacterTradeItems& itemHighlights() const { return items; }
    void setItemHighlights(TCharacterTradeItems list) { store(items, list, EType::ItemHighlights); }

    const TCharacterTradeItems& storeItems() const { return itemsFromStore; }
    void setStoreItems(TCharacterTradeItems list) { store(itemsFromStore, list, EType::StoreItems); }

    const TCategories& textualHighlights() const { return categories; }
    void setTextualHighlights(TCategories list) { store(categories, list, EType::TextualHighlights); }

    const TCharacterTradeSummaryInfo& summary() const { return verdict; }
    void setSummary(TCharacterTradeSummaryInfo info) { store(verdict, info, EType::Summary); }

signals:
    void infoUpdated(velmo::trade::ECharacterTradeDataType type);

private:
    template <typename TRecord>
    void store(TRecord& member, TRecord& record, EType type)
    {
        member = std::move(record);
        emit infoUpdated(type);
    }

    TCharacterTradeBaseInfo base;
    TCharacterTradeItems items;
    TCharacterTradeItems itemsFromStore;
    TCategories categories;
    TCharacterTradeSummaryInfo verdict;
};

}
