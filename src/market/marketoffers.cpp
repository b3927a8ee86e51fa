#include "market/marketoffers.h"

#include <algorithm>

namespace velmo::market {

TMarketStatistics::TMarketStatistics(std::vector<TMarketDayStatistics> statistics) : days(std::move(statistics))
{
    if (!days.empty())
        lowestPrice = std::ranges::min(days, {}, &TMarketDayStatistics::lowestPrice).lowestPrice;
    for (const TMarketDayStatistics& day : days) {
        transactions += day.transactions;
        totalPrice += day.totalPrice;
        highestPrice = std::max(highestPrice, day.highestPrice);
    }
}

quint32 TMarketStatistics::averagePrice() const
{
    return transactions == 0 ? 0 : quint32(totalPrice / transactions);
}

quint32 marketFee(quint32 amount, quint32 piecePrice)
{
    if (piecePrice == 0)
        return 0;
    const quint64 onePercent = (quint64(amount) * piecePrice + 99) / 100;
    return quint32(std::clamp(onePercent, LowestMarketFee, HighestMarketFee));
}

}
