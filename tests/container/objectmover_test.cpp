#include "container/objectmover.h"
#include "container/things.h"

#include <gmock/gmock.h>
#include <QCoreApplication>

using namespace velmo::container;
using testing::ElementsAre;
using testing::IsEmpty;
using velmo::protobuf::protocol::GameclientMessageMoveObject;
using velmo::protobuf::protocol::GameclientMessageUseObject;
using velmo::protobuf::protocol::ObjectPosition;

namespace {

struct ObjectMover : testing::Test, TThings {
    static constexpr int Ground = -1, BesideTheSlots = 255;

    std::shared_ptr<TContainerStorage> storage = std::make_shared<TContainerStorage>();
    TObjectMover mover{storage};
    /// Their slots.
    std::vector<std::pair<int, int>> sent;

    ObjectMover()
    {
        QObject::connect(&mover, &TObjectMover::sendMoveObject, [this](const GameclientMessageMoveObject& message) {
            sent.emplace_back(slotIn(message.source()), slotIn(message.destination()));
        });
        show({object(Backpack), object(Backpack), object(Sword), coins(9)});
    }

    void show(const TObjects& objects) const { storage->setContainer(container({.capacity = 8}, objects)); }
    static int slotIn(const ObjectPosition& position)
    {
        if (!position.has_container())
            return Ground;
        return position.container().has_slot() ? int(position.container().slot()) : BesideTheSlots;
    }
    static void place(int slot, ObjectPosition* position)
    {
        if (slot == Ground)
            position->mutable_worldmap();
        else if (slot == BesideTheSlots)
            position->mutable_container()->set_second_special(true);
        else
            position->mutable_container()->set_slot(quint32(slot));
    }
    void move(int from, int to, quint32 count = 1)
    {
        GameclientMessageMoveObject message;
        place(from, message.mutable_source());
        place(to, message.mutable_destination());
        message.set_count(count);
        mover.move(message);
    }
    std::vector<std::pair<int, int>> takeSent()
    {
        QCoreApplication::sendPostedEvents();
        return std::exchange(sent, {});
    }
};

}

TEST_F(ObjectMover, NamesEachObjectWhereItLiesWhenItsTurnComes)
{
    move(0, Ground);
    move(1, Ground);
    move(2, 3);
    move(0, Ground);
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(0, Ground)));

    storage->insertObjectIntoContainer(0, 0, object(Ring));
    EXPECT_THAT(takeSent(), IsEmpty()) << "the server's own change";
    storage->deleteObjectFromContainer(0, 1, nullptr);
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(1, Ground)));
    storage->deleteObjectFromContainer(0, 1, nullptr);
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(1, 2)));
    storage->deleteObjectFromContainer(0, 1, nullptr);
    EXPECT_THAT(takeSent(), IsEmpty()) << "the first backpack was dragged twice";
}

TEST_F(ObjectMover, TakesAStackForTheSameWhenItsAmountHasChanged)
{
    move(3, Ground);
    move(3, Ground);
    move(2, 3);
    storage->setObjectInContainer(0, 3, coins(8));
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(3, Ground), std::pair(3, Ground)));
    storage->deleteObjectFromContainer(0, 3, nullptr);
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(2, BesideTheSlots))) << "there is nothing left to drop it on";
}

TEST_F(ObjectMover, ClosesAWindowAndShowsSomethingElseInItAfterTheMoves)
{
    std::vector<const char*> requests;
    QObject::connect(&mover, &TObjectMover::sendCloseContainer, [&] { requests.push_back("close"); });
    QObject::connect(&mover, &TObjectMover::sendUpContainer, [&] { requests.push_back("up"); });
    QObject::connect(&mover, &TObjectMover::sendUseObject, [&](const auto& message) {
        requests.push_back(message.position().container().slot() == 0 ? "open the first" : "open another");
    });
    move(0, Ground);
    mover.goUp({});
    EXPECT_THAT(requests, ElementsAre("up")) << "the move has been sent";

    move(2, Ground);
    GameclientMessageUseObject open;
    place(1, open.mutable_position());
    mover.use(open);
    open.set_container_index(0);
    mover.use(open);
    mover.close({});
    EXPECT_THAT(std::exchange(requests, {}), ElementsAre("up", "open another")) << "what opens no window never waits";
    storage->deleteObjectFromContainer(0, 0, nullptr);
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(0, Ground), std::pair(1, Ground)));
    EXPECT_THAT(requests, IsEmpty()) << "nobody knows yet where that one lies";
    storage->deleteObjectFromContainer(0, 1, nullptr);
    takeSent();
    EXPECT_THAT(requests, ElementsAre("open the first", "close"));
}

TEST_F(ObjectMover, LetsOnlyWhatTouchesAWindowWaitForIt)
{
    storage->setContainer(container({.id = 1, .capacity = 8}, {object(Ring)}));
    std::vector<const char*> requests;
    QObject::connect(&mover, &TObjectMover::sendCloseContainer, [&] { requests.push_back("close"); });
    QObject::connect(&mover, &TObjectMover::sendUseObject, [&] { requests.push_back("open"); });
    move(0, Ground);
    move(1, Ground);
    GameclientMessageUseObject open;
    open.mutable_position()->mutable_container()->set_container_id(1);
    open.mutable_position()->mutable_container()->set_slot(0);
    open.set_container_index(2);
    mover.use(open);
    velmo::protobuf::protocol::GameclientMessageCloseContainer close;
    close.set_container_id(1);
    mover.close(close);
    EXPECT_THAT(requests, ElementsAre("open", "close"));

    storage->removeContainer(1);
    EXPECT_EQ(takeSent().size(), 1u) << "that was no answer to the first move";
    open.set_container_index(0);
    mover.use(open);
    EXPECT_EQ(requests.size(), 2u) << "it would open in the place of what is being emptied";
    storage->removeContainer(0);
    takeSent();
    EXPECT_EQ(requests.size(), 3u);
}

TEST_F(ObjectMover, LeavesWhatWaitsWhereItIsWhenTheServerIsSilent)
{
    int closed = 0;
    QObject::connect(&mover, &TObjectMover::sendCloseContainer, [&] { ++closed; });
    move(0, Ground);
    move(1, Ground);
    mover.close({});
    const auto& objects = storage->getContainer(0)->getObjects();
    EXPECT_EQ(storage->getLeavingObjects()->removedFrom(objects).size(), 2u);
    const QDeadlineTimer patience(velmo::shared::LongestWaitForEcho * 2);
    while (closed == 0 && !patience.hasExpired())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
    EXPECT_EQ(closed, 1);
    EXPECT_EQ(storage->getLeavingObjects()->removedFrom(objects).size(), 4u);
    move(1, Ground);
    EXPECT_THAT(takeSent(), ElementsAre(std::pair(0, Ground), std::pair(1, Ground)));
}

TEST_F(ObjectMover, TellsWhatHasLeftForThePlayer)
{
    struct {
        const char* what;
        int from, to;
        quint32 count;
        bool leaves;
    } cases[] = {
        {"to the ground", 2, Ground, 1, true},
        {"into a backpack beside it", 2, 0, 1, true},
        {"to the front of its window", 2, BesideTheSlots, 1, false},
        {"some coins", 3, Ground, 5, false},
        {"all coins", 3, Ground, 9, true},
    };
    const auto shown = [this] {
        return storage->getLeavingObjects()->removedFrom(storage->getContainer(0)->getObjects()).size();
    };
    for (const auto& c : cases) {
        move(1, Ground);
        move(c.from, c.to, c.count);
        EXPECT_EQ(shown(), c.leaves ? 2u : 3u) << c.what;
        storage->endWaiting();
        takeSent();
        EXPECT_EQ(shown(), c.leaves ? 3u : 4u) << "the first was refused";
        storage->endWaiting();
        takeSent();
        EXPECT_EQ(shown(), 4u);
    }
}

TEST_F(ObjectMover, WaitsWhereABagMayBeOpenIntoWhichSomethingIsDropped)
{
    using velmo::container::EInventorySlot::Back;
    for (const auto& [type, sentAtOnce] : {std::pair(Sword, 2), {Backpack, 1}}) {
        storage->getInventoryContainer()->setObject(Back, object(Backpack));
        storage->setContainer(container({.object = object(type), .capacity = 8}, {object(Ring), object(Ring)}));
        GameclientMessageMoveObject drop;
        drop.mutable_source()->mutable_worldmap();
        drop.mutable_destination()->mutable_inventory()->set_slot(Back);
        mover.move(drop);
        move(1, Ground);
        EXPECT_EQ(takeSent().size(), sentAtOnce);
        storage->insertObjectIntoContainer(0, 0, object(Ring));
        takeSent();
        storage->endWaiting();
    }
}

TEST_F(ObjectMover, WaitsNoLongerThanForAnAnswer)
{
    struct {
        const char* what;
        int from, to;
        std::function<void()> answer;
        size_t sent;
    } cases[] = {
        {"nothing changes", 0, BesideTheSlots, [] {}, 2},
        {"in a backpack it is out of sight", Ground, 1, [] {}, 2},
        {"it comes into the window", Ground, BesideTheSlots, [] {}, 1},
        {"it has come", Ground, BesideTheSlots, [&] { storage->insertObjectIntoContainer(0, 0, object(Ring)); }, 2},
        {"a refusal", 1, Ground, [&] { storage->onSomethingRefused(); }, 2},
        {"the window shows another container", 1, Ground,
         [&] {
             show({object(Backpack), object(Sword)});
         },
         1},
    };
    for (const auto& c : cases) {
        move(c.from, c.to);
        move(2, Ground);
        c.answer();
        EXPECT_EQ(takeSent().size(), c.sent) << c.what;
        show({object(Backpack), object(Backpack), object(Sword), coins(9)});
        takeSent();
    }
    move(Ground, Ground);
    move(Ground, Ground);
    EXPECT_EQ(sent.size(), 2) << "no window has to do with them";
}
