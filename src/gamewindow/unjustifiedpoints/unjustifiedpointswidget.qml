import QtQuick 2.15
import "qrc:/qmlcomponents"

/// How near the player's unjustified kills of a day, a week and a month have come to the next skull.
VelmoSidebarWidget {
    id: widget

    component Kills: VelmoValueRow {
        property int killsLeft

        width: parent.width
        value: qsTrId("unjustified_kills_left", killsLeft).arg(killsLeft)
        progressColor: progress > 0.75 ? VelmoStyle.danger : progress > 0.5 ? VelmoStyle.gold : VelmoStyle.positive
    }

    caption: qsTrId("unjustified_caption")
    iconSource: "qrc:/images/skin/classic/icon-unjustified-points.png"
    help: qsTrId("unjustified_lenshelp")
    minContentHeight: 117
    maxContentHeight: minContentHeight

    Column {
        x: VelmoStyle.marginSmall
        y: 3
        width: parent.width - 2 * x

        Kills {
            objectName: "killsOfDay"
            label: qsTrId("unjustified_day")
            progress: widgetController.progressDay
            killsLeft: widgetController.fullKillsToNextSkullDay
            tooltipText: qsTrId("unjustified_day_tooltip")
        }

        Kills {
            label: qsTrId("unjustified_week")
            progress: widgetController.progressWeek
            killsLeft: widgetController.fullKillsToNextSkullWeek
            tooltipText: qsTrId("unjustified_week_tooltip")
        }

        Kills {
            label: qsTrId("unjustified_month")
            progress: widgetController.progressMonth
            killsLeft: widgetController.fullKillsToNextSkullMonth
            tooltipText: qsTrId("unjustified_month_tooltip")
        }

        Item {
            width: parent.width
            height: 8

            VelmoSeparator {
                y: VelmoStyle.marginNarrow
                width: parent.width
            }
        }

        VelmoValueRow {
            width: parent.width
            height: implicitHeight + 1
            label: qsTrId("unjustified_skull")
            tooltipText: qsTrId("unjustified_skull_tooltip")

            Row {
                anchors.right: parent.right
                spacing: VelmoStyle.marginSmall

                VelmoText {
                    visible: !currentSkull.visible
                    text: qsTrId("none")
                }

                Image {
                    id: currentSkull

                    objectName: "currentSkull"
                    anchors.verticalCenter: parent.verticalCenter
                    visible: widgetController.currentSkullSource !== ""
                    source: widgetController.currentSkullSource
                }

                Image {
                    anchors.verticalCenter: parent.verticalCenter
                    source: "qrc:/images/ui/arrow-right.png"
                }

                Image {
                    objectName: "nextSkull"
                    anchors.verticalCenter: parent.verticalCenter
                    source: widgetController.nextSkullSource
                }
            }
        }

        VelmoValueRow {
            readonly property int days: widgetController.skullDuration

            width: parent.width
            label: qsTrId("unjustified_skull_duration")
            value: days === 0 ? "-" : qsTrId("unjustified_days", days).arg(days)
        }

        VelmoValueRow {
            width: parent.width
            label: qsTrId("unjustified_open_situations")
            value: widgetController.openPvpSituationCount
            tooltipText: qsTrId("unjustified_open_situations_tooltip")
        }
    }
}
