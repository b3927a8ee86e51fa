import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A level or a number of players; empty for none.
VelmoTextField {
    property int digits: 4

    selectedOnEntering: true
    // It counts already; the dialog must not close as well.
    Keys.onReturnPressed: event.accepted = true
    Keys.onEnterPressed: event.accepted = true
    validator: RegExpValidator { regExp: new RegExp("[0-9]{0," + digits + "}") }
}
