import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// A character's values and skills, and what can be seen of its account.
ColumnLayout {
    id: statistics

    property QtObject controller
    readonly property QtObject account: controller.accountInfos
    readonly property bool showsAccount: account !== null && account.canShowAccountInfos

    spacing: VelmoStyle.marginNormal

    RowLayout {
        Layout.fillHeight: false
        spacing: VelmoStyle.marginWide

        Repeater {
            model: [
                { caption: qsTrId("charinfo_character_header"), rows: statistics.controller.characterStatsFirstBlock },
                { caption: qsTrId("charinfo_skills_header"), rows: statistics.controller.characterStatsSecondBlock }
            ]

            VelmoPanelWithCaption {
                objectName: "statistics" + index
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                Layout.fillHeight: true
                caption: modelData.caption

                // Of both blocks, the one with less in it spreads its rows to the height of the other.
                ColumnLayout {
                    id: block

                    readonly property var rows: modelData.rows

                    spacing: 1

                    Repeater {
                        model: block.rows.length

                        SkillWidgetEntry {
                            Layout.fillWidth: true
                            Layout.fillHeight: true
                            entry: block.rows[index]
                            onXpBoostClicked: statistics.controller.openStoreWithXpBoostCategory()
                        }
                    }
                }
            }
        }
    }

    VelmoPanelWithCaption {
        objectName: "account"
        Layout.fillWidth: true
        caption: qsTrId("charinfo_account_status")
        visible: statistics.showsAccount

        RowLayout {
            spacing: 2 * VelmoStyle.marginWide

            Column {
                Layout.fillWidth: true
                Layout.preferredWidth: 1

                VelmoValueRow {
                    width: parent.width
                    label: qsTrId("charinfo_account_status")
                    value: statistics.account && statistics.account.isPremium
                           ? qsTrId("charinfo_account_status_premium") : qsTrId("charinfo_account_status_free")
                    valueStyle: statistics.account && statistics.account.isPremium ? "ModifierPositive" : ""
                }

                VelmoValueRow {
                    width: parent.width
                    label: qsTrId("charinfo_account_onlinestatus")
                    value: statistics.account && statistics.account.isOnline
                           ? qsTrId("charinfo_account_online") : qsTrId("charinfo_account_offline")
                    valueStyle: statistics.account && statistics.account.isOnline ? "ModifierPositive" : ""
                }
            }

            VelmoValueRow {
                Layout.fillWidth: true
                Layout.preferredWidth: 1
                Layout.alignment: Qt.AlignTop
                label: qsTrId("charinfo_loyaltytitle")
                value: statistics.account && statistics.account.loyaltyTitle || qsTrId("charinfo_no_loyaltytitle")
            }
        }
    }

    VelmoText {
        styleType: "Section"
        text: qsTrId("charinfo_badges_header")
        visible: statistics.showsAccount
    }

    VelmoGridView {
        id: badgesGridView

        Layout.fillWidth: true
        Layout.fillHeight: true
        cellWidth: 101
        cellHeight: 62
        visible: statistics.showsAccount
        model: statistics.showsAccount ? statistics.account.accountBadges : null

        delegate: Column {
            width: badgesGridView.cellWidth

            Image {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 40
                height: 40
                source: badgeIcon
            }

            VelmoLine {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                styleType: "Normal"
                text: badgeName
            }
        }
    }

    Item {
        Layout.fillHeight: true
        visible: !statistics.showsAccount
    }
}
