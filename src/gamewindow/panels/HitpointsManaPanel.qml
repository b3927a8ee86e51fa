import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The character's hit points and mana.
VelmoSidebarPanel {
    id: panel

    implicitHeight: 39
    visible: panelController.visible

    Column {
        x: 4
        y: 4
        width: parent.width - x - 5
        spacing: 3

        StatusBarHealthMana {
            width: parent.width
            height: 14
            supply: StatusBarSupply {
                name: qsTrId("hit_points")
                kind: "health"
                symbol: "qrc:/images/hitpoints-symbol.png"
                current: panel.panelController.currentHitpoints
                maximum: panel.panelController.maxHitpoints
            }
        }

        StatusBarHealthMana {
            width: parent.width
            height: 14
            supply: StatusBarSupply {
                name: qsTrId("mana")
                kind: "mana"
                symbol: "qrc:/images/mana-symbol.png"
                current: panel.panelController.currentMana
                maximum: panel.panelController.maxMana
            }
        }
    }

    MouseArea {
        anchors.fill: parent
        acceptedButtons: Qt.RightButton
        onClicked: panel.panelController.requestContextMenu()
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("hp_mana_lenshelp_caption")
        content: qsTrId("hp_mana_lenshelp")
    }
}
