#pragma once

#include "gamewindow/dialogcontrollerbase.h"

namespace velmo::gamewindow {

/// Greets a player who comes back after a long time, while he signs in.
class TReturnerRewardDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString dialogText READ getDialogText CONSTANT)

public:
    using TDialogControllerBase::TDialogControllerBase;

    void ensureItemCreated() override { createItems("qrc:/qml/ReturnerRewardNotificationDialog.qml"); }
    QString getDialogText() const { return qtTrId("returner_reward_notification_text"); }

    Q_INVOKABLE void onContinueClicked() { close(); }
};

}
