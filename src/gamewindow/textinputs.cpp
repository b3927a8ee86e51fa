#include "gamewindow/textinputs.h"

#include "input/cuttextgameaction.h"

#include <QPointer>

namespace velmo::gamewindow {

namespace {

bool hasSelection(const QObject& textInput)
{
    return textInput.property("selectionStart") != textInput.property("selectionEnd");
}

}

bool canCopySelection(const QObject& textInput)
{
    // Text areas have no echo mode; 0 is the one that shows the text.
    return hasSelection(textInput) && textInput.property("echoMode").toInt() == 0;
}

bool canRemoveSelection(const QObject& textInput)
{
    return hasSelection(textInput) && !textInput.property("readOnly").toBool();
}

QString selectedText(const QObject& textInput)
{
    // Rich text separates its paragraphs by a character of its own.
    return textInput.property("selectedText").toString().replace(QChar::ParagraphSeparator, '\n');
}

void removeSelection(QObject& textInput)
{
    QMetaObject::invokeMethod(&textInput, "remove", Q_ARG(int, textInput.property("selectionStart").toInt()),
                              Q_ARG(int, textInput.property("selectionEnd").toInt()));
    QMetaObject::invokeMethod(&textInput, "deselect");
}

std::shared_ptr<input::IGameAction> cutSelection(QObject& textInput)
{
    const int place = textInput.property("selectionStart").toInt();
    const QString text = selectedText(textInput);
    removeSelection(textInput);
    // The text field may be gone when the player answers.
    return std::make_shared<input::TGameActionCutText>(text, [field = QPointer<QObject>(&textInput), place, text] {
        if (field)
            QMetaObject::invokeMethod(field, "insert", Q_ARG(int, place), Q_ARG(QString, text));
    });
}

}
