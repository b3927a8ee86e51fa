#include "input/playermovementintent.h"

#include "input/gameactions.h"

namespace velmo::input {

int TGameActionPlayerMovementIntent::getIntentKind() const
{
    return intent->getKind();
}

std::shared_ptr<IGameAction> makeTargetCoordinateMovementAction(const worldmap::TWorldMapCoordinate& destination,
                                                                bool stepOntoDestination)
{
    return std::make_shared<TGameActionPlayerMovementIntent>(
        std::make_shared<TMovementIntentTargetCoordinate>(destination, stepOntoDestination));
}

}
