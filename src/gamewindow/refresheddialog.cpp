#include "gamewindow/refresheddialog.h"

#include "game/gameactionrouter.h"
#include "game/igamesession.h"

namespace velmo::gamewindow {

void TRefreshedDialog::onGameSessionChanged()
{
    answers.forget();
    if (const auto router = gameSession ? gameSession->getGameActionRouter() : nullptr)
        follow(router->internalRouter(), &game::TInternalGameActionRouter::publishGameActionInternal, this,
               &TRefreshedDialog::onGameAction);
}

void TRefreshedDialog::onGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input::EGameActionType;
    const int type = action->getType();
    const bool isUse = type >= Use && type <= UseOnYourself;
    const bool isTalk = type >= SendChatMessageWithSpeechVolume && type <= SendChatMessageToNpc;
    if (isRequest(type))
        answers.ask();
    else if (isUse || isTalk)
        answers.welcome();
}

void TRefreshedDialog::close()
{
    answers.giveUp();
    TSessionDialog::close();
}

void TRefreshedDialog::closeForServer()
{
    answers.forget();
    close();
}

}
