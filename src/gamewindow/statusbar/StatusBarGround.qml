import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// What the status bar has at every edge: its wood, its menu, its help, and what it shows, ready to be laid out.
VelmoPanel {
    id: ground

    property QtObject controller
    readonly property bool compact: controller.dialogStyle === StatusBarController.Compact
    /// The level first.
    readonly property var skills:
        [controller.xpSkill, ...controller.skillList, controller.remainingSkill].filter(skill => skill !== null)

    readonly property StatusBarSupply hitpoints: StatusBarSupply {
        name: qsTrId("hit_points")
        kind: "health"
        symbol: "qrc:/images/hitpoints-symbol.png"
        current: ground.controller.currentHitpoints
        maximum: ground.controller.maxHitpoints
        filled: ground.controller.hitpointsPercent
    }
    readonly property StatusBarSupply mana: StatusBarSupply {
        name: qsTrId("mana")
        kind: "mana"
        symbol: "qrc:/images/mana-symbol.png"
        current: ground.controller.currentMana
        maximum: ground.controller.maxMana
        filled: ground.controller.manaPercent
    }
    readonly property StatusBarSupply shield: StatusBarSupply {
        name: qsTrId("mana_shield")
        kind: "shield"
        symbol: "qrc:/images/manashield-symbol.png"
        current: ground.controller.manaShield
        maximum: ground.controller.maxManaShield
        filled: ground.controller.manaShieldPercent
    }
    /// An empty one takes no room.
    readonly property bool hasShield: controller.showManaShield && shield.current > 0

    objectName: "statusBar"

    MouseArea {
        anchors.fill: parent
        z: 1
        acceptedButtons: Qt.RightButton
        onClicked: ground.controller.requestContextMenu()
    }

    Lenshelp {
        anchors.fill: parent
        caption: qsTrId("statusbar_lenshelp_caption")
        content: qsTrId("statusbar_lenshelp")
    }
}
