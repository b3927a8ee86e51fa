#include "gamewindow/friends/friendspage.h"

#include "game/igamesession.h"

namespace velmo::gamewindow {

void TFriendsPage::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    TFriendsPage::hideDialogTab();
    gameSession = session;
    storage = session ? session->getFriendsStorage() : nullptr;
    handler = session ? session->getFriendsProtocolMessageHandler() : nullptr;
}

void TFriendsPage::hideDialogTab()
{
    connections.disconnectAll();
    answers.forget();
    changes.forget();
}

void TFriendsPage::beginLoading()
{
    connections.follow(handler, &THandler::errorReceived, this, [this] {
        answers.fail();
        changes.fail();
    });
    connections.follow(gameSession, &game::IGameSession::somethingRefused, this, [this] { changes.fail(); });
    answers.ask();
    request();
}

void TFriendsPage::endLoading()
{
    answers.receive();
    changes.receive();
}

bool TFriendsPage::beginMenu() const
{
    if (!handler || !TContextMenuController::instance)
        return false;
    TContextMenuController::instance->clearEntries();
    return true;
}

}
