#pragma once

#include "container/objectcountstorage.h"
#include "market/marketoffers.h"

#include <memory>

namespace velmo::appearances {
class TAppearancesManager;
}
namespace velmo::game {
class TPlayerData;
}

namespace velmo::market {

/// What the client knows while the player stands at a market: his goods, the object type that he looks at, and the
/// offers. TMarketProtocolMessageHandler fills it. The object counts are the goods that he can sell; coins are counted
/// by the store.
class TMarketStorage : public container::TObjectCountStorage {
    Q_OBJECT

public:
    /// Browse targets that are no object types.
    static constexpr quint16 OwnOffers = 0xFFFE;
    static constexpr quint16 OwnHistory = 0xFFFF;
    /// Of a whole offer.
    static constexpr quint64 HighestTotalPrice = 999'999'999;

    TMarketStorage(std::shared_ptr<const appearances::TAppearancesManager> appearances,
                   std::shared_ptr<const game::TPlayerData> playerData);

    /// Forgets details and offers without a signal; the goods stay.
    void reset();

    quint32 getObjectCount(quint16 typeId) const override;
    /// The coins that can be offered. A negative number counts as none.
    void setCoinCount(qint32 count);

    TActiveOfferCount getActiveOfferCount() const { return activeOfferCount; }
    void setActiveOfferCount(TActiveOfferCount count);

    const TMarketItemDetails& getItemDetails() const { return itemDetails; }
    void setItemDetails(const TMarketItemDetails& details);

    // A list for the target that was stored last is merged into what is there; any other replaces it.
    const TMarketOfferList& getOffers() const { return offers; }
    /// They are sorted, the best for the player first.
    void setOffers(quint16 browseTarget, const TMarketOfferList& newOffers);
    const TMarketOfferList& getHistory() const { return history; }
    void setHistory(const TMarketOfferList& newOffers);
    const TMarketOfferList& getOwnOffers() const { return ownOffers; }
    void setOwnOffers(const TMarketOfferList& newOffers);

    /// How many pieces the player can offer at this price, with his gold, his goods and the fee.
    quint32 getMaximumOfferAmount(quint16 typeId, EMarketOfferKind kind, quint32 piecePrice) const;
    /// Whoever offers them; 0 for an unknown type.
    quint32 getMaximumAmountPerOffer(quint16 typeId) const;

signals:
    void activeOfferCountChanged(velmo::market::TActiveOfferCount NewOfferCount);
    void marketItemDetailsChanged(const velmo::market::TMarketItemDetails& NewItemDetails);
    void marketOffersChanged(const velmo::market::TMarketOfferList& NewMarketOffers);
    void marketHistoryChanged(const velmo::market::TMarketOfferList& NewHistoryOffers);
    void marketOwnOffersChanged(const velmo::market::TMarketOfferList& NewHistoryOffers);

private:
    void update(TMarketOfferList& stored, quint16 browseTarget, const TMarketOfferList& news);

    std::shared_ptr<const appearances::TAppearancesManager> appearances;
    std::shared_ptr<const game::TPlayerData> playerData;
    quint32 coinCount = 0;
    TActiveOfferCount activeOfferCount = 0;
    quint16 currentBrowseTarget = 0;
    TMarketItemDetails itemDetails;
    TMarketOfferList offers;
    TMarketOfferList ownOffers;
    TMarketOfferList history;
};

}
