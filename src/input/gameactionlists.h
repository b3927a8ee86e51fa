#pragma once

#include <memory>
#include <vector>

/// What callers make of all the actions that a provider offers for a thing.
namespace velmo::input {

class IGameAction;

using TGameActionList = std::vector<std::shared_ptr<IGameAction>>;

/// The first action of the type, or null.
std::shared_ptr<IGameAction> findGameActionOfType(const TGameActionList& actions, int type);

/// The first action of each type, in the order of the types.
TGameActionList collectGameActionsByTypes(const TGameActionList& actions, const std::vector<int>& types);

/// The entries of a context menu. The layout names types in their order; 1 stands for a separator, which is left
/// out where it would separate nothing.
TGameActionList arrangeGameActionsForContextMenu(const TGameActionList& actions, const std::vector<int>& layout);

// The entries that objects have in their context menus
extern const std::vector<int> ObjectMenuLayout;
extern const std::vector<int> StashMenuLayout;
/// What can be done with an object in a container or the inventory, in menus and by clicks.
extern const std::vector<int> ContainerActionTypes;

}
