#pragma once

#include <QMetaType>
#include <QString>
#include <vector>

namespace velmo::market {

using TActiveOfferCount = quint16;

enum class EMarketOfferKind { Buy, Sell };

/// How an offer ended; only those of the history have.
enum class EMarketOfferState { Active, Cancelled, Expired, Accepted };

/// The end and the number that tells offers with the same end apart.
struct TMarketOfferID {
    /// In seconds since 1970.
    quint32 terminationTimestamp = 0;
    qint32 terminationTimestampUniqueIdentifier = 0;

    auto operator<=>(const TMarketOfferID&) const = default;
};

struct TMarketOffer {
    TMarketOfferID id;
    EMarketOfferKind kind = EMarketOfferKind::Buy;
    quint16 objectTypeId = 0;
    /// 0 tells that the offer is gone.
    quint32 amount = 0;
    quint32 piecePrice = 0;
    EMarketOfferState state = EMarketOfferState::Active;
    /// Empty for anonymous offers and in the lists of one's own.
    QString characterName{};

    quint64 totalPrice() const { return quint64(amount) * piecePrice; }

    bool operator==(const TMarketOffer&) const = default;
};

struct TMarketOfferList {
    std::vector<TMarketOffer> buyOffers;
    std::vector<TMarketOffer> sellOffers;

    bool operator==(const TMarketOfferList&) const = default;
};

/// The trades of one day. Prices are in gold.
struct TMarketDayStatistics {
    quint32 transactions = 0;
    quint32 totalPrice = 0;
    quint32 highestPrice = 0;
    quint32 lowestPrice = 0;
};

/// Several days together.
struct TMarketStatistics {
    TMarketStatistics() = default;
    explicit TMarketStatistics(std::vector<TMarketDayStatistics> days);

    /// 0 without transactions.
    quint32 averagePrice() const;

    std::vector<TMarketDayStatistics> days;
    quint64 transactions = 0;
    quint64 totalPrice = 0;
    quint32 highestPrice = 0;
    quint32 lowestPrice = 0;
};

/// What the server tells of an object type: a text for each of its qualities, empty where it has none.
struct TMarketItemDetails {
    /// The order of the texts.
    enum EText {
        Armor,
        Attack,
        Capacity,
        Defence,
        Description,
        ExpiresAfter,
        Protection,
        MinimumLevel,
        MinimumMagicLevel,
        Professions,
        Spell,
        SkillBoost,
        Charges,
        WeaponType,
        Weight,
        ImbuementSlots,
        TextCount
    };

    quint16 objectTypeId = 0;
    std::vector<QString> texts = std::vector<QString>(TextCount);
    TMarketStatistics buyStatistics;
    TMarketStatistics sellStatistics;
};

constexpr quint64 LowestMarketFee = 20;
constexpr quint64 HighestMarketFee = 100'000;

/// What it costs to create an offer, whether it finds somebody or not.
quint32 marketFee(quint32 amount, quint32 piecePrice);

}

Q_DECLARE_METATYPE(velmo::market::TMarketItemDetails)
Q_DECLARE_METATYPE(velmo::market::TMarketOfferList)
