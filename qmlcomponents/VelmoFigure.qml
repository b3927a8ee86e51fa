import QtQuick 2.15

/// A picture in a frame, such as an outfit, a mount or a creature. Takes the item that draws it, with the size that it
/// draws; one that is too large shrinks to fit.
Item {
    id: figure

    property bool showsFocus: activeFocus
    default property alias content: holder.data

    implicitWidth: VelmoStyle.figureSize
    implicitHeight: VelmoStyle.figureSize

    BorderImage {
        anchors.fill: parent
        source: "qrc:/images/containerslot.png"
        border { left: 1; top: 1; right: 1; bottom: 1 }
        smooth: false
    }

    Item {
        id: holder

        anchors.centerIn: parent
        width: children.length > 0 ? children[0].width : 0
        height: children.length > 0 ? children[0].height : 0
        scale: Math.min(1, (figure.width - 2) / Math.max(1, width), (figure.height - 2) / Math.max(1, height))
        opacity: figure.enabled ? 1 : 0.4
    }

    VelmoFocusRing {
        square: true
        visible: figure.showsFocus
    }
}
