import QtGraphicalEffects 1.15
import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// All that the player has found out about one race of the bestiary.
RowLayout {
    id: page

    property QtObject controller
    readonly property QtObject race: controller.singleMonster

    spacing: VelmoStyle.marginWide

    ColumnLayout {
        Layout.minimumWidth: 212
        Layout.maximumWidth: 212
        Layout.fillHeight: true
        spacing: VelmoStyle.marginSmall

        VelmoStage {
            Layout.fillWidth: true
            Layout.fillHeight: true
            Layout.minimumHeight: 100

            AppearanceInstanceSpriteViewer {
                anchors.fill: parent
                anchors.margins: VelmoStyle.marginWide
                fixedScaleFactor: 3
                smoothTextureFiltering: page.controller.clientSettingSmoothFiltering
                appearanceInstanceSpriteInfo: page.race.monsterAppearanceInstance
                // Who has never killed one knows no more than its shape.
                layer.enabled: page.race.isUnknown && page.race.graphicEffectsSupported
                layer.effect: ColorOverlay { color: VelmoStyle.ink }
            }
        }

        CreatureValue {
            label: qsTrId("monsters_difficulty")
            value: page.race.isUnknown ? qsTrId("monsters_unknown_data") : ""

            VelmoRating {
                visible: !page.race.isUnknown
                lit: page.race.monsterDifficulty
                tooltipText: page.race.monsterDifficultyString
            }
        }

        CreatureValue {
            label: qsTrId("monsters_occurrence")
            value: page.race.isUnknown ? qsTrId("monsters_unknown_data") : ""

            VelmoRating {
                visible: !page.race.isUnknown
                sign: "diamond"
                count: 4
                lit: page.race.monsterRarity + 1
                tooltipText: page.race.monsterRarityString
            }
        }

        CreatureValue {
            label: qsTrId("monsters_attacks")
            value: page.race.hasDetails1 ? "" : qsTrId("monsters_unknown_data")

            Row {
                spacing: VelmoStyle.marginSmall

                Repeater {
                    model: [
                        { shown: page.race.isMeleeAttacker, sign: "melee", text: qsTrId("monsters_attack_melee") },
                        { shown: page.race.isRangedAttacker, sign: "ranged", text: qsTrId("monsters_attack_ranged") },
                        { shown: page.race.isSpellcaster, sign: "spells", text: qsTrId("monsters_attack_spells") },
                        { shown: page.race.doesNotAttack, sign: "none", text: qsTrId("monsters_attack_none") }
                    ].filter(attack => attack.shown)

                    Image {
                        source: "qrc:/images/icon-attack-" + modelData.sign + ".png"
                        smooth: false

                        VelmoTooltip { text: modelData.text }
                    }
                }
            }
        }

        VelmoSeparator { Layout.fillWidth: true }

        CreatureValue {
            label: qsTrId("monsters_kills")
            value: TextHelper.formatNumberWithThousandSeparators(page.race.totalKills)
        }

        KillBar {
            Layout.fillWidth: true
            kills: page.race.totalKills
            killsForDetails1: page.race.details1Kills
            killsForDetails2: page.race.details2Kills
            killsForAll: page.race.details3Kills
            complete: page.race.isFullyUnlocked

            VelmoTooltip {
                text: [page.race.details1Kills, page.race.details2Kills, page.race.details3Kills].reduce(
                    (text, kills) => text.arg(TextHelper.formatNumberWithThousandSeparators(kills)),
                    qsTrId("monsters_kills_tooltip"))
            }
        }

        VelmoText {
            objectName: "unlockState"
            styleType: "Normal"
            color: page.race.isFullyUnlocked ? VelmoStyle.positive : look.color
            text: page.race.isFullyUnlocked ? qsTrId("monsters_complete")
                : qsTrId("monsters_kills_to_next")
                      .arg(TextHelper.formatNumberWithThousandSeparators(page.race.killsToNextStage))

            VelmoTooltip { text: page.race.unlockState }
        }

        VelmoSeparator { Layout.fillWidth: true }

        Repeater {
            model: [
                { label: qsTrId("monsters_hitpoints"), value: page.race.hitpointsString },
                { label: qsTrId("monsters_experience"), value: page.race.experienceString },
                { label: qsTrId("monsters_speed"), value: page.race.speedString },
                { label: qsTrId("monsters_armor"), value: page.race.armorString },
                { label: qsTrId("monsters_bonus_points"), value: page.race.bonusPointsOnUnlockString }
            ]

            CreatureValue {
                label: modelData.label
                value: modelData.value
            }
        }

        VelmoPanelWithCaption {
            Layout.fillWidth: true
            caption: qsTrId("monsters_charm")

            CreatureCharm {
                controller: page.controller
                race: page.race
            }
        }
    }

    ColumnLayout {
        Layout.fillWidth: true
        Layout.fillHeight: true
        spacing: VelmoStyle.marginSmall

        VelmoText {
            styleType: "Section"
            text: qsTrId("monsters_loot")
        }

        VelmoScrollView {
            Layout.fillWidth: true
            Layout.fillHeight: true

            Column {
                spacing: VelmoStyle.marginSmall

                VelmoText {
                    visible: page.race.monsterLoot.length === 0
                    styleType: "Hint"
                    text: page.race.isUnknown ? qsTrId("monsters_unknown_loot") : qsTrId("monsters_no_loot")
                }

                Repeater {
                    model: page.race.monsterLoot

                    CreatureLoot {
                        loot: modelData
                        controller: page.controller
                    }
                }
            }
        }

        RowLayout {
            Layout.preferredHeight: 190
            Layout.maximumHeight: 190
            spacing: VelmoStyle.marginWide

            VelmoPanelWithCaption {
                Layout.fillHeight: true
                Layout.preferredWidth: 330
                caption: qsTrId("monsters_damage_taken")

                Column {
                    spacing: VelmoStyle.marginNarrow

                    Repeater {
                        model: page.race.monsterSensitivities

                        SensitivityRow {
                            width: parent.width
                            sensitivity: modelData
                        }
                    }
                }
            }

            VelmoPanelWithCaption {
                Layout.fillWidth: true
                Layout.fillHeight: true
                caption: qsTrId("monsters_locations")

                VelmoParagraph {
                    objectName: "locations"
                    maximumLineCount: 10
                    elide: Text.ElideRight
                    text: page.race.monsterLocations

                    VelmoTooltip { elided: parent }
                }
            }
        }
    }
}
