#include "gamewindow/refresheddialog.h"

#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

void TRefreshedDialog::onGameSessionChanged()
{
    answers.forget();
    follow(gameSession, &game::IGameSession::somethingRefused, this, [this] { isAwaited = false; });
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

void TRefreshedDialog::onAnswersChanged()
{
    if (answers.areOnTheWay())
        isAwaited = !contentItem && answers.areWelcome();
    else if (answers.haveNotCome() && std::exchange(isAwaited, false) && !contentItem)
        gameSession->getGameActionRouter()->handleGameAction(
            input::makeGameAction<input::TGameActionSetStatusLine>(qtTrId("data_not_received")));
}

void TRefreshedDialog::close()
{
    isAwaited = false;
    answers.giveUp();
    TSessionDialog::close();
}

void TRefreshedDialog::closeForServer()
{
    answers.forget();
    close();
}

}
