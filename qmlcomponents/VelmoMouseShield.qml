import QtQuick 2.15

/// Keeps the mouse from everything below a dialog or menu, which stands in the placeholder.
MouseArea {
    property alias mouseShieldVisible: viewBlocker.visible
    /// Where the dialog's frame begins.
    readonly property real frameTop: Math.min(
        height, ...Array.from(placeholder.visibleChildren, root => root.frameTop ?? root.y))

    signal anyButtonClicked()

    id: mouseShild
    anchors.fill: parent
    acceptedButtons: Qt.AllButtons
    hoverEnabled: true
    onClicked: anyButtonClicked()
    // A handler, even an empty one, takes the wheel, and a Tab that the content hasn't used.
    onWheel: {}

    Keys.onTabPressed: {}
    Keys.onBacktabPressed: {}

    Rectangle {
        id: viewBlocker

        anchors.fill: parent
        color: "black"
        opacity: 0.5
        visible: false
    }

    Item {
        id: placeholder

        objectName: "placeholder"
        anchors.fill: parent
    }
}
