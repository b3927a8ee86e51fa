#include "gamewindow/friends/socialbuttoncontroller.h"

#include "game/igamesession.h"
#include "gamewindow/friends/socialdialogcontroller.h"
#include "input/gameactions.h"
#include "teamfinder/teamfinderprotocolmessagehandler.h"

namespace velmo::gamewindow {

void TSocialButtonController::connectToGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    using T = TSocialButtonController;
    setHighlighted(EReason::None);
    connections.disconnectAll();
    if (!session)
        return;
    using TFriendsNews = friends::TFriendsProtocolMessageHandler;
    const auto friendsNews = session->getFriendsProtocolMessageHandler();
    connections.follow(friendsNews, &TFriendsNews::newFriendInviteReceived, this, &T::onFriendsInviteReceived);
    connections.follow(friendsNews, &TFriendsNews::newFriendshipReceived, this, &T::onFriendshipEstablishedReceived);
    using TTeamNews = teamfinder::TTeamFinderProtocolMessageHandler;
    const auto teamNews = session->getTeamFinderProtocolMessageHandler();
    connections.follow(teamNews, &TTeamNews::ownTeamUpdateAvailable, this, &T::onOwnTeamUpdateAvailable);
    connections.follow(teamNews, &TTeamNews::teamLisUpdateAvailable, this, &T::onTeamLisUpdateAvailable);
}

void TSocialButtonController::setHighlighted(EReason newReason)
{
    if (newReason == reason || dialog->isShown())
        return;
    reason = newReason;
    emit changed();
}

void TSocialButtonController::onSocialButtonClicked()
{
    using enum input::ESocialPage;
    const EReason news = reason;
    const auto page = news == EReason::Invite       ? Invites
                      : news == EReason::Friendship ? FriendList
                      : news == EReason::OwnTeam    ? AssembleTeam
                                                    : JoinTeam;
    setHighlighted(EReason::None);
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenSocialDialog>(page));
}

}
