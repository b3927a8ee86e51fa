#include "store/storestorage.h"

#include <algorithm>
#include <QCollator>

namespace velmo::store {

namespace {

TStoreCategory* find(std::vector<TStoreCategory>& categories, const QString& name)
{
    for (TStoreCategory& category : categories) {
        if (category.name == name)
            return &category;
        if (TStoreCategory* const found = find(category.subcategories, name))
            return found;
    }
    return nullptr;
}

/// Larger values come first.
quint32 rankIn(const TStoreOffer& offer, EStoreSortOrder order)
{
    switch (order) {
    case EStoreSortOrder::Popularity:
        return offer.popularity;
    case EStoreSortOrder::Newness:
        return offer.newness;
    default:
        return 0;
    }
}

}

bool TStoreOfferQuantity::isSoldLike(const TStoreOfferQuantity& other) const
{
    return std::tie(quantity, price, currency, canBeBought) ==
           std::tie(other.quantity, other.price, other.currency, other.canBeBought);
}

const TStoreOfferQuantity* TStoreOffer::findQuantity(TOfferID offerId) const
{
    const auto found = std::ranges::find(quantities, offerId, &TStoreOfferQuantity::offerId);
    return found == quantities.end() ? nullptr : &*found;
}

TStoreStorage::TStoreStorage()
{
    categoriesTimer.setSingleShot(true);
    connect(&categoriesTimer, &QTimer::timeout, this, &TStoreStorage::categoriesChanged);
}

void TStoreStorage::addCategory(TStoreCategory category)
{
    currentCategoryName.clear();
    if (TStoreCategory* const known = find(categories, category.name)) {
        *known = std::move(category);
    } else if (category.parentName.isEmpty()) {
        categories.push_back(std::move(category));
    } else {
        TStoreCategory* const parent = find(categories, category.parentName);
        if (!parent)
            return;
        parent->subcategories.push_back(std::move(category));
    }
    if (!categoriesTimer.isActive())
        categoriesTimer.start(0);
}

const TStoreCategory* TStoreStorage::findCategory(const QString& name) const
{
    return find(const_cast<std::vector<TStoreCategory>&>(categories), name);
}

void TStoreStorage::clearCategories()
{
    categoriesReceived = false;
    currentCategoryName.clear();
    if (categories.empty())
        return;
    categories.clear();
    emit categoriesChanged();
}

void TStoreStorage::setBalance(const TStoreBalance& newBalance)
{
    if (newBalance.isShownLike(balance))
        return;
    balance = newBalance;
    emit balanceChanged();
}

void TStoreStorage::setBalanceUpdating(bool updating)
{
    if (std::exchange(balanceUpdating, updating) != updating)
        emit balanceUpdatingChanged();
}

void TStoreStorage::setHomePage(std::vector<TStoreFeaturedOffer> featured, quint32 displaySeconds,
                                std::vector<TStoreOffer> newOffers, EStoreSortOrder order)
{
    searchText.clear();
    currentCategoryName.clear();
    featuredOffers = std::move(featured);
    featuredOfferDisplaySeconds = displaySeconds;
    offers = std::move(newOffers);
    sortOffers(order == EStoreSortOrder::Keep ? EStoreSortOrder::Newness : order);
    setActiveFilterTag({});
    emit homePageChanged();
}

void TStoreStorage::setSearchResults(std::vector<TStoreOffer> newOffers, EStoreSortOrder order,
                                     bool moreResultsAvailable)
{
    if (newOffers.empty()) {
        emit emptySearchResultReceived();
        return;
    }

    currentCategoryName.clear();
    replaceOffers(std::move(newOffers), order);
    emit searchResultsChanged(moreResultsAvailable);
}

void TStoreStorage::setOffers(const QString& categoryName, std::vector<TStoreOffer> newOffers, TOfferID preselected,
                              EStoreSortOrder order)
{
    searchText.clear();
    if (!findCategory(categoryName))
        return;

    currentCategoryName = categoryName;
    replaceOffers(std::move(newOffers), order);
    emit offersChanged(preselected);
}

void TStoreStorage::replaceOffers(std::vector<TStoreOffer> newOffers, EStoreSortOrder order)
{
    offers = std::move(newOffers);
    if (order != EStoreSortOrder::Keep)
        setSortOrder(order);
    sortOffers(sortOrder);
    keepOrResetActiveFilterTag();
}

const TStoreCategory* TStoreStorage::getCurrentCategory() const
{
    return currentCategoryName.isEmpty() ? nullptr : findCategory(currentCategoryName);
}

std::vector<TStoreOffer> TStoreStorage::filteredOffers() const
{
    if (activeFilterTag.isEmpty())
        return offers;

    std::vector<TStoreOffer> filtered;
    std::ranges::copy_if(offers, std::back_inserter(filtered),
                         [&](const TStoreOffer& offer) { return offer.filterTag == activeFilterTag; });
    return filtered;
}

const TStoreOffer* TStoreStorage::findOfferContaining(TOfferID offerId) const
{
    const auto found = std::ranges::find_if(offers, [&](const auto& offer) { return offer.contains(offerId); });
    return found == offers.end() ? nullptr : &*found;
}

void TStoreStorage::setSortOrder(EStoreSortOrder order)
{
    if (std::exchange(sortOrder, order) == order)
        return;
    sortOffers(order);
    emit sortOrderChanged();
}

void TStoreStorage::sortOffers(EStoreSortOrder order)
{
    // The names are English, whatever the computer speaks.
    QCollator collator{QLocale(QLocale::English)};
    collator.setNumericMode(true);
    std::ranges::sort(offers, [&](const TStoreOffer& first, const TStoreOffer& second) {
        const quint32 firstRank = rankIn(first, order);
        const quint32 secondRank = rankIn(second, order);
        return firstRank != secondRank ? firstRank > secondRank : collator.compare(first.name, second.name) < 0;
    });
}

void TStoreStorage::setActiveFilterTag(const QString& tag)
{
    keepActiveFilterTag = false;
    if (tag == activeFilterTag)
        return;
    activeFilterTag = tag;
    emit activeFilterTagChanged();
}

void TStoreStorage::keepOrResetActiveFilterTag()
{
    const bool isKept = keepActiveFilterTag && filterTags.contains(activeFilterTag);
    setActiveFilterTag(isKept ? QString(activeFilterTag) : QString());
}

void TStoreStorage::setTransactionHistory(TTransactionHistoryPage page)
{
    transactionHistory = std::move(page);
    emit transactionHistoryChanged();
}

void TStoreStorage::setTransactionDetails(TTransactionDetails details)
{
    transactionDetails = std::move(details);
    emit transactionDetailsLoaded();
}

}
