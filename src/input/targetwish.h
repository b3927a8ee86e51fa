#pragma once

#include "input/gameactions.h"

#include <optional>

namespace velmo::input {

/// What the player wants to do with a target that he has yet to choose with the crosshair. Only the newest wish gets
/// the target: whoever lets him choose ends all wishes before.
template <typename TWish>
class TTargetWish {
public:
    /// The owner publishes the start of the choice.
    template <typename TOwner>
    void begin(TOwner* owner, TWish newWish)
    {
        emit owner->publishGameAction(makeGameAction<TGameActionStartTargetSelection>());
        // Only now, since the start comes back to the owner as well.
        wish = std::move(newWish);
    }

    /// For each game action that the owner takes.
    void follow(const std::shared_ptr<IGameAction>& action)
    {
        using namespace EGameActionType;
        if (action && (action->getType() == StartTargetSelection || action->getType() == TargetSelectionFinished))
            forget();
    }
    void forget() { wish.reset(); }

    /// When the target is chosen. Empty if it is meant for something else.
    std::optional<TWish> take() { return std::exchange(wish, std::nullopt); }

private:
    std::optional<TWish> wish;
};

}
