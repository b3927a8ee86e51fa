#pragma once

#include "container/containertypes.h"
#include "gamewindow/sidebar/sidebarwidgetgroup.h"

#include <deque>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class TMouseInputToGameActionMapper;
}

namespace velmo::gamewindow {

class TContainerController;
class TSidebarManager;

/// Keeps one window for each container that the server has opened. During the login they wait for the stored layout,
/// which may also name a container before the server does.
class TContainerStorageController : public TSidebarWidgetGroup {
    Q_OBJECT

public:
    TContainerStorageController(std::shared_ptr<TSidebarManager> sidebarManager,
                                std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                                std::shared_ptr<config::TClientOptions> clientOptions, QQuickItem* gameWindowItem);
    ~TContainerStorageController() override;

    void setGameSession(std::shared_ptr<game::IGameSession> session) override;
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action) override;
    void triggerUpdate() override;
    std::vector<TOpenWidget> openWidgets() const override;
    void beginRestore() override;
    void endRestore() override { startPlacing(); }

private:
    void onContainerUpdated(container::TContainerID id, bool isNewContainer);
    void onContainerRemoved(container::TContainerID id);
    void onLoginRampUpFinished();
    TContainerController& createWidget(container::TContainerID id);
    void refresh(container::TContainerID id, bool isNewContainer);
    void dropStaleWidgets();
    void startPlacing();
    void enqueueContainerForDisplay(container::TContainerID id);
    void displayNextContainer();

    std::shared_ptr<TSidebarManager> sidebarManager;
    std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper;
    std::shared_ptr<config::TClientOptions> clientOptions;
    QQuickItem* const gameWindowItem;
    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager sessionConnections;
    std::map<container::TContainerID, std::unique_ptr<TContainerController>> widgets;
    bool automaticPlacementEnabled = false;
    /// One is placed in each turn of the event loop, so that many at once don't hold a frame up.
    std::deque<container::TContainerID> displayQueue;
    QTimer displayTimer;
};

}
