#include "store/storestorage.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::store;

namespace {

std::vector<TStoreOffer> offers(std::initializer_list<const char*> names)
{
    std::vector<TStoreOffer> result;
    for (const char* name : names)
        result.push_back({.name = name, .quantities = {{.offerId = TOfferID(result.size() + 1)}}});
    return result;
}

QStringList namesOf(const std::vector<TStoreOffer>& offers)
{
    QStringList names;
    for (const TStoreOffer& offer : offers)
        names += offer.name;
    return names;
}

}

TEST(StoreStorage, KeepsATreeOfCategoriesAndTellsOfAMessageOnce)
{
    TStoreStorage storage;
    QSignalSpy changed(&storage, &TStoreStorage::categoriesChanged);
    storage.addCategory({.name = "Orphans", .parentName = "Unknown"});
    EXPECT_FALSE(changed.wait(10));

    storage.addCategory({.name = "Looks"});
    storage.addCategory({.name = "Mounts", .parentName = "Looks"});
    EXPECT_TRUE(changed.wait(60'000));
    EXPECT_EQ(changed.count(), 1);
    ASSERT_TRUE(storage.findCategory("Mounts"));

    storage.addCategory({.name = "Looks", .highlight = EStoreHighlight::Sale});
    EXPECT_EQ(storage.getCategories().size(), 1u);
    EXPECT_FALSE(storage.findCategory("Mounts"));
}

TEST(StoreStorage, SortsByRankThenByNameWithItsNumbers)
{
    TStoreStorage storage;
    storage.addCategory({.name = "Things"});
    auto things = offers({"Box 10", "Box 2", "Axe", "Zither"});
    things[3].popularity = 7;
    things[0].newness = 7;
    struct {
        EStoreSortOrder order;
        QStringList expected;
    } const cases[] = {
        {EStoreSortOrder::Keep, {"Zither", "Axe", "Box 2", "Box 10"}},
        {EStoreSortOrder::Name, {"Axe", "Box 2", "Box 10", "Zither"}},
        {EStoreSortOrder::Newness, {"Box 10", "Axe", "Box 2", "Zither"}},
    };
    for (const auto& c : cases) {
        storage.setOffers("Things", things, 0, c.order);
        EXPECT_EQ(namesOf(storage.getOffers()), c.expected);
    }

    // The start page has an order of its own.
    storage.setSortOrder(EStoreSortOrder::Popularity);
    storage.setHomePage({}, 8, things, EStoreSortOrder::Keep);
    EXPECT_EQ(storage.getOffers().front().name, "Box 10");
    EXPECT_EQ(storage.getSortOrder(), EStoreSortOrder::Popularity);
    EXPECT_FALSE(storage.getCurrentCategory());
}

TEST(StoreStorage, KeepsTheFilterOnlyForTheNextOffersAndOnlyIfTheyHaveIt)
{
    TStoreStorage storage;
    storage.addCategory({.name = "Potions"});
    auto potions = offers({"Red", "Blue"});
    potions[0].filterTag = "healing";
    const auto show = [&](const QStringList& tags) {
        storage.setFilterTags(tags);
        storage.setOffers("Potions", potions, 0, EStoreSortOrder::Keep);
        return namesOf(storage.filteredOffers());
    };
    storage.setActiveFilterTag("healing");
    storage.setKeepActiveFilterTag(true);
    EXPECT_EQ(show({"healing"}), QStringList("Red"));
    EXPECT_EQ(show({"healing"}).size(), 2);

    storage.setActiveFilterTag("healing");
    storage.setKeepActiveFilterTag(true);
    EXPECT_EQ(show({"bitter"}).size(), 2);
}

TEST(StoreStorage, LeavesWhatItShowsForAnUnknownCategoryOrAnEmptySearch)
{
    TStoreStorage storage;
    storage.addCategory({.name = "Potions"});
    storage.setOffers("Potions", offers({"Red"}), 0, EStoreSortOrder::Keep);
    QSignalSpy empty(&storage, &TStoreStorage::emptySearchResultReceived);
    QSignalSpy changed(&storage, &TStoreStorage::offersChanged);

    storage.setSearchText("blue");
    storage.setSearchResults({}, EStoreSortOrder::Keep, false);
    EXPECT_EQ(empty.count(), 1);
    EXPECT_EQ(storage.getSearchText(), "blue");

    storage.setOffers("Runes", offers({"Fire"}), 0, EStoreSortOrder::Keep);
    EXPECT_TRUE(storage.getSearchText().isEmpty());
    EXPECT_EQ(changed.count(), 0);
    EXPECT_EQ(namesOf(storage.getOffers()), QStringList("Red"));
    EXPECT_EQ(storage.getCurrentCategory()->name, "Potions");
}

TEST(StoreStorage, AnnouncesABalanceUnlessOnlyReservedCoinsDiffer)
{
    TStoreStorage storage;
    QSignalSpy changed(&storage, &TStoreStorage::balanceChanged);
    storage.setBalance({100, 50, 0, 0, true});
    storage.setBalance({100, 50, 20, 0, true});
    EXPECT_EQ(changed.count(), 1);
    storage.setBalance({100, 50, 20, 5, true});
    EXPECT_EQ(changed.count(), 2);
}
