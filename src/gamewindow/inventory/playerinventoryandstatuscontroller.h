#pragma once

#include "gamewindow/container/objectslotinput.h"
#include "gamewindow/inventory/playerstatuscontroller.h"
#include "gamewindow/inventory/tacticscontroller.h"
#include "gamewindow/sidebar/sidebarpanelcontrollerbase.h"

namespace velmo::gamewindow {

/// The panel with what the character wears. The combat controls and the values beside the slots have controllers of
/// their own, which it holds.
class TPlayerInventoryAndStatusController : public TSidebarPanelControllerBase, private IObjectSlots {
    Q_OBJECT
    Q_PROPERTY(
        bool inventoryMinimized READ inventoryMinimized WRITE setInventoryMinimized NOTIFY inventoryMinimizedChanged)
    /// TContainerSlotQmlInformation, by EInventorySlot.
    Q_PROPERTY(QList<QObject*> inventorySlots MEMBER inventorySlotInfos CONSTANT)
    Q_PROPERTY(QObject* status READ getStatus CONSTANT)
    Q_PROPERTY(QObject* tactics READ getTactics CONSTANT)

public:
    TPlayerInventoryAndStatusController(std::shared_ptr<config::TClientOptions> clientOptions,
                                        std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper);
    ~TPlayerInventoryAndStatusController() override;

    void setPanelQuickItem(QQuickItem* item) override;
    void setGameSession(std::shared_ptr<game::IGameSession> session);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action) { tactics.handleGameAction(action); }
    /// Once for each frame.
    void updateMouseCursorForCurrentSlot() { slotInput.updateMouseCursor(); }

    bool inventoryMinimized() const;
    void setInventoryMinimized(bool minimized);
    TPlayerStatusController* getStatus() { return &status; }
    TTacticsController* getTactics() { return &tactics; }

public slots:
    void onStopButtonClicked();
    void onStoreInboxButtonClicked();
    void onBlessingsButtonClicked();

signals:
    void inventoryMinimizedChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    container::TObjectPointer objectIn(int slot) const override;
    input::TGameActionList actionsFor(int slot) const override;
    std::shared_ptr<input::IGameActionContext> dropTargetFor(int slot) const override;
    void onInventoryChanged();

    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager sessionConnections;
    QList<QObject*> inventorySlotInfos;
    TPlayerStatusController status;
    TTacticsController tactics;
    TObjectSlotInput slotInput;
};

}
