#pragma once

#include "gamewindow/qmlrows.h"
#include "news/eventschedulepreview.h"

#include <memory>
#include <QTimer>

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class IGameAction;
}
namespace velmo::shared {
class IClockService;
}

namespace velmo::gamewindow {

/// Drives the start screen's card of events: those that run, and those that start next. Whether a tournament runs also
/// decides on the start screen's logo.
class TEventsPreviewController : public QObject {
    Q_OBJECT
    /// False until there is a schedule, stored or from the service.
    Q_PROPERTY(bool isEventsScheduleKnown READ isScheduleKnown NOTIFY eventScheduleChanged)
    Q_PROPERTY(QList<QObject*> eventsScheduleCurrent READ getCurrentEntries NOTIFY eventScheduleChanged)
    Q_PROPERTY(QList<QObject*> eventsScheduleUpcoming READ getUpcomingEntries NOTIFY eventScheduleChanged)
    Q_PROPERTY(bool newEventToday READ getNewEventToday NOTIFY eventScheduleChanged)
    Q_PROPERTY(QString eventsScheduleCurrentTooltip READ getCurrentTooltip NOTIFY eventScheduleChanged)
    Q_PROPERTY(QString eventsScheduleUpcomingTooltip READ getUpcomingTooltip NOTIFY eventScheduleChanged)
    Q_PROPERTY(QString eventsScheduleCurrentSeasonalTooltip READ getCurrentSeasonalTooltip NOTIFY eventScheduleChanged)
    Q_PROPERTY(
        QString eventsScheduleUpcomingSeasonalTooltip READ getUpcomingSeasonalTooltip NOTIFY eventScheduleChanged)

public:
    TEventsPreviewController(std::shared_ptr<config::TClientOptions> clientOptions,
                             std::shared_ptr<shared::IClockService> clockService);

    bool isTournamentRunning() const { return preview.isTournamentRunning; }

    bool isScheduleKnown() const { return scheduleKnown; }
    QList<QObject*> getCurrentEntries() const { return listOf(currentEntries); }
    QList<QObject*> getUpcomingEntries() const { return listOf(upcomingEntries); }
    bool getNewEventToday() const { return preview.newEventToday; }
    QString getCurrentTooltip() const { return preview.current.tooltip; }
    QString getUpcomingTooltip() const { return preview.upcoming.tooltip; }
    QString getCurrentSeasonalTooltip() const { return preview.current.seasonalTooltip; }
    QString getUpcomingSeasonalTooltip() const { return preview.upcoming.seasonalTooltip; }

    Q_INVOKABLE void requestOpenCalendar();

public slots:
    /// The events follow.
    void onScheduleReceived() { scheduleKnown = true; }
    void onEventScheduleUpdated(const velmo::news::EventList& events);
    /// The preview moves on when the server save has passed.
    void onEventsSchedulePreviewUpdateTimerTimeout();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void tournamentIsHappeningChanged();
    void eventScheduleChanged();

private:
    void highlightTournamentButtonWhenDue();

    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<shared::IClockService> clockService;

    bool scheduleKnown = false;
    news::EventList eventList;
    news::TEventSchedulePreview preview;
    TQmlRows<news::TEventQMLEntry> currentEntries;
    TQmlRows<news::TEventQMLEntry> upcomingEntries;
    /// The last one when the preview was made.
    QDateTime previewServerSave;
    QTimer eventsPreviewTimer;
};

}
