#pragma once

#include "gamewindow/messagedialogcontroller.h"

#include <functional>
#include <memory>

namespace velmo::game {
class IGameSession;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Asks whether a text with a link may be copied. The question ends with the game in which it was asked.
class TLinkCopyWarningDialogController : public QObject {
    Q_OBJECT

public:
    TLinkCopyWarningDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);

    /// Puts nothing back: what was cut belongs to the game that has ended.
    void setGameSession(const std::shared_ptr<game::IGameSession>& /*session*/) { messageDialog.close(); }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void onButtonClicked(velmo::gamewindow::EMessageDialogButtonIdentifier ButtonIdentifier);
    void onYesClicked();
    void onNoClicked();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    TSelfClosingMessageDialog messageDialog;
    QString pendingText;
    /// Of a text that was cut.
    std::function<void()> putBack;
};

}
