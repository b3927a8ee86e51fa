import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The friends, each as the account's main character.
ColumnLayout {
    id: page

    /// TFriendsFriendListPageController
    property QtObject controller

    readonly property var groupNames: ({
        [SocialDialogController.CloseFriend]: qsTrId("friends_friendgroup_closefriends"),
        [SocialDialogController.Friend]: qsTrId("friends_friendgroup_friends"),
        [SocialDialogController.Contact]: qsTrId("friends_friendgroup_contacts")
    })

    function accountIn(row) {
        return AbstractItemModelHelper.wrapInHelperProxyModel(controller.friendList).sourceItemDataByRowIndex(row)
                                      .accountID;
    }

    spacing: VelmoStyle.marginNormal

    Row {
        spacing: VelmoStyle.marginWide

        Repeater {
            model: [
                { filter: FriendsFriendListController.ShowAll, text: qsTrId("friends_friendlist_show_all_label") },
                { filter: FriendsFriendListController.ShowCloseFriends,
                  text: qsTrId("friends_friendlist_show_close_friends_label") },
                { filter: FriendsFriendListController.ShowFriends,
                  text: qsTrId("friends_friendlist_show_friends_label") },
                { filter: FriendsFriendListController.ShowContacts,
                  text: qsTrId("friends_friendlist_show_contacts_label") }
            ]

            VelmoRadioButton {
                objectName: "showFilter" + modelData.filter
                text: modelData.text
                checked: page.controller.showFilter === modelData.filter
                onClicked: page.controller.showFilter = modelData.filter
            }
        }
    }

    PeopleTable {
        objectName: "friends"
        Layout.fillWidth: true
        Layout.fillHeight: true
        focus: true
        rowHeight: VelmoStyle.battleRowHeight
        searchRole: "maincharName"
        loadingText: page.controller.isLoading ? "data_loading_wait" : ""
        emptyText: qsTrId("friends_friendlist_empty")
        model: page.controller.friendList
        subject: page.controller.showFilter
        onActivated: page.controller.showAccountDetails(page.accountIn(index))
        onContextMenuRequested: page.controller.showContextMenuForAccountID(page.accountIn(index))

        VelmoTableColumn {
            role: "maincharName"
            title: qsTrId("friends_friendlist_mainchar_name")
            stretches: true
            delegate: AccountCharacterCell {
                name: record.maincharName
                isWinner: record.isTournamentWinner
                outfitID: record.outfitID
                colors: ({ headColor: record.outfitHeadColor, torsoColor: record.outfitTorsoColor,
                           legsColor: record.outfitLegsColor, detailColor: record.outfitDetailColor })
                firstAddOn: record.outfitFirstAddOn
                secondAddOn: record.outfitSecondAddOn
                isSelected: selected
                onDetailsRequested: page.controller.showAccountDetails(record.accountID)
            }
        }
        VelmoTableColumn { role: "level"; title: qsTrId("level"); width: 50; alignment: Text.AlignRight }
        VelmoTableColumn { role: "profession"; title: qsTrId("vocation"); width: 120 }
        VelmoTableColumn {
            role: "world"
            title: qsTrId("friends_account_search_tableview_column_world")
            width: 100
        }
        VelmoTableColumn {
            role: "friendGroup"
            title: qsTrId("friends_friendlist_friendgroup")
            width: 126
            delegate: Item {
                VelmoLine {
                    x: VelmoStyle.marginNormal
                    width: editGroup.x - x
                    height: parent.height
                    verticalAlignment: Text.AlignVCenter
                    styleType: "Normal"
                    text: page.groupNames[value] || ""
                }

                RowButton {
                    id: editGroup

                    objectName: "edit" + record.accountID
                    imageSource: "qrc:/images/icon-edit.png"
                    onClicked: page.controller.showContextMenuForAccountID(record.accountID)
                }
            }
        }
    }
}
