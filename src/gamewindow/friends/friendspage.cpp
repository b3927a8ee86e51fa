#include "gamewindow/friends/friendspage.h"

#include "game/igamesession.h"

namespace velmo::gamewindow {

void TFriendsPage::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    connections.disconnectAll();
    storage = session ? session->getFriendsStorage() : nullptr;
    handler = session ? session->getFriendsProtocolMessageHandler() : nullptr;
}

void TFriendsPage::beginLoading()
{
    connections.follow(handler, &THandler::errorReceived, this, &TFriendsPage::endLoading);
    if (!std::exchange(isLoading, true))
        emit isLoadingChanged();
}

void TFriendsPage::endLoading()
{
    if (std::exchange(isLoading, false))
        emit isLoadingChanged();
}

bool TFriendsPage::beginMenu() const
{
    if (!handler || !TContextMenuController::instance)
        return false;
    TContextMenuController::instance->clearEntries();
    return true;
}

}
