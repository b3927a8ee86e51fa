#include "gamewindow/messagedialogbutton.h"

#include <algorithm>

namespace velmo::gamewindow {

TMessageDialogButton::TMessageDialogButton(EMessageDialogButtonIdentifier identifier, const QString& label, int keys)
    : identifier(identifier), label(label)
{
    if (keys & ReturnKeys)
        keySequences = {QKeySequence("Return"), QKeySequence("Enter")};
    if (keys & EscapeKey)
        keySequences.push_back(QKeySequence("Esc"));
}

TMessageDialogButton::TMessageDialogButton(EMessageDialogButtonIdentifier identifier, const QString& label,
                                           const QKeySequence& key)
    : identifier(identifier), label(label), keySequences{key}
{
}

TMessageDialogButton::TMessageDialogButton(const TMessageDialogButton& other)
    : QObject(other.parent()), identifier(other.identifier), label(other.label), keySequences(other.keySequences)
{
}

bool TMessageDialogButton::isPressedBy(const QKeySequence& keySequence) const
{
    return std::find(keySequences.begin(), keySequences.end(), keySequence) != keySequences.end();
}

TMessageDialogButtons createOkMessageDialogButtons()
{
    using TButton = TMessageDialogButton;
    return {{ButtonOk, qtTrId("ok"), TButton::ReturnKeys | TButton::EscapeKey}};
}

TMessageDialogButtons createCancelMessageDialogButtons()
{
    using TButton = TMessageDialogButton;
    return {{ButtonCancel, qtTrId("cancel"), TButton::ReturnKeys | TButton::EscapeKey}};
}

TMessageDialogButtons createOkCancelMessageDialogButtons()
{
    using TButton = TMessageDialogButton;
    return {{ButtonOk, qtTrId("ok"), TButton::ReturnKeys}, {ButtonCancel, qtTrId("cancel"), TButton::EscapeKey}};
}

TMessageDialogButtons createYesNoMessageDialogButtons()
{
    using TButton = TMessageDialogButton;
    return {{ButtonYes, qtTrId("yes"), TButton::ReturnKeys}, {ButtonNo, qtTrId("no"), TButton::EscapeKey}};
}

}
