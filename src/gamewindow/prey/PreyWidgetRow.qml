import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A prey or a hunting task in the sidebar: its face, its name, how far it is and its signs.
Item {
    id: row

    property bool active: false
    property string name
    property real filled: 0
    property color barColor: VelmoStyle.bronzeLight
    /// Pictures, as paths in "qrc:".
    property var signs: []
    property string tooltipText
    property alias picture: face.content

    width: parent.width
    height: VelmoStyle.battleRowHeight + VelmoStyle.marginNarrow

    VelmoFace {
        id: face

        x: VelmoStyle.marginSmall
        y: VelmoStyle.marginNarrow
    }

    VelmoText {
        id: nameText

        x: face.x + face.width + VelmoStyle.marginNormal
        y: row.active ? VelmoStyle.marginNarrow : 6
        width: signRow.x - x
        color: row.active ? VelmoStyle.ivory : VelmoStyle.ash
        elide: Text.ElideRight
        text: row.name
    }

    SlimProgressbar {
        x: face.x + face.width + VelmoStyle.marginNormal
        y: 19
        width: parent.width - x - VelmoStyle.marginSmall
        height: 4
        visible: row.active
        progressbarPercent: Math.max(0, Math.min(1, row.filled))
        progressbarColor: row.barColor
    }

    Row {
        id: signRow

        x: parent.width - width - VelmoStyle.marginSmall
        y: nameText.y
        spacing: VelmoStyle.marginNarrow

        Repeater {
            model: row.signs

            Image { source: "qrc:" + modelData; smooth: false }
        }
    }

    VelmoTooltip {
        text: row.tooltipText
        elided: nameText
    }
}
