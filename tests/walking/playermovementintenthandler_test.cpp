#include "config/clientoptions.h"
#include "config/sidebaroptions.h"
#include "config/velmoconfig.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "manualclock.h"
#include "minimap/iwaypointcostprovider.h"
#include "minimap/waypointcostmap.h"
#include "walking/iwalkingworld.h"
#include "walking/pathfinder.h"
#include "walking/playermovementgameactionhandler.h"
#include "walking/playermovementintenthandler.h"

#include <deque>
#include <gtest/gtest.h>

using namespace velmo;
using namespace velmo::walking;
using worldmap::ECreatureLookDirection;
using worldmap::ECreatureMoveDirection;
using worldmap::EWalkability;
using worldmap::TWorldMapCoordinate;
using worldmap::TWorldMapExtent;

namespace {
constexpr int StepDuration = 200;

/// A wide plain that shows the steps of the player's character in the time of a clock.
class TPlain : public IWalkingWorld, public minimap::IWaypointCostProvider {
public:
    explicit TPlain(std::shared_ptr<TManualClock> clock) : clock(std::move(clock))
    {
        for (int x = position.x - AutowalkRange; x <= position.x + AutowalkRange; ++x) {
            for (int y = position.y - AutowalkRange; y <= position.y + AutowalkRange; ++y)
                costs.setWaypointCostInTiles({x, y, position.z}, 50);
        }
    }

    bool hasPlayerCreature() const override { return hasPlayer; }
    TWorldMapCoordinate getPlayerPosition() const override { return position; }
    bool isPlayerAlive() const override { return true; }
    bool isPlayerUnableToWalk() const override { return isRooted; }
    bool isPlayerMovementFinished() const override { return clock->milliseconds >= movementEnd; }
    void startPlayerMovement(const TWorldMapExtent& step) override
    {
        shownStep = step;
        movementEnd = clock->milliseconds + (step == TWorldMapExtent() ? 0 : StepDuration);
    }
    void turnPlayer(ECreatureLookDirection newFacing) override { facing = newFacing; }
    void setPlayerWalking(bool walking) override { isWalking = walking; }
    qint64 calculateStepDuration(const TWorldMapExtent& step, quint16) const override
    {
        return step.x != 0 && step.y != 0 ? 3 * StepDuration : StepDuration;
    }

    bool isInsideStoredVolume(const TWorldMapCoordinate& field) const override { return hasField(field); }
    bool hasField(const TWorldMapCoordinate& field) const override
    {
        return std::abs(field.x - position.x) < 9 && std::abs(field.y - position.y) < 7;
    }
    EWalkability getWalkability(const TWorldMapCoordinate& field) const override
    {
        return getGroundWaypoints(field) == 0 ? EWalkability::Blocked : EWalkability::Free;
    }
    quint16 getGroundWaypoints(const TWorldMapCoordinate& field) const override
    {
        const quint8 cost = costs.getWaypointCostFromTiles(field);
        return cost == minimap::TWaypointCostMap::NotWalkable ? 0 : cost;
    }
    quint32 getElevation(const TWorldMapCoordinate&) const override { return elevation; }

    quint32 getAttackTargetId() const override { return attackTarget; }
    quint32 getFollowTargetId() const override { return followTarget; }
    void showStatusMessage(const QString& text) override { messages.append(text); }

    const minimap::TWaypointCostMap& getWaypointCostTiles() const override { return costs; }
    const std::set<TWorldMapCoordinate>& getObstacleFields() const override { return obstacles; }
    void pruneObstacleFields() override {}

    TWorldMapCoordinate position{1000, 1000, 7};
    TWorldMapExtent shownStep;
    std::optional<ECreatureLookDirection> facing;
    bool hasPlayer = true;
    bool isWalking = false;
    bool isRooted = false;
    quint32 elevation = 0;
    quint32 attackTarget = 0;
    quint32 followTarget = 0;
    QStringList messages;
    minimap::TWaypointCostMap costs;
    std::set<TWorldMapCoordinate> obstacles;

private:
    std::shared_ptr<TManualClock> clock;
    qint64 movementEnd = 0;
};

/// Frames of 10 ms, and a server that carries out what the handler sends.
class PlayerMovement : public testing::Test {
protected:
    PlayerMovement()
    {
        using THandler = TPlayerMovementIntentHandler;
        void (THandler::*const goSignals[])() = {
            &THandler::sendGoNorth, &THandler::sendGoNorthEast, &THandler::sendGoEast, &THandler::sendGoSouthEast,
            &THandler::sendGoSouth, &THandler::sendGoSouthWest, &THandler::sendGoWest, &THandler::sendGoNorthWest};
        for (int direction = 0; direction < 8; ++direction)
            QObject::connect(handler.get(), goSignals[direction], [=, this] { receiveSteps({direction}); });
        QObject::connect(handler.get(), &THandler::sendGoPath, [this](const auto& path) {
            std::vector<int> directions;
            for (const auto direction : path)
                directions.push_back(int(direction));
            receiveSteps(directions);
        });
        QObject::connect(handler.get(), &THandler::sendRotateNorth, [this] { note("turn north"); });
        QObject::connect(handler.get(), &THandler::sendStop, [this] {
            note("stop");
            endSteps();
        });
        QObject::connect(handler.get(), &THandler::publishGameAction,
                         [this](const auto& action) { actions.push_back(action->getType()); });

        handler->setWaypointCostProvider(plain);
        handler->onPlayerCreatureAdded();
    }

    void run(int milliseconds)
    {
        for (int time = 0; time < milliseconds; time += 10) {
            clock->milliseconds += 10;
            serve();
            handler->updateMovement();
        }
    }

    void walk(ECreatureMoveDirection direction)
    {
        handler->setMovementIntent(std::make_shared<input::TMovementIntentDirection>(direction));
    }
    void cancel()
    {
        handler->cancelWalk();
        endSteps();
    }
    void stop() { handler->setMovementIntent(std::make_shared<input::TMovementIntentStop>()); }
    void click(int dx, int dy, int dz = 0)
    {
        handler->setMovementIntent(
            std::make_shared<input::TMovementIntentTargetCoordinate>(plain->position.translatedBy({dx, dy, dz}), true));
    }

    /// What the handler has sent since the last call, with the time in milliseconds.
    std::string takeSent() { return std::exchange(sent, {}).join(", ").toStdString(); }

    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::shared_ptr<TPlain> plain = std::make_shared<TPlain>(clock);
    std::shared_ptr<config::TClientOptions> options = std::make_shared<config::TClientOptions>();
    std::shared_ptr<config::TSidebarOptions> sidebarOptions = std::make_shared<config::TSidebarOptions>();
    std::shared_ptr<TPlayerMovementIntentHandler> handler = std::make_shared<TPlayerMovementIntentHandler>(
        std::make_shared<config::TPlayerMovementIntentHandlerConfiguration>(), options, clock, plain, sidebarOptions);
    int latency = 50;
    std::vector<int> actions;

private:
    void note(const QString& message)
    {
        sent.append(QStringLiteral("%1 %2").arg(clock->milliseconds - startTime).arg(message));
    }

    void endSteps()
    {
        steps.clear();
        stopTime = clock->milliseconds + latency;
    }

    void receiveSteps(const std::vector<int>& directions)
    {
        QString text = "go";
        for (const int direction : directions)
            text += QStringLiteral(" %1").arg(direction);
        note(text);
        steps.insert(steps.end(), directions.begin(), directions.end());
        nextStepTime = std::max(nextStepTime, clock->milliseconds + latency);
    }

    void serve()
    {
        if (stopTime && clock->milliseconds >= *stopTime) {
            stopTime.reset();
            handler->onServerStop();
        }
        if (steps.empty() || clock->milliseconds < nextStepTime)
            return;
        plain->position =
            plain->position.translatedBy(worldmap::extentFromDirection(ECreatureMoveDirection(steps.front())));
        steps.pop_front();
        nextStepTime = clock->milliseconds + StepDuration;
        handler->onPlayerPositionUpdated(plain->position);
    }

    const qint64 startTime = clock->milliseconds;
    QStringList sent;
    std::deque<int> steps;
    qint64 nextStepTime = 0;
    std::optional<qint64> stopTime;
};
}

TEST_F(PlayerMovement, GoesOnWhileAKeyIsHeld)
{
    walk(ECreatureMoveDirection::East);
    run(700);
    stop();
    run(300);
    EXPECT_EQ(takeSent(), "0 go 2, 260 go 2, 470 go 2, 680 go 2");
    EXPECT_EQ(plain->position.x, 1004);
}

TEST_F(PlayerMovement, WaitsBeforeAHeldKeyRepeatsAsLongAsThePlayerLikes)
{
    options->setIntOption(config::KeyboardDelayMs, 500);
    for (const auto& [isStandard, sent] : {std::pair(true, "0 go 2, 260 go 2"), {false, "1000 go 2, 1510 go 2"}}) {
        options->setBoolOption(config::KeyboardDelayUseDefault, isStandard);
        walk(ECreatureMoveDirection::East);
        run(isStandard ? 300 : 550);
        stop();
        run(isStandard ? 700 : 450);
        EXPECT_EQ(takeSent(), sent);
    }
}

TEST_F(PlayerMovement, WaitsForASlowServerButNoLonger)
{
    latency = 400;
    walk(ECreatureMoveDirection::East);
    run(1300);
    stop();
    run(1000);
    EXPECT_EQ(takeSent(), "0 go 2, 400 go 2, 800 go 2, 1200 go 2");
    EXPECT_EQ(plain->position.x, 1004);
}

TEST_F(PlayerMovement, BeginsWhenTheCharacterIsThere)
{
    plain->hasPlayer = false;
    click(3, 0);
    walk(ECreatureMoveDirection::East);
    run(300);
    EXPECT_EQ(takeSent(), "");
    plain->hasPlayer = true;
    run(100);
    EXPECT_EQ(takeSent(), "320 go 2");
}

TEST_F(PlayerMovement, StartsAtOnceAfterATurn)
{
    handler->setMovementIntent(std::make_shared<input::TMovementIntentRotate>(ECreatureLookDirection::North));
    run(20);
    walk(ECreatureMoveDirection::North);
    run(230);
    EXPECT_EQ(takeSent(), "0 turn north, 20 go 0, 230 go 0");
}

TEST_F(PlayerMovement, GoesToAClickedField)
{
    click(2, 0);
    EXPECT_EQ(takeSent(), "0 go 2 2");
    EXPECT_TRUE(plain->shownStep == TWorldMapExtent(1, 0, 0)) << "shown before the server answers";
    run(1000);
    EXPECT_EQ(plain->position.x, 1002);
    EXPECT_EQ(takeSent(), "");

    click(20, 0);
    run(20 * StepDuration + 250);
    EXPECT_EQ(plain->position.x, 1022) << "a long way comes in pieces, but without a pause";
}

TEST_F(PlayerMovement, TurnsToTheFieldClickedLast)
{
    click(7, 0);
    run(500);
    click(0, 3);
    const int column = plain->position.x;
    run(2000);
    EXPECT_EQ(takeSent(), "0 go 2 2 2 2 2 2 2, 500 stop, 550 go 4 4 4");
    EXPECT_EQ(plain->position, TWorldMapCoordinate(column, 1003, 7));
}

TEST_F(PlayerMovement, SetsOutAgainBeforeACancelIsAnswered)
{
    cancel();
    click(20, 0);
    run(20 * StepDuration + 250);
    EXPECT_EQ(plain->position.x, 1020) << "the answer doesn't concern the new walk";

    click(7, 0);
    run(500);
    takeSent();
    cancel();
    click(0, 3);
    const int column = plain->position.x;
    EXPECT_TRUE(takeSent().ends_with("go 4 4 4")) << "at once";
    run(1000);
    EXPECT_EQ(plain->position, TWorldMapCoordinate(column, 1003, 7));

    walk(ECreatureMoveDirection::SouthEast);
    stop();
    cancel();
    click(0, 4);
    run(2000);
    EXPECT_EQ(plain->position, TWorldMapCoordinate(column, 1007, 7)) << "also after a diagonal step";
}

TEST_F(PlayerMovement, GoesToWhatIsClickedDuringAStep)
{
    walk(ECreatureMoveDirection::East);
    stop();
    click(2, 0);
    run(1000);
    EXPECT_EQ(plain->position.x, 1002);

    latency = 10'000;
    click(2, 0);
    run(1000);
    takeSent();
    handler->onSnapBack(ECreatureLookDirection::East);
    EXPECT_TRUE(takeSent().ends_with("go 2 2")) << "all steps were shown, but none is sure";
}

TEST_F(PlayerMovement, TurnsBackInANarrowCorridorBeforeAStepIsSure)
{
    for (int x = 1000 - AutowalkRange; x <= 1000 + AutowalkRange; ++x) {
        for (const int wall : {999, 1001})
            plain->costs.setWaypointCostInTiles({x, wall, 7}, minimap::TWaypointCostMap::NotWalkable);
    }
    plain->obstacles = {plain->position};
    latency = 2 * StepDuration;
    walk(ECreatureMoveDirection::East);
    stop();
    click(-2, 0);
    run(latency - 20);
    plain->obstacles.clear();
    run(3000);
    EXPECT_EQ(plain->messages, QStringList());
    EXPECT_EQ(plain->position.x, 998);
}

TEST_F(PlayerMovement, SaysWhyItCantGoThere)
{
    plain->costs.setWaypointCostInTiles({1001, 1000, 7}, 255);
    for (const auto& [dx, dy] : {std::pair(19, 0), {21, 0}, {20, 1}, {20, -1}, {19, 1}, {19, -1}, {21, 1}, {21, -1}})
        plain->costs.setWaypointCostInTiles({1000 + dx, 1000 + dy, 7}, 255);
    const struct {
        TWorldMapExtent distance;
        QString message;
    } cases[] = {
        {{1, 0, 0}, "sorry_not_possible"}, {{111, 0, 0}, "destination_out_of_range"},
        {{3, 0, -1}, "first_go_upstairs"}, {{3, 0, 1}, "first_go_downstairs"},
        {{20, 0, 0}, "there_is_no_way"},
    };
    for (const auto& c : cases) {
        click(c.distance.x, c.distance.y, c.distance.z);
        EXPECT_EQ(std::exchange(plain->messages, {}), QStringList(c.message));
        EXPECT_EQ(takeSent(), "");
    }

    plain->isRooted = true;
    click(0, 1);
    EXPECT_EQ(takeSent(), "");
    plain->isRooted = false;
    plain->elevation = 8;
    click(1, 0);
    EXPECT_EQ(takeSent(), "0 go 2") << "from a height it may work";
}

TEST_F(PlayerMovement, LetsTheServerCorrectIt)
{
    walk(ECreatureMoveDirection::East);
    stop();
    takeSent();
    handler->onSnapBack(ECreatureLookDirection::West);
    EXPECT_EQ(plain->facing, ECreatureLookDirection::West);
    EXPECT_TRUE(plain->shownStep == TWorldMapExtent());
    EXPECT_EQ(takeSent(), "") << "the step was all that the player wanted";

    for (int refusal = 2; refusal <= 16; ++refusal)
        handler->onSnapBack(ECreatureLookDirection::West);
    EXPECT_EQ(actions, std::vector<int>({input::EGameActionType::StopFollowing}));

    click(7, 0);
    handler->onPlayerPositionUpdated({500, 500, 7});
    plain->position = {1000, 1000, 7};
    takeSent();
    click(0, 1);
    EXPECT_EQ(takeSent(), "0 go 4") << "a teleport ends the walk, so that there is none to stop first";
}

TEST_F(PlayerMovement, EndsTheChaseWhenThePlayerWalks)
{
    using namespace input;
    auto panels = sidebarOptions->sidebarPanelsOptions();
    panels.tactics.chaseOpponents = true;
    sidebarOptions->setSidebarPanelsOptions(panels);
    options->setBoolOption(config::EClientOption::AutoChaseEnabled, false);
    plain->attackTarget = 5;
    plain->followTarget = 6;
    walk(ECreatureMoveDirection::North);
    EXPECT_EQ(actions, std::vector<int>({EGameActionType::SetTactics, EGameActionType::StopFollowing,
                                         EGameActionType::StopAttacking}));
}

TEST_F(PlayerMovement, EndsWhereThePlayerActs)
{
    using namespace input;
    const auto onMap = std::make_shared<TLocationWorldMapCoordinateWithStackPositionContext>(plain->position, 1);
    const auto inBag = std::make_shared<TLocationContainerWithSlotGameActionContext>(1, 2);
    const auto object = std::make_shared<TObjectApperanceTypeGameActionContext>(3031);
    const auto useWith = [&](const payload::TContext& location, const payload::TContext& target) {
        const auto action = std::make_shared<TGameActionUseWith>(location, object);
        action->setTarget(target, target ? object : nullptr);
        return action;
    };
    const std::pair<std::shared_ptr<IGameAction>, bool> cases[] = {
        {std::make_shared<TGameActionOpen>(onMap, object), true},
        {std::make_shared<TGameActionUse>(inBag, object), false},
        {useWith(onMap, nullptr), false},
        {useWith(inBag, onMap), true},
        {useWith(inBag, inBag), false},
        {std::make_shared<TGameActionCreature>(EGameActionType::AttackCreature, 5), true},
        {std::make_shared<TGameActionPlayerTradeItem>(inBag, object, 0), false},
        {std::make_shared<TGameActionSimple>(EGameActionType::StopPlayer), true},
        {nullptr, false},
    };
    TPlayerMovementGameActionHandler actionHandler(handler);
    for (const auto& [action, endsWalk] : cases) {
        actionHandler.handleGameAction(
            makeTargetCoordinateMovementAction(plain->position.translatedBy({6, 0, 0}), true));
        actionHandler.handleGameAction(action);
        takeSent();
        click(0, 5);
        EXPECT_EQ(takeSent().ends_with("stop"), !endsWalk) << (action ? action->getType() : 0);
        handler->onPlayerPositionUpdated({500, 500, 7});
        handler->onPlayerPositionUpdated(plain->position);
    }
}
