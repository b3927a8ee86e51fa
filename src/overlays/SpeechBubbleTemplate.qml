import QtQuick 2.15

/// A text over the map. The item is as large as its letters; the overlay places and shows it.
Item {
    id: root

    property QtObject controller
    readonly property int maximumWidth: 288

    // Even, so that all texts over one field have the same middle: the layout would take half a pixel between two of
    // them as a reason to set them side by side, where they read as one line.
    width: 2 * Math.ceil(talkbox.contentWidth / 2)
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
