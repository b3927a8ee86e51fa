import QtQuick 2.15
import "qrc:/qmlcomponents"

/// Six weeks of the event calendar under the names of their days.
VelmoWell {
    id: calendar

    property QtObject controller
    property int month
    readonly property var days: controller.getDaysOfMonth(month)
    // Each reading of the controller's maps would convert them anew.
    readonly property var events: controller.eventsMap
    readonly property var seasons: controller.seasonalEventsMap

    function seasonOf(day) {
        return day !== undefined && day.inMonth && day.key in seasons ? seasons[day.key][0] : null;
    }

    implicitWidth: grid.width + 2
    implicitHeight: grid.height + 2

    Grid {
        id: grid

        x: 1
        y: 1
        columns: 7

        Repeater {
            model: 7

            VelmoTableHeader {
                width: 120
                alignment: Text.AlignHCenter
                sortable: false
                text: Qt.locale("en").dayName((index + 1) % 7)
            }
        }

        Repeater {
            model: 42

            VelmoCalendarDay {
                readonly property var day: calendar.days[index]
                readonly property QtObject seasonBefore: calendar.seasonOf(calendar.days[index - 1])

                number: day.number
                inMonth: day.inMonth
                isToday: day.inMonth && day.key === calendar.controller.todayKey
                entries: day.inMonth && calendar.events[day.key] || []
                season: calendar.seasonOf(day)
                namesSeason: season !== null
                    && (index % 7 === 0 || seasonBefore === null || seasonBefore.title !== season.title)
                tooltipText: day.inMonth ? calendar.controller.getTooltipForDay(day.key) : ""
                seasonTooltipText: day.inMonth ? calendar.controller.getSeasonalTooltipForDay(day.key) : ""
            }
        }
    }
}
