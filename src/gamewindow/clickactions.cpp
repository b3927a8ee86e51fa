#include "gamewindow/clickactions.h"

#include "gamewindow/contextmenucontroller.h"

namespace velmo::gamewindow {

using namespace input;

std::shared_ptr<IGameAction> resolveClick(const TMouseInputToGameActionMapper& mouseMapper, TClick click,
                                          const TGameActionList& actions, const TGameActionList& menuEntries)
{
    const auto action = mouseMapper.defaultGameActionFor(click.context, Qt::MouseButton(click.mouseButton),
                                                         Qt::KeyboardModifiers(click.keyboardModifiers), actions);
    if (!action || action->getType() != EGameActionType::ContextMenu)
        return action;

    if (TContextMenuController::instance && !menuEntries.empty())
        TContextMenuController::instance->setGameActionEntriesWithModifierHints(menuEntries, click.context,
                                                                                mouseMapper);
    return nullptr;
}

}
