import QtQuick 2.15

/// A plate of wood. Its frame takes 2 pixels at each edge.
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
