import QtQuick 2.15
import QtQuick.Layouts 1.15
import "qrc:/qmlcomponents"

/// The events that run and those that start next. It opens the calendar.
VelmoCard {
    id: card

    property QtObject controller

    component Day: ColumnLayout {
        id: day

        property string caption
        property var entries
        property string tooltipText
        property string seasonalTooltipText

        Layout.preferredWidth: 1
        spacing: VelmoStyle.marginSmall

        VelmoText {
            Layout.fillWidth: true
            color: VelmoStyle.sand
            text: day.caption

            VelmoTooltip {
                useRichText: true
                text: day.seasonalTooltipText
            }
        }

        VelmoWell {
            Layout.fillHeight: true

            Column {
                anchors.fill: parent
                anchors.margins: 5
                spacing: 4
                clip: true

                Repeater {
                    model: day.entries

                    VelmoEventBar {
                        width: parent.width
                        entry: modelData
                    }
                }
            }

            VelmoText {
                anchors.centerIn: parent
                visible: day.entries.length === 0
                styleType: "Hint"
                text: card.controller.isEventsScheduleKnown ? qsTrId("calendar_no_events") : qsTrId("dummy_unknown")
            }

            VelmoTooltip {
                useRichText: true
                text: day.tooltipText
            }
        }
    }

    caption: qsTrId("calendar_caption")
    imageSource: "qrc:/images/startscreen/calendar.png"
    activeFocusOnTab: true
    Keys.onReturnPressed: controller.requestOpenCalendar()
    Keys.onSpacePressed: controller.requestOpenCalendar()

    MouseArea {
        parent: card
        anchors.fill: parent
        cursorShape: Qt.PointingHandCursor
        onClicked: card.controller.requestOpenCalendar()
    }

    RowLayout {
        anchors.fill: parent
        anchors.margins: 7
        spacing: 8

        Day {
            id: today

            caption: qsTrId("calendar_current_events_caption")
            entries: card.controller.eventsScheduleCurrent
            tooltipText: card.controller.eventsScheduleCurrentTooltip
            seasonalTooltipText: card.controller.eventsScheduleCurrentSeasonalTooltip
        }

        Day {
            caption: qsTrId("calendar_upcoming_events_caption")
            entries: card.controller.eventsScheduleUpcoming
            tooltipText: card.controller.eventsScheduleUpcomingTooltip
            seasonalTooltipText: card.controller.eventsScheduleUpcomingSeasonalTooltip
        }
    }

    Rectangle {
        id: badge

        x: 7 + today.width - width
        y: 7
        width: badgeText.width + 2 * VelmoStyle.marginSmall
        height: badgeText.height
        visible: card.controller.newEventToday
        color: VelmoStyle.bronzeLight

        VelmoBreath {
            sourceComponent: Rectangle { color: VelmoStyle.bronze }
        }

        VelmoText {
            id: badgeText

            x: VelmoStyle.marginSmall
            color: VelmoStyle.ink
            text: qsTrId("calendar_new_event")
        }
    }

    VelmoFocusRing {
        square: true
        visible: card.activeFocus
    }
}
