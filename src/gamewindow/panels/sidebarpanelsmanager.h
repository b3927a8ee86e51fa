#pragma once

#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

#include <map>
#include <QObject>

class QQuickItem;

namespace velmo::config {
class TClientOptions;
class TSidebarOptions;
}
namespace velmo::game {
class IGameSession;
class TPremiumTimeStorage;
}
namespace velmo::input {
class TMouseInputToGameActionMapper;
}
namespace velmo::minimap {
class TMinimapMarkerStorage;
class TMinimapTileStorage;
}

namespace velmo::gamewindow {

class TButtonBarController;
class THitpointManabarController;
class TMinimapController;
class TPlayerInventoryAndStatusController;
class TPremiumPanelController;
class TSidebarManager;
class TSidebarPanelControllerBase;
class TSidebarWidgetsManager;

/// Owns the panels at the top of the first sidebar, and keeps the order that each character has given them. The premium
/// panel has no part in that order: it always comes last.
class TSidebarPanelsManager : public QObject {
    Q_OBJECT

public:
    /// Throws std::runtime_error for a document with errors.
    TSidebarPanelsManager(std::shared_ptr<TSidebarManager> sidebarManager,
                          const std::shared_ptr<config::TClientOptions>& clientOptions,
                          const std::shared_ptr<input::TMouseInputToGameActionMapper>& mouseInputMapper,
                          QQuickItem* dialogPlaceholder);
    ~TSidebarPanelsManager() override;

    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    void setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                            const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers);
    void setPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage);
    /// For adding the buttons that belong to no widget.
    TButtonBarController& buttonBar() const { return *buttonBarPanel; }
    /// Its widgets get their buttons, which look pressed while they are open.
    void connectToSidebarWidgetsManager(const TSidebarWidgetsManager& widgets);
    /// Once for each frame.
    void triggerUpdate();

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void reorderPanelsFromOptions();
    void saveCurrentOpenPanels();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void premiumPanelIsVisibleChanged(bool Visible);

private:
    /// As the saved order counts.
    enum EPanelKind { Minimap, InventoryAndStatus, HitpointsAndMana, ButtonBar };

    void addPanel(EPanelKind kind, TSidebarPanelControllerBase& panel, const QString& documentUrl);

    const std::shared_ptr<TSidebarManager> sidebarManager;
    /// Empty without a session.
    std::shared_ptr<config::TSidebarOptions> sidebarOptions;
    shared::TQtConnectionManager connections;

    std::unique_ptr<TMinimapController> minimapPanel;
    std::unique_ptr<TPlayerInventoryAndStatusController> inventoryPanel;
    std::unique_ptr<THitpointManabarController> hitpointManabarPanel;
    std::unique_ptr<TButtonBarController> buttonBarPanel;
    std::unique_ptr<TPremiumPanelController> premiumPanel;
    /// By EPanelKind.
    std::map<int, TSidebarPanelControllerBase*> orderedPanels;
};

}
