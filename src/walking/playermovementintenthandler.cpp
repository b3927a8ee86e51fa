#include "walking/playermovementintenthandler.h"

#include "config/clientoptions.h"
#include "config/sidebaroptions.h"
#include "config/velmoconfig.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "minimap/iwaypointcostprovider.h"
#include "shared/time/clockservice.h"
#include "walking/iwalkingworld.h"
#include "walking/pathfinder.h"

#include <cmath>
#include <QCoreApplication>

namespace velmo::walking {

using config::EClientOption;
using worldmap::ECreatureMoveDirection;
using worldmap::EWalkability;
using worldmap::TWorldMapCoordinate;
using worldmap::TWorldMapExtent;

namespace {
using THandler = TPlayerMovementIntentHandler;

/// In milliseconds, from the second repetition on.
constexpr int RepetitionPause = 50;
constexpr int DefaultKeyboardDelay = 250;
/// So many refusals of steps from one field end the walk.
constexpr int MostStalls = 16;
const TWorldMapExtent NoStep;

constexpr void (THandler::*GoSignals[])() = {
    &THandler::sendGoNorth, &THandler::sendGoNorthEast, &THandler::sendGoEast, &THandler::sendGoSouthEast,
    &THandler::sendGoSouth, &THandler::sendGoSouthWest, &THandler::sendGoWest, &THandler::sendGoNorthWest};
constexpr void (THandler::*RotateSignals[])() = {&THandler::sendRotateNorth, &THandler::sendRotateEast,
                                                 &THandler::sendRotateSouth, &THandler::sendRotateWest};

const char* textOfFailure(EPathResult result)
{
    switch (result) {
    case EPathResult::DestinationIsHigher:
        return QT_TRID_NOOP("first_go_upstairs");
    case EPathResult::DestinationIsLower:
        return QT_TRID_NOOP("first_go_downstairs");
    case EPathResult::DestinationIsTooFar:
        return QT_TRID_NOOP("destination_out_of_range");
    case EPathResult::NoWay:
        return QT_TRID_NOOP("there_is_no_way");
    default:
        return nullptr;
    }
}

}

TPlayerMovementIntentHandler::TPlayerMovementIntentHandler(
    std::shared_ptr<config::TPlayerMovementIntentHandlerConfiguration> configuration,
    std::shared_ptr<config::TClientOptions> clientOptions, std::shared_ptr<shared::IClockService> clock,
    std::shared_ptr<IWalkingWorld> world, std::shared_ptr<config::TSidebarOptions> sidebarOptions)
    : configuration(std::move(configuration))
    , clientOptions(std::move(clientOptions))
    , clock(std::move(clock))
    , world(std::move(world))
    , sidebarOptions(std::move(sidebarOptions))
    , currentIntent(std::make_shared<input::TMovementIntentStop>())
{
    qRegisterMetaType<std::vector<ECreatureMoveDirection>>("std::vector<velmo::worldmap::ECreatureMoveDirection>");
}

TPlayerMovementIntentHandler::~TPlayerMovementIntentHandler() = default;

void TPlayerMovementIntentHandler::setWaypointCostProvider(std::shared_ptr<minimap::IWaypointCostProvider> provider)
{
    waypointCostProvider = std::move(provider);
}

void TPlayerMovementIntentHandler::onPlayerCreatureAdded()
{
    resetMovement();
    lastKnownPosition = world->getPlayerPosition();
}

// What the player wants

void TPlayerMovementIntentHandler::setMovementIntent(std::shared_ptr<input::TPlayerMovementIntent> intent)
{
    using namespace input;
    const auto previousIntent = std::exchange(currentIntent, intent);
    const bool canWalk = waypointCostProvider != nullptr;
    if (!canWalk)
        currentIntent = std::make_shared<TMovementIntentStop>();

    if (const auto* direction = dynamic_cast<const TMovementIntentDirection*>(intent.get())) {
        // Who has just turned that way walks on without the first delay of the keyboard.
        if (const auto* turn = dynamic_cast<const TMovementIntentRotate*>(previousIntent.get()))
            repeatedDirection = worldmap::stepTowards(turn->direction);
        walkInDirection(direction->direction);
    } else if (const auto* destination = dynamic_cast<const TMovementIntentTargetCoordinate*>(intent.get())) {
        if (canWalk)
            waypointCostProvider->pruneObstacleFields();
        walkTo({destination->destination, destination->stepOntoDestination, false});
    } else {
        repeatedDirection.reset();
        if (const auto* turn = dynamic_cast<const TMovementIntentRotate*>(intent.get()))
            emit(this->*RotateSignals[int(turn->direction)])();
    }
    if (world->hasPlayerCreature())
        world->setPlayerWalking(intent->getKind() != TPlayerMovementIntent::Stop);
}

void TPlayerMovementIntentHandler::updateMovement()
{
    if (isRepetitionDue())
        walkInDirection(*repeatedDirection);

    if (advanceWhenStepFinished())
        sendCurrentPath();
}

bool TPlayerMovementIntentHandler::isRepetitionDue() const
{
    // The step in flight isn't asked for twice. Its repetition follows the server's answer, not one more pause.
    if (!repeatedDirection || stepInFlight == worldmap::extentFromDirection(*repeatedDirection))
        return false;
    const bool useDefaultDelay = clientOptions->getBoolOption(EClientOption::KeyboardDelayUseDefault);
    const int firstPause =
        useDefaultDelay ? DefaultKeyboardDelay : clientOptions->getIntOption(EClientOption::KeyboardDelayMs);
    return clock->nowMilliseconds() - lastRepetitionTime > (repeatCount > 0 ? RepetitionPause : firstPause);
}

void TPlayerMovementIntentHandler::walkInDirection(ECreatureMoveDirection direction)
{
    lastRepetitionTime = clock->nowMilliseconds();
    repeatCount = repeatedDirection == direction ? repeatCount + 1 : 0;
    repeatedDirection = direction;

    const TWorldMapExtent step = worldmap::extentFromDirection(direction);
    if (step != stepInFlight)
        walkTo({predictedPlayerPosition().translatedBy(step), true, step.isDiagonal()});
}

void TPlayerMovementIntentHandler::walkTo(const TTarget& destination)
{
    if (!world->hasPlayerCreature())
        return;
    switch (setWalkTarget(destination)) {
    case EWalkRequest::PathReady:
        sendCurrentPath();
        break;
    case EWalkRequest::StopFirst:
        prepareManualWalk();
        ++awaitedStops;
        emit sendStop();
        break;
    case EWalkRequest::NothingToSend:
        break;
    }
}

TPlayerMovementIntentHandler::EWalkRequest TPlayerMovementIntentHandler::setWalkTarget(const TTarget& destination)
{
    if (target && target->field == destination.field)
        return EWalkRequest::NothingToSend;
    if (stepInFlight == NoStep && destination.field == world->getPlayerPosition())
        return EWalkRequest::NothingToSend;
    if (world->isPlayerUnableToWalk())
        return EWalkRequest::NothingToSend;

    target = destination;
    if (isBlocked(destination.field)) {
        target.reset();
        world->showStatusMessage(qtTrId("sorry_not_possible"));
        return EWalkRequest::NothingToSend;
    }
    if (waitingForStop)
        return EWalkRequest::NothingToSend;
    if (path.empty())
        return computePath() ? EWalkRequest::PathReady : EWalkRequest::NothingToSend;
    if (isPathWalked())
        return EWalkRequest::NothingToSend;
    waitingForStop = true;
    return EWalkRequest::StopFirst;
}

bool TPlayerMovementIntentHandler::isBlocked(const TWorldMapCoordinate& field) const
{
    const TWorldMapCoordinate position = world->getPlayerPosition();
    return world->isInsideStoredVolume(field) && field.z == position.z && field != position &&
           world->getWalkability(field) == EWalkability::Blocked && !mayIgnoreBlockedNeighbour(field);
}

/// From a height the character may step onto what blocks others, and nobody knows a field that wasn't sent.
bool TPlayerMovementIntentHandler::mayIgnoreBlockedNeighbour(const TWorldMapCoordinate& field) const
{
    const TWorldMapCoordinate position = world->getPlayerPosition();
    const TWorldMapExtent step = position.extentTo(field);
    return std::abs(step.x) + std::abs(step.y) == 1 && (!world->hasField(field) || world->getElevation(position) != 0);
}

// The way

bool TPlayerMovementIntentHandler::computePath()
{
    path.clear();
    pathIndex = 0;
    waitingForStop = false;
    if (!target || !waypointCostProvider)
        return false;
    if (stepInFlight.isDiagonal()) {
        // Try again when that step has been shown.
        stepCompleted = true;
        return false;
    }

    EPathResult result = findPathFrom(predictedPlayerPosition());
    // The character's own field is an obstacle, also on the way back over it; and the foreseen step may never be made.
    if (result == EPathResult::NoWay && stepInFlight != NoStep)
        result = findPathFrom(world->getPlayerPosition());
    // The server may still refuse the step in flight. Then the target is needed again.
    if (result == EPathResult::NothingToWalk && stepInFlight != NoStep)
        return false;
    if (result != EPathResult::Complete && result != EPathResult::Partial) {
        target.reset();
        if (const char* text = textOfFailure(result))
            world->showStatusMessage(qtTrId(text));
        return false;
    }
    if (result == EPathResult::Complete && path.size() <= 1)
        target.reset();
    predictNextPathStep();
    return true;
}

EPathResult TPlayerMovementIntentHandler::findPathFrom(const TWorldMapCoordinate& start)
{
    return findPath({start, target->field, target->stepOntoTarget, target->allowDiagonalStep},
                    waypointCostProvider->getWaypointCostTiles(), waypointCostProvider->getObstacleFields(), path);
}

void TPlayerMovementIntentHandler::sendCurrentPath()
{
    prepareManualWalk();
    if (path.size() == 1)
        emit(this->*GoSignals[int(path.front())])();
    else
        emit sendGoPath(path);
}

/// Whoever walks by hand doesn't want to be led.
void TPlayerMovementIntentHandler::prepareManualWalk()
{
    using namespace input;
    config::TTactics tactics = sidebarOptions->sidebarPanelsOptions().tactics;
    if (!clientOptions->getBoolOption(EClientOption::AutoChaseEnabled) && world->getAttackTargetId() != 0 &&
        tactics.chaseOpponents) {
        tactics.chaseOpponents = false;
        emit publishGameAction(std::make_shared<TGameActionSetTactics>(tactics));
    }
    if (world->getFollowTargetId() != 0) {
        emit publishGameAction(std::make_shared<TGameActionCreature>(EGameActionType::StopFollowing, 0));
        emit publishGameAction(std::make_shared<TGameActionCreature>(EGameActionType::StopAttacking, 0));
    }
}

void TPlayerMovementIntentHandler::clearAutoWalk()
{
    target.reset();
    path.clear();
    pathIndex = 0;
    waitingForStop = false;
}

void TPlayerMovementIntentHandler::cancelWalk()
{
    clearAutoWalk();
    ++awaitedStops;
}

// Single steps

void TPlayerMovementIntentHandler::predictNextPathStep()
{
    if (!world->hasPlayerCreature() || waitingForStop || !world->isPlayerAlive())
        return;
    if (stepInFlight != NoStep) {
        stepCompleted = true;
        return;
    }

    const TWorldMapExtent step = worldmap::extentFromDirection(path[pathIndex]);
    const TWorldMapCoordinate destination = world->getPlayerPosition().translatedBy(step);
    const auto walkability = world->getWalkability(destination);
    if (walkability == EWalkability::Blocked)
        return;

    if (world->getGroundWaypoints(destination) != 0)
        onStepObserved(step);
    else
        stepCompleted = true;
    stepInFlight = step;
    if (walkability == EWalkability::Free)
        world->startPlayerMovement(step);
    nextStepTime = clock->nowMilliseconds() + calculateStepDelay(step);
}

qint64 TPlayerMovementIntentHandler::calculateStepDelay(const TWorldMapExtent& step) const
{
    const quint16 waypoints = world->getGroundWaypoints(world->getPlayerPosition().translatedBy(step));
    const qint64 duration = world->calculateStepDuration(step, waypoints);
    const auto shortest =
        qint64(std::floor(double(duration) * configuration->minPercentageOfCurrentMovementBeforeSendNext + 0.5));
    return std::max(duration - configuration->maxMillisecondsToFinishCurrentMovementBeforeSendNext, shortest);
}

/// Whether a new path must be sent.
bool TPlayerMovementIntentHandler::advanceWhenStepFinished()
{
    if (!world->hasPlayerCreature() || !stepCompleted || !world->isPlayerMovementFinished() ||
        nextStepTime >= clock->nowMilliseconds())
        return false;
    stepCompleted = false;
    if (isPathWalked())
        return computePath();
    predictNextPathStep();
    return false;
}

/// A step of the character, foreseen or told by the server. The confirmation of a foreseen one counts no step again.
void TPlayerMovementIntentHandler::onStepObserved(const TWorldMapExtent& step)
{
    const bool isConfirmation = std::exchange(stepInFlight, NoStep) == step;
    if (!isConfirmation) {
        ++pathIndex;
        stepCompleted = true;
    }
}

// What the server says

void TPlayerMovementIntentHandler::onPlayerPositionUpdated(const TWorldMapCoordinate& position)
{
    const auto previous = std::exchange(lastKnownPosition, position);
    if (!previous || *previous == position)
        return;

    // Steps of a new path come after all answers to what was asked before.
    if (!waitingForStop && !path.empty())
        awaitedStops = 0;
    const TWorldMapExtent step = previous->extentTo(position);
    const bool isJump = step.z != 0 || std::abs(step.x) > 1 || std::abs(step.y) > 1;
    if (isJump || (target && target->field == position))
        resetMovement();
    else if (world->getGroundWaypoints(position) != 0)
        onStepObserved(step);
    else
        stepCompleted = true;
}

void TPlayerMovementIntentHandler::onServerStop()
{
    const bool isAnswer = awaitedStops > 0;
    if (isAnswer)
        --awaitedStops;
    if (isAnswer && !waitingForStop && !path.empty())
        return;
    if (std::exchange(stepInFlight, NoStep) != NoStep)
        world->startPlayerMovement(NoStep);
    // After a cancelled diagonal step the next walk is still to be sent.
    const bool hasNextWalk = waitingForStop || (isAnswer && target);
    if (!hasNextWalk)
        clearAutoWalk();
    else if (computePath())
        sendCurrentPath();
}

void TPlayerMovementIntentHandler::onSnapBack(worldmap::ECreatureLookDirection facing)
{
    nextStepTime = clock->nowMilliseconds() + 1;
    stallCount = lastKnownPosition && lastKnownPosition == stalledPosition ? stallCount + 1 : 1;
    if (lastKnownPosition)
        stalledPosition = lastKnownPosition;
    if (stallCount >= MostStalls) {
        clearAutoWalk();
        emit publishGameAction(std::make_shared<input::TGameActionCreature>(input::EGameActionType::StopFollowing, 0));
        stallCount = 0;
    }
    if (restartAfterSnapBack(facing))
        sendCurrentPath();
}

/// Whether a new path must be sent.
bool TPlayerMovementIntentHandler::restartAfterSnapBack(worldmap::ECreatureLookDirection facing)
{
    path.clear();
    pathIndex = 0;
    const bool wasStepInFlight = std::exchange(stepInFlight, NoStep) != NoStep;
    if (!world->hasPlayerCreature())
        return false;
    world->turnPlayer(facing);
    if (!wasStepInFlight && stepCompleted)
        return false;
    stepCompleted = stepCompleted || wasStepInFlight;
    world->startPlayerMovement(NoStep);
    return computePath();
}

void TPlayerMovementIntentHandler::resetMovement()
{
    clearAutoWalk();
    stepInFlight = NoStep;
    stepCompleted = false;
}

TWorldMapCoordinate TPlayerMovementIntentHandler::predictedPlayerPosition() const
{
    return world->getPlayerPosition().translatedBy(stepInFlight);
}

}
