#include "gamewindow/container/objectslotinput.h"

#include "config/clientoptions.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/draganddropcontroller.h"
#include "input/gameactions.h"
#include "input/mouseinputtogameactionmapper.h"
#include "input/stackmoves.h"

#include <QGuiApplication>
#include <QQmlEngine>

namespace velmo::gamewindow {

using namespace input;

TObjectSlotInput::TObjectSlotInput(const IObjectSlots& owner, std::span<const int> menuLayout,
                                   std::shared_ptr<TMouseInputToGameActionMapper> mouseMapper,
                                   std::shared_ptr<config::TClientOptions> clientOptions)
    : owner(owner), menuLayout(menuLayout), mouseMapper(std::move(mouseMapper)), clientOptions(std::move(clientOptions))
{
}

TObjectSlotInput::~TObjectSlotInput()
{
    leaveSlots();
    cancelDrag();
}

void TObjectSlotInput::listenTo(QQuickItem* document)
{
    engine = qmlEngine(document);
    connect(document, SIGNAL(slotClicked(int, int, int)), SLOT(onSlotClicked(int, int, int)));
    connect(document, SIGNAL(slotEntered(int)), SLOT(onSlotEntered(int)));
    connect(document, SIGNAL(slotExited(int)), SLOT(onSlotExited(int)));
    connect(document, SIGNAL(slotStartDrag(int, QObject*)), SLOT(onSlotStartDrag(int, QObject*)));
    connect(document, SIGNAL(slotDragDropped(int)), SLOT(onSlotDragDropped(int)));
    connect(document, SIGNAL(slotTargetSelected(int)), SLOT(onSlotTargetSelected(int)));
}

void TObjectSlotInput::setAcceptsDrops(bool accepts)
{
    const auto wanted = accepts ? TMouseCursorController::Container : TMouseCursorController::ContainerNoDrop;
    if (wanted == region)
        return;
    leaveSlots();
    region = wanted;
}

void TObjectSlotInput::onObjectsChanged()
{
    if (drag.object && owner.objectIn(drag.slot) != drag.object)
        cancelDrag();
    chooseCursor();
}

TGameActionList TObjectSlotInput::clickActionsFor(int slot) const
{
    TGameActionList actions = owner.actionsFor(slot);
    std::erase_if(actions, [this](const auto& action) {
        const int type = action->getType();
        return type != EGameActionType::ContextMenu && type != EGameActionType::SmartClick &&
               std::ranges::count(menuLayout, type) == 0;
    });
    return actions;
}

void TObjectSlotInput::onSlotClicked(int slot, int mouseButton, int keyboardModifiers)
{
    const TGameActionList actions = clickActionsFor(slot);
    if (const auto action = resolveClick(*mouseMapper, {EInputContext::ObjectSlot, mouseButton, keyboardModifiers},
                                         actions, arrangeGameActionsForContextMenu(actions, menuLayout)))
        emit publishGameAction(action);
}

void TObjectSlotInput::onSlotTargetSelected(int slot)
{
    if (const auto action = findGameActionOfType(owner.actionsFor(slot), EGameActionType::TargetSelected))
        emit publishGameAction(action);
}

void TObjectSlotInput::onSlotEntered(int slot)
{
    leaveSlots();
    hoveredSlot = slot;
    chooseCursor();
    if (const auto& cursor = TMouseCursorController::instance)
        cursor->onEnterRegion(region);
}

void TObjectSlotInput::onSlotExited(int slot)
{
    // The next slot may have been entered already.
    if (hoveredSlot == slot)
        leaveSlots();
}

void TObjectSlotInput::leaveSlots()
{
    if (const auto& cursor = TMouseCursorController::instance; cursor && hoveredSlot)
        cursor->onExitRegion(region);
    hoveredSlot.reset();
}

void TObjectSlotInput::updateMouseCursor()
{
    if (cursorModifiers != QGuiApplication::keyboardModifiers())
        chooseCursor();
}

void TObjectSlotInput::chooseCursor()
{
    cursorModifiers = QGuiApplication::keyboardModifiers();
    if (const auto& cursor = TMouseCursorController::instance; cursor && hoveredSlot) {
        const auto action = mouseMapper->defaultGameActionFor(EInputContext::ObjectSlot, Qt::LeftButton,
                                                              cursorModifiers, owner.actionsFor(*hoveredSlot));
        cursor->setRegionCursor(region, TMouseCursorController::getCursorForGameAction(action));
    }
}

TDragAndDropController* TObjectSlotInput::dragController() const
{
    return engine ? TDragAndDropController::of(*engine) : nullptr;
}

void TObjectSlotInput::onSlotStartDrag(int slot, QObject* source)
{
    const auto move = findGameActionOfType<TGameActionMoveObject>(owner.actionsFor(slot));
    if (TDragAndDropController* controller = dragController(); controller && move) {
        drag = {slot, owner.objectIn(slot), move};
        controller->startDrag(source, move);
    }
}

void TObjectSlotInput::cancelDrag()
{
    const auto move = std::exchange(drag, {}).move.lock();
    if (TDragAndDropController* controller = move ? dragController() : nullptr)
        controller->cancelDrag(*move);
}

void TObjectSlotInput::onSlotDragDropped(int slot)
{
    TDragAndDropController* controller = dragController();
    const auto move = controller ? controller->takeDragPayload() : nullptr;
    const auto target = owner.dropTargetFor(slot);
    if (!move || !target)
        return;

    move->targetLocationContext = target;
    emit publishGameAction(
        chooseMoveOrSplitStackAction(move, controller->dropKeyboardModifiers(),
                                     clientOptions->getBoolOption(config::DragAndDropDefaultActionIsMoveAll)));
}

}
