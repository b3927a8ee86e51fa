import QtQuick 2.15

/// Pictures side by side to choose one from, by mouse or with the arrow keys: objects, outfits, mounts. Any item can be
/// a cell; the grid marks the current one and leaves the mouse to the cells as well. A cell that is out of sight may be
/// deleted, and made anew:
///
///     VelmoGridView {
///         model: controller.objects
///         delegate: ContainerSlot { objectAppearanceInstanceTypeId: typeId }
///         onActivated: controller.retrieve(index)
///     }
VelmoSelectionArea {
    id: grid

    property alias model: view.model
    property alias delegate: view.delegate
    property alias currentItem: view.currentItem
    property alias count: view.count
    property alias view: view
    /// The cells' size with the distance to the next one.
    property alias cellWidth: view.cellWidth
    property alias cellHeight: view.cellHeight
    /// Between the frame and the cells.
    property int padding: frame === "" ? VelmoStyle.marginNarrow : VelmoStyle.containerSlotsMargin

    readonly property int columns: Math.max(1, Math.floor(view.width / cellWidth))

    /// The height at which so many rows are seen whole.
    function heightFor(rows) {
        return rows * cellHeight - VelmoStyle.containerSlotsMargin + 2 * (padding + frameWidth);
    }

    /// The place so many rows below the current one in the same column, as far as there are rows.
    function cellBelow(rows) {
        const row = Math.floor(currentIndex / columns);
        const lastRow = Math.floor((count - 1) / columns);
        return currentIndex + (Math.max(0, Math.min(row + rows, lastRow)) - row) * columns;
    }

    flickable: view
    wheelStep: cellHeight

    Keys.onPressed: {
        const page = Math.max(1, Math.floor(view.height / cellHeight) - 1);
        const targets = {
            [Qt.Key_Left]: currentIndex - 1, [Qt.Key_Right]: currentIndex + 1,
            [Qt.Key_Up]: cellBelow(-1), [Qt.Key_Down]: cellBelow(1),
            [Qt.Key_PageUp]: cellBelow(-page), [Qt.Key_PageDown]: cellBelow(page),
            [Qt.Key_Home]: 0, [Qt.Key_End]: count - 1
        };
        if (!(event.key in targets))
            takeReturn(event);
        else
            select(currentIndex < 0 && event.key !== Qt.Key_End ? 0 : targets[event.key]);
    }

    GridView {
        id: view

        anchors.fill: parent
        anchors.margins: grid.padding
        anchors.rightMargin: 0
        // The distance below the last row is the view's own.
        anchors.bottomMargin: grid.padding - VelmoStyle.containerSlotsMargin
        currentIndex: -1
        cellWidth: VelmoStyle.containerSlotSize + VelmoStyle.containerSlotsMargin
        cellHeight: cellWidth
        keyNavigationEnabled: false
        // These two are as in the list.
        highlightFollowsCurrentItem: false
        cacheBuffer: 0
    }

    // Not the view's own highlight, with which it would scroll before a layout has given it its size.
    BorderImage {
        readonly property Item cell: view.currentItem

        parent: view.contentItem
        // The view puts its cells on 1.
        z: 2
        x: cell !== null ? cell.x : 0
        y: cell !== null ? cell.y : 0
        width: cell !== null ? cell.width : 0
        height: cell !== null ? cell.height : 0
        visible: cell !== null
        source: "qrc:/images/" + (grid.activeFocus ? "ui/focus.png" : "containerslot-goldenborder.png")
        border { left: 3; top: 3; right: 3; bottom: 3 }
        smooth: false
    }

    // Sees a press first and passes it on to the cell, which gets the rest of the click.
    MouseArea {
        property int pressedCell: -1
        property double pressedAt: 0

        anchors.fill: view
        acceptedButtons: Qt.LeftButton | Qt.RightButton
        onPressed: {
            mouse.accepted = false;
            const place = mapToItem(view.contentItem, mouse.x, mouse.y);
            const cell = view.indexAt(place.x, place.y);
            if (cell < 0)
                return;
            if (grid.takesKeyboard)
                grid.forceActiveFocus(Qt.MouseFocusReason);
            grid.select(cell);

            const now = Date.now();
            const isSecond = cell === pressedCell && now - pressedAt < Qt.styleHints.mouseDoubleClickInterval;
            pressedCell = mouse.button === Qt.LeftButton && !isSecond ? cell : -1;
            pressedAt = now;
            if (isSecond && mouse.button === Qt.LeftButton && !grid.opensByClick)
                grid.activated(cell);
        }
    }
}
