import QtQml.Models 2.15
import QtQuick 2.15

/// What a list and a grid to choose from have in common: one current entry that the user moves. Documents take
/// VelmoListView or VelmoGridView.
VelmoScrollArea {
    id: area

    /// -1 for none. Only the document and the user choose another entry, never the model: when rows come, go or change
    /// places, the index follows the entry.
    property int currentIndex: -1
    /// Off in the game window, where the chat keeps the keyboard.
    property bool takesKeyboard: true
    /// Stands in the middle while there are no entries.
    property string emptyText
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
        selected(currentIndex);
    }

    function showCurrent() {
        if (hasRoom && currentIndex >= 0)
            flickable.positionViewAtIndex(currentIndex, ListView.Contain);
    }

    /// Qt's views choose an entry by themselves when their model changes.
    function correctView() {
        if (flickable !== null)
            flickable.currentIndex = currentIndex < flickable.count ? currentIndex : -1;
    }

    function holdEntry() {
        if (entry.model !== null)
            entry.setCurrentIndex(entry.model.index(currentIndex, 0), ItemSelectionModel.NoUpdate);
    }

    function followEntry() {
        if (!entry.currentIndex.valid)
            holdEntry();
        else if (entry.currentIndex.row !== currentIndex)
            writer.write(entry.currentIndex.row);
    }

    activeFocusOnTab: takesKeyboard
    showsFocus: activeFocus && flickable.currentIndex < 0
    Component.onCompleted: correctView()
    onHasRoomChanged: Qt.callLater(showCurrent)
    onCurrentIndexChanged: {
        holdEntry();
        correctView();
        Qt.callLater(showCurrent);
    }

    ItemSelectionModel {
        id: entry

        model: area.flickable !== null && area.flickable.model && area.flickable.model.rowCount ? area.flickable.model
                                                                                                : null
        onModelChanged: area.holdEntry()
    }

    // The view must have taken in all of a change before its current row moves, or its delegates lose their places.
    Connections {
        target: entry.model

        function onRowsInserted() {
            Qt.callLater(area.followEntry);
        }

        function onRowsRemoved() {
            Qt.callLater(area.followEntry);
        }

        function onRowsMoved() {
            Qt.callLater(area.followEntry);
        }

        function onLayoutChanged() {
            Qt.callLater(area.followEntry);
        }
    }

    Connections {
        target: area.flickable

        function onModelChanged() {
            area.correctView();
            Qt.callLater(area.showCurrent);
        }

        // These two come while the view is at work.
        function onCountChanged() {
            Qt.callLater(area.correctView);
        }

        function onCurrentIndexChanged() {
            Qt.callLater(area.correctView);
        }
    }

    PropertyWriter {
        id: writer

        target: area
        property: "currentIndex"
    }

    Loader {
        anchors.fill: parent
        anchors.margins: VelmoStyle.marginWide
        active: area.emptyText !== "" && area.flickable !== null && area.flickable.count === 0
        sourceComponent: VelmoParagraph {
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            styleType: "Hint"
            text: area.emptyText
        }
    }
}
