#pragma once

#include "input/gameaction.h"

#include <span>
#include <vector>

/// What a provider offers for a thing, and what its callers make of that.
namespace velmo::input {

using TGameActionList = std::vector<std::shared_ptr<IGameAction>>;

template <typename Action, typename... Values>
std::shared_ptr<IGameAction> addGameAction(TGameActionList& actions, Values&&... values)
{
    return actions.emplace_back(makeGameAction<Action>(std::forward<Values>(values)...));
}

/// The first action of the type, or null.
std::shared_ptr<IGameAction> findGameActionOfType(const TGameActionList& actions, int type);

/// For a class that has one type only.
template <typename Action>
std::shared_ptr<Action> findGameActionOfType(const TGameActionList& actions)
{
    return std::dynamic_pointer_cast<Action>(findGameActionOfType(actions, Action::Type));
}

/// The first action of each type, in the order of the types.
TGameActionList collectGameActionsByTypes(const TGameActionList& actions, std::span<const int> types);

/// The entries of a context menu. The layout names types in their order; 1 stands for a separator, which is left
/// out where it would separate nothing.
TGameActionList arrangeGameActionsForContextMenu(const TGameActionList& actions, std::span<const int> layout);

}
