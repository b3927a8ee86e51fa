import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// Finds an account by any of its characters. The pages of a character take the place of all that.
Item {
    id: page

    /// TFriendsAccountSearchPageController
    property QtObject controller

    Loader {
        objectName: "characterInfo"
        anchors.fill: parent
        focus: page.controller.showCharacterInfo
        sourceComponent: page.controller.showCharacterInfo ? character : null
    }

    /// Back to the row that was opened, if it can still be seen. When another tab has the keyboard, the field gets it
    /// with this one.
    function takeKeyboard() {
        if (controller.showCharacterInfo)
            return;
        if (visible)
            (characters.visible ? characters : search).forceActiveFocus(Qt.TabFocusReason);
        else
            search.focus = true;
    }

    Connections {
        target: page.controller

        function onShowCharacterInfoChanged() {
            Qt.callLater(page.takeKeyboard);
        }
    }

    Component {
        id: character

        CharacterInfoDialog { controller: page.controller.characterInfoDialogController }
    }

    ColumnLayout {
        anchors.fill: parent
        spacing: VelmoStyle.marginNormal
        // Hidden only once it is disabled: otherwise the table would forget that its rows had the keyboard.
        enabled: !page.controller.showCharacterInfo
        visible: enabled

        RowLayout {
            spacing: VelmoStyle.marginNormal

            VelmoTextField {
                id: search

                function start() {
                    page.controller.onClickedSearchForCharacter(text);
                }

                objectName: "accountSearch"
                Layout.preferredWidth: 260
                focus: true
                maximumLength: VelmoStyle.maximumCharacterNameLength
                placeholderText: qsTrId("type_to_search_placeholder")
                Keys.onReturnPressed: start()
                Keys.onEnterPressed: start()
            }

            VelmoButton {
                objectName: "search"
                imageSource: "qrc:/images/icon-search.png"
                onClicked: search.start()
            }

            VelmoLine {
                Layout.fillWidth: true
                styleType: "Hint"
                text: qsTrId("friends_account_search_search_description")
            }
        }

        VelmoWell {
            Layout.fillHeight: true
            visible: page.controller.showEmptyTab || page.controller.showLoadingComponent

            Image {
                anchors.centerIn: parent
                source: "qrc:/images/dynamic/dynamic-image-loading.png"
                visible: page.controller.showLoadingComponent
            }

            Column {
                anchors.centerIn: parent
                spacing: VelmoStyle.marginSmall
                visible: !page.controller.showLoadingComponent

                VelmoText {
                    objectName: "noResults"
                    anchors.horizontalCenter: parent.horizontalCenter
                    text: qsTrId("noresults")
                    visible: page.controller.showNoResultsFound
                }

                VelmoText {
                    anchors.horizontalCenter: parent.horizontalCenter
                    styleType: "Hint"
                    text: qsTrId("friends_account_search_explanation")
                }
            }
        }

        ColumnLayout {
            Layout.fillWidth: true
            Layout.fillHeight: true
            spacing: VelmoStyle.marginNormal
            visible: !page.controller.showEmptyTab && !page.controller.showLoadingComponent

            RowLayout {
                Layout.fillHeight: false
                visible: page.controller.showAccountInfo
                spacing: VelmoStyle.marginWide

                VelmoPanelWithCaption {
                    Layout.preferredWidth: 250
                    Layout.fillHeight: true
                    caption: qsTrId("friends_account_search_accountstatus")

                    Column {
                        id: account

                        VelmoValueRow {
                            width: account.width
                            label: qsTrId("friends_account_search_onlinestatus")
                            value: page.controller.isOnline ? qsTrId("friends_account_search_onlinestatus_online")
                                                            : qsTrId("friends_account_search_onlinestatus_offline")
                            valueStyle: page.controller.isOnline ? "ModifierPositive" : "Hint"
                        }

                        VelmoValueRow {
                            width: account.width
                            label: qsTrId("friends_account_search_last_game_login")
                            value: page.controller.lastGameLogin
                        }

                        VelmoValueRow {
                            width: account.width
                            label: qsTrId("friends_account_search_accountstatus")
                            value: page.controller.isPremium ? qsTrId("friends_account_search_accountstatus_premium")
                                                             : qsTrId("friends_account_search_accountstatus_free")
                        }

                        VelmoValueRow {
                            width: account.width
                            label: qsTrId("charinfo_loyaltytitle")
                            value: page.controller.loyaltyTitle || qsTrId("charinfo_no_loyaltytitle")
                        }
                    }
                }

                VelmoPanelWithCaption {
                    Layout.fillWidth: true
                    Layout.fillHeight: true
                    caption: qsTrId("charinfo_badges_header")

                    VelmoScrollArea {
                        frame: ""
                        barWhenNeeded: true
                        flickable: badges
                        wheelStep: badges.cellHeight

                        GridView {
                            id: badges

                            anchors.fill: parent
                            cellWidth: 32 + VelmoStyle.marginWide
                            cellHeight: 32 + VelmoStyle.marginSmall
                            model: page.controller.accountBadgeList.accountBadgesModel

                            delegate: Image {
                                width: 32
                                height: 32
                                source: badgeIcon

                                VelmoTooltip { text: badgeName }
                            }
                        }
                    }
                }
            }

            PeopleTable {
                id: characters

                objectName: "accountCharacters"
                Layout.fillWidth: true
                Layout.fillHeight: true
                rowHeight: VelmoStyle.battleRowHeight
                searchRole: "characterName"
                model: page.controller.accountCharacterList.accountCharactersModel
                onModelChanged: currentIndex = -1
                // The table comes back without a chosen row, except from the pages of a character.
                onVisibleChanged: {
                    if (!visible && focus && !page.controller.showCharacterInfo)
                        search.focus = true;
                }
                onActivated: page.controller.openCyclopediaCharacterInfo(
                    AbstractItemModelHelper.wrapInHelperProxyModel(model).sourceItemDataByRowIndex(index).characterID)

                VelmoTableColumn {
                    role: "characterName"
                    title: qsTrId("friends_account_search_tableview_column_characters")
                    stretches: true
                    delegate: AccountCharacterCell {
                        name: record.characterName
                        isWinner: record.isTournamentWinner
                        isMainCharacter: record.isMainCharacter
                        outfitID: record.outfitID
                        colors: record
                        firstAddOn: record.addon1
                        secondAddOn: record.addon2
                        isSelected: selected
                        onDetailsRequested: page.controller.openCyclopediaCharacterInfo(record.characterID)
                    }
                }
                VelmoTableColumn { role: "level"; title: qsTrId("level"); alignment: Text.AlignRight }
                VelmoTableColumn { role: "profession"; title: qsTrId("vocation"); width: 130 }
                VelmoTableColumn {
                    role: "world"; title: qsTrId("friends_account_search_tableview_column_world"); width: 130
                }
            }

            Row {
                spacing: VelmoStyle.marginNormal

                VelmoButton {
                    objectName: "invite"
                    enabled: !page.controller.isFriendOrInvited && !page.controller.disableButtonsAfterClick
                    text: qsTrId("friends_account_search_button_friendinvite")
                    onClicked: page.controller.onClickedInviteAsFriend()
                }

                VelmoButton {
                    objectName: "block"
                    enabled: !page.controller.isOnBlacklist && !page.controller.disableButtonsAfterClick
                    text: qsTrId("friends_account_search_button_blacklist")
                    onClicked: page.controller.onClickedSetOnBlacklist()
                }
            }
        }
    }
}
