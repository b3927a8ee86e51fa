import QtQuick 2.15
import QtQuick.Window 2.15

/// Content higher than its place, such as a long text. Its children stand below each other; the width that they may
/// take is contentWidth. It follows the keyboard from control to control.
VelmoScrollArea {
    id: view

    default property alias content: column.data
    property int padding: frame === "" ? 0 : VelmoStyle.marginNormal
    readonly property int contentWidth: column.width
    readonly property Item focusedItem: Window.activeFocusItem

    function holds(item) {
        return item !== null && (item === column || holds(item.parent));
    }

    /// Scrolls no further than it must. Of an item that is too high, the top is shown.
    function reveal(item) {
        const top = item.mapToItem(flick, 0, 0).y - VelmoStyle.marginSmall;
        const below = top + item.height + 2 * VelmoStyle.marginSmall - flick.height;
        scrollBy(Math.min(top, Math.max(0, below)));
    }

    showsFocus: focusedItem === view
    activeFocusOnTab: flick.contentHeight > flick.height
    flickable: flick
    onFocusedItemChanged: {
        if (holds(focusedItem))
            reveal(focusedItem);
    }

    Keys.onPressed: scrollByKey(event)

    Flickable {
        id: flick

        anchors.fill: parent
        contentHeight: column.height + 2 * view.padding

        Column {
            id: column

            x: view.padding
            y: view.padding
            width: flick.width - 2 * view.padding
        }
    }
}
