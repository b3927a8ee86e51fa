import QtQuick 2.15

/// The small picture of a creature in a list, with the rings that mark it. Takes the item that draws it, with the size
/// that it draws.
Rectangle {
    id: face

    /// Colours, from the outside in.
    property var rings: []
    /// A person is shown unscaled from the crown down, anything else shrinks to fit.
    property bool isPerson: false
    default property alias content: holder.data

    implicitWidth: VelmoStyle.faceSize
    implicitHeight: VelmoStyle.faceSize
    color: VelmoStyle.oakPressed
    border.color: VelmoStyle.edgeSoft

    Item {
        anchors.fill: parent
        anchors.margins: 1
        // Only where it is needed: each clipped item is drawn in a call of its own.
        clip: face.isPerson

        Item {
            id: holder

            x: Math.floor((parent.width - width) / 2)
            y: face.isPerson ? 0 : Math.floor((parent.height - height) / 2)
            width: children.length > 0 ? children[0].width : 0
            height: children.length > 0 ? children[0].height : 0
            scale: face.isPerson ? 1 : Math.min(1, parent.width / Math.max(1, width, height))
        }
    }

    Repeater {
        model: face.rings

        Rectangle {
            anchors.fill: parent
            anchors.margins: index
            color: "transparent"
            border.color: modelData
        }
    }
}
