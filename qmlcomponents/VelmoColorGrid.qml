import QtQuick 2.15

/// Colours to choose one from, by mouse or with the arrow keys; one stop of the Tab key. It only asks: currentIndex
/// changes when the controller says so.
Grid {
    id: grid

    property var colors: []
    property int currentIndex: -1

    signal selected(int index)

    function step(distance) {
        const index = currentIndex < 0 ? 0 : currentIndex + distance;
        if (index >= 0 && index < colors.length)
            selected(index);
    }

    columns: 19
    spacing: VelmoStyle.marginNarrow
    opacity: enabled ? 1 : 0.4
    activeFocusOnTab: true

    Keys.onLeftPressed: step(-1)
    Keys.onRightPressed: step(1)
    Keys.onUpPressed: step(-columns)
    Keys.onDownPressed: step(columns)

    Repeater {
        model: grid.colors

        Rectangle {
            width: 30
            height: 15
            color: modelData
            border.color: mouse.containsMouse ? VelmoStyle.bronze : VelmoStyle.ink

            MouseArea {
                id: mouse

                anchors.fill: parent
                hoverEnabled: true
                onPressed: {
                    grid.forceActiveFocus(Qt.MouseFocusReason);
                    grid.selected(index);
                }
            }

            Rectangle {
                anchors.fill: parent
                anchors.margins: -1
                color: "transparent"
                border.color: grid.activeFocus ? VelmoStyle.focus : VelmoStyle.ivory
                border.width: grid.activeFocus ? 2 : 1
                visible: index === grid.currentIndex
            }
        }
    }
}
