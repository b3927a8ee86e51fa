#include "game/gameactionrouter.h"
#include "game/session/gamesessionbase.h"

namespace velmo::game {

void TGameSessionBase::createGameActionHandlers()
{
    // Providers of menu entries

    // Handlers
}

void TGameSessionBase::connectGameActionHandlers()
{
    [[maybe_unused]] const TGameActionRouter& router = *gameActionRouter;

    // The handlers see each action in this order.

    // Publishers
}

void TGameSessionBase::sendGameActionsTo([[maybe_unused]] const network::TProtocolMessageQueue& queue) {}

}
