#include "gamewindow/clickactions.h"

#include "gamewindow/contextmenucontroller.h"
#include "input/gameactions.h"
#include "qmlcomponents/unmeantclickfilter.h"

#include <QGuiApplication>
#include <QQuickWindow>

namespace velmo::gamewindow {

using namespace input;

namespace {

/// Again, it would be undone, or hit what lies in the bag that has opened.
bool isMeantOnce(const IGameAction& action)
{
    using namespace EGameActionType;
    if (const auto* wrapper = dynamic_cast<const payload::TWrappedAction*>(&action))
        return isMeantOnce(*wrapper->action);
    const int type = action.getType();
    return type == AttackCreature || type == Open || type == OpenInNewWindow;
}

}

void dropSecondClick()
{
    if (auto* const window = qobject_cast<QQuickWindow*>(QGuiApplication::focusWindow()))
        qmlcomponents::TUnmeantClickFilter::of(*window).dropSecondClick();
}

std::shared_ptr<IGameAction> resolveClick(const TMouseInputToGameActionMapper& mouseMapper, TClick click,
                                          const TGameActionList& actions, const TGameActionList& menuEntries)
{
    const auto action = mouseMapper.defaultGameActionFor(click.context, Qt::MouseButton(click.mouseButton),
                                                         Qt::KeyboardModifiers(click.keyboardModifiers), actions);
    if (action && isMeantOnce(*action))
        dropSecondClick();
    if (!action || action->getType() != EGameActionType::ContextMenu)
        return action;

    if (TContextMenuController::instance && !menuEntries.empty())
        TContextMenuController::instance->setGameActionEntriesWithModifierHints(menuEntries, click.context,
                                                                                mouseMapper);
    return nullptr;
}

}
