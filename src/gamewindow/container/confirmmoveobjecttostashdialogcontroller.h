#pragma once

#include "gamewindow/sessiondialog.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::gamewindow {

/// Asks before the content of a container goes into the stash, and whether to ask again.
class TConfirmMoveObjectToStashDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(bool showThisDialogAgain READ showThisDialogAgain CONSTANT)

public:
    TConfirmMoveObjectToStashDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                              QQmlEngine* qmlEngine, QQuickItem* parentItem);

    void handleGameAction(const std::shared_ptr<input::IGameAction>& action);
    void ensureItemCreated() override;
    void close() override;
    bool showThisDialogAgain() const;

public slots:
    void onYesClicked(bool showDialogAgain);
    void onNoClicked() { close(); }

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);

private:
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<input::IGameAction> pendingGameAction;
};

}
