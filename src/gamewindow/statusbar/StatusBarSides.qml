import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The status bar left or right of the map: numbers, upright bars, skills and signs from top to bottom.
StatusBarGround {
    id: bar

    readonly property var supplies: hasShield ? [hitpoints, mana, shield] : [hitpoints, mana]
    readonly property int padding: VelmoStyle.marginSmall
    readonly property int innerWidth: width - 2 * padding
    readonly property int leastSupplyHeight: 60
    readonly property int fittingSkills:
        (height - gauges.y - leastSupplyHeight - signs.height) / (compact ? VelmoStyle.valueRowHeight : 21)

    implicitWidth: controller.dialogStyle === StatusBarController.Large ? 76 : 56

    Column {
        id: numbers

        x: bar.padding
        y: 3

        Repeater {
            model: bar.supplies

            Item {
                width: bar.innerWidth
                height: VelmoStyle.valueRowHeight

                Image { source: modelData.symbol }

                VelmoText {
                    x: 14
                    width: parent.width - x
                    horizontalAlignment: Text.AlignRight
                    styleType: text.length > 4 ? "ActionButtonOverlay" : ""
                    text: modelData.current
                }

                StatusBarSupplyTooltip { supply: modelData }
            }
        }
    }

    Row {
        id: gauges

        x: bar.padding
        y: numbers.y + numbers.height + VelmoStyle.marginNarrow
        spacing: bar.supplies.length > 2 ? 1 : 2

        Repeater {
            model: bar.supplies

            VelmoBar {
                width: Math.floor((bar.innerWidth + gauges.spacing) / bar.supplies.length) - gauges.spacing
                height: foot.y - gauges.y - VelmoStyle.marginSmall
                upright: true
                kind: modelData.kind
                filled: modelData.filled

                StatusBarSupplyTooltip { supply: modelData }
            }
        }
    }

    Column {
        id: foot

        x: bar.padding
        y: bar.height - height - bar.padding

        Repeater {
            model: bar.skills

            StatusBarSkill {
                width: bar.innerWidth
                visible: index < bar.fittingSkills
                entry: modelData
                stacked: true
                showsProgress: !bar.compact
                onXpBoostClicked: bar.controller.onClickedOpenStoreXPBoost()
            }
        }

        Column {
            id: signs

            readonly property int perRow: 3

            spacing: 3
            topPadding: VelmoStyle.marginNarrow

            Repeater {
                model: Math.ceil(bar.controller.playerStates.length / signs.perRow)

                StatesBar {
                    width: bar.innerWidth
                    playerStates: bar.controller.playerStates.slice(index * signs.perRow, (index + 1) * signs.perRow)
                }
            }
        }
    }
}
