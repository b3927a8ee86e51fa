import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The row of the inventory panel that chooses against whom the character fights.
Item {
    id: controls

    property QtObject tactics

    width: VelmoStyle.sidebarWidth
    height: buttons.height

    VelmoText {
        x: 4
        anchors.verticalCenter: parent.verticalCenter
        styleType: "Label"
        text: qsTrId("combat_pvp_mode")
    }

    Row {
        id: buttons

        x: 65
        spacing: 3

        Repeater {
            model: [
                { mode: Tactics.Dove, name: "dove", tooltip: qsTrId("combat_pvp_dove_tooltip") },
                { mode: Tactics.WhiteHand, name: "whitehand", tooltip: qsTrId("combat_pvp_whitehand_tooltip") },
                { mode: Tactics.YellowHand, name: "yellowhand", tooltip: qsTrId("combat_pvp_yellowhand_tooltip") },
                { mode: Tactics.RedFist, name: "redfist", tooltip: qsTrId("combat_pvp_redfist_tooltip") }
            ]

            CombatButton {
                objectName: modelData.name
                buttonShouldBeChecked: controls.tactics.pvpMode === modelData.mode
                imageSource: "qrc:/images/button-pvp-" + modelData.name + "-up.png"
                tooltipText: modelData.tooltip
                onClicked: controls.tactics.onPvPModeRequested(modelData.mode)
            }
        }
    }
}
