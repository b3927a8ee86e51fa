import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Teams and friends. Its tabs are documents of their own, in the order of the bar; a tab whose controller is missing
/// can't be opened.
VelmoDialog {
    id: dialog

    readonly property var tabs: [
        { tab: SocialDialogController.JoinTeam, controller: controller.joinTeamController,
          text: qsTrId("social_jointeam_tab_caption"), tooltip: "", sign: "findpartygroup" },
        { tab: SocialDialogController.AssembleTeam, controller: controller.assembleTeamController,
          text: qsTrId("social_assembleteam_tab_caption"), tooltip: "", sign: "createpartygroup" },
        { tab: SocialDialogController.FriendList, controller: controller.friendListController,
          text: qsTrId("social_friendlist_tab_caption"), tooltip: "", sign: "friends-friendlist" },
        { tab: SocialDialogController.Invites, controller: controller.invitesController,
          text: qsTrId("social_friendsinvites_tab_caption"), tooltip: qsTrId("social_friendsinvites_tab_tooltip"),
          sign: "friends-invites" },
        { tab: SocialDialogController.AccountSearch, controller: controller.accountSearchController,
          text: qsTrId("social_accountsearch_tab_caption"), tooltip: qsTrId("social_accountsearch_tab_tooltip"),
          sign: "friends-accountsearch" },
        { tab: SocialDialogController.Badges, controller: controller.badgesController,
          text: qsTrId("social_badges_tab_caption"), tooltip: "", sign: "friends-badges" },
        { tab: SocialDialogController.FriendsConfiguration, controller: controller.configurationController,
          text: qsTrId("social_friendsconfiguration_tab_caption"), tooltip: "", sign: "friends-configuration" }
    ]
    readonly property int shownTab: tabs.findIndex(entry => entry.tab === controller.dialogTab)

    width: 740
    height: 540
    caption: qsTrId("social_dialog_caption")

    buttons: [
        VelmoControlPlace {
            visible: dialog.controller.refreshButtonVisible
            restingText: qsTrId("teamfinder_no_teams_no_premium")

            VelmoButton {
                objectName: "refresh"
                enabled: dialog.controller.hasPremium
                text: qsTrId("refresh")
                onClicked: dialog.controller.onRefreshButtonClicked()
            }
        },
        VelmoButton {
            objectName: "back"
            visible: dialog.controller.backButtonVisible
            enabled: visible
            text: qsTrId("back")
            onClicked: dialog.controller.signalBackButtonClicked()
        },
        VelmoCloseButton { objectName: "close"; onClicked: dialog.controller.requestClose() }
    ]

    ColumnLayout {
        spacing: 0

        VelmoTabBar {
            id: bar

            shownTab: dialog.shownTab
            onTabRequested: dialog.controller.requestTabSwitch(dialog.tabs[index].tab)

            Repeater {
                model: dialog.tabs

                VelmoTab {
                    objectName: "tab " + modelData.sign
                    enabled: modelData.controller !== null
                    text: modelData.text
                    tooltipText: modelData.tooltip
                    imageSource: "qrc:/images/social/icon-" + modelData.sign + ".png"
                }
            }
        }

        VelmoTabPages {
            currentIndex: dialog.shownTab

            Component { TeamJoinPage { controller: dialog.controller.joinTeamController } }
            Component { TeamAssemblePage { controller: dialog.controller.assembleTeamController } }
            Component { FriendsFriendListPage { controller: dialog.controller.friendListController } }
            Component { FriendsInvitesPage { controller: dialog.controller.invitesController } }
            Component { FriendsAccountSearchPage { controller: dialog.controller.accountSearchController } }
            Component { FriendsBadgesPage { controller: dialog.controller.badgesController } }
            Component { FriendsConfigurationPage { controller: dialog.controller.configurationController } }
        }
    }
}
