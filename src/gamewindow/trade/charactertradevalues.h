#pragma once

#include "trade/charactertradeprotocolmessagehandler.h"
#include "trade/charactertradestorage.h"

#include <QDateTime>
#include <set>

namespace velmo::gamewindow {

/// The character that is to be sold.
class TQMLCharacterData : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString characterName READ characterName NOTIFY characterDataChanged)
    Q_PROPERTY(QString characterProfession READ characterProfession NOTIFY characterDataChanged)
    Q_PROPERTY(int characterLevel READ characterLevel NOTIFY characterDataChanged)
    Q_PROPERTY(QString characterWorldType READ characterWorldType NOTIFY characterDataChanged)
    Q_PROPERTY(QObject* outfitConfiguration READ outfitConfiguration NOTIFY characterDataChanged)

public:
    explicit TQMLCharacterData(QObject* parent);

    void setBaseInfo(const trade::TCharacterTradeBaseInfo& newInfo);

    QString characterName() const { return info.name; }
    QString characterProfession() const { return info.profession; }
    int characterLevel() const { return info.level; }
    QString characterWorldType() const { return info.worldType; }
    /// A TOutfitQMLInformation; never null.
    QObject* outfitConfiguration() const { return outfit; }

signals:
    void characterDataChanged();

private:
    trade::TCharacterTradeBaseInfo info;
    QObject* outfit = nullptr;
};

/// The auction while the player fills it in, with the limits that the server has set. Times are seconds since 1970.
class TCharacterAuctionConfiguration : public QObject {
    Q_OBJECT
    Q_PROPERTY(int minimumBid MEMBER minimumBid NOTIFY configurationChanged)
    Q_PROPERTY(int minimumMinimumBid READ minimumMinimumBid NOTIFY configurationChanged)
    Q_PROPERTY(int auctionEndTimestamp MEMBER auctionEnd NOTIFY configurationChanged)
    Q_PROPERTY(int minimumAuctionEndTimestamp READ minimumAuctionEndTimestamp NOTIFY configurationChanged)
    Q_PROPERTY(int maximumAuctionEndTimestamp READ maximumAuctionEndTimestamp NOTIFY configurationChanged)
    Q_PROPERTY(int selectedHighlightCount READ selectedHighlightCount NOTIFY selectedHighlightsChanged)
    Q_PROPERTY(int selectedItemCount READ selectedItemCount NOTIFY selectedItemsChanged)

public:
    /// Items from the store are offered among the textual highlights, under their type plus this.
    static constexpr int StoreItemOffset = 0xFFFF;

    using QObject::QObject;

    /// Begins again with the lowest bid and the latest end.
    void setLimits(const trade::TCharacterTradeBaseInfo& info);
    int minimumMinimumBid() const { return lowestBid; }
    int minimumAuctionEndTimestamp() const { return earliestEnd; }
    int maximumAuctionEndTimestamp() const { return latestEnd; }

    const std::set<int>& selectedHighlights() const { return highlights; }
    int selectedHighlightCount() const { return int(highlights.size()); }
    void selectHighlight(int id, bool isSelected);
    void clearHighlights();

    const std::set<int>& selectedItems() const { return items; }
    int selectedItemCount() const { return int(items.size()); }
    void selectItem(int typeId, bool isSelected);
    void clearItems();

    trade::TCharacterTradeConfigurationRequestInfo request() const;

    // The player chooses the end by the server's clock, while the dates of documents are local ones.

    /// The local date and time that read as the server's clock does then.
    Q_INVOKABLE QDateTime asServerClock(int timestamp) const;
    /// The quarter of an hour on the server's clock, or the nearest one within the limits.
    Q_INVOKABLE int calculateRoundedAndClampedTimestamp(const QDateTime& day, int hour, int minute) const;

signals:
    void configurationChanged();
    void selectedHighlightsChanged();
    void selectedItemsChanged();

private:
    int minimumBid = 0;
    int lowestBid = 0;
    int auctionEnd = 0;
    int earliestEnd = 0;
    int latestEnd = 0;
    std::set<int> highlights;
    std::set<int> items;
};

}
