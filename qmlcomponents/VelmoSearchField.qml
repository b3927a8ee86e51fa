import QtQuick 2.15

/// A text field that asks for a search once the user stops typing, and can be emptied with a click or with Esc. Return
/// searches at once. Where there is nothing to empty or to search for, the keys are the dialog's. With escapeEmpties
/// off, as in the game window, Esc always is the document's, which gives the keyboard back.
VelmoTextField {
    id: field

    readonly property var leavingKeys: [Qt.Key_Up, Qt.Key_Down, Qt.Key_PageUp, Qt.Key_PageDown, Qt.Key_Tab,
                                        Qt.Key_Backtab]

    property bool escapeEmpties: true
    /// The user may still be typing.
    readonly property alias isWaiting: delay.running

    signal searchRequested(string text)

    function empty() {
        clear();
        search();
    }

    /// Something else was chosen before the search has begun.
    function giveUp() {
        delay.stop();
    }

    function search() {
        delay.stop();
        searchRequested(text);
    }

    function returnPressed(event) {
        event.accepted = text !== "" || delay.running;
        if (event.accepted)
            search();
    }

    placeholderText: qsTrId("type_to_search_placeholder")
    reservedWidth: VelmoStyle.controlHeight - 6
    onTextEdited: delay.restart()

    Keys.onReturnPressed: returnPressed(event)
    Keys.onEnterPressed: returnPressed(event)
    Keys.onEscapePressed: {
        event.accepted = escapeEmpties && text !== "";
        if (event.accepted)
            empty();
    }

    // Comes before the key itself, which may lead to what is found.
    Keys.onShortcutOverride: {
        if (isWaiting && leavingKeys.includes(event.key))
            search();
        event.accepted = false;
    }

    Timer {
        id: delay

        interval: VelmoStyle.searchDelay
        onTriggered: field.search()
    }

    VelmoButton {
        x: field.width - width - 1
        y: 1
        width: VelmoStyle.panelButtonSize
        height: VelmoStyle.panelButtonSize
        focusPolicy: Qt.NoFocus
        enabled: field.text !== ""
        imageSource: "/images/icon-erase-small.png"
        tooltipText: qsTrId("clear_search_tooltip")
        onClicked: {
            field.empty();
            field.forceActiveFocus();
        }
    }
}
