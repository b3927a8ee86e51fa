#pragma once

#include "input/gameaction.h"
#include "input/playeract.h"
#include "shared/awaitedanswers.h"

namespace velmo::input {

/// Tells the refusals of the server that are about what its owner has asked for. A refusal doesn't say what it is
/// about, and what is granted often has no answer: so it is taken to be about the player's last act.
///
///     ask()                the owner sends what may be refused
///     follow(action)       for each game action, before the owner acts on it
///     receiveWanted()      for each refusal: true if it is the owner's
class TOwnRefusals : public shared::TAwaitedAnswers<> {
public:
    void follow(const std::shared_ptr<IGameAction>& action)
    {
        if (action && playerActOf(action->getType()) != EPlayerAct::None)
            giveUp();
    }
};

}
