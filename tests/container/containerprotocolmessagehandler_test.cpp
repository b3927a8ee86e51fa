#include "container/containerprotocolmessagehandler.h"
#include "container/depotsearchdetailliststorage.h"
#include "container/things.h"
#include "manualclock.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/servercontainers.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::container;
using namespace velmo::protobuf::protocol;
using velmo::appearances::ELiquidType;

namespace {

struct ContainerMessages : testing::Test, TThings {
    using THandler = TContainerProtocolMessageHandler;

    std::shared_ptr<TContainerStorage> storage = std::make_shared<TContainerStorage>();
    std::shared_ptr<TStashStorage> stash = std::make_shared<TStashStorage>();
    std::shared_ptr<TObjectCountStorage> found = std::make_shared<TObjectCountStorage>();
    std::shared_ptr<TDepotSearchDetailListStorage> details = std::make_shared<TDepotSearchDetailListStorage>();
    std::shared_ptr<TObjectAppearanceInstanceInfoStorage> infos =
        std::make_shared<TObjectAppearanceInstanceInfoStorage>();
    THandler handler{storage, stash, found, details, infos, factory, std::make_shared<TManualClock>()};

    void carry(std::initializer_list<std::array<quint32, 3>> items)
    {
        GameserverMessagePlayerInventory message;
        for (const auto& [type, data, count] : items) {
            auto* item = message.add_items();
            item->mutable_identifier()->set_type_id(type);
            item->mutable_identifier()->set_data(data);
            item->set_count(count);
        }
        handler.handlePlayerInventoryMessage(message);
    }
};

void set(InventoryTypeInfo* entry, quint16 type, quint32 count)
{
    entry->set_type_id(type);
    entry->set_count(count);
}

}

TEST_F(ContainerMessages, OpenAContainerWhosePagesCanBeAskedFor)
{
    GameserverMessageContainer message;
    message.set_container_id(5);
    message.set_name("old chest");
    message.set_capacity(10);
    message.set_option_3(true);
    message.set_total_objects(65535);
    message.set_first_index(20);
    message.add_objects()->set_type_id(Sword);
    message.add_objects()->set_type_id(Unknown);
    handler.handleContainerMessage(message);

    const auto chest = storage->getContainer(5);
    EXPECT_EQ(chest->getDisplayName(), "Old Chest");
    EXPECT_TRUE(chest->hasPossiblyMorePages());
    EXPECT_FALSE(chest->isUpdatable());
    EXPECT_EQ(chest->getObjectCount(), 2u);
    EXPECT_EQ(chest->getObjectAt(20)->getAppearanceType().id, Sword);

    std::vector<quint32> sought;
    QObject::connect(&handler, &THandler::sendSeekInContainerMessage,
                     [&](const GameclientMessageSeekInContainer& seek) { sought.push_back(seek.index()); });
    handler.requestNextPageForContainer(5);
    handler.requestPreviousPageForContainer(5);
    handler.requestNextPageForContainer(6);
    EXPECT_EQ(sought, (std::vector<quint32>{30, 10, 0}));
}

TEST_F(ContainerMessages, RefuseAnUnknownInventorySlot)
{
    GameserverMessageSetInventory message;
    message.mutable_object()->set_type_id(Sword);
    message.set_inventory_slot(14);
    EXPECT_THROW(handler.handleSetInventoryMessage(message), std::runtime_error);
    message.set_inventory_slot(EInventorySlot::LeftHand);
    handler.handleSetInventoryMessage(message);
    EXPECT_EQ(storage->getInventoryContainer()->countObjectsOfType(Sword), 1);
}

TEST_F(ContainerMessages, CountWhatIsCarriedByLiquidAndAnnounceItOnce)
{
    const TObjectKey wine{Flask, TObjectKey::EKind::Liquid, ELiquidType::Wine};
    QSignalSpy changed(infos.get(), &TObjectAppearanceInstanceInfoStorage::objectInfosChanged);
    infos->setName(wine, "flask of wine");
    carry({{Flask, 1, 3}, {Flask, 2, 4}, {Coins, 9, 250}, {Unknown, 0, 6}});
    ASSERT_TRUE(changed.wait(60'000));
    EXPECT_EQ(changed.count(), 1);
    EXPECT_EQ(infos->getInventoryCount(wine), 4);
    EXPECT_EQ(infos->getInventoryCount(makeObjectInstanceKey(*coins(17))), 250);
    EXPECT_EQ(infos->getInventoryCount({Unknown}), 6);

    carry({{Coins, 0, 1}});
    EXPECT_EQ(infos->getObjectInfo(wine), (TObjectInfo{0, "flask of wine", 0}));
}

TEST_F(ContainerMessages, FillTheStashUntilThePlayerLeavesIt)
{
    QSignalSpy shown(&handler, &THandler::requestShowOrRefreshStashDialog);
    QSignalSpy closed(&handler, &THandler::requestCloseStashDialog);
    QSignalSpy changed(stash.get(), &TStashStorage::objectCountsChanged);
    GameserverMessageStash message;
    set(message.add_entries(), Coins, 1);
    set(message.add_entries(), Coins, 70000);
    message.set_remaining_slots(0xffff);
    handler.handleStashMessage(message);
    handler.handleStashMessage(message);
    EXPECT_EQ(stash->getObjectCount(Coins), 70000u);
    EXPECT_TRUE(stash->hasUnlimitedSize());
    EXPECT_EQ(shown.count(), 2);
    EXPECT_EQ(changed.count(), 1);

    GameserverMessageSpecialContainersAvailable available;
    available.set_second_available(true);
    handler.handleSpecialContainersAvailableMessage(available);
    EXPECT_TRUE(stash->getObjectCounts().empty());
    EXPECT_EQ(closed.count(), 1);
    EXPECT_TRUE(storage->isMarketAvailable());

    QSignalSpy told(&handler, &THandler::requestShowStashMessageDialog);
    for (GameserverMessageShowMessageDialog dialog; const int type : {29, 30, 31}) {
        dialog.set_message_type(type);
        handler.handleShowMessageDialogMessage(dialog);
    }
    EXPECT_EQ(told.count(), 1);
}

TEST_F(ContainerMessages, ANewSearchResultEndsTheDetailList)
{
    GameserverMessageDepotSearchDetailList list;
    list.set_type_id(Sword);
    list.add_inbox_objects()->set_type_id(Sword);
    list.set_inbox_count(4);
    set(list.add_type_counts(), Sword, 2);
    handler.handleDepotSearchDetailListMessage(list);
    EXPECT_EQ(details->getInboxObjects().size(), 1u);
    EXPECT_EQ(details->getInboxCount(), 4u);
    EXPECT_EQ(details->getStashCounts(), (TObjectCounts{{Sword, 2}}));

    GameserverMessageDepotSearchResult result;
    set(result.add_entries(), Ring, 3);
    handler.handleDepotSearchResultMessage(result);
    EXPECT_EQ(found->getObjectCount(Ring), 3u);
    EXPECT_EQ(details->getTypeID(), 0);
    EXPECT_EQ(details->getStashCountEntries(), 0u);
}
