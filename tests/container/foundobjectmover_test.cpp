#include "container/depotsearchdetailliststorage.h"
#include "container/foundobjectmover.h"
#include "container/things.h"

#include <gmock/gmock.h>
#include <QCoreApplication>

using namespace velmo::container;
using testing::ElementsAre;
using testing::IsEmpty;
using velmo::protobuf::protocol::GameclientMessageMoveObject;

TEST(FoundObjectMover, TakesOutWhatWasDraggedAlsoInAHurry)
{
    const TThings things;
    const auto storage = std::make_shared<TContainerStorage>();
    const auto found = std::make_shared<TDepotSearchDetailListStorage>();
    TFoundObjectMover mover(storage, found);
    std::vector<std::pair<quint32, quint32>> sent;
    QObject::connect(&mover, &TFoundObjectMover::sendMoveObject, [&](const GameclientMessageMoveObject& message) {
        sent.emplace_back(message.source().depot_search_depot().depot_id(), message.count());
    });
    const auto takeSent = [&] {
        QCoreApplication::sendPostedEvents();
        return std::exchange(sent, {});
    };
    const auto show = [&](std::initializer_list<quint8> stacks) {
        TObjects objects;
        for (const quint8 count : stacks)
            objects.push_back(things.coins(count));
        found->setDetailList(TThings::Coins, objects, quint32(objects.size()), {}, 0, {});
    };
    const auto move = [&](quint32 index, quint32 count) {
        GameclientMessageMoveObject message;
        message.mutable_source()->mutable_depot_search_depot()->set_depot_id(index);
        message.set_count(count);
        mover.move(message);
    };

    show({9, 5, 3});
    move(0, 9);
    move(0, 9);
    move(1, 2);
    move(2, 3);
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(0, 9)));
    show({5, 3});
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(0, 2))) << "the first was dragged twice";
    show({3, 3});
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(1, 3)));

    move(0, 3);
    EXPECT_THAT(takeSent(), IsEmpty());
    storage->onSomethingRefused();
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(0, 3))) << "the other was refused";
}

TEST(FoundObjectMover, DropsEachOnWhatThePlayerHasDroppedItOn)
{
    const TThings things;
    const auto storage = std::make_shared<TContainerStorage>();
    const auto found = std::make_shared<TDepotSearchDetailListStorage>();
    TFoundObjectMover mover(storage, found);
    std::vector<quint32> named;
    QObject::connect(&mover, &TFoundObjectMover::sendMoveObject, [&](const GameclientMessageMoveObject& message) {
        named.push_back(message.destination().container().slot());
    });
    found->setDetailList(TThings::Sword, {things.object(TThings::Sword), things.object(TThings::Sword)}, 2, {}, 0, {});
    storage->setContainer(
        TThings::container({.capacity = 8}, {things.object(TThings::Backpack), things.object(TThings::Backpack)}));
    for (const quint32 index : {0, 1}) {
        GameclientMessageMoveObject message;
        message.mutable_source()->mutable_depot_search_depot()->set_depot_id(index);
        message.mutable_destination()->mutable_container()->set_slot(1);
        mover.move(message);
    }
    EXPECT_TRUE(found->getLeavingObjects()->removedFrom(found->getDepotObjects()).empty());
    storage->insertObjectIntoContainer(0, 0, things.object(TThings::Ring));
    found->setDetailList(TThings::Sword, {things.object(TThings::Sword)}, 1, {}, 0, {});
    QCoreApplication::sendPostedEvents();
    EXPECT_THAT(named, ElementsAre(1, 2));
    EXPECT_TRUE(found->getLeavingObjects()->removedFrom(found->getDepotObjects()).empty());
}
