import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The teams that look for members.
PeopleTable {
    id: table

    /// The player asks for the menu by which he joins this team or leaves it.
    signal chosen(var team)

    function chooseCurrentTeam() {
        const team = view.currentItem.record;
        if (!team.isLeader)
            chosen(team);
    }

    rowHeight: VelmoStyle.controlHeight
    onActivated: chooseCurrentTeam()
    onContextMenuRequested: chooseCurrentTeam()

    VelmoTableColumn {
        title: qsTrId("teamfinder_activity")
        stretches: true
        delegate: Item {
            VelmoText {
                x: VelmoStyle.marginNormal
                anchors.verticalCenter: parent.verticalCenter
                styleType: "Label"
                text: record.typeName
            }

            VelmoLine {
                x: 48
                width: parent.width - x
                anchors.verticalCenter: parent.verticalCenter
                text: record.name
                tooltipText: record.alias
            }
        }
    }

    VelmoTableColumn {
        role: "levelRange"
        title: qsTrId("level")
        width: 74
        alignment: Text.AlignRight
    }

    VelmoTableColumn {
        role: "teamSizeString"
        title: qsTrId("teamfinder_size")
        width: 46
        alignment: Text.AlignRight
    }

    VelmoTableColumn {
        role: "vocationString"
        title: qsTrId("teamfinder_vocations")
        width: 108
    }

    VelmoTableColumn {
        title: qsTrId("teamfinder_start_time")
        width: 74
        alignment: Text.AlignRight
        delegate: VelmoTableCell {
            text: record.startTimeString
            tooltipText: record.startTimeDetailString
        }
    }

    VelmoTableColumn {
        title: qsTrId("teamfinder_leader")
        width: 122
        delegate: Item {
            VelmoLine {
                id: leader

                x: VelmoStyle.marginNormal
                width: Math.min(implicitWidth, parent.width - x - 16)
                anchors.verticalCenter: parent.verticalCenter
                styleType: "Normal"
                text: record.leaderName
            }

            Image {
                x: leader.x + leader.width + VelmoStyle.marginNormal
                anchors.verticalCenter: parent.verticalCenter
                source: record.isLeader ? "qrc:/images/icon-leader.png" : ""
                smooth: false
            }
        }
    }

    VelmoTableColumn {
        title: qsTrId("status")
        width: 58
        delegate: Item {
            VelmoTeamFinderStatus {
                x: VelmoStyle.marginNormal
                anchors.verticalCenter: parent.verticalCenter
                status: record.status
            }

            VelmoButton {
                objectName: "editTeam" + record.teamId
                x: parent.width - width
                anchors.verticalCenter: parent.verticalCenter
                width: 18
                height: 18
                visible: record.status !== VelmoEnums.TeamFinderStatusRejected && !record.isLeader
                focusPolicy: Qt.NoFocus
                imageSource: "qrc:/images/icon-edit.png"
                onClicked: table.chosen(record)
            }
        }
    }
}
