#pragma once

#include "store/storebalance.h"
#include "store/storeopenparameters.h"

#include <QObject>
#include <QStringList>
#include <vector>

/// What the server tells of the store, as plain values.
namespace velmo::store {

/// An amount of coins.
using TStoreCredits = qint32;

enum class EStoreHighlight { None, New, Sale, Timed };
enum class EStoreCurrency { Coins, TransferableCoins, TournamentCoins };
enum class EStoreSortOrder { Keep, Popularity, Name, Newness };

struct TStoreCategory {
    /// The key of the category tree: no two categories share it.
    QString name;
    EStoreHighlight highlight = EStoreHighlight::None;
    QStringList imageIdentifiers{};
    std::vector<TStoreCategory> subcategories{};
    /// Empty at the top level.
    QString parentName{};
};

/// What an offer or a product looks like. The kind tells which of the fields count.
struct TStoreVisualisation {
    Q_GADGET

public:
    enum class EKind { Image, Mount, Outfit, Object, OutfitsOfBothGenders };
    enum class EGender { Male = 1, Female = 2 };
    Q_ENUM(EGender)

    EKind kind = EKind::Image;
    QString imageIdentifier{};
    quint16 appearanceType = 0;
    quint8 headColor = 0;
    quint8 torsoColor = 0;
    quint8 legsColor = 0;
    quint8 detailColor = 0;
    bool hasAddon1 = false;
    bool hasAddon2 = false;
    quint16 maleAppearanceType = 0;
    quint16 femaleAppearanceType = 0;
    EGender genderToShow = EGender::Male;
};

/// An amount in which an offer can be bought.
struct TStoreOfferQuantity {
    TOfferID offerId = 0;
    quint32 quantity = 1;
    quint32 price = 0;
    /// The price before the sale; 0 without one.
    quint32 basePrice = 0;
    EStoreHighlight highlight = EStoreHighlight::None;
    /// Empty while it can be bought.
    QStringList disabledReasons{};
    /// In seconds since 1970; 0 for none.
    quint32 saleEnd = 0;
    bool canBeBought = true;
    EStoreCurrency currency = EStoreCurrency::Coins;

    /// Pieces, price and currency are the same, and it can be bought or not as before.
    bool isSoldLike(const TStoreOfferQuantity& other) const;
};

/// A part of a bundle.
struct TStoreProduct {
    QString name;
    TStoreVisualisation visualisation;
};

struct TStoreOffer {
    enum class ETryOn { No, Outfit, Mount };

    /// Null for an ID of another offer.
    const TStoreOfferQuantity* findQuantity(TOfferID offerId) const;
    bool contains(TOfferID offerId) const { return findQuantity(offerId) != nullptr; }

    QString name;
    /// The first one's ID finds the offer's description. The server may send none.
    std::vector<TStoreOfferQuantity> quantities{};
    TStoreVisualisation visualisation{};
    ETryOn tryOn = ETryOn::No;
    QString filterTag{};
    quint32 popularity = 0;
    quint32 newness = 0;
    std::vector<TStoreProduct> products{};
    /// The server asks for a name, a world or the like before it is bought.
    bool needsUserConfiguration = false;
};

struct TStoreFeaturedOffer {
    QString imageName;
    TStoreOpenParameters target;
};

struct TTransactionHistoryEntry {
    enum class EKind { Purchase, Gift, Refund };

    quint32 transactionId = 0;
    /// In seconds since 1970.
    quint32 time = 0;
    EKind kind = EKind::Purchase;
    TStoreCredits amount = 0;
    QString description{};
    EStoreCurrency currency = EStoreCurrency::Coins;
    bool detailsAvailable = false;
};

struct TTransactionHistoryPage {
    /// From 0.
    int currentPage = 0;
    int pageCount = 0;
    std::vector<TTransactionHistoryEntry> entries{};
};

/// Coins that were bought or sold: one booking, or an offer on the market that was served in parts. What doesn't
/// belong to the kind keeps its defaults.
struct TTransactionDetails {
    enum class EKind { Single, Multiple };
    enum class ECurrency { Coins, Gold };

    struct TSingle {
        quint32 date = 0;
        QString description{};
        QString characterName{};
        qint32 coinBalanceChange = 0;
        quint32 piecePrice = 0;
        qint32 goldBalanceChange = 0;
    };

    struct TPart {
        quint32 date = 0;
        QString description{};
        ECurrency currency = ECurrency::Coins;
        qint32 balanceChange = 0;
    };

    struct TMultiple {
        QString characterName{};
        quint32 totalCoins = 0;
        quint32 soldCoins = 0;
        quint32 coinsRemainingInMarket = 0;
        quint32 piecePrice = 0;
        quint32 receivedGold = 0;
        std::vector<TPart> parts{};
    };

    quint32 transactionId = 0;
    EKind kind = EKind::Single;
    TSingle single{};
    TMultiple multiple{};
};

/// What the server says about moving the character to another world.
struct TWorldTransferInformation {
    struct TTargetWorld {
        QString worldName;
        bool premiumOnly = false;
        bool lockedForTransfer = false;
        /// See game::EWorldType.
        int worldType = 0;
    };

    bool isExpressWorldTransfer = false;
    // Each of these keeps the character where it is.
    bool hasRedSkull = false;
    bool hasBlackSkull = false;
    bool isGuildLeader = false;
    bool isHouseOwner = false;
    bool hasCoinOffers = false;
    std::vector<TTargetWorld> targetWorlds{};
};

struct TPossibleMainCharacterInformation {
    QString characterName;
    QString worldName;
    QString profession;
    quint32 level = 0;
};

}

Q_DECLARE_METATYPE(velmo::store::TWorldTransferInformation)
Q_DECLARE_METATYPE(velmo::store::TPossibleMainCharacterInformation)
