#pragma once

#include "gamewindow/teamfinder/teampagecontrollerbase.h"
#include "gamewindow/teamfinder/teamslistmodel.h"

namespace velmo::gamewindow {

/// The teams that look for members. The player asks to join them, or leaves.
class TTeamJoinPageController : public TTeamPageControllerBase {
    Q_OBJECT
    Q_PROPERTY(QObject* teamsList READ teamsList CONSTANT)

public:
    void setGameSession(const std::shared_ptr<game::IGameSession>& session) override;
    void showDialogTab() override;

    QObject* teamsList() { return &teams; }

public slots:
    void onJoinLeaveTeamClicked(uint TeamID, uint CurrentStatus);
    /// Asks the server.
    void onTeamLisUpdateAvailable();

private:
    void onTeamsChanged();

    TTeamsListSortProxyModel teams;
};

}
