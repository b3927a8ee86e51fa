import QtQuick 2.15
import "qrc:/qml"

/// Name, bars and icons of a creature. The item lies on the creature's field; at the sides and the top of the map all
/// but the arcs stay inside. There are dozens of these, and all move when the player walks, so away from there only
/// nearEdge follows x and y.
Item {
    id: hud

    property QtObject creatureHUDInfo
    readonly property color healthColor: creatureHUDInfo.healthColor
    readonly property bool styleAsArc: creatureHUDInfo.showAsArc
    readonly property bool showHealthBar: creatureHUDInfo.showHealthBar && !styleAsArc
    readonly property bool showManaBar: creatureHUDInfo.showManaBar && !styleAsArc
    readonly property bool showManaShieldBar: creatureHUDInfo.showManaShieldBar && showManaBar

    readonly property int barWidth: 27
    readonly property int barHeight: 4
    readonly property int middle: width / 2
    readonly property int worldmapWidth: parent ? parent.width : 0
    /// How far name, bars and icons stand out of the item at its sides and its top, at most.
    readonly property int reach: Math.max(name.width / 2 - middle, icons.width, name.height + bars.height + 1)
    readonly property bool nearEdge: x < reach || y < reach || x > worldmapWidth - width - reach

    function clipX(wanted, partWidth) {
        return nearEdge ? Math.max(-x, Math.min(wanted, worldmapWidth - x - partWidth)) : wanted;
    }

    function clipY(wanted) {
        return nearEdge ? Math.max(-y, wanted) : wanted;
    }

    component Bar: SlimProgressbar {
        width: hud.barWidth
        height: hud.barHeight
    }

    width: VelmoStyle.mapWindowPixelPerField
    height: width
    z: creatureHUDInfo.isOwnCharacter ? 9999 : 0

    Loader {
        x: hud.middle - width / 2
        y: Math.ceil(10 * hud.creatureHUDInfo.scaleFactor) - height / 2
        active: hud.styleAsArc
        sourceComponent: HitpointsManaArcHud {
            scale: hud.creatureHUDInfo.scaleFactor
            hitpoinsHudVisible: hud.creatureHUDInfo.showHealthBar
            fillRateHitpoints: hud.creatureHUDInfo.healthPercent
            hitpointsBaseColor: hud.healthColor
            manaHudVisible: hud.creatureHUDInfo.showManaBar
            fillRateMana: hud.creatureHUDInfo.manaPercent
            manaBaseColor: "blue"
            manaShieldVisible: hud.creatureHUDInfo.showManaShieldBar
            fillRateManaShield: hud.creatureHUDInfo.manaShieldPercent
            manaShieldBaseColor: VelmoStyle.purple1
        }
    }

    VelmoText {
        id: name

        x: hud.clipX(hud.middle - Math.round(width / 2), Math.ceil(width))
        y: hud.clipY(-height - bars.height - 1)
        visible: hud.creatureHUDInfo.showCreatureName
        font: VelmoStyle.creatureHUDFont
        color: hud.healthColor
        style: Text.Outline
        text: hud.creatureHUDInfo.name
    }

    Item {
        id: bars

        x: hud.clipX(hud.middle - Math.round(width / 2), width)
        y: name.y + name.height + 1
        width: hud.barWidth
        height: (hud.showHealthBar + hud.showManaBar) * hud.barHeight + 1

        Bar {
            visible: hud.showHealthBar
            progressbarPercent: hud.creatureHUDInfo.healthPercent
            progressbarColor: hud.healthColor
        }

        Loader {
            y: hud.showHealthBar ? hud.barHeight : 0
            active: hud.showManaBar
            sourceComponent: Column {
                Rectangle {
                    readonly property real filled: hud.creatureHUDInfo.manaShieldPercent

                    width: filled > 0 ? Math.max(3, Math.round(hud.barWidth * filled)) : 0
                    height: 1
                    visible: hud.showManaShieldBar
                    color: "black"

                    Rectangle {
                        x: 1
                        width: parent.width - 2
                        height: 1
                        color: VelmoStyle.purple2
                    }
                }

                Bar {
                    progressbarPercent: hud.creatureHUDInfo.manaPercent
                    progressbarColor: "blue"
                }
            }
        }
    }

    Loader {
        id: icons

        readonly property var inRow: hud.creatureHUDInfo.horizontalCreatureIcons
        readonly property var inColumn: hud.creatureHUDInfo.verticalCreatureIcons
        readonly property var others: hud.creatureHUDInfo.creatureOtherIcons

        x: active ? hud.clipX(hud.width - Math.round(item ? item.centerX : 0), width) : 0
        // Where the map's upper edge pushes the name down, they go with it: else they would cover its letters.
        y: name.visible ? bars.y + bars.height + 1 : hud.clipY(1)
        active: inRow.length + inColumn.length + others.length > 0

        sourceComponent: Column {
            readonly property real centerX: Math.max(row.width, VelmoStyle.creatureIconSize) / 2

            spacing: VelmoStyle.marginNarrow

            Row {
                id: row

                spacing: VelmoStyle.marginNarrow

                Repeater {
                    model: icons.inRow

                    Image { source: modelData; smooth: false }
                }
            }

            Column {
                x: Math.floor(parent.centerX - VelmoStyle.creatureIconSize / 2)
                spacing: VelmoStyle.marginNarrow

                Repeater {
                    model: icons.inColumn

                    Image { source: modelData; smooth: false }
                }

                Repeater {
                    model: icons.others

                    Row {
                        spacing: VelmoStyle.marginNarrow

                        Image { source: modelData.image; smooth: false }

                        VelmoText {
                            visible: modelData.showValue
                            style: Text.Outline
                            text: modelData.value
                        }
                    }
                }
            }
        }
    }
}
