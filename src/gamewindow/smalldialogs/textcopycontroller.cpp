#include "gamewindow/smalldialogs/textcopycontroller.h"

#include "gamewindow/textinputs.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using input::TGameActionCopyTextToClipboard;

void TTextCopyController::cutFromTextInputQmlItemIfPossible(QObject* pTextInput)
{
    if (!pTextInput || !canCopySelection(*pTextInput) || !canRemoveSelection(*pTextInput))
        return;
    emit publishGameAction(cutSelection(*pTextInput));
}

void TTextCopyController::copyFromTextInputQmlItemIfPossible(QObject* pTextInput)
{
    if (pTextInput && canCopySelection(*pTextInput))
        emit publishGameAction(std::make_shared<TGameActionCopyTextToClipboard>(selectedText(*pTextInput)));
}

}
