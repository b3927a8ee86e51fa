#pragma once

#include "config/sidebaroptionrecords.h"
#include "shared/qtconnectionmanager.h"

#include <memory>
#include <QObject>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// How the character fights, for the combat controls and their hotkeys. What the player changes is published, what the
/// server changes is only shown; the character's options keep both. Until the server has told them, stance and chase
/// come from there.
class TTacticsController : public QObject {
    Q_OBJECT
    Q_PROPERTY(int combatMode READ combatMode NOTIFY tacticsChanged)
    Q_PROPERTY(bool chaseEnabled READ chaseEnabled NOTIFY tacticsChanged)
    Q_PROPERTY(bool secureModeEnabled READ secureModeEnabled NOTIFY tacticsChanged)
    Q_PROPERTY(int pvpMode READ pvpMode NOTIFY tacticsChanged)
    /// The world lets the player choose a PvP mode.
    Q_PROPERTY(bool exportModeButtonEnable MEMBER mayChoosePvpMode NOTIFY exportModeButtonEnableChanged)

public:
    enum ECombatMode { Offensive = 1, Balanced, Defensive };
    Q_ENUM(ECombatMode)
    enum EPvPMode { Dove, WhiteHand, YellowHand, RedFist };
    Q_ENUM(EPvPMode)

    explicit TTacticsController(std::shared_ptr<config::TClientOptions> clientOptions);

    void setGameSession(std::shared_ptr<game::IGameSession> session);
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);

    int combatMode() const { return tactics.combatMode; }
    bool chaseEnabled() const { return tactics.chaseOpponents; }
    bool secureModeEnabled() const { return tactics.secureModeEnabled; }
    int pvpMode() const { return tactics.pvpMode; }

public slots:
    // A mode that doesn't exist is ignored.
    void onCombatModeRequested(int mode);
    void onPvPModeRequested(int mode);
    void onChaseModeChangeRequested(bool chaseOpponents);
    void onSecureModeEnabledRequested(bool enabled);

signals:
    void tacticsChanged();
    void exportModeButtonEnableChanged();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    template <typename Value>
    void request(Value config::TTactics::*member, Value value);
    /// True when they are new.
    bool show(const config::TTactics& newTactics);
    void save();
    void onPlayerDataChanged();
    void onOptionsChanged();
    void onPlayerStartedToWalk();

    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::IGameSession> gameSession;
    shared::TQtConnectionManager sessionConnections;
    config::TTactics tactics;
    bool mayChoosePvpMode = false;
};

}
