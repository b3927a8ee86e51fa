import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// What a list and a grid to choose from have in common: one current entry that the user moves. Documents take
/// VelmoListView or VelmoGridView.
VelmoScrollArea {
    id: area

    /// -1 for none. Only the document and the user choose another entry, never the model: when rows of an item model
    /// come, go or change places, the index follows the entry, and ends with it. Another model leaves it as it is.
    property int currentIndex: -1
    /// What the entries are, such as a category and a search text. Those of another subject are seen from the top,
    /// while new ones of the same leave the view where the player has scrolled to. Without a subject, a new model shows
    /// the current entry.
    property string subject
    /// Off where something else keeps the keyboard, such as the chat in the game window.
    property bool takesKeyboard: true
    /// For entries that a single click opens. Only Return activates them: a double click has clicked them already.
    property bool opensByClick: false
    /// Return does what a double click does. Elsewhere it is left to the dialog.
    property bool returnActivates: opensByClick
    /// Off where the document keeps the number of an entry that moves under the eyes of the player.
    property bool showsNewIndex: true
    // Those of a VelmoAnswerNotice.
    property string emptyText
    property string loadingText
    readonly property bool hasRoom: flickable !== null && flickable.width > 0 && flickable.height > 0

    /// Where the player has scrolled to. The view forgets it when it gets another model.
    property real place: 0
    // What is to be shown once the view has taken in all of a change.
    property var shownSubject
    property bool isIndexNew: true
    property bool isModelNew: false
    /// What was to be done later may still come when the document is going.
    property bool isGoing: false

    /// An entry was chosen with the mouse, the keyboard or select(), also when it was the current one already.
    signal selected(int index)
    /// A double click, or Return.
    signal activated(int index)

    function select(index) {
        if (flickable.count === 0)
            return;
        entry.row = Math.max(0, Math.min(index, flickable.count - 1));
        correctView();
        settle();
        showCurrent();
        selected(currentIndex);
    }

    /// For a document that removes the chosen entry and goes on with the next one, which stands there now.
    function stayAt(index) {
        entry.row = Math.min(index, entry.model.rowCount() - 1);
    }

    /// For a key that moves nothing.
    function takeReturn(event) {
        const isReturn = event.key === Qt.Key_Return || event.key === Qt.Key_Enter;
        event.accepted = isReturn && returnActivates && currentIndex >= 0 && !(event.modifiers & ~Qt.KeypadModifier);
        if (event.accepted)
            activated(currentIndex);
    }

    function showCurrent() {
        if (hasRoom && currentIndex >= 0)
            flickable.positionViewAtIndex(currentIndex, ListView.Contain);
    }

    function showPlace(distance) {
        flickable.forceLayout();
        flickable.contentY = flickable.originY;
        scrollBy(distance);
    }

    function settle() {
        if (!hasRoom || isGoing)
            return;
        const isOther = shownSubject !== undefined && shownSubject !== subject;
        // Also for entries that are still to come.
        if (isOther)
            place = 0;
        if (isOther || (isModelNew && subject !== ""))
            showPlace(place);
        if (isIndexNew || (isModelNew && subject === ""))
            showCurrent();
        shownSubject = subject;
        isIndexNew = isModelNew = false;
    }

    /// Qt's views choose an entry by themselves when their model changes, and may scroll to it.
    function correctView() {
        if (flickable === null)
            return;
        flickable.forceLayout();
        const seenFrom = flickable.contentY;
        flickable.currentIndex = currentIndex < flickable.count ? currentIndex : -1;
        flickable.contentY = seenFrom;
    }

    activeFocusOnTab: takesKeyboard
    showsFocus: activeFocus && flickable.currentIndex < 0
    Component.onCompleted: correctView()
    Component.onDestruction: isGoing = true
    onHasRoomChanged: {
        isIndexNew = true;
        Qt.callLater(settle);
    }
    onSubjectChanged: Qt.callLater(settle)
    onCurrentIndexChanged: {
        // The same entry in another row has only moved.
        if (entry.row !== currentIndex) {
            entry.row = currentIndex;
            isIndexNew = isIndexNew || showsNewIndex;
            Qt.callLater(settle);
        }
        Qt.callLater(correctView);
    }

    ChosenEntry {
        id: entry

        model: area.flickable !== null && area.flickable.model && area.flickable.model.rowCount ? area.flickable.model
                                                                                                : null
        onRowChanged: writer.write(row)
    }

    Connections {
        target: area.flickable

        function onContentYChanged() {
            // While the model is exchanged there is none.
            if (area.flickable.count > 0)
                area.place = area.flickable.contentY - area.flickable.originY;
        }

        function onModelChanged() {
            area.correctView();
            area.isModelNew = true;
            Qt.callLater(area.settle);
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

    VelmoAnswerNotice {
        isAlone: area.flickable !== null && area.flickable.count === 0
        loadingText: area.loadingText
        emptyText: area.emptyText
    }
}
