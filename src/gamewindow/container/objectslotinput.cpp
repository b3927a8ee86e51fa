#include "gamewindow/container/objectslotinput.h"

#include "config/clientoptions.h"
#include "gamewindow/clickactions.h"
#include "gamewindow/draganddropcontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/mouseinputtogameactionmapper.h"
#include "input/stackmoves.h"

#include <QGuiApplication>
#include <QQmlEngine>

namespace velmo::gamewindow {

using namespace input;
using content::TContainerSlot;

namespace {

payload::TContext locationOf(const TGameActionList& actions)
{
    const auto look = findGameActionOfType<TGameActionLook>(actions);
    return look ? look->locationContext : nullptr;
}

}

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
    connect(document, SIGNAL(slotPressed(int)), SLOT(onSlotPressed(int)));
    connect(document, SIGNAL(slotStartDrag(QObject*)), SLOT(onSlotStartDrag(QObject*)));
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
    // The server may number them anew also where none has moved for the player.
    if (drag.object)
        followDraggedObject();
    if (clicked.object)
        followClickedObject();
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
    clicked = {slot, owner.objectIn(slot), locationOf(actions)};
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

void TObjectSlotInput::onSlotPressed(int slot)
{
    drag = {slot, owner.objectIn(slot), {}};
}

void TObjectSlotInput::onSlotStartDrag(QObject* source)
{
    const auto move = drag.object ? findGameActionOfType<TGameActionMoveObject>(owner.actionsFor(drag.slot)) : nullptr;
    if (TDragAndDropController* controller = dragController(); controller && move) {
        drag.move = move;
        controller->startDrag(source, move);
    }
}

std::optional<int> TObjectSlotInput::findSlotOf(const container::TObjectPointer& object, int lastSlot) const
{
    return owner.objectIn(lastSlot) == object ? lastSlot : owner.findSlotOf(object, lastSlot);
}

void TObjectSlotInput::followDraggedObject()
{
    const auto slot = findSlotOf(drag.object, drag.slot);
    const auto moveFromThere = slot ? findGameActionOfType<TGameActionMoveObject>(owner.actionsFor(*slot)) : nullptr;
    if (!moveFromThere) {
        cancelDrag();
        return;
    }
    drag.slot = *slot;
    drag.object = owner.objectIn(*slot);
    if (const auto move = drag.move.lock())
        move->locationContext = moveFromThere->locationContext;
}

void TObjectSlotInput::followClickedObject()
{
    const auto location = std::dynamic_pointer_cast<TContainerSlot>(clicked.location.lock());
    const auto slot = location ? findSlotOf(clicked.object, clicked.slot) : std::nullopt;
    const payload::TContext locationNow = slot ? locationOf(owner.actionsFor(*slot)) : nullptr;
    if (!locationNow) {
        clicked = {};
        return;
    }
    clicked.slot = *slot;
    clicked.object = owner.objectIn(*slot);
    *location = dynamic_cast<const TContainerSlot&>(*locationNow);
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
