import QtQuick 2.15

/// A text that leads to a web page or another place.
VelmoText {
    id: link

    signal clicked()

    styleType: "Normal"
    color: VelmoStyle.link
    activeFocusOnTab: true

    Keys.onReturnPressed: clicked()
    Keys.onEnterPressed: clicked()
    Keys.onSpacePressed: clicked()

    Rectangle {
        y: link.baselineOffset + 1
        width: link.contentWidth
        height: 1
        color: link.color
        visible: mouse.containsMouse
    }

    MouseArea {
        id: mouse

        anchors.fill: parent
        hoverEnabled: true
        cursorShape: Qt.PointingHandCursor
        onClicked: link.clicked()
        // With a handler, the second of two quick clicks is none: a page opens once.
        onDoubleClicked: {}
    }

    VelmoFocusRing {
        anchors.margins: -2
        square: true
        visible: link.activeFocus
    }
}
