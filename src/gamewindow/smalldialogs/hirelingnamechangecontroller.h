#pragma once

#include "gamewindow/entertextdialogcontrollers.h"
#include "input/gameaction.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::game {
class IGameSession;
}

namespace velmo::gamewindow {

/// Asks for a hireling's new name when the server wants one, and publishes it for the hireling named last.
class THirelingNameChangeController : public QObject {
    Q_OBJECT

public:
    THirelingNameChangeController(QQmlEngine* qmlEngine, QQuickItem* parentItem);

    void setGameSession(const std::shared_ptr<game::IGameSession>& session);
    void showDialog(quint32 hirelingCreatureId, quint32 hirelingObjectId);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    void onNameEntered(const QString& name);

    TGenericEnterTextDialogController dialog;
    shared::TQtConnectionManager connections;
    quint32 creatureId = 0;
    quint32 objectId = 0;
};

}
