import QtQuick 2.15

/// Keeps the mouse from a part of the interface that the tutorial hasn't marked.
MouseArea {
    id: filterMouseArea

    /// Shows how the filters divide the window.
    property bool showDebugOverlay: false

    z: 999
    acceptedButtons: Qt.AllButtons
    hoverEnabled: true
    preventStealing: true
    // Without a handler the wheel would go on to what lies below.
    onWheel: wheel.accepted = true

    Loader {
        anchors.fill: parent
        active: filterMouseArea.showDebugOverlay
        sourceComponent: Rectangle {
            color: Qt.rgba(Math.random(), Math.random(), Math.random())
            border.color: "white"
            opacity: 0.3
        }
    }
}
