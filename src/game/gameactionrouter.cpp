#include "game/gameactionrouter.h"

namespace velmo::game {

using TInternal = TInternalGameActionRouter;

void TInternalGameActionRouter::handleGameActionInternal(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    std::set<size_t> visited;
    handleGameActionFromOtherRouter(pGameAction, visited);
}

void TInternalGameActionRouter::handleGameActionFromOtherRouter(const std::shared_ptr<input::IGameAction>& pGameAction,
                                                                std::set<size_t>& IDsOfRouters)
{
    if (!pGameAction || !IDsOfRouters.insert(identifier).second)
        return;

    // A handler may end the session that owns this router, and with it the publisher and its action.
    const QPointer<QObject> alive(this);
    const std::shared_ptr<input::IGameAction> action = pGameAction;
    emit publishGameActionInternal(action);
    if (alive)
        emit publishGameActionBetweenRouters(action, IDsOfRouters);
}

void TGameActionRouter::join(const TGameActionRouter& other) const
{
    for (const auto& [from, to] : {std::pair(this, &other), std::pair(&other, this)}) {
        connect(from->internalRouter(), &TInternal::publishGameActionBetweenRouters, to->internalRouter(),
                &TInternal::handleGameActionFromOtherRouter, Qt::UniqueConnection);
    }
}

void TGameActionRouter::separate(const TGameActionRouter& other) const
{
    internal->disconnect(other.internalRouter());
    other.internal->disconnect(internalRouter());
}

void TGameActionRouter::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    internal->handleGameActionInternal(pGameAction);
}

}
