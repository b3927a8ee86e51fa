#pragma once

#include "store/storerecords.h"

#include <optional>
#include <QObject>
#include <QTimer>

namespace velmo::store {

/// The names under which the server sends the start page and the results of a search.
inline const QString HomeCategory = QStringLiteral("Home");
inline const QString SearchCategory = QStringLiteral("Search");

/// What a session knows of the store: the categories, the offers of the page that is shown, the coins and the last
/// page of the coins' history. TStoreProtocolMessageHandler fills it.
class TStoreStorage : public QObject {
    Q_OBJECT

public:
    TStoreStorage();

    /// Asked for again by each opening of the store.
    bool areCategoriesReceived() const { return categoriesReceived; }
    void setCategoriesReceived(bool received) { categoriesReceived = received; }

    const std::vector<TStoreCategory>& getCategories() const { return categories; }
    /// Takes the place of a category with the same name. Without its parent in the tree it is dropped.
    void addCategory(TStoreCategory category);
    /// Anywhere in the tree, or null. Good until the categories change.
    const TStoreCategory* findCategory(const QString& name) const;
    void clearCategories();

    /// The coins. A change of the reserved ones alone is ignored.
    const TStoreBalance& getBalance() const { return balance; }
    void setBalance(const TStoreBalance& balance);
    /// The server is working out a new balance.
    bool isBalanceUpdating() const { return balanceUpdating; }
    void setBalanceUpdating(bool updating);

    // New offers to show
    /// The newest offers first, unless the server wants another order.
    void setHomePage(std::vector<TStoreFeaturedOffer> featured, quint32 displaySeconds, std::vector<TStoreOffer> offers,
                     EStoreSortOrder order);
    /// Without a result the old offers stay.
    void setSearchResults(std::vector<TStoreOffer> offers, EStoreSortOrder order, bool moreResultsAvailable);
    /// For an unknown category it only empties the search text. The offer to select first may be 0.
    void setOffers(const QString& categoryName, std::vector<TStoreOffer> offers, TOfferID preselected,
                   EStoreSortOrder order);

    /// The category whose offers are shown, or null.
    const TStoreCategory* getCurrentCategory() const;
    const std::vector<TStoreOffer>& getOffers() const { return offers; }
    /// Those with the active filter tag, or all when there is none.
    std::vector<TStoreOffer> filteredOffers() const;
    /// The offer that has this ID for one of its quantities, or null.
    const TStoreOffer* findOfferContaining(TOfferID offerId) const;

    const std::vector<TStoreFeaturedOffer>& getHomePage() const { return featuredOffers; }
    quint32 getFeaturedOfferDisplaySeconds() const { return featuredOfferDisplaySeconds; }

    EStoreSortOrder getSortOrder() const { return sortOrder; }
    void setSortOrder(EStoreSortOrder order);

    const QStringList& getFilterTags() const { return filterTags; }
    void setFilterTags(QStringList tags) { filterTags = std::move(tags); }
    /// Empty for all offers.
    const QString& getActiveFilterTag() const { return activeFilterTag; }
    void setActiveFilterTag(const QString& tag);
    /// For the next category or search only, if it has the tag at all.
    void setKeepActiveFilterTag(bool keep) { keepActiveFilterTag = keep; }

    /// Of the last search; emptied by the next start page or category.
    const QString& getSearchText() const { return searchText; }
    void setSearchText(const QString& text) { searchText = text; }

    const TTransactionHistoryPage& getTransactionHistory() const { return transactionHistory; }
    void setTransactionHistory(TTransactionHistoryPage page);
    const TTransactionDetails& getTransactionDetails() const { return transactionDetails; }
    void setTransactionDetails(TTransactionDetails details);

    /// Coins are traded and given away in packets of this size.
    quint32 getCoinPacketSize() const { return coinPacketSize; }
    void setCoinPacketSize(quint32 size) { coinPacketSize = size; }

signals:
    void balanceUpdatingChanged();
    void balanceChanged();
    /// Once for all categories that arrive together.
    void categoriesChanged();
    void transactionHistoryChanged();
    void homePageChanged();
    void searchResultsChanged(bool MoreResultsAvailable);
    void emptySearchResultReceived();
    void offersChanged(velmo::store::TOfferID PreselectedOfferID);
    void sortOrderChanged();
    void activeFilterTagChanged();
    void transactionDetailsLoaded();

private:
    void replaceOffers(std::vector<TStoreOffer> newOffers, EStoreSortOrder order);
    void sortOffers(EStoreSortOrder order);
    void keepOrResetActiveFilterTag();

    bool categoriesReceived = false;
    std::vector<TStoreCategory> categories;
    /// Its timeout tells of added categories.
    QTimer categoriesTimer;
    QString currentCategoryName;

    TStoreBalance balance;
    bool balanceUpdating = false;

    std::vector<TStoreOffer> offers;
    std::vector<TStoreFeaturedOffer> featuredOffers;
    quint32 featuredOfferDisplaySeconds = 0;
    EStoreSortOrder sortOrder = EStoreSortOrder::Popularity;
    QStringList filterTags;
    QString activeFilterTag;
    bool keepActiveFilterTag = false;
    QString searchText;

    TTransactionHistoryPage transactionHistory;
    TTransactionDetails transactionDetails;
    quint32 coinPacketSize = 1;
};

}
