#include "gamewindow/refresheddialog.h"

#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "input/playeract.h"

namespace velmo::gamewindow {

void TRefreshedDialog::onGameSessionChanged()
{
    answers.forget();
    follow(gameSession, &game::IGameSession::somethingRefused, this, [this] { wait.end(); });
    if (const auto router = gameSession ? gameSession->getGameActionRouter() : nullptr)
        follow(router->internalRouter(), &game::TInternalGameActionRouter::publishGameActionInternal, this,
               &TRefreshedDialog::onGameAction);
}

void TRefreshedDialog::onGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    if (isRequest(action->getType()))
        answers.ask();
    else if (!isLateAnswerUnwanted && input::playerActOf(action->getType()) == input::EPlayerAct::MayOpenDialog)
        answers.welcome();
}

void TRefreshedDialog::onAnswersChanged()
{
    isLateAnswerUnwanted = false;
    if (answers.areOnTheWay() && answers.areWelcome() && !contentItem)
        wait.begin();
    else if (wait.end() && answers.haveNotCome() && !contentItem)
        gameSession->getGameActionRouter()->handleGameAction(
            input::makeGameAction<input::TGameActionSetStatusLine>(qtTrId("data_not_received")));
}

void TRefreshedDialog::onTurnedAway()
{
    answers.giveUp();
    isLateAnswerUnwanted = true;
}

void TRefreshedDialog::close()
{
    wait.end();
    answers.giveUp();
    TSessionDialog::close();
}

void TRefreshedDialog::closeForServer()
{
    answers.forget();
    close();
}

}
