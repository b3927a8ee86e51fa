#include "gamewindow/textinputs.h"

#include <QMetaObject>
#include <QObject>
#include <QVariant>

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
    // A text area separates its lines by the paragraph separator here.
    return textInput.property("selectedText").toString().replace(QChar::ParagraphSeparator, '\n');
}

void removeSelection(QObject& textInput)
{
    QMetaObject::invokeMethod(&textInput, "remove", Q_ARG(int, textInput.property("selectionStart").toInt()),
                              Q_ARG(int, textInput.property("selectionEnd").toInt()));
    QMetaObject::invokeMethod(&textInput, "deselect");
}

}
