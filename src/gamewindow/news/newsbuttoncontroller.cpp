#include "gamewindow/news/newsbuttoncontroller.h"

#include "game/igamesession.h"
#include "input/gameactions.h"
#include "news/newsprotocolmessagehandler.h"

namespace velmo::gamewindow {

using T = TNewsButtonController;

namespace {

constexpr int TenMinutes = 600'000;

}

TNewsButtonController::TNewsButtonController() : highlight(TenMinutes)
{
    connect(&highlight, &shared::THighlightTimer::changed, this, &T::changed);
    connect(&highlight, &shared::THighlightTimer::timeout, this, &T::forget);
}

void TNewsButtonController::connectToGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    if (handler)
        handler->disconnect(this);
    handler = session ? session->getNewsProtocolMessageHandler() : nullptr;
    if (handler)
        connect(handler.get(), &news::TNewsProtocolMessageHandler::showGameNewsMessage, this,
                &T::onShowGameNewsMessage);
}

void TNewsButtonController::onShowGameNewsMessage(news::ENewsType type, bool notificationOnly)
{
    pendingType = type;
    highlight.startHighlight(false);
    if (!notificationOnly && type != news::ENewsType::Regular)
        click();
}

void TNewsButtonController::click()
{
    const int type = int(pendingType);
    forget();
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenNewsDialog>(type));
}

void TNewsButtonController::forget()
{
    pendingType = news::ENewsType::Regular;
    highlight.stopHighlight(true);
}

}
