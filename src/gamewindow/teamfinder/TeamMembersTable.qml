import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Who belongs to the player's own team or has applied for it; the menu of a row decides about him.
PeopleTable {
    id: table

    property QtObject controller

    function showMenuOfCurrentMember() {
        const member = view.currentItem.record;
        if (!member.isLeader)
            controller.onEditMemberStatusClicked(member.characterId, member.status);
    }

    headerVisible: controller.assemblyStarted
    rowHeight: VelmoStyle.controlHeight
    model: controller.teamMembers
    loadingText: controller.isLoading ? "data_loading_wait" : ""
    emptyText: qsTrId("teamfinder_no_team")
    onActivated: showMenuOfCurrentMember()
    onContextMenuRequested: showMenuOfCurrentMember()

    VelmoTableColumn {
        title: qsTrId("teamfinder_member_name")
        stretches: true
        delegate: Item {
            VelmoLine {
                id: memberName

                x: VelmoStyle.marginNormal
                width: Math.min(implicitWidth, parent.width - x - 24)
                anchors.verticalCenter: parent.verticalCenter
                text: record.name
            }

            Image {
                x: memberName.x + memberName.width + VelmoStyle.marginNormal
                anchors.verticalCenter: parent.verticalCenter
                source: record.isLeader ? "qrc:/images/icon-leader.png" : ""
                smooth: false
            }
        }
    }

    VelmoTableColumn {
        role: "level"
        title: qsTrId("level")
        alignment: Text.AlignRight
    }

    VelmoTableColumn {
        role: "vocationString"
        title: qsTrId("teamfinder_vocation")
        width: 120
    }

    VelmoTableColumn {
        title: qsTrId("status")
        width: 140
        delegate: Item {
            VelmoTeamFinderStatus {
                x: VelmoStyle.marginNormal
                anchors.verticalCenter: parent.verticalCenter
                status: record.status
            }

            VelmoText {
                x: 26
                anchors.verticalCenter: parent.verticalCenter
                styleType: "Normal"
                text: [ "", qsTrId("teamfinder_member_pending"), qsTrId("teamfinder_member_invited"),
                        qsTrId("teamfinder_member_accepted"), qsTrId("teamfinder_member_rejected") ][record.status]
            }

            VelmoButton {
                objectName: "editMember " + record.name
                x: parent.width - width
                anchors.verticalCenter: parent.verticalCenter
                width: 18
                height: 18
                visible: !record.isLeader
                focusPolicy: Qt.NoFocus
                imageSource: "qrc:/images/icon-edit.png"
                onClicked: table.controller.onEditMemberStatusClicked(record.characterId, record.status)
            }
        }
    }
}
