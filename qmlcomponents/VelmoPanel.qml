import QtQuick 2.15

/// A plate of wood. Content starts 2 pixels from its edge.
Item {
    property string texture: "background"

    VelmoTexture {
        anchors.fill: parent
        name: texture
    }

    VelmoFrame {
        anchors.fill: parent
        name: "frame-panel"
    }
}
