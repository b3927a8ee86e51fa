#pragma once

#include "market/marketoffers.h"

#include <QObject>

namespace velmo::market {

/// An offer as a row of the market's tables. Prices and amounts are alternative texts, of which the first that fits is
/// shown.
class TDisplayMarketOffer : public QObject {
    Q_OBJECT
    Q_PROPERTY(int terminationTimestamp READ getTerminationTimestamp CONSTANT)
    Q_PROPERTY(int terminationTimestampUniqueIdentifier READ getTerminationTimestampUniqueIdentifier CONSTANT)
    /// No other offer has it.
    Q_PROPERTY(QString number READ getNumber CONSTANT)
    Q_PROPERTY(QString bidder READ getBidder CONSTANT)
    Q_PROPERTY(QString itemName MEMBER itemName CONSTANT)
    Q_PROPERTY(QString amountText READ getAmountText CONSTANT)
    Q_PROPERTY(QString totalPriceText READ getTotalPriceText CONSTANT)
    Q_PROPERTY(QString piecePriceText READ getPiecePriceText CONSTANT)
    Q_PROPERTY(QString endsAtTime READ getEndsAtTime CONSTANT)
    Q_PROPERTY(QString auctionStatus READ getAuctionStatus CONSTANT)
    /// Whether it ended with a trade.
    Q_PROPERTY(bool isAccepted READ getIsAccepted CONSTANT)
    /// What the player's goods or gold allow.
    Q_PROPERTY(int maximumAcceptAmount READ getMaximumAcceptAmount NOTIFY maximumAcceptAmountChanged)
    /// Its price is much worse than the average for who accepts it.
    Q_PROPERTY(bool isDubious READ getIsDubious NOTIFY isDubiousChanged)

public:
    explicit TDisplayMarketOffer(TMarketOffer offer) : offer(std::move(offer)) {}

    const TMarketOffer& getOffer() const { return offer; }
    int getTerminationTimestamp() const { return int(offer.id.terminationTimestamp); }
    int getTerminationTimestampUniqueIdentifier() const { return offer.id.terminationTimestampUniqueIdentifier; }
    QString getNumber() const;
    QString getBidder() const;
    QString getAmountText() const;
    QString getTotalPriceText() const;
    QString getPiecePriceText() const { return formatTotalValue(1); }
    /// The player's local time.
    QString getEndsAtTime() const;
    QString getAuctionStatus() const;
    bool getIsAccepted() const { return offer.state == EMarketOfferState::Accepted; }

    int getMaximumAcceptAmount() const { return maximumAcceptAmount; }
    void setMaximumAcceptAmount(int amount);
    bool getIsDubious() const { return isDubious; }
    void setIsDubious(bool dubious);

    Q_INVOKABLE QString formatTotalValue(int Amount) const;

    QString itemName;

signals:
    void maximumAcceptAmountChanged();
    void isDubiousChanged();

private:
    const TMarketOffer offer;
    int maximumAcceptAmount = 0;
    bool isDubious = false;
};

}
