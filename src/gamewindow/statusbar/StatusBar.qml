import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qml"

/// The status bar above or below the map. The skills stand below the supplies, in the compact style beside them.
StatusBarGround {
    id: bar

    readonly property bool parallel: controller.dialogStyle === StatusBarController.Parallel
    readonly property bool large: controller.dialogStyle === StatusBarController.Large
    readonly property int padding: VelmoStyle.marginSmall
    readonly property int gap: 8
    readonly property int innerWidth: width - 2 * padding
    readonly property int signsRoom: signs.width > 0 ? signs.width + gap : 0

    readonly property int compactSkillWidth: 46
    readonly property int leastSkillWidth: 100
    readonly property int leastSupplyWidth: 120
    /// Signs in the same row count as five, so that the map keeps its place when they come and go.
    readonly property int fittingSkills: {
        const room = innerWidth - (parallel ? 0 : 5 * signs.signPitch);
        return compact ? Math.max(0, (room - 2 * leastSupplyWidth) / compactSkillWidth)
                       : Math.max(1, room / leastSkillWidth);
    }
    readonly property int skillRows: Math.ceil(skills.length / Math.max(1, fittingSkills))
    readonly property int skillColumns: Math.max(1, compact ? skills.length : Math.ceil(skills.length / Math.max(1, skillRows)))

    // The default and the large style have the signs below the supplies, and keep a row for them.
    implicitHeight: compact ? 20 : skillGrid.y + Math.max(skillRows, parallel ? 0 : 1) * VelmoStyle.rowHeight + 2

    Item {
        id: supplies

        readonly property int barHeight: bar.compact ? 14 : bar.large ? 22 : 16

        x: bar.padding
        y: 3
        width: bar.innerWidth - (bar.compact || bar.parallel ? bar.signsRoom : 0)
            - (bar.compact && bar.skills.length > 0 ? skillGrid.width + bar.gap : 0)
        height: bar.parallel ? 2 * barHeight + 1 : barHeight

        StatusBarHealthMana {
            id: hitpointsBar

            width: bar.parallel ? supplies.width : Math.floor((supplies.width - bar.gap) / 2)
            height: supplies.barHeight
            supply: bar.hitpoints
        }

        StatusBarHealthMana {
            id: manaBar

            x: bar.parallel ? 0 : hitpointsBar.width + bar.gap
            y: supplies.height - height
            width: (shieldBar.visible ? shieldBar.x - bar.gap : supplies.width) - x
            height: supplies.barHeight
            supply: bar.mana
        }

        StatusBarHealthMana {
            id: shieldBar

            x: supplies.width - width
            y: manaBar.y
            width: Math.round(0.36 * hitpointsBar.width)
            height: supplies.barHeight
            visible: bar.hasShield
            supply: bar.shield
        }
    }

    Grid {
        id: skillGrid

        readonly property int cellWidth:
            (bar.innerWidth - (bar.parallel ? 0 : bar.signsRoom) + bar.gap) / bar.skillColumns - bar.gap

        x: bar.compact ? supplies.x + supplies.width + bar.gap : bar.padding
        y: bar.compact ? 1 : supplies.y + supplies.height + (bar.parallel ? 2 : 1)
        columns: bar.skillColumns
        columnSpacing: bar.compact ? 0 : bar.gap

        Repeater {
            model: bar.skills

            StatusBarSkill {
                width: bar.compact ? implicitWidth : skillGrid.cellWidth
                visible: !bar.compact || index < bar.fittingSkills
                entry: modelData
                showsProgress: !bar.compact
                onXpBoostClicked: bar.controller.onClickedOpenStoreXPBoost()
            }
        }
    }

    StatesBar {
        id: signs

        x: bar.width - bar.padding - width
        y: bar.parallel ? supplies.y + Math.floor((supplies.height - height) / 2) : skillGrid.y + 2
        width: Math.min(playerStates.length * signPitch, Math.floor(bar.width / 4))
        playerStates: bar.controller.playerStates
    }
}
