import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A group of the prey widget, which can be clicked as a whole.
MouseArea {
    id: half

    property string caption
    property alias rows: rowColumn.data

    width: parent.width
    height: rowColumn.y + rowColumn.height
    hoverEnabled: true

    Rectangle {
        anchors.fill: parent
        visible: half.containsMouse
        color: VelmoStyle.rowHover
    }

    VelmoText {
        x: VelmoStyle.marginSmall
        styleType: "Section"
        text: half.caption
    }

    Column {
        id: rowColumn

        y: VelmoStyle.valueRowHeight
        width: parent.width
    }
}
