#include "gamewindow/refresheddialog.h"

#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "input/playeract.h"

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
    if (isRequest(action->getType()))
        answers.ask();
    else if (input::playerActOf(action->getType()) == input::EPlayerAct::MayOpenDialog)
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
