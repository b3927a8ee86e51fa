import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The buttons for the stance, the chase and the secure mode: in two columns, or in one row.
Grid {
    id: controls

    property QtObject tactics
    property bool inOneRow: false

    component Group: Grid {
        columns: parent.inOneRow ? 4 : 1
        spacing: VelmoStyle.marginNarrow
    }

    columns: 2
    spacing: inOneRow ? VelmoStyle.marginWide : VelmoStyle.marginSmall

    Group {
        CombatButton {
            objectName: "offensive"
            buttonShouldBeChecked: tactics.combatMode === Tactics.Offensive
            imageSource: "qrc:/images/button-combat-offensive-up.png"
            tooltipText: qsTrId("combat_offensive_tooltip")
            onClicked: tactics.onCombatModeRequested(Tactics.Offensive)
        }

        CombatButton {
            objectName: "balanced"
            buttonShouldBeChecked: tactics.combatMode === Tactics.Balanced
            imageSource: "qrc:/images/button-combat-balanced-up.png"
            tooltipText: qsTrId("combat_balanced_tooltip")
            onClicked: tactics.onCombatModeRequested(Tactics.Balanced)
        }

        CombatButton {
            objectName: "defensive"
            buttonShouldBeChecked: tactics.combatMode === Tactics.Defensive
            imageSource: "qrc:/images/button-combat-defensive-up.png"
            tooltipText: qsTrId("combat_defensive_tooltip")
            onClicked: tactics.onCombatModeRequested(Tactics.Defensive)
        }
    }

    Group {
        CombatButton {
            objectName: "stand"
            buttonShouldBeChecked: !tactics.chaseEnabled
            imageSource: "qrc:/images/button-stand-up.png"
            tooltipText: qsTrId("combat_stand_tooltip")
            onClicked: tactics.onChaseModeChangeRequested(false)
        }

        CombatButton {
            objectName: "chase"
            buttonShouldBeChecked: tactics.chaseEnabled
            imageSource: "qrc:/images/button-chase-up.png"
            tooltipText: qsTrId("combat_chase_tooltip")
            onClicked: tactics.onChaseModeChangeRequested(true)
        }

        // In one row the secure mode stands apart.
        Item {
            width: VelmoStyle.marginSmall
            height: 1
            visible: controls.inOneRow
        }

        CombatButton {
            objectName: "secureMode"
            buttonShouldBeChecked: tactics.secureModeEnabled
            imageSource: tactics.secureModeEnabled ? "qrc:/images/button-secure-on-up.png"
                                                   : "qrc:/images/button-secure-off-up.png"
            tooltipText: tactics.secureModeEnabled ? qsTrId("combat_secure_on_tooltip")
                                                   : qsTrId("combat_secure_off_tooltip")
            onClicked: tactics.onSecureModeEnabledRequested(!tactics.secureModeEnabled)
        }
    }
}
