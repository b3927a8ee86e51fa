#include "market/marketoffers.h"

#include "shared/numbers.h"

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
    const auto price = quint32(std::min<quint64>(quint64(amount) * piecePrice, std::numeric_limits<quint32>::max()));
    return piecePrice == 0 ? 0 : shared::clampPercentOf(price, 1);
}

}
