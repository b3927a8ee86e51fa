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

    /// The document has the signals slotClicked, slotEntered, slotExited, slotStartDrag, slotDragDropped and
    /// slotTargetSelected.
    void listenTo(QQuickItem* document);
    /// Tells the cursor whether objects may be dropped here, as they may at first.
    void setAcceptsDrops(bool accepts);
    /// An object that is dragged and has changed or left its slot is let go: the server would move another one.
    void onObjectsChanged();
    /// Lets the cursor follow the modifier keys; cheap enough for each frame.
    void updateMouseCursor();

public slots:
    void onSlotClicked(int slot, int mouseButton, int keyboardModifiers);
    void onSlotEntered(int slot);
    void onSlotExited(int slot);
    void onSlotStartDrag(int slot, QObject* source);
    void onSlotDragDropped(int slot);
    void onSlotTargetSelected(int slot);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    struct TDrag {
        int slot = 0;
        container::TObjectPointer object;
        std::weak_ptr<input::TGameActionMoveObject> move;
    };

    /// Those of the menu, the menu itself and the smart click.
    input::TGameActionList clickActionsFor(int slot) const;
    TDragAndDropController* dragController() const;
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
};

}
