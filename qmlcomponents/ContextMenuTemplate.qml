import QtQuick 2.15

/// The context menu. Its controller fills it, places it at the mouse and closes it.
VelmoPanel {
    id: menu

    property QtObject controller
    readonly property var entries: controller !== null ? controller.entries : []
    /// Reached with the arrow keys; the mouse takes over when it moves.
    property int currentIndex: -1

    function choose(entry) {
        entry.triggered();
        if (entry.checkable)
            entry.toggled(!entry.checked);
    }

    function step(direction) {
        if (!entries.some(entry => !entry.isSeparator))
            return;
        let index = currentIndex < 0 && direction < 0 ? 0 : currentIndex;
        do
            index = (index + direction + entries.length) % entries.length;
        while (entries[index].isSeparator);
        currentIndex = index;
    }

    width: Math.max(120, column.implicitWidth + 6)
    height: column.height + 6
    onEntriesChanged: currentIndex = -1

    Keys.onUpPressed: step(-1)
    Keys.onDownPressed: step(1)
    Keys.onReturnPressed: if (currentIndex >= 0) choose(entries[currentIndex])
    Keys.onEnterPressed: if (currentIndex >= 0) choose(entries[currentIndex])
    Keys.onSpacePressed: if (currentIndex >= 0) choose(entries[currentIndex])

    VelmoFrame {
        anchors.fill: parent
        name: "frame-bronze"
    }

    Column {
        id: column

        x: 3
        y: 3
        width: menu.width - 6

        Repeater {
            model: menu.entries

            VelmoMenuRow {
                width: column.width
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
                onClicked: menu.choose(modelData)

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
