#pragma once

#include "gamewindow/sidebar/sidebarpanelcontrollerbase.h"
#include "shared/qtconnectionmanager.h"

#include <memory>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
class TPlayerData;
}

namespace velmo::gamewindow {

/// The panel with the character's two bars. Its menu switches it and the status bar on and off.
class THitpointManabarController : public TSidebarPanelControllerBase {
    Q_OBJECT
    Q_PROPERTY(int currentHitpoints MEMBER currentHitpoints NOTIFY currentHitpointsChanged FINAL)
    Q_PROPERTY(int maxHitpoints MEMBER maxHitpoints NOTIFY maxHitpointsChanged FINAL)
    Q_PROPERTY(int currentMana MEMBER currentMana NOTIFY currentManaChanged FINAL)
    Q_PROPERTY(int maxMana MEMBER maxMana NOTIFY maxManaChanged FINAL)
    Q_PROPERTY(bool visible READ isVisible NOTIFY visibilityChanged FINAL)

public:
    explicit THitpointManabarController(std::shared_ptr<config::TClientOptions> clientOptions);

    void setGameSession(const std::shared_ptr<game::IGameSession>& session);

    bool isVisible() const;

    Q_INVOKABLE void requestContextMenu();

signals:
    void currentHitpointsChanged();
    void maxHitpointsChanged();
    void currentManaChanged();
    void maxManaChanged();
    void visibilityChanged();

private:
    void onPlayerDataChanged();

    const std::shared_ptr<config::TClientOptions> clientOptions;
    /// Empty without a session.
    std::shared_ptr<game::TPlayerData> playerData;
    shared::TQtConnectionManager sessionConnections;
    int currentHitpoints = 0;
    int maxHitpoints = 0;
    int currentMana = 0;
    int maxMana = 0;
};

}
