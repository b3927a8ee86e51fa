import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The badges that an account can earn. Those that it has may be hidden from others.
ColumnLayout {
    id: page

    /// TFriendsBadgesPageController
    property QtObject controller

    spacing: VelmoStyle.marginNormal

    Row {
        spacing: VelmoStyle.marginWide

        Repeater {
            model: [
                { filter: FriendsBadgesController.ShowAll, text: qsTrId("friends_badge_filter_all") },
                { filter: FriendsBadgesController.ShowLocked, text: qsTrId("friends_badge_filter_locked") },
                { filter: FriendsBadgesController.ShowUnlocked, text: qsTrId("friends_badge_filter_unlocked") },
                { filter: FriendsBadgesController.ShowPublic, text: qsTrId("friends_badge_filter_public") },
                { filter: FriendsBadgesController.ShowHidden, text: qsTrId("friends_badge_filter_hidden") }
            ]

            VelmoRadioButton {
                objectName: "badgeFilter" + modelData.filter
                text: modelData.text
                checked: page.controller.badgeFilter === modelData.filter
                onClicked: page.controller.badgeFilter = modelData.filter
            }
        }
    }

    VelmoTableView {
        objectName: "badges"
        Layout.fillWidth: true
        Layout.fillHeight: true
        focus: true
        striped: true
        rowHeight: VelmoStyle.pictureRowHeight
        loadingText: page.controller.isLoading ? "data_loading_wait" : ""
        emptyText: qsTrId("friends_badges_empty")
        model: page.controller.badges
        subject: page.controller.badgeFilter

        VelmoTableColumn {
            role: "badgeName"
            title: qsTrId("friends_badge_name_header")
            width: 200
            delegate: Item {
                Image {
                    x: VelmoStyle.marginSmall
                    anchors.verticalCenter: parent.verticalCenter
                    width: 32
                    height: 32
                    source: record.isBadgeUnlocked ? record.badgeIcon : "qrc:/images/social/friend-badge-locked.png"
                }

                VelmoLine {
                    x: 44
                    width: parent.width - x
                    height: parent.height
                    verticalAlignment: Text.AlignVCenter
                    color: record.isBadgeUnlocked || selected ? VelmoStyle.ivory : VelmoStyle.ash
                    text: value
                }
            }
        }
        VelmoTableColumn {
            role: "badgeDescription"; title: qsTrId("friends_badge_description_header"); stretches: true
        }
        VelmoTableColumn {
            role: "isBadgeVisible"
            title: qsTrId("friends_badge_visible_header")
            width: 150
            delegate: Item {
                VelmoCheckBox {
                    objectName: "badge" + record.badgeID
                    x: VelmoStyle.marginNormal
                    anchors.verticalCenter: parent.verticalCenter
                    visible: record.isBadgeUnlocked
                    focusPolicy: selected || activeFocus ? Qt.TabFocus : Qt.NoFocus
                    text: qsTrId("friends_badge_show_for_others")
                    checked: record.isBadgeVisible
                    onClicked: page.controller.updateBadgeVisibility(record.badgeID, checked)
                }

                VelmoText {
                    x: VelmoStyle.marginNormal
                    height: parent.height
                    verticalAlignment: Text.AlignVCenter
                    styleType: selected ? "Normal" : "Hint"
                    text: qsTrId("friends_badge_not_unlocked")
                    visible: !record.isBadgeUnlocked
                }
            }
        }
    }
}
