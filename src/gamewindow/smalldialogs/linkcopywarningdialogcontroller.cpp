#include "gamewindow/smalldialogs/linkcopywarningdialogcontroller.h"

#include "input/cuttextgameaction.h"
#include "input/takinggameactions.h"

#include <utility>

namespace velmo::gamewindow {

using namespace input;

TLinkCopyWarningDialogController::TLinkCopyWarningDialogController(QQmlEngine* qmlEngine, QQuickItem* parentItem,
                                                                   QObject* parent)
    : QObject(parent), messageDialog(qmlEngine, parentItem)
{
    connect(&messageDialog, &TMessageDialogController::buttonClicked, this,
            &TLinkCopyWarningDialogController::onButtonClicked);
}

void TLinkCopyWarningDialogController::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    act(pGameAction, this, [this](const TGameActionRequestConformationForCopyingTextToClipboard& request) {
        pendingText = request.text;
        const auto* cut = dynamic_cast<const TGameActionRequestConformationForCuttingText*>(&request);
        putBack = cut ? cut->putBack : nullptr;
        messageDialog.showMessage(qtTrId("link_copy_warning_caption"), qtTrId("link_copy_warning_body"),
                                  createYesNoMessageDialogButtons());
    });
}

void TLinkCopyWarningDialogController::onButtonClicked(EMessageDialogButtonIdentifier ButtonIdentifier)
{
    if (ButtonIdentifier == ButtonYes)
        onYesClicked();
    else if (ButtonIdentifier == ButtonNo)
        onNoClicked();
}

void TLinkCopyWarningDialogController::onYesClicked()
{
    const QString text = std::exchange(pendingText, {});
    emit publishGameAction(std::make_shared<TGameActionCopyTrustedTextToClipboard>(text));
}

void TLinkCopyWarningDialogController::onNoClicked()
{
    pendingText.clear();
    if (putBack)
        putBack();
}

}
