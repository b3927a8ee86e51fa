import QtQuick 2.15
import "qrc:/qmlcomponents"

/// A day of the event calendar, with room for three events. A square marks the first and the last day of each.
Rectangle {
    id: cell

    property alias number: caption.number
    property alias season: caption.season
    property alias namesSeason: caption.namesSeason
    property bool inMonth: true
    property bool isToday: false
    property var entries: []
    property string tooltipText
    property string seasonTooltipText
    readonly property int shownCount: entries.length > 3 ? 2 : entries.length

    implicitWidth: 120
    implicitHeight: 68
    color: inMonth ? VelmoStyle.wellAlt : VelmoStyle.well

    VelmoCalendarDayCaption {
        id: caption

        width: parent.width
        dimmed: !cell.inMonth

        VelmoTooltip {
            useRichText: true
            text: cell.seasonTooltipText
        }
    }

    Item {
        anchors.fill: parent
        anchors.topMargin: caption.height + 1

        Column {
            x: 2
            width: parent.width - 4
            spacing: 1

            Repeater {
                model: cell.entries.slice(0, cell.shownCount)

                VelmoEventBar {
                    width: parent.width
                    height: 15
                    entry: modelData
                    styleType: "Normal"
                    roomAtEnd: modelData.startsOrEndsThatDay ? 13 : VelmoStyle.marginNarrow

                    Rectangle {
                        x: parent.width - 10
                        y: 4
                        width: 7
                        height: 7
                        visible: modelData.startsOrEndsThatDay
                        color: modelData.primaryColor
                    }
                }
            }

            VelmoText {
                leftPadding: 7
                visible: cell.entries.length > cell.shownCount
                styleType: "Label"
                text: qsTrId("calendar_more_events").arg(cell.entries.length - cell.shownCount)
            }
        }

        VelmoTooltip {
            useRichText: true
            text: cell.tooltipText
        }
    }

    Rectangle {
        anchors.fill: parent
        color: "transparent"
        border.color: cell.isToday ? VelmoStyle.bronzeLight : VelmoStyle.oakPressed
    }
}
