import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The teams that look for members, with the filters above them.
ColumnLayout {
    id: page

    property QtObject controller

    readonly property QtObject teams: controller.teamsList
    readonly property var tolerances: [0, 15, 30, 60, 120, 180, 360, 720]

    component NumberField: TeamNumberField {
        Layout.preferredWidth: 60
        placeholderText: qsTrId("any")
    }

    // The delegates of a row that goes have no record any more.
    component Column: VelmoTableColumn { sortable: false }

    function showMenuOfCurrentTeam() {
        const team = table.view.currentItem.record;
        if (!team.isLeader)
            controller.onJoinLeaveTeamClicked(team.teamId, team.status);
    }

    spacing: VelmoStyle.marginNormal

    VelmoPanelWithCaption {
        Layout.fillWidth: true
        caption: qsTrId("teamfinder_filter_teams")

        RowLayout {
            spacing: 3 * VelmoStyle.marginWide

            VelmoForm {
                VelmoFormRow {
                    label: qsTrId("teamfinder_character_level")

                    NumberField {
                        objectName: "level"
                        text: page.teams.filterLevel
                        onTextEdited: page.teams.filterLevel = text
                    }
                }

                VelmoFormRow {
                    label: qsTrId("teamfinder_size_caption")

                    NumberField {
                        objectName: "minSize"
                        digits: 3
                        text: page.teams.minTeamSize
                        onTextEdited: page.teams.minTeamSize = text
                    }

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("teamfinder_to")
                    }

                    NumberField {
                        objectName: "maxSize"
                        digits: 3
                        text: page.teams.maxTeamSize
                        onTextEdited: page.teams.maxTeamSize = text
                    }
                }

                VelmoFormRow {
                    label: qsTrId("teamfinder_start_time")
                    enabled: !atOnce.checked

                    TeamTimeFields { startTime: page.teams.startTimeManager }
                }
            }

            VelmoForm {
                VelmoFormRow {
                    label: qsTrId("teamfinder_vocations")

                    VelmoCheckBox {
                        text: qsTrId("druid")
                        checked: page.teams.druidWanted
                        onClicked: page.teams.druidWanted = checked
                    }

                    VelmoCheckBox {
                        objectName: "knightWanted"
                        text: qsTrId("knight")
                        checked: page.teams.knightWanted
                        onClicked: page.teams.knightWanted = checked
                    }

                    VelmoCheckBox {
                        text: qsTrId("paladin")
                        checked: page.teams.paladinWanted
                        onClicked: page.teams.paladinWanted = checked
                    }

                    VelmoCheckBox {
                        text: qsTrId("sorcerer")
                        checked: page.teams.sorcererWanted
                        onClicked: page.teams.sorcererWanted = checked
                    }
                }

                VelmoFormRow {
                    label: qsTrId("teamfinder_activities")

                    TeamActivityTypes { list: page.teams }
                }

                VelmoFormRow {
                    label: qsTrId("teamfinder_start_time_offest_prefix")

                    VelmoComboBox {
                        Layout.preferredWidth: 76
                        enabled: !atOnce.checked
                        model: [qsTrId("0min"), qsTrId("15min"), qsTrId("30min"), qsTrId("1h"), qsTrId("2h"), qsTrId("3h"),
                                qsTrId("6h"), qsTrId("12h")]
                        currentIndex: page.tolerances.indexOf(page.teams.jitterTime)
                        onActivated: page.teams.jitterTime = page.tolerances[index]
                    }

                    VelmoText {
                        styleType: "Label"
                        text: qsTrId("teamfinder_start_time_offest_sufix")
                    }

                    VelmoCheckBox {
                        id: atOnce

                        text: qsTrId("teamfinder_only_immediately")
                        checked: page.teams.startTimeManager.startImmediately
                        onClicked: page.teams.startTimeManager.startImmediately = checked
                    }
                }
            }
        }
    }

    RowLayout {
        VelmoSearchField {
            objectName: "teamSearch"
            Layout.preferredWidth: 260
            onSearchRequested: page.teams.nameFilter = text
        }

        Item { Layout.fillWidth: true }

        VelmoText {
            styleType: "Hint"
            visible: page.controller.hasPremium
            text: qsTrId("teamfinder_shown_teams", page.teams.numberOfTeams)
                      .arg(table.count).arg(page.teams.numberOfTeams)
        }
    }

    PeopleTable {
        id: table

        objectName: "teams"
        Layout.fillWidth: true
        Layout.fillHeight: true
        visible: page.controller.hasPremium
        rowHeight: 22
        model: page.teams
        emptyText: page.controller.isLoading ? qsTrId("data_loading_wait") : qsTrId("teamfinder_no_teams")
        onActivated: page.showMenuOfCurrentTeam()
        onContextMenuRequested: page.showMenuOfCurrentTeam()

        Column {
            title: qsTrId("teamfinder_activity")
            stretches: true
            delegate: Item {
                VelmoText {
                    x: VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: "Label"
                    text: record ? record.typeName : ""
                }

                VelmoText {
                    id: activityName

                    x: 48
                    width: parent.width - x
                    anchors.verticalCenter: parent.verticalCenter
                    elide: Text.ElideRight
                    text: record ? record.name : ""

                    VelmoTooltip {
                        text: record ? record.alias : ""
                        elided: activityName
                    }
                }
            }
        }

        Column {
            role: "levelRange"
            title: qsTrId("level")
            width: 60
            alignment: Text.AlignRight
        }

        Column {
            role: "teamSizeString"
            title: qsTrId("teamfinder_size")
            width: 40
            alignment: Text.AlignRight
        }

        Column {
            role: "vocationString"
            title: qsTrId("teamfinder_vocations")
            width: 108
        }

        Column {
            title: qsTrId("teamfinder_start_time")
            width: 74
            alignment: Text.AlignRight
            delegate: VelmoText {
                rightPadding: VelmoStyle.marginNormal
                horizontalAlignment: Text.AlignRight
                verticalAlignment: Text.AlignVCenter
                styleType: "Normal"
                text: record ? record.startTimeString : ""

                VelmoTooltip { text: record ? record.startTimeDetailString : "" }
            }
        }

        Column {
            title: qsTrId("teamfinder_leader")
            width: 104
            delegate: Item {
                VelmoText {
                    id: leader

                    x: VelmoStyle.marginNormal
                    width: Math.min(implicitWidth, parent.width - x - 16)
                    anchors.verticalCenter: parent.verticalCenter
                    styleType: "Normal"
                    elide: Text.ElideRight
                    text: record ? record.leaderName : ""
                }

                Image {
                    x: leader.x + leader.width + VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    source: record && record.isLeader ? "qrc:/images/icon-leader.png" : ""
                    smooth: false
                }
            }
        }

        Column {
            title: qsTrId("status")
            width: 58
            delegate: Item {
                VelmoTeamFinderStatus {
                    x: VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    status: record ? record.status : 0
                }

                VelmoButton {
                    objectName: record ? "editTeam" + record.teamId : ""
                    x: parent.width - width
                    anchors.verticalCenter: parent.verticalCenter
                    width: 18
                    height: 18
                    visible: record !== null && record.status !== 4 && !record.isLeader
                    focusPolicy: Qt.NoFocus
                    imageSource: "qrc:/images/icon-edit.png"
                    onClicked: page.controller.onJoinLeaveTeamClicked(record.teamId, record.status)
                }
            }
        }
    }

    VelmoWell {
        Layout.fillWidth: true
        Layout.fillHeight: true
        visible: !page.controller.hasPremium

        Row {
            anchors.centerIn: parent
            spacing: VelmoStyle.marginWide

            VelmoText {
                anchors.verticalCenter: parent.verticalCenter
                text: qsTrId("teamfinder_premium_required")
            }

            VelmoButton {
                color: "blue"
                imageSource: "qrc:/images/premium/icon-premium-small.png"
                text: qsTrId("get_premium")
                onClicked: page.controller.getPremiumClicked()
            }
        }
    }
}
