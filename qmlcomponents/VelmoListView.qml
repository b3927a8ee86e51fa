import QtQuick 2.15

/// A list to choose from, by mouse or with the arrow keys. Its delegate is a VelmoListRow, or something made of one:
///
///     VelmoListView {
///         model: controller.names
///         delegate: VelmoListRow { text: modelData }
///         onActivated: controller.open(currentIndex)
///     }
VelmoScrollArea {
    id: list

    property alias model: view.model
    property alias delegate: view.delegate
    property alias currentIndex: view.currentIndex
    property alias currentItem: view.currentItem
    property alias count: view.count
    property alias spacing: view.spacing
    property alias view: view
    /// Every second row stands on a lighter ground.
    property bool striped: false

    /// A row was chosen with the mouse or the keyboard, also when it was the current one already.
    signal selected(int index)
    /// A double click. Return is left to the dialog, whose primary button should do the same.
    signal activated(int index)
    signal contextMenuRequested(int index)

    function select(index) {
        if (view.count === 0)
            return;
        view.currentIndex = Math.max(0, Math.min(index, view.count - 1));
        view.positionViewAtIndex(view.currentIndex, ListView.Contain);
        selected(view.currentIndex);
    }

    activeFocusOnTab: true
    flickable: view
    showsFocus: activeFocus && view.currentIndex < 0

    Keys.onPressed: {
        const page = Math.max(1, Math.floor(view.height / Math.max(1, view.currentItem ? view.currentItem.height : 1)) - 1);
        const targets = {
            [Qt.Key_Up]: view.currentIndex - 1, [Qt.Key_Down]: view.currentIndex + 1,
            [Qt.Key_PageUp]: view.currentIndex - page, [Qt.Key_PageDown]: view.currentIndex + page,
            [Qt.Key_Home]: 0, [Qt.Key_End]: view.count - 1
        };
        if (!(event.key in targets)) {
            event.accepted = false;
            return;
        }
        select(targets[event.key]);
    }

    ListView {
        id: view

        readonly property VelmoListView list: list

        anchors.fill: parent
        currentIndex: -1
        highlightMoveDuration: 0
        keyNavigationEnabled: false
    }
}
