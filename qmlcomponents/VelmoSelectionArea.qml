import QtQuick 2.15

/// What a list and a grid to choose from have in common: one current entry that the user moves. Documents take
/// VelmoListView or VelmoGridView.
VelmoScrollArea {
    id: area

    /// Off in the game window, where the chat keeps the keyboard.
    property bool takesKeyboard: true
    readonly property bool hasRoom: flickable !== null && flickable.width > 0 && flickable.height > 0

    /// An entry was chosen with the mouse or the keyboard, also when it was the current one already.
    signal selected(int index)
    /// A double click. Return is left to the dialog, whose primary button should do the same.
    signal activated(int index)

    function select(index) {
        if (flickable.count === 0)
            return;
        writer.write(Math.max(0, Math.min(index, flickable.count - 1)));
        showCurrent();
        selected(flickable.currentIndex);
    }

    function showCurrent() {
        if (hasRoom)
            flickable.positionViewAtIndex(flickable.currentIndex, ListView.Contain);
    }

    activeFocusOnTab: takesKeyboard
    showsFocus: activeFocus && flickable.currentIndex < 0
    onHasRoomChanged: Qt.callLater(showCurrent)

    Connections {
        target: area.flickable

        function onCurrentIndexChanged() {
            Qt.callLater(area.showCurrent);
        }
    }

    PropertyWriter {
        id: writer

        target: area.flickable
        property: "currentIndex"
    }
}
