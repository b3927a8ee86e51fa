#pragma once

#include "gamewindow/barbuttoncontroller.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::gamewindow {

class TSocialDialogController;

/// Opens the social dialog where the latest news is, or else at the teams.
class TSocialButtonController : public TBarButtonController {
    Q_OBJECT

public:
    explicit TSocialButtonController(std::shared_ptr<const TSocialDialogController> dialog) : dialog(std::move(dialog))
    {
    }

    bool isHighlighted() const override { return reason != EReason::None; }
    void click() override { onSocialButtonClicked(); }
    void connectToGameSession(const std::shared_ptr<game::IGameSession>& session) override;

public slots:
    void onSocialButtonClicked();
    void onFriendsInviteReceived() { setHighlighted(EReason::Invite); }
    void onFriendshipEstablishedReceived() { setHighlighted(EReason::Friendship); }
    void onOwnTeamUpdateAvailable() { setHighlighted(EReason::OwnTeam); }
    void onTeamLisUpdateAvailable() { setHighlighted(EReason::TeamList); }

private:
    enum class EReason { None, Invite, Friendship, OwnTeam, TeamList };

    /// Changes nothing while the dialog is open.
    void setHighlighted(EReason newReason);

    const std::shared_ptr<const TSocialDialogController> dialog;
    shared::TQtConnectionManager connections;
    EReason reason = EReason::None;
};

}
