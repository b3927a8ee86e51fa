import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Whom the player's own team wants, how many, and when it starts.
VelmoPanelWithCaption {
    id: panel

    property QtObject controller

    readonly property QtObject settings: controller.teamSettings

    component NumberField: TeamNumberField { Layout.preferredWidth: 46 }

    /// With these levels the leader can share experience: the lower level must be at least two thirds of the higher.
    function takeSharedLevels() {
        const level = controller.getLeaderlevel();
        settings.minLevel = String(Math.ceil(level * 2 / 3));
        settings.maxLevel = String(Math.floor(level * 3 / 2));
    }

    caption: qsTrId("teamfinder_team_settings")

    VelmoForm {
        VelmoFormRow {
            label: qsTrId("level")

            NumberField {
                objectName: "minLevel"
                focus: true
                text: panel.settings.minLevel
                onTextEdited: panel.settings.minLevel = text
            }

            VelmoText {
                styleType: "Label"
                text: qsTrId("teamfinder_to")
            }

            NumberField {
                objectName: "maxLevel"
                text: panel.settings.maxLevel
                onTextEdited: panel.settings.maxLevel = text
            }

            VelmoButton {
                objectName: "sharedLevels"
                text: qsTrId("teamfidner_set_shared_xp_level_range")
                onClicked: panel.takeSharedLevels()
            }
        }

        VelmoFormRow {
            label: qsTrId("teamfinder_vocations")

            GridLayout {
                columns: 2
                columnSpacing: 3 * VelmoStyle.marginWide
                rowSpacing: 0

                VelmoCheckBox {
                    text: qsTrId("druid")
                    checked: panel.settings.druidNeeded
                    onClicked: panel.settings.druidNeeded = checked
                }

                VelmoCheckBox {
                    text: qsTrId("knight")
                    checked: panel.settings.knightNeeded
                    onClicked: panel.settings.knightNeeded = checked
                }

                VelmoCheckBox {
                    text: qsTrId("paladin")
                    checked: panel.settings.paladinNeeded
                    onClicked: panel.settings.paladinNeeded = checked
                }

                VelmoCheckBox {
                    text: qsTrId("sorcerer")
                    checked: panel.settings.sorcererNeeded
                    onClicked: panel.settings.sorcererNeeded = checked
                }
            }
        }

        VelmoFormRow {
            label: qsTrId("teamfinder_size_caption")

            NumberField {
                objectName: "teamSize"
                digits: 3
                text: panel.settings.teamSize
                onTextEdited: panel.settings.teamSize = text
            }

            VelmoText {
                styleType: "Label"
                text: qsTrId("teamfinder_free_slots")
            }

            NumberField {
                objectName: "freeSlots"
                digits: 3
                text: panel.settings.freeSlots
                onTextEdited: panel.settings.freeSlots = text
            }
        }

        VelmoFormRow {
            label: qsTrId("teamfinder_start_time")

            TeamTimeFields {
                enabled: !panel.settings.startTimeManager.startImmediately
                startTime: panel.settings.startTimeManager
            }

            VelmoText {
                styleType: "Hint"
                visible: !panel.settings.startTimeManager.startImmediately
                text: panel.settings.startTimeManager.localDateString

                VelmoTooltip { text: panel.settings.startTimeManager.serverTimeString }
            }
        }

        VelmoFormRow {
            ColumnLayout {
                spacing: 0

                VelmoCheckBox {
                    objectName: "startAtOnce"
                    text: qsTrId("teamfinder_start_time_immediately")
                    checked: panel.settings.startTimeManager.startImmediately
                    onClicked: panel.settings.startTimeManager.startImmediately = checked
                }

                VelmoCheckBox {
                    objectName: "includeParty"
                    enabled: panel.controller.isInParty
                    text: qsTrId("teamfinder_include_party")
                    checked: panel.settings.includeParty
                    onClicked: panel.settings.includeParty = checked
                }
            }
        }
    }
}
