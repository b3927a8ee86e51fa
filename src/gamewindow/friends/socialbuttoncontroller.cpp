#include "gamewindow/friends/socialbuttoncontroller.h"

#include "game/igamesession.h"
#include "gamewindow/friends/socialdialogcontroller.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using T = TSocialButtonController;

void T::connectToGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    setHighlighted(EReason::None);
    connections.disconnectAll();
    using friends::TFriendsProtocolMessageHandler;
    const auto handler = session ? session->getFriendsProtocolMessageHandler() : nullptr;
    if (!handler)
        return;
    connections.addConnection(connect(handler.get(), &TFriendsProtocolMessageHandler::newFriendInviteReceived, this,
                                      &T::onFriendsInviteReceived));
    connections.addConnection(connect(handler.get(), &TFriendsProtocolMessageHandler::newFriendshipReceived, this,
                                      &T::onFriendshipEstablishedReceived));
}

void T::setHighlighted(EReason newReason)
{
    if (newReason == reason || dialog->isShown())
        return;
    reason = newReason;
    emit changed();
}

void T::onSocialButtonClicked()
{
    // The pages of TGameActionOpenSocialDialog.
    enum EPage { FriendListPage = 0, InvitesPage = 1, JoinTeamPage = 5, AssembleTeamPage = 6 };
    const EReason news = reason;
    const int page = news == EReason::Invite       ? InvitesPage
                     : news == EReason::Friendship ? FriendListPage
                     : news == EReason::OwnTeam    ? AssembleTeamPage
                                                   : JoinTeamPage;
    setHighlighted(EReason::None);
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenSocialDialog>(page));
}

}
