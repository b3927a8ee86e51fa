import QtQuick 2.15

/// A text field that asks for a search once the user stops typing, and can be emptied with a click or with Esc.
VelmoTextField {
    id: field

    signal searchRequested(string text)

    function empty() {
        clear();
        search();
    }

    function search() {
        delay.stop();
        searchRequested(text);
    }

    /// What comes next may be hidden or shown by what is found.
    function searchBeforeLeaving(event) {
        if (delay.running)
            search();
        event.accepted = false;
    }

    placeholderText: qsTrId("type_to_search_placeholder")
    reservedWidth: VelmoStyle.controlHeight - 6
    onTextEdited: delay.restart()

    // Return is used up here: it must not press the dialog's primary button as well.
    Keys.onReturnPressed: search()
    Keys.onEnterPressed: search()
    Keys.onTabPressed: searchBeforeLeaving(event)
    Keys.onBacktabPressed: searchBeforeLeaving(event)
    Keys.onEscapePressed: {
        event.accepted = text !== "";
        if (event.accepted)
            empty();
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
        onClicked: field.empty()
    }
}
