import QtQuick 2.15
import "qrc:/qmlcomponents"

/// How much of one element's damage reaches a creature, with a mark at the usual amount.
Item {
    id: row

    property QtObject sensitivity

    readonly property color valueColor: !sensitivity.isKnown || sensitivity.value === 100 ? VelmoStyle.ivory
                                      : sensitivity.value > 100 ? VelmoStyle.positive : VelmoStyle.danger

    implicitHeight: 18

    Image {
        y: 2
        source: row.sensitivity.elementIcon
        smooth: false
    }

    VelmoText {
        x: 18
        y: 1
        styleType: "Label"
        text: row.sensitivity.elementName
    }

    SlimProgressbar {
        id: bar

        x: 86
        y: 7
        width: row.width - x - 46
        height: 4
        // The first third of fillPercentage belongs to what heals the creature.
        progressbarPercent: row.sensitivity.value < 0 ? row.sensitivity.fillPercentage
                          : Math.max(0, Math.min(1, 2 * row.sensitivity.fillPercentage - 0.66666))
        progressbarColor: row.sensitivity.value === 100 ? VelmoStyle.bronze : row.valueColor
    }

    Rectangle {
        x: bar.x + Math.round(bar.width * 2 / 3)
        y: 4
        width: 1
        height: 10
        color: VelmoStyle.bronzeLight
    }

    VelmoText {
        anchors.right: parent.right
        y: 1
        color: row.valueColor
        text: row.sensitivity.isKnown ? row.sensitivity.value + "%" : "?"
    }

    VelmoTooltip { text: row.sensitivity.readableSensitivity }
}
