import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qml"

/// The groups of spells and, behind a line, the spells that wait.
Item {
    id: bar

    property var spellGroupCooldowns: []
    property var spellCooldowns: []

    readonly property int pitch: VelmoStyle.cooldownIconSize + VelmoStyle.marginNarrow

    implicitHeight: pitch + VelmoStyle.marginNarrow

    // No row: the lists change just before a frame is drawn, and it would place new icons a frame later. By number, so
    // that the icons of the groups stay, with their tooltips, when the lists are replaced.
    Repeater {
        model: bar.spellGroupCooldowns.length

        CooldownIcon {
            x: VelmoStyle.marginNarrow + index * bar.pitch
            y: VelmoStyle.marginNarrow
            cooldown: bar.spellGroupCooldowns[index] || null
        }
    }

    VelmoSeparator {
        id: line

        x: bar.spellGroupCooldowns.length * bar.pitch + VelmoStyle.marginSmall
        y: VelmoStyle.marginNarrow
        height: VelmoStyle.cooldownIconSize
        vertical: true
    }

    Repeater {
        model: bar.spellCooldowns.length

        CooldownIcon {
            x: line.x + VelmoStyle.marginNormal + index * bar.pitch
            y: VelmoStyle.marginNarrow
            cooldown: bar.spellCooldowns[index] || null
        }
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("cooldownbar_lenshelp_caption")
        content: qsTrId("cooldownbar_lenshelp")
    }
}
