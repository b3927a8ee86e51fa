import QtQuick 2.15
import "qrc:/qmlcomponents"

/// How far the kills of a race have come, with marks at the first two of the three stages.
SlimProgressbar {
    id: bar

    property int kills
    property int killsForDetails1
    property int killsForDetails2
    property int killsForAll
    property bool complete: false

    implicitHeight: 4
    progressbarPercent: complete ? 1 : Math.min(1, kills / Math.max(1, killsForAll))
    progressbarColor: complete ? VelmoStyle.positive : VelmoStyle.bronze

    Repeater {
        model: [bar.killsForDetails1, bar.killsForDetails2]

        Rectangle {
            x: Math.round(bar.width * modelData / Math.max(1, bar.killsForAll))
            y: -2
            width: 1
            height: bar.height + 4
            color: VelmoStyle.sand
            visible: modelData > 0 && modelData < bar.killsForAll
        }
    }
}
