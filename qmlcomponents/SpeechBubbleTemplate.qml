import QtQuick 2.15

/// A text over the map. The item is as large as its letters; the overlay places and shows it.
Item {
    id: root

    property QtObject controller
    readonly property int maximumWidth: 288

    width: Math.ceil(talkbox.contentWidth)
    height: Math.ceil(talkbox.contentHeight)
    visible: false

    VelmoText {
        id: talkbox

        x: Math.round((root.width - width) / 2)
        width: root.maximumWidth
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.Wrap
        textFormat: Text.StyledText
        style: Text.Outline
        color: root.controller.textColor
        text: root.controller.text
    }

    Loader {
        anchors.fill: parent
        active: root.controller.showBoundingRect
        sourceComponent: Rectangle {
            color: "transparent"
            border.color: talkbox.color
        }
    }
}
