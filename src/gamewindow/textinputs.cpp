#include "gamewindow/textinputs.h"

#include <QMetaObject>
#include <QObject>
#include <QVariant>

namespace velmo::gamewindow {

bool canCopySelection(const QObject& textInput)
{
    // Text areas have no echo mode; 0 is the one that shows the text.
    return textInput.property("hasSelection").toBool() && textInput.property("echoMode").toInt() == 0;
}

bool canRemoveSelection(const QObject& textInput)
{
    return textInput.property("hasSelection").toBool() && !textInput.property("readOnly").toBool();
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
