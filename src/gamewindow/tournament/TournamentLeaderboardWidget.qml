import QtQuick 2.15
import "qrc:/qmlcomponents"

/// The ranks around the player in the tournament, or the top ten.
VelmoSidebarWidget {
    id: widget

    caption: widgetController.widgetCaption
    iconSource: "qrc:/images/tournament-leaderboard-widget.png"
    helpCaption: qsTrId("tournament_widget_lenshelp_caption")
    help: qsTrId("tournament_widget_lenshelp")
    initialContentHeight: 11 * VelmoStyle.rowHeight + 2

    headerButtons: VelmoHeaderButton {
        objectName: "leaderboardMenu"
        sign: "menu"
        tooltipText: qsTrId("tournament_widget_menu_tooltip")
        onClicked: widget.widgetController.requestConfigurationContextMenu()
    }

    VelmoTableView {
        objectName: "widgetRanks"
        anchors.fill: parent
        takesKeyboard: false
        striped: true
        emptyText: qsTrId("tournament_leaderboard_no_data")
        model: widget.widgetController.tournamentLeaderboardData.leaderboardEntryModel
        subject: widget.widgetController.widgetCaption

        VelmoTableColumn {
            role: "rank"
            title: qsTrId("tournament_leaderboard_rank_column_title")
            width: 50
            alignment: Text.AlignRight
            styleType: ""
        }

        VelmoTableColumn {
            role: "character"
            title: qsTrId("tournament_leaderboard_character_column_title")
            stretches: true
            styleType: ""
            delegate: VelmoTableCell {
                rightPadding: 0
                color: selected ? VelmoStyle.ivory : record.isOnline ? VelmoStyle.positive : VelmoStyle.ash
            }
        }

        VelmoTableColumn {
            role: "movement"
            width: 18
            delegate: Image {
                fillMode: Image.Pad
                source: value === 0 ? "" : "qrc:/images/tournament-" + (value === 1 ? "up" : "down")
                        + (record.showMovementInIntenseColors ? "" : "-old") + ".png"
            }
        }
    }
}
