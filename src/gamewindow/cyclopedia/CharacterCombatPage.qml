import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// How hard a character hits, and what protects it.
ColumnLayout {
    id: combat

    property QtObject controller
    readonly property QtObject stats: controller.combatStats

    component Line: RowLayout {
        id: line

        property string label
        property string value
        property url sign
        property string tooltipText

        Layout.fillWidth: true
        Layout.preferredHeight: VelmoStyle.controlHeight
        spacing: VelmoStyle.marginSmall

        VelmoText {
            Layout.fillWidth: true
            styleType: "Label"
            text: line.label

            VelmoTooltip { text: line.tooltipText }
        }

        Image {
            source: line.sign
            smooth: false
        }

        VelmoText { text: line.value }
    }

    spacing: VelmoStyle.marginNormal

    RowLayout {
        Layout.fillHeight: false
        spacing: VelmoStyle.marginWide

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            Layout.fillHeight: true
            caption: qsTrId("charinfo_combatstats")

            ColumnLayout {
                spacing: VelmoStyle.marginSmall

                Line {
                    label: qsTrId("charinfo_attack_value")
                    tooltipText: qsTrId("charinfo_attack_value_tooltip")
                    sign: combat.stats ? combat.stats.attackTypeImageSource : ""
                    value: combat.stats ? combat.stats.attackTypeName + " " + combat.stats.attackValueString : ""
                }

                Line {
                    readonly property bool exists: combat.stats !== null && combat.stats.hasSpecialAttackConversion

                    label: qsTrId("charinfo_special_attack")
                    tooltipText: exists ? qsTrId("charinfo_special_attack_tooltip")
                                        : qsTrId("charinfo_special_attack_none_tooltip")
                    sign: exists ? combat.stats.specialAttackTypeImageSource : ""
                    value: exists ? combat.stats.specialAttackTypeName + " "
                                    + combat.stats.specialAttackConversionString : qsTrId("charinfo_none")
                }

                Line {
                    label: qsTrId("charinfo_defense_value")
                    tooltipText: qsTrId("charinfo_defense_value_tooltip")
                    value: combat.stats ? combat.stats.defenseValueString : ""
                }

                Line {
                    label: qsTrId("charinfo_armor_value")
                    tooltipText: qsTrId("charinfo_armor_value_tooltip")
                    value: combat.stats ? combat.stats.armorValueString : ""
                }

                RowLayout {
                    spacing: VelmoStyle.marginNormal

                    Line {
                        id: blessingsLine

                        label: qsTrId("charinfo_blessings")
                        tooltipText: qsTrId("charinfo_blessings_tooltip")
                        value: combat.stats ? qsTrId("charinfo_blessings_number").arg(combat.stats.currentBlessings)
                                                                                 .arg(combat.stats.maxBlessings) : ""
                    }

                    VelmoButton {
                        readonly property QtObject character: combat.controller.characterBaseInfo
                        readonly property string picture: "qrc:/images/blessings/button-blessings-"
                            + (combat.stats ? combat.stats.blessingButtonColor : "grey")

                        objectName: "blessings"
                        visible: character !== null && character.isOwnCharacter
                        imageSource: picture + "-idle.png"
                        imageSourceDown: picture + "-pressed.png"
                        tooltipText: qsTrId("charinfo_blessings_tooltip")
                        onClicked: combat.controller.openBlessingsDialog()
                    }
                }
            }
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            Layout.preferredWidth: 1
            Layout.fillHeight: true
            caption: qsTrId("charinfo_special_hits_header")

            Column {
                id: rows

                readonly property var entries: combat.controller.characterStatsSecondBlock

                Repeater {
                    model: rows.entries.length

                    SkillWidgetEntry {
                        width: rows.width
                        indented: true
                        entry: rows.entries[index]
                    }
                }
            }
        }
    }

    VelmoPanelWithCaption {
        Layout.fillWidth: true
        caption: qsTrId("charinfo_damage_reduction")
        tooltipText: qsTrId("charinfo_damage_reduction_header_tooltip")

        Grid {
            id: protection

            /// There is less room in the dialogs about other characters.
            columns: combat.height < 500 ? 2 : 1
            columnSpacing: 2 * VelmoStyle.marginWide
            rowSpacing: VelmoStyle.marginNarrow

            Repeater {
                id: damageReductionRepeater

                model: combat.stats ? combat.stats.damageReductions : []

                Item {
                    readonly property int percent: modelData.reductionPercent

                    width: (protection.width + protection.columnSpacing) / protection.columns - protection.columnSpacing
                    height: VelmoStyle.controlHeight

                    Image {
                        anchors.verticalCenter: parent.verticalCenter
                        source: modelData.iconSource
                        smooth: false
                    }

                    VelmoText {
                        x: 18
                        height: parent.height
                        verticalAlignment: Text.AlignVCenter
                        styleType: "Label"
                        text: modelData.damageTypeName
                    }

                    SlimProgressbar {
                        x: 112
                        anchors.verticalCenter: parent.verticalCenter
                        width: parent.width - x - 50
                        height: 4
                        progressbarPercent: Math.min(100, Math.abs(percent)) / 100
                        progressbarColor: percent < 0 ? VelmoStyle.danger : VelmoStyle.positive
                    }

                    VelmoText {
                        width: parent.width
                        height: parent.height
                        horizontalAlignment: Text.AlignRight
                        verticalAlignment: Text.AlignVCenter
                        styleType: percent > 0 ? "ModifierPositive" : percent < 0 ? "ModifierNegative" : ""
                        text: modelData.reductionPercentString
                    }

                    VelmoTooltip {
                        text: (percent > 0 ? qsTrId("charinfo_damage_reduction_tooltip")
                             : percent < 0 ? qsTrId("charinfo_damage_increase_tooltip")
                                           : qsTrId("charinfo_damage_reduction_none_tooltip"))
                              .replace("%1", modelData.damageTypeName).replace("%2", Math.abs(percent))
                    }
                }
            }
        }
    }

    Item { Layout.fillHeight: true }
}
