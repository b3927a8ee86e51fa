#include "walking/playermovementgameactionhandler.h"

#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "input/takinggameactions.h"
#include "walking/playermovementintenthandler.h"

namespace velmo::walking {

using namespace input;

namespace {
bool isOnMap(const payload::TContext& location)
{
    return location && location->getLocationType() == IGameActionContext::WorldMapCoordinateWithStackPosition;
}

bool needsCharacterInPlace(const IGameAction& action)
{
    switch (action.getType()) {
    case EGameActionType::AttackCreature:
    case EGameActionType::FollowCreature:
        return true;
    case EGameActionType::Use:
    case EGameActionType::Open:
    case EGameActionType::OpenInNewWindow:
        return isOnMap(dynamic_cast<const TGameActionUse&>(action).locationContext);
    case EGameActionType::UseWith: {
        const auto& use = dynamic_cast<const TGameActionUseWith&>(action);
        // Without a target, the player is still choosing one.
        return use.targetLocationContext && use.targetObjectContext &&
               (isOnMap(use.locationContext) || isOnMap(use.targetLocationContext));
    }
    case EGameActionType::PlayerTradeItem:
        return dynamic_cast<const TGameActionPlayerTradeItem&>(action).creatureId != 0;
    default:
        return false;
    }
}
}

TPlayerMovementGameActionHandler::TPlayerMovementGameActionHandler(
    std::shared_ptr<TPlayerMovementIntentHandler> intentHandler)
    : intentHandler(std::move(intentHandler))
{
}

TPlayerMovementGameActionHandler::~TPlayerMovementGameActionHandler() = default;

void TPlayerMovementGameActionHandler::handleGameAction(std::shared_ptr<IGameAction> pGameAction)
{
    if (pGameAction && needsCharacterInPlace(*pGameAction))
        intentHandler->clearAutoWalk();
    const auto stop = [this] {
        intentHandler->cancelWalk();
        emit sendCancel();
    };
    act(pGameAction, this, &TPlayerMovementGameActionHandler::startWalking, on(EGameActionType::StopPlayer, stop));
}

void TPlayerMovementGameActionHandler::startWalking(const TGameActionPlayerMovementIntent& movement)
{
    const int kind = movement.getIntentKind();
    if (kind == TPlayerMovementIntent::Direction || kind == TPlayerMovementIntent::TargetCoordinate) {
        emit publishGameAction(std::make_shared<TGameActionSimple>(EGameActionType::PlayerStartedToWalk));
        emit publishGameAction(std::make_shared<TGameActionCreature>(EGameActionType::StopFollowing, 0));
    }
    intentHandler->setMovementIntent(movement.intent);
}

}
