#pragma once

#include "input/gameaction.h"
#include "shared/guardedconnection.h"

#include <set>

namespace velmo::game {

/// The signals and slots behind TGameActionRouter. All connections are direct: nobody gets an action after the call
/// that publishes it has returned.
class TInternalGameActionRouter : public QObject {
    Q_OBJECT

public slots:
    /// For actions that are published on this router's side.
    void handleGameActionInternal(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    /// The set holds the routers that have seen the action.
    void handleGameActionFromOtherRouter(const std::shared_ptr<velmo::input::IGameAction>& pGameAction,
                                         std::set<size_t>& IDsOfRouters);

signals:
    void publishGameActionInternal(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void publishGameActionBetweenRouters(const std::shared_ptr<velmo::input::IGameAction>& pGameAction,
                                         std::set<size_t>& IDsOfRouters);

private:
    static inline size_t nextIdentifier = 1;
    const size_t identifier = nextIdentifier++;
};

/// Brings game actions from those who publish them to those who carry them out. The client has one and each session
/// has one; while they are joined an action reaches the handlers of both, those of its own side first, each once.
class TGameActionRouter : public QObject {
    Q_OBJECT

public:
    TInternalGameActionRouter* internalRouter() const { return internal.get(); }

    /// Both work in both directions.
    void join(const TGameActionRouter& other) const;
    void separate(const TGameActionRouter& other) const;

public slots:
    /// Publishes the action. An empty one reaches nobody.
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    std::shared_ptr<TInternalGameActionRouter> internal = std::make_shared<TInternalGameActionRouter>();
};

/// The handlers see each action in this order, in their handleGameAction. What one throws is logged and harms nobody
/// else. Takes plain and smart pointers.
template <typename... TPointer>
void addHandlers(const TGameActionRouter& router, const TPointer&... handlers)
{
    (shared::connectGuarded(router.internalRouter(), &TInternalGameActionRouter::publishGameActionInternal, &*handlers,
                            &std::remove_reference_t<decltype(*handlers)>::handleGameAction),
     ...);
}

/// What they emit with publishGameAction is routed.
template <typename... TPointer>
void addPublishers(const TGameActionRouter& router, const TPointer&... publishers)
{
    (QObject::connect(&*publishers, &std::remove_reference_t<decltype(*publishers)>::publishGameAction, &router,
                      &TGameActionRouter::handleGameAction),
     ...);
}

/// Adds it as a handler, a publisher or both, by the names of its functions. None is left out without a word: the
/// compiler refuses what can't be connected, such as a private or an overloaded function, and a class that is only
/// declared.
template <typename T>
void addParticipant(const TGameActionRouter& router, T& participant)
{
    struct TNames {
        int handleGameAction, publishGameAction;
    };
    // A name that T has, too, is ambiguous here, whatever it means there.
    struct TBoth : T, TNames {};

    if constexpr (!requires { &TBoth::handleGameAction; })
        addHandlers(router, &participant);
    if constexpr (!requires { &TBoth::publishGameAction; })
        addPublishers(router, &participant);
}

}
