#pragma once

#include "container/containertypes.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactionlists.h"

#include <optional>
#include <QPointer>

class QQuickItem;

namespace velmo::input {
class IGameActionContext;
class TGameActionMoveObject;
class TMouseInputToGameActionMapper;
}

namespace velmo::gamewindow {

class TDragAndDropController;

/// What TObjectSlotInput asks the controller of a document with slots. Slots are numbered as that document does it.
class IObjectSlots {
public:
    virtual container::TObjectPointer objectIn(int slot) const = 0;
    virtual input::TGameActionList actionsFor(int slot) const = 0;
    /// Where an object goes that is dropped on the slot; null when it can't.
    virtual std::shared_ptr<input::IGameActionContext> dropTargetFor(int slot) const = 0;
    /// Where an object lies that has left its slot because others have come or gone.
    virtual std::optional<int> findSlotOf(const container::TObjectPointer& /*object*/, int /*lastSlot*/) const
    {
        return {};
    }

protected:
    ~IObjectSlots() = default;
};

/// Turns what the mouse does on a document's slots into game actions, menus, drags and cursors. It undoes what it has
/// begun when it goes: the cursor, and a drag that is under way.
class TObjectSlotInput : public QObject {
    Q_OBJECT

public:
    /// The menu layout also tells what a click may start.
    TObjectSlotInput(const IObjectSlots& owner, std::span<const int> menuLayout,
                     std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                     std::shared_ptr<config::TClientOptions> clientOptions);
    ~TObjectSlotInput() override;

    /// The document has the signals slotClicked, slotEntered, slotExited, slotPressed, slotStartDrag,
    /// slotDragDropped and slotTargetSelected.
    void listenTo(QQuickItem* document);
    /// Tells the cursor whether objects may be dropped here, as they may at first.
    void setAcceptsDrops(bool accepts);
    /// A drag, also one that has only been pressed for, goes on with its object in the slot where that lies now. One
    /// that is gone is let go: the server would move another. An open menu, and what it has begun, follow theirs, too.
    void onObjectsChanged();
    /// Lets the cursor follow the modifier keys; cheap enough for each frame.
    void updateMouseCursor();

public slots:
    void onSlotClicked(int slot, int mouseButton, int keyboardModifiers);
    void onSlotEntered(int slot);
    void onSlotExited(int slot);
    void onSlotPressed(int slot);
    void onSlotStartDrag(QObject* source);
    void onSlotDragDropped(int slot);
    void onSlotTargetSelected(int slot);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    struct TDrag {
        int slot = 0;
        container::TObjectPointer object;
        /// Null until the mouse has moved.
        std::weak_ptr<input::TGameActionMoveObject> move;
    };

    struct TClickedObject {
        int slot = 0;
        container::TObjectPointer object;
        /// All actions of the slot share it. Null when none of them waits any more.
        std::weak_ptr<input::IGameActionContext> location;
    };

    /// Those of the menu, the menu itself and the smart click.
    input::TGameActionList clickActionsFor(int slot) const;
    TDragAndDropController* dragController() const;
    std::optional<int> findSlotOf(const container::TObjectPointer& object, int lastSlot) const;
    void followDraggedObject();
    void followClickedObject();
    void cancelDrag();
    void chooseCursor();
    void leaveSlots();

    const IObjectSlots& owner;
    const std::span<const int> menuLayout;
    std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    std::shared_ptr<config::TClientOptions> clientOptions;
    QPointer<QQmlEngine> engine;
    TMouseCursorController::EMouseCursorRegion region = TMouseCursorController::Container;
    std::optional<int> hoveredSlot;
    /// For which the cursor was chosen.
    Qt::KeyboardModifiers cursorModifiers;
    TDrag drag;
    TClickedObject clicked;
};

}
