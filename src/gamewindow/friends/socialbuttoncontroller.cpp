#include "gamewindow/friends/socialbuttoncontroller.h"

#include "game/igamesession.h"
#include "gamewindow/friends/socialdialogcontroller.h"
#include "input/gameactions.h"
#include "teamfinder/teamfinderprotocolmessagehandler.h"

namespace velmo::gamewindow {

using T = TSocialButtonController;

void T::connectToGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    setHighlighted(EReason::None);
    connections.disconnectAll();
    using TFriendsNews = friends::TFriendsProtocolMessageHandler;
    if (const auto news = session ? session->getFriendsProtocolMessageHandler() : nullptr) {
        connections.addConnection(
            connect(news.get(), &TFriendsNews::newFriendInviteReceived, this, &T::onFriendsInviteReceived));
        connections.addConnection(
            connect(news.get(), &TFriendsNews::newFriendshipReceived, this, &T::onFriendshipEstablishedReceived));
    }
    using TTeamNews = teamfinder::TTeamFinderProtocolMessageHandler;
    if (const auto news = session ? session->getTeamFinderProtocolMessageHandler() : nullptr) {
        connections.addConnection(
            connect(news.get(), &TTeamNews::ownTeamUpdateAvailable, this, &T::onOwnTeamUpdateAvailable));
        connections.addConnection(
            connect(news.get(), &TTeamNews::teamLisUpdateAvailable, this, &T::onTeamLisUpdateAvailable));
    }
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
