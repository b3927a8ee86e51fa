#include "gamewindow/battlelist/battlelistentryinput.h"

#include "gameactions/genericobjectgameactionprovider.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/contextmenuentries.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactiontype.h"

#include <QGuiApplication>

namespace velmo::gamewindow {

using namespace input;
using namespace EGameActionType;

TBattleListEntryInput::TBattleListEntryInput(std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper)
    : mouseMapper(std::move(mouseMapper))
{
}

TBattleListEntryInput::~TBattleListEntryInput()
{
    if (markedCreatureID() == 0)
        return;
    contextMenuCreatureID = 0;
    onCurrentlyHoveredCreatureChanged(0);
}

void TBattleListEntryInput::listenTo(const QObject* document)
{
    connect(document, SIGNAL(currentlyHoveredCreatureChanged(int)), SLOT(onCurrentlyHoveredCreatureChanged(int)));
    connect(document, SIGNAL(creatureClicked(int, int, int)), SLOT(onCreatureClicked(int, int, int)));
    connect(document, SIGNAL(creatureTargetSelected(int)), SLOT(onCreatureTargetSelected(int)));
}

void TBattleListEntryInput::setProvider(std::shared_ptr<const creatures::TBattleListGameActionProvider> newProvider)
{
    provider = std::move(newProvider);
}

TGameActionList TBattleListEntryInput::actionsFor(quint32 creatureID) const
{
    TGameActionList actions;
    if (provider)
        provider->getGameActions(actions, creatureID);
    return actions;
}

void TBattleListEntryInput::publishFirstOfType(int type, quint32 creatureID)
{
    if (const auto action = findGameActionOfType(actionsFor(creatureID), type))
        emit publishGameAction(action);
}

void TBattleListEntryInput::onCurrentlyHoveredCreatureChanged(int creatureID)
{
    const bool wasInside = std::exchange(hoveredCreatureID, quint32(creatureID)) != 0;
    markCreature();

    const auto& cursor = TMouseCursorController::instance;
    if (cursor && !wasInside && hoveredCreatureID)
        cursor->onBattleListEntered();
    else if (cursor && wasInside && !hoveredCreatureID)
        cursor->onBattleListExited();
}

void TBattleListEntryInput::onCreatureClicked(int creatureID, int mouseButton, int keyboardModifiers)
{
    const TGameActionList actions = actionsFor(quint32(creatureID));
    const auto action = resolveClick(*mouseMapper, {context, mouseButton, keyboardModifiers}, actions,
                                     arrangeGameActionsForContextMenu(actions, contextmenus::BattleList));
    if (action) {
        emit publishGameAction(action);
        chooseCursor();
    } else if (const auto& menu = TContextMenuController::instance; menu && menu->isShown()) {
        connect(menu.get(), &TContextMenuController::contextMenuClosed, this,
                &TBattleListEntryInput::onContextMenuClosed, Qt::UniqueConnection);
        contextMenuCreatureID = quint32(creatureID);
        markCreature();
    }
}

void TBattleListEntryInput::onContextMenuClosed()
{
    if (std::exchange(contextMenuCreatureID, 0) != 0)
        markCreature();
}

void TBattleListEntryInput::onCreatureTargetSelected(int creatureID)
{
    publishFirstOfType(TargetSelected, quint32(creatureID));
}

void TBattleListEntryInput::markCreature()
{
    chooseCursor();
    publishFirstOfType(HoverCreature, markedCreatureID());
}

void TBattleListEntryInput::updateMouseCursor()
{
    if (cursorModifiers != QGuiApplication::keyboardModifiers())
        chooseCursor();
}

void TBattleListEntryInput::chooseCursor()
{
    cursorModifiers = QGuiApplication::keyboardModifiers();
    if (const auto& cursor = TMouseCursorController::instance; cursor && hoveredCreatureID) {
        const auto action =
            mouseMapper->defaultGameActionFor(context, Qt::LeftButton, cursorModifiers, actionsFor(markedCreatureID()));
        cursor->setRegionCursor(TMouseCursorController::BattleList,
                                TMouseCursorController::getCursorForGameAction(action));
    }
}

}
