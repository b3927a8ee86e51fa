import QtQuick 2.15

/// A month to choose a day from, by mouse or with the arrow keys. It only asks: date changes when the controller says
/// so. Only the days of its dates count, in local time.
FocusScope {
    id: calendar

    property date date: new Date()
    property date minimumDate: new Date(1970, 0, 1)
    property date maximumDate: new Date(2099, 11, 31)

    /// How far the player has turned from the month of the date.
    property int monthsAhead: 0
    readonly property date month: new Date(date.getFullYear(), date.getMonth() + monthsAhead, 1)
    readonly property int daysInWeek: 7
    readonly property int cellWidth: 36
    readonly property int cellHeight: 30
    readonly property var english: Qt.locale("en_GB")

    /// At noon, which every day has.
    signal selected(date day)

    function dayAfter(start, days) {
        return new Date(start.getFullYear(), start.getMonth(), start.getDate() + days, 12);
    }

    function allows(day) {
        return day >= dayAfter(minimumDate, 0) && day <= dayAfter(maximumDate, 0);
    }

    function step(days) {
        if (allows(dayAfter(date, days)))
            selected(dayAfter(date, days));
    }

    implicitWidth: days.width + 2
    implicitHeight: days.y + days.height + 1
    activeFocusOnTab: true
    onDateChanged: monthsAhead = 0

    Keys.onLeftPressed: step(-1)
    Keys.onRightPressed: step(1)
    Keys.onUpPressed: step(-daysInWeek)
    Keys.onDownPressed: step(daysInWeek)

    VelmoWell { anchors.fill: parent }

    VelmoPager {
        id: pager

        x: VelmoStyle.marginNarrow
        y: VelmoStyle.marginNarrow
        width: calendar.width - 2 * x
        takesKeyboard: false
        page: calendar.monthsAhead
        text: calendar.month.toLocaleDateString(calendar.english, "MMMM yyyy")
        hasPrevious: calendar.month > calendar.minimumDate
        hasNext: new Date(calendar.month.getFullYear(), calendar.month.getMonth() + 1, 1) <= calendar.maximumDate
        onPageRequested: calendar.monthsAhead = page
    }

    Row {
        id: weekdays

        x: 1
        y: pager.y + pager.height + VelmoStyle.marginSmall

        Repeater {
            model: calendar.daysInWeek

            VelmoText {
                width: calendar.cellWidth
                horizontalAlignment: Text.AlignHCenter
                styleType: "Label"
                text: calendar.english.dayName((index + 1) % calendar.daysInWeek).slice(0, 2)
            }
        }
    }

    Grid {
        id: days

        /// Weeks begin on Monday.
        readonly property int daysBeforeMonth: (calendar.month.getDay() + 6) % calendar.daysInWeek

        x: 1
        y: weekdays.y + weekdays.height + VelmoStyle.marginNarrow
        columns: calendar.daysInWeek

        Repeater {
            model: 6 * calendar.daysInWeek

            MouseArea {
                id: cell

                readonly property date day: calendar.dayAfter(calendar.month, index - days.daysBeforeMonth)
                readonly property bool inMonth: day.getMonth() === calendar.month.getMonth()
                readonly property bool chosen: inMonth
                                               && day.getTime() === calendar.dayAfter(calendar.date, 0).getTime()

                width: calendar.cellWidth
                height: calendar.cellHeight
                enabled: inMonth && calendar.allows(day)
                hoverEnabled: true
                onPressed: {
                    calendar.forceActiveFocus(Qt.MouseFocusReason);
                    calendar.selected(day);
                }

                Rectangle {
                    anchors.fill: parent
                    color: cell.chosen ? VelmoStyle.select : VelmoStyle.rowHover
                    visible: cell.chosen || (cell.enabled && cell.containsMouse)
                }

                VelmoText {
                    anchors.centerIn: parent
                    styleType: cell.enabled ? "" : "Hint"
                    text: cell.inMonth ? cell.day.getDate() : ""
                }

                VelmoFocusRing {
                    square: true
                    visible: cell.chosen && calendar.activeFocus
                }
            }
        }
    }
}
