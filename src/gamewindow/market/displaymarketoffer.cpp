#include "gamewindow/market/displaymarketoffer.h"

#include "shared/numbers.h"
#include "shared/text/timetexts.h"

namespace velmo::market {

QString TDisplayMarketOffer::getNumber() const
{
    return QString("%1.%2").arg(offer.id.terminationTimestamp).arg(offer.id.terminationTimestampUniqueIdentifier);
}

QString TDisplayMarketOffer::getBidder() const
{
    return offer.characterName.isEmpty() ? qtTrId("market_anonymous") : offer.characterName;
}

QString TDisplayMarketOffer::getAmountText() const
{
    return shared::formatAbbreviatedNumberAlternatives(offer.amount);
}

QString TDisplayMarketOffer::getTotalPriceText() const
{
    return shared::formatAbbreviatedNumberAlternatives(qint64(std::min<quint64>(offer.totalPrice(), INT64_MAX)));
}

QString TDisplayMarketOffer::getEndsAtTime() const
{
    return shared::formatDateTime(offer.id.terminationTimestamp, true);
}

QString TDisplayMarketOffer::getAuctionStatus() const
{
    switch (offer.state) {
    case EMarketOfferState::Active:
        return qtTrId("market_status_active");
    case EMarketOfferState::Cancelled:
        return qtTrId("market_status_canceled");
    case EMarketOfferState::Expired:
        return qtTrId("expired");
    case EMarketOfferState::Accepted:
        return offer.kind == EMarketOfferKind::Sell ? qtTrId("market_status_sold") : qtTrId("market_status_bought");
    }
    return QStringLiteral("unknown");
}

void TDisplayMarketOffer::setMaximumAcceptAmount(int amount)
{
    if (std::exchange(maximumAcceptAmount, amount) != amount)
        emit maximumAcceptAmountChanged();
}

void TDisplayMarketOffer::setIsDubious(bool dubious)
{
    if (std::exchange(isDubious, dubious) != dubious)
        emit isDubiousChanged();
}

QString TDisplayMarketOffer::formatTotalValue(int Amount) const
{
    return shared::formatAbbreviatedNumberAlternatives(qint64(Amount) * offer.piecePrice);
}

}
