#include "config/clientoptions.h"
#include "container/containergameactionhandler.h"
#include "container/things.h"
#include "input/gameactioncontext.h"
#include "velmoprotobuf/protocol/clientcontainers.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

#include <gtest/gtest.h>

using namespace velmo;
using namespace velmo::container;
using namespace velmo::input;
using namespace velmo::protobuf::protocol;

namespace {

struct ContainerActions : testing::Test, TThings {
    using THandler = TContainerGameActionHandler;

    std::shared_ptr<config::TClientOptions> options = std::make_shared<config::TClientOptions>();
    std::shared_ptr<TContainerStorage> storage = std::make_shared<TContainerStorage>();
    std::shared_ptr<TObjectAppearanceInstanceInfoStorage> infos =
        std::make_shared<TObjectAppearanceInstanceInfoStorage>();
    THandler handler{options, storage, infos, appearances};

    std::vector<GameclientMessageMoveObject> moves;
    std::vector<GameclientMessageStashAction> stashActions;
    quint32 equipped = 0;
    int questions = 0;

    ContainerActions()
    {
        options->setBoolOption(config::StashAskBeforeStowContainerContent, true);
        // A drop beside the slots has the number 255, which is slot 0 again in a container of five.
        storage->setContainer(container({.capacity = 5}, {object(Stash), object(Sword)}));
        QObject::connect(&handler, &THandler::sendMoveObject, [this](const auto& sent) { moves.push_back(sent); });
        QObject::connect(&handler, &THandler::sendStashAction,
                         [this](const auto& sent) { stashActions.push_back(sent); });
        QObject::connect(&handler, &THandler::sendEquipObject,
                         [this](const auto& sent) { equipped = sent.object().type_id(); });
        QObject::connect(&handler, &THandler::publishGameAction, [this] { ++questions; });
    }

    template <typename Action, typename... Values>
    void act(Values... values)
    {
        handler.handleGameAction(makeGameAction<Action>(values...));
    }

    static payload::TContext slot(int index)
    {
        return std::make_shared<TLocationContainerWithSlotGameActionContext>(quint8(0), index);
    }
    static payload::TContext what(quint16 type)
    {
        return std::make_shared<TObjectApperanceTypeGameActionContext>(type);
    }
    const payload::TContext back = std::make_shared<TLocationInventoryGameActionContext>(EInventorySlot::Back);
    const payload::TContext field = std::make_shared<TLocationWorldMapCoordinateContext>();
};

}

TEST_F(ContainerActions, OnlyAContainerDroppedOnTheStashIsAskedAbout)
{
    struct {
        payload::TContext from;
        quint16 type;
        payload::TContext to;
        bool confirmed;
        int sent, asked;
    } cases[] = {
        {back, Backpack, slot(0), false, 0, 1},   {back, Backpack, slot(0), true, 1, 0},
        {back, Sword, slot(0), false, 1, 0},      {back, Unknown, slot(0), false, 1, 0},
        {back, Backpack, slot(255), false, 1, 0}, {back, Backpack, slot(1), false, 1, 0},
        {slot(1), Sword, slot(1), false, 0, 0},   {back, Sword, back, false, 0, 0},
        {field, Sword, back, false, 1, 0},        {back, Sword, field, false, 0, 0},
        {back, Sword, nullptr, false, 0, 0},
    };
    for (const auto& c : cases) {
        moves.clear();
        questions = 0;
        act<TGameActionMoveObject>(c.from, what(c.type), quint8(1), c.to, c.confirmed);
        EXPECT_EQ(std::pair(int(moves.size()), questions), std::pair(c.sent, c.asked)) << &c - cases;
    }
}

TEST_F(ContainerActions, EquipTakesTheStateThatIsAtHand)
{
    struct {
        quint16 rings, glowingRings, worn;
        bool isSmart;
        quint32 expected;
    } cases[] = {
        {1, 0, 0, true, Ring}, {0, 1, 0, true, GlowingRing},           {0, 1, 0, false, 0},      {0, 0, 0, true, 0},
        {1, 1, 0, true, Ring}, {1, 1, GlowingRing, true, GlowingRing}, {1, 1, Ring, true, Ring},
    };
    for (const auto& c : cases) {
        equipped = 0;
        infos->setInventoryCount({Ring}, c.rings);
        infos->setInventoryCount({GlowingRing}, c.glowingRings);
        storage->getInventoryContainer()->setObject(EInventorySlot::Finger, c.worn ? object(c.worn) : nullptr);
        act<TGameActionTryToEquip>(quint16(Ring), std::nullopt, c.isSmart);
        EXPECT_EQ(equipped, c.expected) << &c - cases;
    }
    EXPECT_NO_THROW(act<TGameActionTryToEquip>(quint16(Unknown), std::nullopt, true));
}

TEST_F(ContainerActions, StowAndRetrieve)
{
    act<TGameActionStashStowStack>(slot(1), what(Coins), quint8(7));
    act<TGameActionStashStowContainerContent>(back, what(Backpack), false);
    act<TGameActionStashStowContainerContent>(back, what(Backpack), true);
    act<TGameActionStashStowContainerContent>(field, what(Backpack), false);
    act<TGameActionStashStowType>(field, what(Coins));
    act<TGameActionStashStowType>(back, what(Coins));
    act<TGameActionStashRetrieve>(quint16(Coins), 70000u, 1);
    EXPECT_THROW(act<TGameActionStashRetrieve>(quint16(Coins), 1u, 2), std::runtime_error);
    EXPECT_THROW(act<TGameActionDepotSearchRetrieve>(quint16(Coins), 0), std::runtime_error);

    EXPECT_EQ(questions, 1);
    ASSERT_EQ(stashActions.size(), 4u);
    for (const int kind : {0, 1, 2, 3})
        EXPECT_EQ(stashActions[kind].action(), kind);
    EXPECT_EQ(stashActions[0].count(), 7u);
    EXPECT_EQ(stashActions[0].position().container().slot(), 1u);
    EXPECT_EQ(stashActions[3].count(), 70000u);
    EXPECT_EQ(stashActions[3].target(), 1);
}
