#include "container/containerrenderprovider.h"
#include "container/qmlitemslotdata.h"
#include "container/slottexts.h"
#include "container/things.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::container;

namespace {

struct Containers : testing::Test, TThings {
    std::shared_ptr<TContainerStorage> storage = std::make_shared<TContainerStorage>();
    TInventoryContainer& inventory = *storage->getInventoryContainer();
    TContainerRenderProvider provider{storage};
};

}

TEST(Container, CountsItsPages)
{
    struct {
        bool isPaginated;
        quint32 capacity, total, firstIndex, pages, page, previous, next;
    } cases[] = {
        {true, 20, 45, 0, 3, 1, 0, 20},  {true, 20, 45, 20, 3, 2, 0, 40}, {true, 20, 45, 40, 3, 3, 20, 40},
        {true, 20, 40, 20, 2, 2, 0, 20}, {true, 20, 0, 0, 1, 1, 0, 0},    {true, 0, 7, 0, 1, 1, 0, 0},
        {false, 20, 45, 0, 0, 0, 0, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(&c - cases);
        const TContainer container({.capacity = c.capacity,
                                    .isPaginated = c.isPaginated,
                                    .totalObjectCount = c.total,
                                    .firstIndex = c.firstIndex});
        EXPECT_EQ(container.getPageCount(), c.pages);
        EXPECT_EQ(container.getCurrentPage(), c.page);
        EXPECT_EQ(container.getPreviousPageFirstIndex(), c.previous);
        EXPECT_EQ(container.getNextPageFirstIndex(), c.next);
    }
}

TEST_F(Containers, APageFollowsChangesOnItAndCountsTheOthers)
{
    const auto a = coins(1), b = coins(2), c = coins(3), d = coins(4);
    const auto page = container({.capacity = 2, .isPaginated = true, .totalObjectCount = 5, .firstIndex = 2}, {a, b});
    storage->setContainer(page);

    storage->insertObjectIntoContainer(0, 2, c);
    EXPECT_EQ(page->getObjects(), (TObjects{c, a}));
    storage->deleteObjectFromContainer(0, 3, b);
    EXPECT_EQ(page->getObjects(), (TObjects{c, b}));
    storage->setObjectInContainer(0, 2, d);
    storage->deleteObjectFromContainer(0, 4, nullptr);
    EXPECT_EQ(page->getTotalObjectCount(), 4u);
    storage->insertObjectIntoContainer(0, 0, nullptr);
    EXPECT_EQ(page->getObjects(), (TObjects{d, b}));
    EXPECT_EQ(page->getTotalObjectCount(), 5u);
}

TEST_F(Containers, SlotsThatDontExistHarmNothing)
{
    const auto bag = container({.capacity = 8}, {});
    storage->setContainer(bag);
    storage->setObjectInContainer(0, 5, coins(1));
    storage->deleteObjectFromContainer(0, 5, nullptr);
    EXPECT_EQ(bag->getObjectCount(), 0u);
    EXPECT_EQ(bag->getTotalObjectCount(), 0u);

    const auto none = coins(0);
    storage->insertObjectIntoContainer(0, 7, none);
    EXPECT_EQ(bag->getObjects(), TObjects{none});

    QSignalSpy updated(storage.get(), &TContainerStorage::containerUpdated);
    QSignalSpy removed(storage.get(), &TContainerStorage::containerRemoved);
    storage->setObjectInContainer(3, 0, none);
    storage->insertObjectIntoContainer(3, 0, none);
    storage->deleteObjectFromContainer(3, 0, none);
    storage->removeContainer(3);
    EXPECT_EQ(updated.count() + removed.count(), 0);
}

TEST_F(Containers, TheLowestFreeIdIsFound)
{
    for (const TContainerID id : {0, 1, 3})
        storage->setContainer(container({.id = id}, {}));
    EXPECT_EQ(storage->findFreeContainerID(), 2);
    for (TContainerID id = 0; id <= 31; ++id)
        storage->setContainer(container({.id = id}, {}));
    EXPECT_EQ(storage->findFreeContainerID(), 31);
    storage->removeAllContainers();
    EXPECT_EQ(storage->findFreeContainerID(), 0);
}

TEST_F(Containers, TheInventoryKnowsWhatIsWorn)
{
    QSignalSpy changed(&inventory, &TInventoryContainer::inventoryChanged);
    const auto sword = object(Sword);
    inventory.setObject(EInventorySlot::StoreInbox, sword);
    inventory.setObject(EInventorySlot::StoreInbox, sword);
    inventory.setObject(12, sword);
    inventory.setObject(EInventorySlot::Head, nullptr);
    EXPECT_EQ(changed.count(), 1);
    EXPECT_FALSE(inventory.containsObjectOfType(sword->getAppearanceType()));

    inventory.setObject(EInventorySlot::LeftHand, sword);
    inventory.setObject(EInventorySlot::RightHand, coins(1));
    inventory.setObject(EInventorySlot::Hip, coins(40));
    EXPECT_TRUE(inventory.containsObjectOfType(sword->getAppearanceType()));
    EXPECT_EQ(inventory.countObjectsOfType(Sword), 2);
    EXPECT_EQ(inventory.countObjectsOfType(Coins), 41);
}

TEST_F(Containers, SlotsShowAmountsAndLootCategories)
{
    inventory.setObject(EInventorySlot::RightHand, coins(1));
    inventory.setObject(EInventorySlot::Hip, coins(2));
    inventory.setObject(EInventorySlot::Back, factory->createContainerObject(Backpack, std::set{20, 2}, 12000, 0));

    const auto shown = provider.buildInventorySlotInformation();
    EXPECT_EQ(shown.size(), 11u);
    EXPECT_EQ(shown.at(EInventorySlot::RightHand).text, "");
    EXPECT_EQ(shown.at(EInventorySlot::Hip).text, "2");
    EXPECT_EQ(shown.at(EInventorySlot::Back).text, "12k");
    EXPECT_TRUE(shown.at(EInventorySlot::Back)
                    .lootContainerTooltip.endsWith(qtTrId("market_category_amulets") + "<br>" +
                                                   qtTrId("market_category_swords")));
}

TEST_F(Containers, TutorialMarkersComeForWholePagesOrNotAtAll)
{
    EXPECT_EQ(provider.getContainerRenderInformation(4, true).caption, qtTrId("container_not_found"));
    storage->setContainer(container({.id = 4, .capacity = 3}, {}));
    storage->setContainerTutorialMarker(7, 4, 255);
    EXPECT_EQ(provider.getContainerRenderInformation(4, false).tutorialMarkerIds, (QList{7, 0, 0}));
    storage->removeAllTutorialMarkers();
    EXPECT_TRUE(provider.getContainerRenderInformation(4, false).tutorialMarkerIds.isEmpty());
}

TEST(QMLItemSlotData, ShowsLargeCounts)
{
    const TQMLItemSlotData many(3, 1234567, "b %2");
    EXPECT_EQ(many.getCumulativeCount(), 255);
    EXPECT_EQ(many.getCountString().split(QChar(0x9c)), (QStringList{"1,234,567", "1234567", "1234k", "1kk"}));
    EXPECT_EQ(many.getTooltipString(), "1,234,567x b %2");
}
