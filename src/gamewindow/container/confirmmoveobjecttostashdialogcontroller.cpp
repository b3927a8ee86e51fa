#include "gamewindow/container/confirmmoveobjecttostashdialogcontroller.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

namespace velmo::gamewindow {

using namespace input;

TConfirmMoveObjectToStashDialogController::TConfirmMoveObjectToStashDialogController(
    std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem), clientOptions(std::move(clientOptions))
{
}

void TConfirmMoveObjectToStashDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, [this](const TGameActionShowConfirmMoveObjectToStashDialog& question) {
        pendingGameAction = question.action;
        ensureItemCreated();
        show();
    });
}

void TConfirmMoveObjectToStashDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/ConfirmMoveObjectToStashDialog.qml");
}

void TConfirmMoveObjectToStashDialogController::close()
{
    pendingGameAction.reset();
    TDialogControllerBase::close();
}

bool TConfirmMoveObjectToStashDialogController::showThisDialogAgain() const
{
    return clientOptions->getBoolOption(config::StashAskBeforeStowContainerContent);
}

void TConfirmMoveObjectToStashDialogController::onYesClicked(bool showDialogAgain)
{
    clientOptions->setBoolOption(config::StashAskBeforeStowContainerContent, showDialogAgain);
    const auto action = pendingGameAction;
    if (auto* move = dynamic_cast<payload::TMove*>(action.get()))
        move->confirmed = true;
    else if (auto* stow = dynamic_cast<payload::TStashContainer*>(action.get()))
        stow->confirmed = true;
    closeAndAnswer([&] { emit publishGameAction(action); });
}

}
