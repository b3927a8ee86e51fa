import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The teams that look for members, with the filters above them. Only premium accounts see the teams.
ColumnLayout {
    id: page

    property QtObject controller

    readonly property QtObject teams: controller.teamsList
    property int changesOfFilter: 0

    spacing: VelmoStyle.marginNormal

    Connections {
        target: page.teams

        function onFilterChanged() {
            ++page.changesOfFilter;
        }
    }

    TeamFilterPanel {
        Layout.fillWidth: true
        list: page.teams
    }

    RowLayout {
        VelmoSearchField {
            objectName: "teamSearch"
            Layout.preferredWidth: 260
            text: page.teams.nameFilter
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

    TeamsTable {
        id: table

        objectName: "teams"
        Layout.fillWidth: true
        Layout.fillHeight: true
        visible: page.controller.hasPremium
        model: page.teams
        subject: page.changesOfFilter
        loadingText: page.controller.isLoading ? "data_loading_wait" : ""
        emptyText: qsTrId("teamfinder_no_teams")
        onChosen: page.controller.onJoinLeaveTeamClicked(team.teamId, team.status)
    }

    VelmoWell {
        Layout.fillHeight: true
        visible: !page.controller.hasPremium

        Row {
            anchors.centerIn: parent
            spacing: VelmoStyle.marginWide

            VelmoText {
                anchors.verticalCenter: parent.verticalCenter
                text: qsTrId("teamfinder_premium_required")
            }

            VelmoPremiumButton { onClicked: page.controller.getPremiumClicked() }
        }
    }
}
