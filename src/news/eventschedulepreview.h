#pragma once

#include "news/eventschedule.h"

namespace velmo::news {

/// What the start screen tells of the schedule at one moment: the events that run, and those that start next.
struct TEventSchedulePreview {
    struct TColumn {
        /// Without the seasonal ones, in the order of display.
        EventList events;
        QString tooltip;
        QString seasonalTooltip;
    };

    TEventSchedulePreview() = default;
    /// Relies on the schedule's order by start date, in which the service sends it.
    TEventSchedulePreview(const EventList& schedule, const QDateTime& now);

    TColumn current;
    TColumn upcoming;
    bool newEventToday = false;
    bool isTournamentRunning = false;
};

}
