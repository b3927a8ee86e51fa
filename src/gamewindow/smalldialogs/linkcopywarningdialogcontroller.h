#pragma once

#include "gamewindow/messagedialogcontroller.h"

#include <functional>
#include <memory>

namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Asks before a text with a link reaches the clipboard.
class TLinkCopyWarningDialogController : public QObject {
    Q_OBJECT

public:
    TLinkCopyWarningDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem, QObject* parent = nullptr);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void onButtonClicked(velmo::gamewindow::EMessageDialogButtonIdentifier ButtonIdentifier);
    void onYesClicked();
    void onNoClicked();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    TMessageDialogController messageDialog;
    QString pendingText;
    /// Of a text that was cut.
    std::function<void()> putBack;
};

}
