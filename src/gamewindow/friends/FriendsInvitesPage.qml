import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Invitations that wait for an answer, and the accounts that can't send any.
ColumnLayout {
    id: page

    /// TFriendsInvitesPageController
    property QtObject controller

    readonly property int shown: controller.shownListType
    readonly property QtObject list: shown === FriendsInvitesController.Blacklist ? controller.blacklist
                                   : shown === FriendsInvitesController.SentInvites ? controller.sentInvites
                                                                                    : controller.receivedInvites

    function showMenu(account) {
        if (shown === FriendsInvitesController.Blacklist)
            controller.showContextMenuForBlacklistedAccount(account);
        else if (shown === FriendsInvitesController.SentInvites)
            controller.showContextMenuForSentInvite(account);
        else
            controller.showContextMenuForReceivedInvite(account);
    }

    function accountIn(row) {
        return AbstractItemModelHelper.wrapInHelperProxyModel(list).sourceItemDataByRowIndex(row).accountID;
    }

    spacing: VelmoStyle.marginNormal

    Row {
        spacing: VelmoStyle.marginWide

        Repeater {
            model: [
                { type: FriendsInvitesController.ReceivedInvites, text: qsTrId("friends_received_invites_header"),
                  list: page.controller.receivedInvites },
                { type: FriendsInvitesController.SentInvites, text: qsTrId("friends_sent_invites_header"),
                  list: page.controller.sentInvites },
                { type: FriendsInvitesController.Blacklist, text: qsTrId("friends_blacklist_header"),
                  list: page.controller.blacklist }
            ]

            VelmoRadioButton {
                objectName: "shownList" + modelData.type
                text: modelData.text.arg(modelData.list.count)
                checked: page.shown === modelData.type
                onClicked: page.controller.shownListType = modelData.type
            }
        }
    }

    Loader {
        Layout.fillWidth: true
        Layout.fillHeight: true
        focus: true
        sourceComponent: page.shown === FriendsInvitesController.Blacklist ? blacklistTable : invitesTable
    }

    Component {
        id: invitesTable

        PeopleTable {
            objectName: "invites"
            focus: true
            rowHeight: VelmoStyle.controlHeight
            loadingText: page.controller.isLoading ? "data_loading_wait" : ""
            emptyText: qsTrId("friends_invites_empty")
            model: page.list
            onActivated: page.showMenu(page.accountIn(index))
            onContextMenuRequested: page.showMenu(page.accountIn(index))

            VelmoTableColumn {
                role: "maincharName"
                title: qsTrId("friends_invites_mainchar_name")
                stretches: true
                styleType: ""
                delegate: VelmoTableCell {
                    color: !record.isTournamentWinner ? VelmoStyle.ivory
                         : selected ? VelmoStyle.bronzeLight : VelmoStyle.gold
                }
            }
            VelmoTableColumn { role: "inviterName"; title: qsTrId("friends_invites_inviter_name"); stretches: true }
            VelmoTableColumn {
                role: "inviteDate"
                title: qsTrId("friends_invites_date")
                width: 170
                delegate: dateAndMenu
            }
        }
    }

    Component {
        id: blacklistTable

        PeopleTable {
            objectName: "blacklist"
            focus: true
            rowHeight: VelmoStyle.controlHeight
            loadingText: page.controller.isLoading ? "data_loading_wait" : ""
            emptyText: qsTrId("friends_blacklist_empty")
            model: page.list
            onActivated: page.showMenu(page.accountIn(index))
            onContextMenuRequested: page.showMenu(page.accountIn(index))

            VelmoTableColumn {
                role: "maincharName"; title: qsTrId("friends_invites_mainchar_name"); stretches: true; styleType: ""
            }
            VelmoTableColumn {
                role: "blacklistDate"
                title: qsTrId("friends_blacklist_date")
                width: 170
                delegate: dateAndMenu
            }
        }
    }

    Component {
        id: dateAndMenu

        Item {
            VelmoText {
                x: VelmoStyle.marginNormal
                height: parent.height
                verticalAlignment: Text.AlignVCenter
                styleType: "Normal"
                text: value
            }

            RowButton {
                objectName: "edit" + record.accountID
                imageSource: "qrc:/images/icon-edit.png"
                onClicked: page.showMenu(record.accountID)
            }
        }
    }
}
