#include "gamewindow/frame/eventspreviewcontroller.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "shared/time/clockservice.h"
#include "shared/time/serverclock.h"

namespace velmo::gamewindow {

using namespace std::chrono_literals;
using config::EClientOption;

namespace {

constexpr auto EventsPreviewInterval = 6s;
constexpr int DaysBetweenTournamentHighlights = 14;

TQmlRows<news::TEventQMLEntry> createEntries(const news::EventList& events)
{
    TQmlRows<news::TEventQMLEntry> entries;
    for (const news::TEventInformation& event : events)
        entries.push_back(std::make_unique<news::TEventQMLEntry>(event, false, nullptr));
    return entries;
}

}

TEventsPreviewController::TEventsPreviewController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                   std::shared_ptr<shared::IClockService> clockService)
    : clientOptions(std::move(clientOptions)), clockService(std::move(clockService))
{
    connect(&eventsPreviewTimer, &QTimer::timeout, this,
            &TEventsPreviewController::onEventsSchedulePreviewUpdateTimerTimeout);
    eventsPreviewTimer.start(EventsPreviewInterval);
}

void TEventsPreviewController::onEventScheduleUpdated(const news::EventList& events)
{
    const QDateTime now = clockService->currentDateTime();
    const bool wasTournamentRunning = preview.isTournamentRunning;

    eventList = events;
    preview = news::TEventSchedulePreview(eventList, now);
    previewServerSave = shared::lastServerSaveDateTime(now);
    releaseLater(std::exchange(currentEntries, createEntries(preview.current.events)));
    releaseLater(std::exchange(upcomingEntries, createEntries(preview.upcoming.events)));

    if (preview.isTournamentRunning)
        highlightTournamentButtonWhenDue();
    if (preview.isTournamentRunning != wasTournamentRunning)
        emit tournamentIsHappeningChanged();
    emit eventScheduleChanged();
}

void TEventsPreviewController::onEventsSchedulePreviewUpdateTimerTimeout()
{
    if (shared::lastServerSaveDateTime(clockService->currentDateTime()) != previewServerSave)
        onEventScheduleUpdated(eventList);
}

void TEventsPreviewController::highlightTournamentButtonWhenDue()
{
    const QDateTime last = clientOptions->getDateTimeOption(EClientOption::TournamentButtonLastHighlightDateTime);
    if (!last.isValid() || last.addDays(DaysBetweenTournamentHighlights) < clockService->currentDateTime())
        emit publishGameAction(input::makeGameAction<input::TGameActionHighlightTournamentButton>(true));
}

void TEventsPreviewController::requestOpenCalendar()
{
    emit publishGameAction(input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::OpenEventCalendar));
}

}
