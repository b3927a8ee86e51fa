import QtQuick 2.15
import QtQuick.Layouts 1.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The ranks of a tournament world, twenty a page.
ColumnLayout {
    id: root

    property QtObject page

    readonly property bool isReady: !page.showLoadingComponent && page.dataAvailable

    spacing: VelmoStyle.marginNormal

    RowLayout {
        spacing: VelmoStyle.marginNormal

        VelmoText {
            styleType: "Section"
            text: qsTrId("tournament_leaderboard_configuration_caption")
        }

        VelmoFormRow {
            label: qsTrId("tournament_leaderboard_selectworld_caption")

            VelmoComboBox {
                objectName: "worlds"
                implicitWidth: 260
                model: root.page.availableWorlds
                currentIndex: root.page.indexOfSelectedWorld
                onActivated: root.page.onSelectedWorldChanged(index)
            }
        }

        Item { Layout.fillWidth: true }

        VelmoTextField {
            id: name

            function search() {
                if (text.trim() !== "")
                    root.page.onClickedSearchForCharacter(text.trim());
            }

            objectName: "characterName"
            focus: true
            implicitWidth: 200
            maximumLength: VelmoStyle.maximumCharacterNameLength
            placeholderText: qsTrId("type_to_search_placeholder")

            // Return is used up here: it must not press "Close" as well.
            Keys.onReturnPressed: search()
            Keys.onEnterPressed: search()
        }

        VelmoButton {
            objectName: "search"
            imageSource: "qrc:/images/ui/sign-search.png"
            enabled: name.text.trim() !== ""
            onClicked: name.search()
        }
    }

    VelmoTableView {
        id: table

        objectName: "ranks"
        Layout.fillWidth: true
        Layout.fillHeight: true
        striped: true
        loadingText: root.page.dataAvailable && root.page.showLoadingComponent ? "data_loading_wait" : ""
        emptyText: root.page.dataAvailable ? "" : qsTrId("tournament_leaderboard_no_data")
        model: root.isReady ? root.page.tournamentLeaderboardData.leaderboardEntryModel : []
        currentIndex: root.page.selectedIndex

        VelmoTableColumn {
            role: "movement"
            width: 26
            delegate: Image {
                fillMode: Image.Pad
                source: value === 0 ? "" : "qrc:/images/tournament-" + (value === 1 ? "up" : "down")
                        + (record.showMovementInIntenseColors ? "" : "-old") + ".png"

                VelmoTooltip {
                    text: value === 0 ? "" : qsTrId("tournament_leaderboard_previous_rank").arg(record.previousRank)
                }
            }
        }

        VelmoTableColumn {
            role: "rank"
            title: qsTrId("tournament_leaderboard_rank_column_title")
            width: 76
            alignment: Text.AlignRight
            styleType: ""
        }

        VelmoTableColumn {
            role: "character"
            title: qsTrId("tournament_leaderboard_character_column_title")
            stretches: true
            styleType: ""
            delegate: VelmoTableCell {
                color: selected ? VelmoStyle.ivory : record.isOnline ? VelmoStyle.positive : VelmoStyle.ash
            }
        }

        VelmoTableColumn {
            role: "vocation"
            title: qsTrId("vocation")
            width: 130
        }

        VelmoTableColumn {
            role: "score"
            title: qsTrId("tournament_leaderboard_score_column_title")
            width: 110
            alignment: Text.AlignRight
            styleType: ""
        }

        VelmoTableColumn {
            role: "tournamentCoins"
            title: qsTrId("tournament_leaderboard_reward_column")
            delegate: Image {
                readonly property var things: [record.trophyID, record.rewardItemID, record.deedID]
                    .map(type => AppearanceTypeHelper.getObjectAppearanceTypeNameForID(type)).filter(name => name !== "")
                readonly property var parts: [
                    [value, "tournament_reward_tournamentcoins"], [record.velmoCoins, "tournament_reward_coins"],
                    [record.vouchers, "tournament_reward_vouchers"]
                ].filter(part => part[0] > 0).map(part => qsTrId(part[1], part[0]).arg(part[0])).concat(things)

                fillMode: Image.Pad
                source: parts.length > 0 ? "qrc:/images/icon-gift.png" : ""

                VelmoTooltip {
                    heading: qsTrId("tournament_reward_caption")
                    text: parent.parts.join("\n")
                }
            }
        }
    }

    RowLayout {
        spacing: VelmoStyle.marginNormal

        VelmoControlPlace {
            restingText: qsTrId("tournament_leaderboard_showme_disabled_tooltip")

            VelmoButton {
                objectName: "ownRank"
                text: qsTrId("tournament_leaderboard_showme_button_title")
                enabled: root.page.showOwnRankEnabled
                onClicked: root.page.onClickedShowMyPlaceButton()
            }
        }

        Item { Layout.fillWidth: true }

        VelmoPager {
            Layout.fillWidth: false
            leadsToEnds: true
            page: root.page.selectedPage
            pageCount: root.page.totalPages
            text: pageCount > 0 ? qsTrId("pager_page_of").arg(page).arg(pageCount) : ""
            onPageRequested: root.page.requestPage(page)
        }

        Item { Layout.fillWidth: true }

        VelmoText {
            styleType: "Hint"
            text: root.page.remainingSeconds > 0 ? qsTrId("tournament_leaderboard_refresh").arg(root.page.remainingSeconds)
                                                 : ""
        }
    }
}
