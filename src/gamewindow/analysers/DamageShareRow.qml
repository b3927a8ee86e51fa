import QtQuick 2.15
import "qrc:/qmlcomponents"

/// What share one kind of damage, or one attacker, has in all damage or in that of one attacker.
Item {
    id: row

    property url imageSource
    property string name
    /// Alternative texts, or "" for a share without an amount.
    property string amountText
    property int percentage
    property string tooltipText
    property bool selected: false

    implicitWidth: 156
    implicitHeight: VelmoStyle.valueRowHeight + 5

    Rectangle {
        x: -VelmoStyle.marginNarrow
        width: row.width - 2 * x
        height: row.height
        visible: row.selected
        color: VelmoStyle.select
    }

    Image {
        y: 2
        source: row.imageSource
        smooth: false
    }

    VelmoText {
        id: nameText

        x: row.imageSource == "" ? 0 : 16
        width: Math.min(implicitWidth, shareText.x - x - (row.amountText === "" ? VelmoStyle.marginSmall : 34))
        styleType: row.selected ? "Normal" : "Label"
        elide: Text.ElideRight
        text: row.name
    }

    VelmoText {
        x: nameText.x + nameText.width + VelmoStyle.marginSmall
        width: shareText.x - x
        horizontalAlignment: Text.AlignRight
        elide: Text.ElideRight
        text: row.amountText
    }

    VelmoText {
        id: shareText

        x: row.width - width
        width: row.amountText === "" ? implicitWidth : 36
        horizontalAlignment: Text.AlignRight
        styleType: row.selected ? "Normal" : row.amountText === "" ? "Label" : "Hint"
        text: qsTrId("damageinput_damage_percentage_only").arg(row.percentage)
    }

    SlimProgressbar {
        y: VelmoStyle.valueRowHeight
        width: row.width
        height: 4
        progressbarPercent: Math.min(1, row.percentage / 100)
        progressbarColor: VelmoStyle.bronze
    }

    VelmoTooltip {
        heading: row.name
        text: row.tooltipText
    }
}
