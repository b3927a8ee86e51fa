#include "gamewindow/smalldialogs/hirelingnamechangecontroller.h"

#include "game/igamesession.h"
#include "game/playerprotocolmessagehandler.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

namespace {

constexpr int LongestName = 30;

}

THirelingNameChangeController::THirelingNameChangeController(QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : dialog(qtTrId("request_hireling_name_change_caption"), qtTrId("request_hireling_name_change_text"), LongestName,
             qmlEngine, parentItem)
{
    connect(&dialog, &TGenericEnterTextDialogController::textEntered, this,
            &THirelingNameChangeController::onNameEntered);
}

void THirelingNameChangeController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    dialog.close();
    connections.disconnectAll();
    if (session)
        connections.follow(session->getPlayerProtocolMessageHandler(),
                           &game::TPlayerProtocolMessageHandler::showHirelingNameChangeConfiguration, this,
                           &THirelingNameChangeController::showDialog);
}

void THirelingNameChangeController::showDialog(quint32 hirelingCreatureId, quint32 hirelingObjectId)
{
    creatureId = hirelingCreatureId;
    objectId = hirelingObjectId;
    dialog.showDialog();
}

void THirelingNameChangeController::onNameEntered(const QString& name)
{
    emit publishGameAction(input::makeGameAction<input::TGameActionSetHirelingName>(name, objectId, creatureId));
}

}
