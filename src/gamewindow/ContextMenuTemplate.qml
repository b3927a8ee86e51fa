import QtQuick 2.15

/// The context menu. Its controller fills it, places it at the mouse, hands it the keys and closes it.
VelmoPanel {
    id: menu

    property QtObject controller
    readonly property var entries: controller.entries
    /// The row that the arrow keys or the mouse have reached; -1 for none.
    property int currentIndex: -1

    readonly property var rowItems: Array.from({ length: rows.count }, (_, index) => rows.itemAt(index))
    readonly property int rowsHeight: rowItems.reduce((height, row) => height + row.height, 0)

    function step(direction) {
        if (!entries.some(entry => !entry.isSeparator))
            return;
        let index = currentIndex < 0 && direction < 0 ? 0 : currentIndex;
        do
            index = (index + direction + entries.length) % entries.length;
        while (entries[index].isSeparator);
        currentIndex = index;
        const top = rowItems[index].y - flick.contentY;
        area.scrollBy(Math.min(top, Math.max(0, top + rowItems[index].height - flick.height)));
    }

    /// Whether the menu has a use for the key.
    function handleKey(key) {
        switch (key) {
        case Qt.Key_Up:
            step(-1);
            return true;
        case Qt.Key_Down:
            step(1);
            return true;
        case Qt.Key_Return:
        case Qt.Key_Enter:
        case Qt.Key_Space:
            if (currentIndex >= 0)
                controller.choose(entries[currentIndex]);
            return true;
        }
        return false;
    }

    width: Math.max(120, ...rowItems.map(row => row.implicitWidth)) + area.barWidth + 6
    height: Math.min(rowsHeight + 6, parent !== null ? parent.height : Infinity)
    onEntriesChanged: {
        currentIndex = -1;
        flick.contentY = 0;
    }

    VelmoFrame {
        anchors.fill: parent
        name: "frame-bronze"
    }

    VelmoScrollArea {
        id: area

        anchors.fill: parent
        anchors.margins: 3
        frame: ""
        barWhenNeeded: true
        flickable: flick

        Flickable {
            id: flick

            anchors.fill: parent
            contentHeight: menu.rowsHeight

            Column {
                Repeater {
                    id: rows

                    model: menu.entries

                    VelmoMenuRow {
                        width: flick.width
                        height: modelData.isSeparator ? VelmoStyle.menuSeparatorHeight : implicitHeight
                        enabled: !modelData.isSeparator
                        text: modelData.text
                        shortcutText: modelData.shortcutString
                        checkable: modelData.checkable
                        checked: modelData.checked
                        current: menu.currentIndex === index
                        onPositionChanged: menu.currentIndex = index
                        onEntered: menu.currentIndex = index
                        onExited: menu.currentIndex = -1
                        onClicked: menu.controller.choose(modelData)

                        VelmoSeparator {
                            x: 4
                            y: 2
                            width: parent.width - 8
                            visible: modelData.isSeparator
                        }
                    }
                }
            }
        }
    }
}
