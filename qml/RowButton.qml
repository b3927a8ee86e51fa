import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The small button at the end of a table's cell. It does what a right click on the row does, so Tab passes it by.
VelmoButton {
    x: parent.width - width - VelmoStyle.marginSmall
    y: Math.floor((parent.height - height) / 2)
    width: VelmoStyle.panelButtonSize
    height: VelmoStyle.panelButtonSize
    focusPolicy: Qt.NoFocus
}
