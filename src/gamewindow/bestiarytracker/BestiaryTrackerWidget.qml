import QtQuick 2.15
import com.morvane.qmlcomponents 1.0
import "qrc:/qmlcomponents"

/// The races whose kills the player counts.
VelmoSidebarWidget {
    id: widget

    objectName: "bestiaryTracker"
    caption: qsTrId("bestiary_tracker_caption")
    iconSource: "qrc:/images/icon-bestiarytracker-widget.png"
    help: qsTrId("bestiary_tracker_lenshelp")
    initialContentHeight: 4 * VelmoStyle.pictureRowHeight + 2

    headerButtons: [
        VelmoHeaderButton {
            objectName: "trackMore"
            sign: "add"
            tooltipText: qsTrId("bestiary_tracker_add_tooltip")
            onClicked: widget.widgetController.requestOpenBestiary()
        },
        VelmoHeaderButton {
            objectName: "bestiaryTrackerMenu"
            sign: "menu"
            tooltipText: qsTrId("bestiary_tracker_menu_tooltip")
            onClicked: widget.widgetController.requestWidgetConfigurationMenu()
        }
    ]

    VelmoScrollArea {
        anchors.fill: parent
        flickable: list
        wheelStep: 2 * VelmoStyle.pictureRowHeight

        ListView {
            id: list

            anchors.fill: parent
            model: widget.widgetController.trackedMonsters

            delegate: MouseArea {
                id: row

                objectName: "tracked " + model.name
                width: list.width
                height: VelmoStyle.pictureRowHeight
                hoverEnabled: true
                acceptedButtons: Qt.LeftButton | Qt.RightButton
                onClicked: {
                    if (mouse.button === Qt.LeftButton)
                        widget.widgetController.requestOpenBestiaryEntry(model.raceID);
                    else
                        widget.widgetController.requestContextMenu(model.raceID, model.name);
                }

                Rectangle {
                    anchors.fill: parent
                    visible: row.containsMouse
                    color: VelmoStyle.rowHover
                }

                VelmoFigure {
                    id: figure

                    x: 1
                    y: 1
                    width: VelmoStyle.containerSlotSize
                    height: VelmoStyle.containerSlotSize

                    VelmoRace { objectName: "picture"; raceID: model.raceID }
                }

                VelmoLine {
                    x: kills.x
                    y: 2
                    width: kills.width
                    text: model.name
                }

                VelmoText {
                    x: kills.x
                    y: 15
                    styleType: "Label"
                    color: model.isFullyUnlocked ? VelmoStyle.positive : look.color
                    text: model.isFullyUnlocked ? qsTrId("monsters_complete")
                                                : qsTrId("monsters_kills_of").arg(TextHelper.formatNumberWithThousandSeparators(model.currentKills))
                                                                             .arg(TextHelper.formatNumberWithThousandSeparators(model.killsForDetails3))
                }

                KillBar {
                    id: kills

                    x: figure.width + VelmoStyle.marginNormal + 1
                    y: 30
                    width: row.width - x - VelmoStyle.marginSmall
                    kills: model.currentKills
                    killsForDetails1: model.killsForDetails1
                    killsForDetails2: model.killsForDetails2
                    killsForAll: model.killsForDetails3
                    complete: model.isFullyUnlocked
                }
            }
        }
    }
}
