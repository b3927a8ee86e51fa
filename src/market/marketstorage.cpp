#include "market/marketstorage.h"

#include "appearances/appearancesmanager.h"
#include "appearances/specialappearances.h"
#include "game/playerdata.h"

namespace velmo::market {

namespace {

void merge(std::vector<TMarketOffer>& stored, const std::vector<TMarketOffer>& news)
{
    std::map<TMarketOfferID, std::size_t> places;
    for (std::size_t place = 0; place < stored.size(); ++place)
        places[stored[place].id] = place;
    for (const TMarketOffer& offer : news) {
        const auto [known, isNew] = places.try_emplace(offer.id, stored.size());
        if (isNew)
            stored.push_back(offer);
        else
            stored[known->second] = offer;
    }
}

void sortBestFirst(std::vector<TMarketOffer>& offers)
{
    std::ranges::sort(offers, [](const TMarketOffer& left, const TMarketOffer& right) {
        if (left.piecePrice != right.piecePrice)
            return (left.piecePrice < right.piecePrice) == (left.kind == EMarketOfferKind::Sell);
        return left.id < right.id;
    });
}

}

TMarketStorage::TMarketStorage(std::shared_ptr<const appearances::TAppearancesManager> appearances,
                               std::shared_ptr<const game::TPlayerData> playerData)
    : appearances(std::move(appearances)), playerData(std::move(playerData))
{
}

void TMarketStorage::reset()
{
    activeOfferCount = 0;
    currentBrowseTarget = 0;
    itemDetails = {};
    offers = ownOffers = history = {};
}

quint32 TMarketStorage::getObjectCount(quint16 typeId) const
{
    const bool isCoin = typeId != 0 && typeId == appearances::specialMeaningAppearanceIds.velmoCoin;
    return isCoin ? coinCount : TObjectCountStorage::getObjectCount(typeId);
}

void TMarketStorage::setCoinCount(qint32 count)
{
    if (std::exchange(coinCount, quint32(std::max(count, 0))) != coinCount)
        emit objectCountsChanged();
}

void TMarketStorage::setActiveOfferCount(TActiveOfferCount count)
{
    if (std::exchange(activeOfferCount, count) != count)
        emit activeOfferCountChanged(count);
}

void TMarketStorage::setItemDetails(const TMarketItemDetails& details)
{
    itemDetails = details;
    emit marketItemDetailsChanged(itemDetails);
}

void TMarketStorage::update(TMarketOfferList& stored, quint16 browseTarget, const TMarketOfferList& news)
{
    if (std::exchange(currentBrowseTarget, browseTarget) == browseTarget) {
        merge(stored.buyOffers, news.buyOffers);
        merge(stored.sellOffers, news.sellOffers);
    } else {
        stored = news;
    }
    for (auto* offersOfAKind : {&stored.buyOffers, &stored.sellOffers})
        std::erase_if(*offersOfAKind, [](const TMarketOffer& offer) { return offer.amount == 0; });
}

void TMarketStorage::setOffers(quint16 browseTarget, const TMarketOfferList& newOffers)
{
    update(offers, browseTarget, newOffers);
    sortBestFirst(offers.buyOffers);
    sortBestFirst(offers.sellOffers);
    emit marketOffersChanged(offers);
}

void TMarketStorage::setHistory(const TMarketOfferList& newOffers)
{
    update(history, OwnHistory, newOffers);
    emit marketHistoryChanged(history);
}

void TMarketStorage::setOwnOffers(const TMarketOfferList& newOffers)
{
    update(ownOffers, OwnOffers, newOffers);
    emit marketOwnOffersChanged(ownOffers);
}

quint32 TMarketStorage::getMaximumOfferAmount(quint16 typeId, EMarketOfferKind kind, quint32 piecePrice) const
{
    if (piecePrice == 0)
        return 0;

    const quint64 limit = std::min<quint64>(getMaximumAmountPerOffer(typeId), HighestTotalPrice / piecePrice);
    const auto gold = quint64(std::max<qint64>(playerData->totalGoldBalance(), 0));
    if (kind == EMarketOfferKind::Sell) {
        const quint64 owned = std::min<quint64>(limit, getObjectCount(typeId));
        if (gold >= HighestMarketFee)
            return quint32(owned);
        // The limit is 99 gold below the highest total whose fee the player can pay.
        return gold < LowestMarketFee ? 0 : quint32(std::min(owned, (100 * gold - 99) / piecePrice));
    }

    quint64 amount = std::min(limit, gold / piecePrice);
    while (amount > 0 && amount * piecePrice + marketFee(quint32(amount), piecePrice) > gold)
        --amount;
    return quint32(amount);
}

quint32 TMarketStorage::getMaximumAmountPerOffer(quint16 typeId) const
{
    constexpr quint32 MostOfAPile = 64'000, MostOthers = 2'000;
    const appearances::TAppearanceType* type = appearances->findObjectType(typeId);
    if (typeId == 0 || !type)
        return 0;
    return type->cumulative ? MostOfAPile : MostOthers;
}

}
