#include "news/eventschedulepreview.h"

#include "shared/time/serverclock.h"

namespace velmo::news {

namespace {

TEventSchedulePreview::TColumn makeColumn(const EventList& events)
{
    EventList seasonal;
    EventList regular;
    for (const TEventInformation& event : events)
        (event.isSeasonal ? seasonal : regular).push_back(event);

    TEventSchedulePreview::TColumn column{regular, eventsTooltip(regular), eventsTooltip(seasonal)};
    sortForDisplay(column.events);
    return column;
}

}

TEventSchedulePreview::TEventSchedulePreview(const EventList& schedule, const QDateTime& now)
{
    const QDate today = now.toTimeZone(shared::serverTimeZone()).date();
    // Until the server save it is still yesterday in the game.
    const QDate gameDay = shared::lastServerSaveDateTime(now).date();

    EventList running;
    EventList next;
    QDate nextDate;
    for (const TEventInformation& event : schedule) {
        newEventToday |= event.startDate == today && gameDay == today;
        if (event.startDate > gameDay) {
            if (!nextDate.isValid())
                nextDate = event.startDate;
            if (event.startDate == nextDate)
                next.push_back(event);
        } else if (gameDay < event.endDate) {
            running.push_back(event);
        }
    }
    current = makeColumn(running);
    upcoming = makeColumn(next);
    isTournamentRunning = std::ranges::any_of(current.events, &TEventInformation::isTournament);
}

}
