#include "gamewindow/smalldialogs/textcopycontroller.h"

#include "gamewindow/textinputs.h"
#include "input/gameactions.h"

namespace velmo::gamewindow {

using input::TGameActionCopyTextToClipboard;

void TTextCopyController::cutFromTextInputQmlItemIfPossible(QObject* pTextInput)
{
    if (!pTextInput || !canCopySelection(*pTextInput) || !canRemoveSelection(*pTextInput))
        return;
    const QString text = selectedText(*pTextInput);
    removeSelection(*pTextInput);
    emit publishGameAction(std::make_shared<TGameActionCopyTextToClipboard>(text));
}

void TTextCopyController::copyFromTextInputQmlItemIfPossible(QObject* pTextInput)
{
    if (pTextInput && canCopySelection(*pTextInput))
        emit publishGameAction(std::make_shared<TGameActionCopyTextToClipboard>(selectedText(*pTextInput)));
}

}
