#include "gamewindow/news/calendardialogcontroller.h"

#include "input/takinggameactions.h"
#include "shared/text/timetexts.h"
#include "shared/time/clockservice.h"
#include "shared/time/serverclock.h"

namespace velmo::gamewindow {

namespace {

constexpr int ShownDays = 6 * 7;

QString keyOf(QDate day)
{
    return day.toString(Qt::ISODate);
}

}

TCalendarDialogController::TCalendarDialogController(std::shared_ptr<news::TEventsStorage> eventsStorage,
                                                     std::shared_ptr<shared::IClockService> clock,
                                                     QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TDialogControllerBase(qmlEngine, parentItem), eventsStorage(std::move(eventsStorage)), clock(std::move(clock))
{
    secondTimer.callOnTimeout(this, &TCalendarDialogController::timeChanged);
}

TCalendarDialogController::~TCalendarDialogController()
{
    destroyItems();
}

void TCalendarDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    using namespace input;
    act(pGameAction, this, on(EGameActionType::OpenEventCalendar, &TCalendarDialogController::showDialog));
}

void TCalendarDialogController::showDialog()
{
    if (!entryOwner) {
        entryOwner = new QObject(this);
        news::EventList events = eventsStorage->getEvents();
        news::sortForDisplay(events);
        for (const news::TEventInformation& event : events)
            add(event);
    }
    ensureItemCreated();
    show();
    secondTimer.start(std::chrono::seconds(1));
}

void TCalendarDialogController::add(const news::TEventInformation& event)
{
    TDays& days = event.isSeasonal ? seasonal : regular;
    // The service may name any span; days that can't be turned to get no entries.
    const QDate last = std::min(event.endDate, getMaximumDate());
    for (QDate day = std::max(event.startDate, getMinimumDate()); day <= last; day = day.addDays(1)) {
        const bool isMarked = !event.isSeasonal && (day == event.startDate || day == event.endDate);
        const QString key = keyOf(day);
        days.events[key].push_back(event);
        days.entries[key] = days.entries[key].toList()
                            << QVariant::fromValue(new news::TEventQMLEntry(event, isMarked, entryOwner));
    }
}

void TCalendarDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/CalendarDialog.qml");
}

void TCalendarDialogController::close()
{
    destroyItems();
    secondTimer.stop();
    regular = {};
    seasonal = {};
    if (entryOwner)
        std::exchange(entryOwner, nullptr)->deleteLater();
    emit dialogClosed();
}

QString TCalendarDialogController::TDays::tooltip(const QString& day) const
{
    const auto found = events.find(day);
    return found != events.end() ? news::eventsTooltip(found->second) : QString();
}

QString TCalendarDialogController::getCurrentTimeServer() const
{
    return shared::formatServerDateTime(clock->currentDateTime());
}

QDate TCalendarDialogController::getTodayDateServer() const
{
    return clock->currentDateTime().toTimeZone(shared::serverTimeZone()).date();
}

QString TCalendarDialogController::getTodayKey() const
{
    return keyOf(getTodayDateServer());
}

QString TCalendarDialogController::getTodaysEvents() const
{
    const QDate gameDay = shared::lastServerSaveDateTime(clock->currentDateTime()).date();
    QStringList names;
    if (const auto today = regular.events.find(getTodayKey()); today != regular.events.end()) {
        for (const news::TEventInformation& event : today->second)
            if (gameDay < event.endDate)
                names += event.name;
    }
    return names.join(", ");
}

QDate TCalendarDialogController::getMinimumDate() const
{
    const QDate today = getTodayDateServer();
    return {today.year(), today.month(), 1};
}

QDate TCalendarDialogController::getMaximumDate() const
{
    return getMinimumDate().addMonths(MonthCount).addDays(-1);
}

QString TCalendarDialogController::getMonthTitle(int Month) const
{
    return QLocale(QLocale::English).toString(getMinimumDate().addMonths(Month), "MMMM yyyy");
}

QVariantList TCalendarDialogController::getDaysOfMonth(int Month) const
{
    const QDate first = getMinimumDate().addMonths(Month);
    QVariantList days;
    for (QDate day = first.addDays(Qt::Monday - first.dayOfWeek()); days.size() < ShownDays; day = day.addDays(1))
        days += QVariantMap{{"key", keyOf(day)}, {"number", day.day()}, {"inMonth", day.month() == first.month()}};
    return days;
}

}
