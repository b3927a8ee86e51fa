#pragma once

#include <QColor>
#include <QDate>
#include <QObject>
#include <vector>

class QJsonDocument;

namespace velmo::news {

/// One of the game's events. It runs from the server save of its first day to that of its last day.
struct TEventInformation {
    /// In the server's time zone.
    QDate startDate;
    QDate endDate;
    QString name;
    QString description;
    QColor colorLight;
    QColor colorDark;
    /// Smaller ones are listed first.
    int displayPriority = 0;
    bool isSeasonal = false;
    int specialEvent = 0;

    bool isTournament() const { return specialEvent == 1 || specialEvent == 2; }
};

using EventList = std::vector<TEventInformation>;

/// The newest few hundred events, without those that lack a member or have one of the wrong type, except for
/// "specialevent".
EventList parseEventSchedule(const QJsonDocument& document);

/// By priority, then by name.
void sortForDisplay(EventList& events);

/// Rich text with the name and the description of each event, as far as a screen has room for them.
QString eventsTooltip(const EventList& events);

/// The last schedule that TEventsUploader announced, for the calendar.
class TEventsStorage : public QObject {
    Q_OBJECT

public:
    const EventList& getEvents() const { return events; }

public slots:
    void onEventsUpdated(const velmo::news::EventList& newEvents) { events = newEvents; }

private:
    EventList events;
};

/// An event as documents see it; in the calendar, on one of its days.
class TEventQMLEntry : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString title MEMBER title CONSTANT)
    Q_PROPERTY(QColor primaryColor MEMBER primaryColor CONSTANT)
    Q_PROPERTY(QColor secondaryColor MEMBER secondaryColor CONSTANT)
    Q_PROPERTY(bool startsOrEndsThatDay MEMBER startsOrEndsThatDay CONSTANT)

public:
    TEventQMLEntry(const TEventInformation& event, bool startsOrEndsThatDay, QObject* parent);

private:
    QString title;
    QColor primaryColor;
    QColor secondaryColor;
    bool startsOrEndsThatDay;
};

}
