import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The player's own team: what it is for and whom it wants above, its members and who has applied below.
ColumnLayout {
    id: page

    property QtObject controller

    spacing: VelmoStyle.marginNormal

    RowLayout {
        Layout.fillHeight: false
        spacing: VelmoStyle.marginWide

        TeamSettingsPanel {
            Layout.preferredWidth: 318
            Layout.fillHeight: true
            controller: page.controller
        }

        TeamActivityPanel {
            id: activities

            Layout.fillWidth: true
            Layout.fillHeight: true
            enabled: !page.controller.assemblyStarted
            list: page.controller.activityList
        }
    }

    RowLayout {
        Layout.fillHeight: false

        VelmoLine {
            Layout.fillWidth: true
            styleType: page.controller.assemblyStarted ? "" : "Hint"
            text: page.controller.assemblyStarted ? page.controller.activityName
                : page.controller.hasPremium ? qsTrId("teamfinder_assembleteam_info")
                                             : qsTrId("teamfinder_premium_required")
        }

        VelmoPremiumButton {
            visible: !page.controller.hasPremium
            onClicked: page.controller.getPremiumClicked()
        }

        VelmoButton {
            objectName: "startTeam"
            visible: page.controller.hasPremium && !page.controller.assemblyStarted
            enabled: visible && activities.current !== null
            text: qsTrId("teamfinder_start_team")
            onClicked: page.controller.onStartAssembleTeamClicked(activities.currentIndex)
        }

        VelmoButton {
            objectName: "updateTeam"
            visible: page.controller.assemblyStarted
            enabled: visible
            text: qsTrId("teamfinder_upate_team_settings")
            onClicked: page.controller.onUpdateTeamSettingsClicked()
        }

        VelmoButton {
            objectName: "unlistTeam"
            visible: page.controller.assemblyStarted
            enabled: visible
            text: qsTrId("teamfinder_unlist_team")
            onClicked: page.controller.onUnlistTeamClicked()
        }
    }

    TeamMembersTable {
        objectName: "members"
        Layout.fillWidth: true
        Layout.fillHeight: true
        controller: page.controller
    }

    TeamMemberCounts {
        Layout.fillHeight: false
        visible: page.controller.assemblyStarted
        members: page.controller.teamMembers
    }
}
