import QtQuick 2.15
import com.morvane.qmlcomponents 1.0

/// A list to choose from, by mouse or with the arrow keys. Its delegate is mostly a VelmoListRow or made of one:
///
///     VelmoListView {
///         model: controller.names
///         delegate: VelmoListRow { text: modelData }
///         onActivated: controller.open(currentIndex)
///     }
VelmoSelectionArea {
    id: list

    property alias model: view.model
    property alias delegate: view.delegate
    property alias currentItem: view.currentItem
    property alias count: view.count
    property alias spacing: view.spacing
    property alias view: view
    /// Typing goes to the next row whose text begins so. Names the role of that text, "modelData" for a list of
    /// texts. A second role behind a blank counts where no row has the typed text in the first.
    property string searchRole
    property string typedText
    /// Rows in which this role is true, or a text, are headings.
    property string headingRole
    /// Reads the rows of an item model.
    readonly property QtObject rowReader: (searchRole !== "" || headingRole !== "") && model && model.rowCount
                                          ? AbstractItemModelHelper.wrapInHelperProxyModel(model) : null

    /// Every second row stands on a lighter ground.
    property bool striped: false

    signal contextMenuRequested(int index)

    function entryAt(row) {
        return rowReader !== null ? rowReader.sourceItemDataByRowIndex(row) : model[row];
    }

    /// One role of it.
    function valueAt(row, role) {
        if (rowReader !== null)
            return rowReader.sourceDataByRowIndex(row, role);
        return role === "modelData" ? model[row] : model[row][role];
    }

    function isHeading(row) {
        return headingRole !== "" && Boolean(valueAt(row, headingRole));
    }

    /// From a heading it goes on in the same direction, and back where the list ends.
    function moveTo(target) {
        const start = Math.max(0, Math.min(target, count - 1));
        const onward = target < currentIndex ? -1 : 1;
        for (const direction of [onward, -onward]) {
            for (let row = start; row >= 0 && row < count; row += direction) {
                if (!isHeading(row)) {
                    select(row);
                    return;
                }
            }
        }
    }

    /// A new text starts behind the current row, a longer one at it.
    function search(text) {
        const start = Math.max(0, currentIndex + (typedText === "" ? 1 : 0));
        typedText += text.toLowerCase();
        typingEnds.restart();
        for (const role of searchRole.split(" ")) {
            for (let i = 0; i < count; ++i) {
                const row = (start + i) % count;
                if (!isHeading(row) && String(valueAt(row, role)).toLowerCase().startsWith(typedText)) {
                    select(row);
                    return;
                }
            }
        }
    }

    flickable: view

    Keys.onPressed: {
        const rowHeight = currentItem !== null ? currentItem.height : VelmoStyle.rowHeight;
        const page = Math.max(1, Math.floor(view.height / rowHeight) - 1);
        const targets = {
            [Qt.Key_Up]: currentIndex - 1, [Qt.Key_Down]: currentIndex + 1,
            [Qt.Key_PageUp]: currentIndex - page, [Qt.Key_PageDown]: currentIndex + page,
            [Qt.Key_Home]: 0, [Qt.Key_End]: view.count - 1
        };
        const isLetter = /[^\s\x00-\x1F\x7F]/.test(event.text);
        const opensMenu = event.key === Qt.Key_Menu
                          || (event.key === Qt.Key_F10 && event.modifiers === Qt.ShiftModifier);
        const types = searchRole !== "" && (isLetter || (typedText !== "" && event.text === " "));
        if (event.key in targets) {
            moveTo(targets[event.key]);
        } else if (opensMenu && currentItem !== null) {
            contextMenuRequested(currentIndex);
        } else if (types) {
            search(event.text);
        } else {
            takeReturn(event);
        }
    }

    Timer {
        id: typingEnds

        interval: 1000
        onTriggered: list.typedText = ""
    }

    ListView {
        id: view

        readonly property VelmoListView list: list

        anchors.fill: parent
        currentIndex: -1
        // It would scroll before a layout has given the list its height, and hide the rows above the current one.
        highlightFollowsCurrentItem: false
        keyNavigationEnabled: false
        // Otherwise it asks ahead for rows that a filter takes away before they are made, and waits for them until it
        // closes.
        cacheBuffer: 0
    }
}
