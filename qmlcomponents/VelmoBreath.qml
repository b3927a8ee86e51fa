import QtQuick 2.15
import QtQuick.Window 2.15

/// Fades its component in and out over its parent while it is active: something there waits for the player.
Loader {
    id: breath

    anchors.fill: parent

    SequentialAnimation on opacity {
        // A minimised window would go on waking the computer for it.
        running: breath.active && breath.visible && breath.Window.visibility !== Window.Minimized
        loops: Animation.Infinite

        NumberAnimation { from: 0; to: 1; duration: VelmoStyle.breathDuration }
        NumberAnimation { from: 1; to: 0; duration: VelmoStyle.breathDuration }
    }
}
