#include "gamewindow/textinputs.h"

#include "input/cuttextgameaction.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QInputMethodEvent>
#include <QPointer>
#include <QRegularExpression>

namespace velmo::gamewindow {

namespace {

bool hasSelection(const QObject& textInput)
{
    return textInput.property("selectionStart") != textInput.property("selectionEnd");
}

/// What stands in it, and for whom, if that can change.
QVariantList contentOf(const QObject& textInput)
{
    return {textInput.property("text"), textInput.property("reader")};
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
    // A text area separates its lines by the paragraph separator here.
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
    // When the player answers, the text field may be gone, or serve for something else.
    const auto putBack = [field = QPointer<QObject>(&textInput), rest = contentOf(textInput), place, text] {
        if (field && contentOf(*field) == rest)
            QMetaObject::invokeMethod(field, "insert", Q_ARG(int, place), Q_ARG(QString, text));
    };
    return std::make_shared<input::TGameActionCutText>(text, putBack);
}

void paste(QObject& textInput)
{
    const QVariant keepsBlanks = textInput.property("keepsBlanks");
    if (!keepsBlanks.isValid()) {
        QMetaObject::invokeMethod(&textInput, "paste");
        return;
    }
    static const QRegularExpression LineEnds("^[\\r\\n]+|[\\r\\n]+$");
    QString text = QGuiApplication::clipboard()->text();
    text = keepsBlanks.toBool() ? text.remove(LineEnds) : text.trimmed();
    // As if it were typed: it replaces the selection and is undone in one step.
    QInputMethodEvent typing;
    typing.setCommitString(text);
    QCoreApplication::sendEvent(&textInput, &typing);
}

}
