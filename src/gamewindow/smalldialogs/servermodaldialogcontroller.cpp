#include "gamewindow/smalldialogs/servermodaldialogcontroller.h"

#include "game/igamesession.h"
#include "shared/guardedcall.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"

namespace velmo::gamewindow {

namespace {

using TEntries = std::vector<game::TServerModalDialogData::TEntry>;

QStringList labelsOf(const TEntries& entries)
{
    QStringList labels;
    for (const auto& entry : entries)
        labels += entry.label;
    return labels;
}

quint32 identifierAt(const TEntries& entries, int index)
{
    constexpr quint32 NoEntry = 255;
    return index >= 0 && index < std::ssize(entries) ? entries[index].identifier : NoEntry;
}

}

void TServerModalDialogController::onGameSessionChanged()
{
    if (gameSession)
        follow(gameSession->getServerModalDialogProtocolMessageHandler(),
               &game::TServerModalDialogProtocolMessageHandler::openModalDialog, this,
               &TServerModalDialogController::showDialog);
    // The list of characters opens next, and must not hide what outlasts the game.
    staysOnTop = !gameSession;
    if (staysOnTop && isShown())
        show();
}

void TServerModalDialogController::showDialog(const game::TServerModalDialogData& ModalDialogData)
{
    close();
    data = ModalDialogData;
    ensureItemCreated();
    show();
}

QStringList TServerModalDialogController::getSelectionList() const
{
    return labelsOf(data.selections);
}

QStringList TServerModalDialogController::getAnswerButtons() const
{
    return labelsOf(data.buttons);
}

void TServerModalDialogController::answerButtonClicked(int ButtonIndex, int SelectionIndex)
{
    protobuf::protocol::GameclientMessageAnswerModalDialog answer;
    answer.set_dialog_id(data.dialogIdentifier);
    answer.set_button(identifierAt(data.buttons, ButtonIndex));
    answer.set_choice(identifierAt(data.selections, SelectionIndex));
    shared::callGuarded(this, [&] {
        if (gameSession)
            emit gameSession->getServerModalDialogProtocolMessageHandler()->sendAnswerModalDialog(answer);
    });
    close();
}

}
