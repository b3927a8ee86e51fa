#pragma once

#include <QKeySequence>
#include <QObject>
#include <vector>

namespace velmo::gamewindow {
Q_NAMESPACE

enum EMessageDialogButtonIdentifier { ButtonOk, ButtonCancel, ButtonYes, ButtonNo, ButtonCustom };
Q_ENUM_NS(EMessageDialogButtonIdentifier)

/// A button of a TMessageDialogController, with the keys that press it.
class TMessageDialogButton : public QObject {
    Q_OBJECT
    Q_PROPERTY(int identifier READ getIdentifier CONSTANT)
    Q_PROPERTY(QString label READ getLabel CONSTANT)
    Q_PROPERTY(bool isPressedByReturn READ isPressedByReturn CONSTANT)

public:
    enum EKeys { NoKeys = 0, ReturnKeys = 1, EscapeKey = 2 };

    TMessageDialogButton(EMessageDialogButtonIdentifier identifier, const QString& label, int keys = NoKeys);
    TMessageDialogButton(EMessageDialogButtonIdentifier identifier, const QString& label, const QKeySequence& key);
    TMessageDialogButton(const TMessageDialogButton& other);

    EMessageDialogButtonIdentifier getIdentifier() const { return identifier; }
    QString getLabel() const { return label; }
    bool isPressedBy(const QKeySequence& keySequence) const;
    bool isPressedByReturn() const { return isPressedBy(Qt::Key_Return); }

private:
    const EMessageDialogButtonIdentifier identifier;
    const QString label;
    std::vector<QKeySequence> keySequences;
};

using TMessageDialogButtons = std::vector<TMessageDialogButton>;

TMessageDialogButtons createOkMessageDialogButtons();
TMessageDialogButtons createCancelMessageDialogButtons();
TMessageDialogButtons createOkCancelMessageDialogButtons();
TMessageDialogButtons createYesNoMessageDialogButtons();

}
