#include "container/containerstorage.h"
#include "game/gameactionrouter.h"
#include "gameactions/actingworld.h"
#include "gameactions/creaturesgameactionhandler.h"
#include "gameactions/genericgameactionhandler.h"
#include "gameactions/usewithgameactionhandler.h"
#include "gameactions/worldmapgameactionhandlers.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

#include <gmock/gmock.h>

using namespace velmo::input;
using namespace velmo::input::EGameActionType;
using testing::ElementsAre;
using testing::IsEmpty;
using velmo::config::EClientOption;
using velmo::creatures::TCreaturesGameActionHandler;
using velmo::worldmap::TWorldMapGameActionHandler;

namespace {

struct GameActionHandlers : testing::Test, TActingWorld {
    GameActionHandlers()
    {
        addHandlers(router, &onCreatures, &generic, &onFields, &useWith, &markers);
        addPublishers(router, &onCreatures, &generic, &useWith);

        note(onCreatures, &TCreaturesGameActionHandler::sendAttack, "attack %1",
             [](const auto& m) { return m.creature_id(); });
        note(onCreatures, &TCreaturesGameActionHandler::sendFollow, "follow %1",
             [](const auto& m) { return m.creature_id(); });
        note(onCreatures, &TCreaturesGameActionHandler::sendGreet, "greet %1",
             [](const auto& m) { return m.creature_id(); });
        note(generic, &TGenericGameActionHandler::sendUseObject, "use into %1",
             [](const auto& m) { return m.container_index(); });
        note(onFields, &TWorldMapGameActionHandler::sendMoveObject, "move %1", [](const auto& m) { return m.count(); });
        note(useWith, &TUseWithGameActionHandler::sendUseOnCreature, "use on creature %1",
             [](const auto& m) { return m.creature_id(); });
        note(useWith, &TUseWithGameActionHandler::sendUseTwoObjects, "use on object %1",
             [](const auto& m) { return m.target_object().type_id(); });
    }

    template <typename Sender, typename Message, typename Detail>
    void note(Sender& sender, void (Sender::*signal)(const Message&), const QString& text, Detail detail)
    {
        QObject::connect(&sender, signal, [=, this](const Message& message) {
            sent.push_back(text.arg(detail(message)).toStdString());
        });
    }
    template <typename Action, typename... Values>
    void publish(Values... values)
    {
        router.handleGameAction(makeGameAction<Action>(values...));
    }
    static payload::TContext ofType(EThing thing)
    {
        return std::make_shared<TObjectApperanceTypeGameActionContext>(thing);
    }

    std::vector<std::string> sent;
    velmo::game::TGameActionRouter router;
    TCreaturesGameActionHandler onCreatures{creatures, nullptr, renderProvider, options};
    const std::shared_ptr<velmo::container::TContainerStorage> containers =
        std::make_shared<velmo::container::TContainerStorage>();
    TGenericGameActionHandler generic{containers, options};
    TWorldMapGameActionHandler onFields;
    TUseWithGameActionHandler useWith;
    velmo::effects::TEffectGameActionHandler markers{effects, factory};
};

}

TEST_F(GameActionHandlers, TellTheServerOfTargetsOnlyWhenTheyChange)
{
    spawn(5);
    spawn(7);
    publish<TGameActionSimple>(StopPlayer);
    publish<TGameActionCreature>(FollowCreature, 7u);
    publish<TGameActionSmartClick>(makeGameAction<TGameActionCreature>(AttackCreature, 5u));
    EXPECT_EQ(creatures->getAttackTargetId(), 5u);
    publish<TGameActionCreature>(StopFollowing, 0u);
    publish<TGameActionSimple>(StopPlayer);
    EXPECT_THAT(sent, ElementsAre("follow 7", "attack 5", "attack 0"));
}

TEST_F(GameActionHandlers, GreetOnlyThoseWithinEarshot)
{
    spawn(5, {104, 100, 7});
    spawn(6, {101, 101, 6});
    spawn(7, {103, 97, 7});
    for (const quint32 id : {5, 6, 7, 404})
        publish<TGameActionStartTalkingToNPC>(id);
    EXPECT_THAT(sent, ElementsAre("greet 7"));
}

TEST_F(GameActionHandlers, OpenContainersInTheirOwnOrInAFreeWindow)
{
    publish<TGameActionOpen>(inContainer(3, 1), ofType(Bag));
    publish<TGameActionOpen>(onMap(Home, 1), ofType(Bag));
    publish<TGameActionOpenInNewWindow>(inContainer(3, 1), ofType(Bag));
    EXPECT_THAT(sent, ElementsAre("use into 3", "use into 0", "use into 0"));
}

TEST_F(GameActionHandlers, MoveObjectsOnlyToOtherFields)
{
    const payload::TContext home = std::make_shared<TLocationWorldMapCoordinateContext>(Home);
    publish<TGameActionMoveObject>(onMap(Home, 1), ofType(Coins), quint8(1), home);
    publish<TGameActionMoveObject>(onMap(Home, 1), ofType(Coins), quint8(2), inContainer(0, 0));
    publish<TGameActionMoveObject>(onMap({101, 100, 7}, 1), ofType(Coins), quint8(3), home);
    publish<TGameActionMoveObject>(inContainer(0, 0), ofType(Coins), quint8(4), home);
    EXPECT_THAT(sent, ElementsAre("move 3", "move 4"));
}

TEST_F(GameActionHandlers, AskForATargetEachTimeAnObjectIsUsedWithSomething)
{
    const auto rope = makeGameAction<TGameActionUseWith>(inContainer(0, 0), ofType(Rope));
    router.handleGameAction(rope);
    publish<TGameActionTargetSelected>(onMap(Home, 0), ofType(Grass));
    publish<TGameActionTargetSelected>(onMap(Home, 0), ofType(Swamp));
    router.handleGameAction(rope);
    publish<TGameActionTargetSelected>(onMap(Home, 1), std::make_shared<TObjectCreatureGameActionContext>(5u));
    EXPECT_THAT(sent, ElementsAre("use on object 1", "use on creature 5"));
}

TEST_F(GameActionHandlers, ForgetAUseWhoseTargetWasNotChosen)
{
    publish<TGameActionUseWith>(inContainer(0, 0), ofType(Rope));
    publish<TGameActionSimple>(TargetSelectionFinished);
    publish<TGameActionTargetSelected>(onMap(Home, 0), ofType(Grass));
    EXPECT_THAT(sent, IsEmpty());
}

TEST_F(GameActionHandlers, UseHotkeyObjectsOnTheTargetOrAskForOne)
{
    const auto anywhere = std::make_shared<TLocationUnknownContext>();
    publish<TGameActionUseOnYourself>(anywhere, ofType(Vial));
    publish<TGameActionUseOnTarget>(anywhere, ofType(Vial));
    publish<TGameActionTargetSelected>(onMap(Home, 0), ofType(Grass));
    spawn(5);
    creatures->setAttackTarget(5);
    publish<TGameActionUseOnTarget>(anywhere, ofType(Vial));
    EXPECT_THAT(sent, ElementsAre("use on creature 1", "use on object 1", "use on creature 5"));
}

TEST_F(GameActionHandlers, GoRoundTheNamesAndBars)
{
    const auto toggle = [this] {
        publish<TGameActionToggleCreatureHudsVisible>();
        return std::pair(options->getBoolOption(EClientOption::PlayerHudEnabled),
                         options->getBoolOption(EClientOption::CreatureHudEnabled));
    };
    for (const auto option :
         {EClientOption::PlayerHudEnabled, EClientOption::CreatureHudEnabled, EClientOption::PlayerShowName})
        options->setBoolOption(option, true);
    for (const auto& expected : {std::pair(false, true), {true, false}, {false, false}, {true, true}})
        EXPECT_EQ(toggle(), expected);

    for (const auto part : {EClientOption::PlayerShowName, EClientOption::PlayerShowHealth,
                            EClientOption::PlayerShowMana, EClientOption::PlayerShowMarks})
        options->setBoolOption(part, false);
    EXPECT_EQ(toggle(), std::pair(true, false));
}

TEST_F(GameActionHandlers, MarkTheFieldOfACreatureOnceForTheTutorial)
{
    publish<TGameActionAddGUITutorialMarker>(std::make_shared<TLocationWorldMapGameActionContext>(),
                                             std::make_shared<TObjectCreatureGameActionContext>(PlayerId));
    EXPECT_EQ(effects->getNumberOfEffects(), 2u);
    publish<TGameActionRemoveAllTutorialMarkers>();
    EXPECT_EQ(effects->getNumberOfEffects(), 0u);
}
