import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The small button at the end of a table's cell. It does what Return or a right click on the row does, so Tab passes
/// it by. Plainer than a VelmoButton, because every row has one.
MouseArea {
    id: button

    property string imageSource

    x: parent.width - width - VelmoStyle.marginSmall
    y: Math.floor((parent.height - height) / 2)
    width: VelmoStyle.panelButtonSize
    height: VelmoStyle.panelButtonSize
    hoverEnabled: true

    VelmoFrame {
        anchors.fill: parent
        name: button.pressed ? "button-down" : button.containsMouse ? "button-hover" : "button"
        ring: 3
    }

    Image {
        x: Math.floor((button.width - width) / 2) + (button.pressed ? 1 : 0)
        y: Math.floor((button.height - height) / 2) + (button.pressed ? 1 : 0)
        source: button.containsMouse && !button.pressed ? button.imageSource.replace("qrc:", "image://lit")
                                                        : button.imageSource
        smooth: false
    }
}
