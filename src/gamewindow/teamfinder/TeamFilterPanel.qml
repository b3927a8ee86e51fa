import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// Which of the teams are shown.
VelmoPanelWithCaption {
    id: panel

    /// A TTeamsListSortProxyModel.
    property QtObject list
    /// Of the start time, in minutes.
    readonly property var tolerances: [0, 15, 30, 60, 120, 180, 360, 720]

    component NumberField: TeamNumberField {
        Layout.preferredWidth: 60
        placeholderText: qsTrId("any")
    }

    caption: qsTrId("teamfinder_filter_teams")

    RowLayout {
        spacing: 3 * VelmoStyle.marginWide

        VelmoForm {
            VelmoFormRow {
                label: qsTrId("teamfinder_character_level")

                NumberField {
                    objectName: "level"
                    focus: true
                    text: panel.list.filterLevel
                    onTextEdited: panel.list.filterLevel = text
                }
            }

            VelmoFormRow {
                label: qsTrId("teamfinder_size_caption")

                NumberField {
                    objectName: "minSize"
                    digits: 3
                    text: panel.list.minTeamSize
                    onTextEdited: panel.list.minTeamSize = text
                }

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("teamfinder_to")
                }

                NumberField {
                    objectName: "maxSize"
                    digits: 3
                    text: panel.list.maxTeamSize
                    onTextEdited: panel.list.maxTeamSize = text
                }
            }

            VelmoFormRow {
                label: qsTrId("teamfinder_start_time")
                enabled: !atOnce.checked

                TeamTimeFields { startTime: panel.list.startTimeManager }
            }
        }

        VelmoForm {
            VelmoFormRow {
                label: qsTrId("teamfinder_vocations")

                VelmoCheckBox {
                    text: qsTrId("druid")
                    checked: panel.list.druidWanted
                    onClicked: panel.list.druidWanted = checked
                }

                VelmoCheckBox {
                    objectName: "knightWanted"
                    text: qsTrId("knight")
                    checked: panel.list.knightWanted
                    onClicked: panel.list.knightWanted = checked
                }

                VelmoCheckBox {
                    text: qsTrId("paladin")
                    checked: panel.list.paladinWanted
                    onClicked: panel.list.paladinWanted = checked
                }

                VelmoCheckBox {
                    text: qsTrId("sorcerer")
                    checked: panel.list.sorcererWanted
                    onClicked: panel.list.sorcererWanted = checked
                }
            }

            VelmoFormRow {
                label: qsTrId("teamfinder_activities")

                TeamActivityTypes { list: panel.list }
            }

            VelmoFormRow {
                label: qsTrId("teamfinder_start_time_offest_prefix")

                VelmoComboBox {
                    Layout.preferredWidth: 76
                    enabled: !atOnce.checked
                    model: [qsTrId("0min"), qsTrId("15min"), qsTrId("30min"), qsTrId("1h"), qsTrId("2h"), qsTrId("3h"),
                            qsTrId("6h"), qsTrId("12h")]
                    currentIndex: panel.tolerances.indexOf(panel.list.jitterTime)
                    onActivated: panel.list.jitterTime = panel.tolerances[index]
                }

                VelmoText {
                    styleType: "Label"
                    text: qsTrId("teamfinder_start_time_offest_sufix")
                }

                VelmoCheckBox {
                    id: atOnce

                    text: qsTrId("teamfinder_start_time_immediately")
                    checked: panel.list.startTimeManager.startImmediately
                    onClicked: panel.list.startTimeManager.startImmediately = checked
                }
            }
        }
    }
}
