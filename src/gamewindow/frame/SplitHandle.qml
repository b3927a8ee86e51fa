import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The line between the map and what lies below it, to be dragged up and down.
MouseArea {
    id: handle

    property real gripY
    readonly property bool lit: containsMouse || pressed
    property bool moved: false

    /// Whoever places the handle moves it.
    signal dragged(int distance)
    signal dropped()

    function drop() {
        if (moved)
            dropped();
    }

    height: 4
    hoverEnabled: true

    onLitChanged: {
        if (typeof velmoMouseCursorController !== "undefined")
            velmoMouseCursorController.setResizeVertical(lit);
    }
    onPressed: {
        gripY = mouse.y;
        moved = false;
    }
    onPositionChanged: {
        if (!pressed)
            return;
        moved = true;
        dragged(mouse.y - gripY);
    }
    onReleased: drop()
    // The mouse was taken away before the button was released.
    onCanceled: drop()

    Row {
        anchors.centerIn: parent
        spacing: VelmoStyle.marginSmall

        Repeater {
            model: 5

            Rectangle {
                width: 2
                height: 2
                color: handle.lit ? VelmoStyle.bronzeLight : VelmoStyle.bronze
            }
        }
    }
}
