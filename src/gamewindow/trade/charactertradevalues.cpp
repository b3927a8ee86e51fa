#include "gamewindow/trade/charactertradevalues.h"

#include "gamewindow/login/characterinformationmodeldata.h"
#include "shared/time/serverclock.h"

#include <QTimeZone>

namespace velmo::gamewindow {

namespace {

void setMember(std::set<int>& set, int id, bool isMember)
{
    if (isMember)
        set.insert(id);
    else
        set.erase(id);
}

}

TQMLCharacterData::TQMLCharacterData(QObject* parent) : QObject(parent)
{
    setBaseInfo({});
}

void TQMLCharacterData::setBaseInfo(const trade::TCharacterTradeBaseInfo& newInfo)
{
    info = newInfo;
    const std::unique_ptr<QObject> before(
        std::exchange(outfit, new TOutfitQMLInformation(info.lookType, info.outfit, this)));
    emit characterDataChanged();
}

void TCharacterAuctionConfiguration::setLimits(const trade::TCharacterTradeBaseInfo& info)
{
    minimumBid = lowestBid = int(info.minimumBid);
    earliestEnd = int(info.minimumAuctionEnd);
    auctionEnd = latestEnd = int(info.maximumAuctionEnd);
    emit configurationChanged();
}

void TCharacterAuctionConfiguration::selectHighlight(int id, bool isSelected)
{
    setMember(highlights, id, isSelected);
    emit selectedHighlightsChanged();
}

void TCharacterAuctionConfiguration::clearHighlights()
{
    highlights.clear();
    emit selectedHighlightsChanged();
}

void TCharacterAuctionConfiguration::selectItem(int typeId, bool isSelected)
{
    setMember(items, quint16(typeId), isSelected);
    emit selectedItemsChanged();
}

void TCharacterAuctionConfiguration::clearItems()
{
    items.clear();
    emit selectedItemsChanged();
}

trade::TCharacterTradeConfigurationRequestInfo TCharacterAuctionConfiguration::request() const
{
    trade::TCharacterTradeConfigurationRequestInfo info{
        quint32(minimumBid), quint32(auctionEnd), {items.begin(), items.end()}, {}, {}};
    for (const int id : highlights) {
        if (id > StoreItemOffset)
            info.storeItemTypeIds.push_back(quint16(id - StoreItemOffset));
        else
            info.textualHighlightIds.push_back(quint16(id));
    }
    return info;
}

QDateTime TCharacterAuctionConfiguration::asServerClock(int timestamp) const
{
    const QDateTime there = QDateTime::fromSecsSinceEpoch(timestamp, shared::serverTimeZone());
    return {there.date(), there.time()};
}

int TCharacterAuctionConfiguration::calculateRoundedAndClampedTimestamp(const QDateTime& day, int hour,
                                                                        int minute) const
{
    constexpr qint64 Quarter = 15 * 60;
    const qint64 wanted = QDateTime(day.date(), QTime(hour, minute), shared::serverTimeZone()).toSecsSinceEpoch();
    const qint64 firstQuarter = (earliestEnd + Quarter - 1) / Quarter * Quarter;
    const qint64 rounded = std::max(std::min<qint64>(wanted, latestEnd) / Quarter * Quarter, firstQuarter);
    return int(std::min<qint64>(rounded, latestEnd));
}

}
