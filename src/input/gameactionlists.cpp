#include "input/gameactionlists.h"

#include "input/gameactions.h"

#include <algorithm>

namespace velmo::input {

using namespace EGameActionType;

std::shared_ptr<IGameAction> findGameActionOfType(const TGameActionList& actions, int type)
{
    const auto found = std::find_if(actions.begin(), actions.end(),
                                    [type](const auto& action) { return action && action->getType() == type; });
    return found == actions.end() ? nullptr : *found;
}

TGameActionList collectGameActionsByTypes(const TGameActionList& actions, std::span<const int> types)
{
    TGameActionList collected;
    for (const int type : types) {
        if (auto action = findGameActionOfType(actions, type))
            collected.push_back(std::move(action));
    }
    return collected;
}

TGameActionList arrangeGameActionsForContextMenu(const TGameActionList& actions, std::span<const int> layout)
{
    TGameActionList entries;
    bool separatorDue = false;
    for (const int type : layout) {
        if (type == ContextMenuSeparator) {
            separatorDue = !entries.empty();
        } else if (auto action = findGameActionOfType(actions, type)) {
            if (separatorDue)
                addGameAction<TGameActionContextMenuSeparator>(entries);
            separatorDue = false;
            entries.push_back(std::move(action));
        }
    }
    return entries;
}

}
