#pragma once

#include "gamewindow/dialogcontrollerbase.h"
#include "input/gameaction.h"
#include "news/eventschedule.h"

#include <map>
#include <QTimer>

namespace velmo::shared {
class IClockService;
}

namespace velmo::gamewindow {

/// Shows the events of this month and the next eleven, in server time, as they were known when it opened. Days are
/// named by texts of the form "2026-11-14".
class TCalendarDialogController : public TDialogControllerBase {
    Q_OBJECT
    Q_PROPERTY(QString currentTimeServer READ getCurrentTimeServer NOTIFY timeChanged)
    Q_PROPERTY(QString todayKey READ getTodayKey NOTIFY timeChanged)
    Q_PROPERTY(QString todaysEvents READ getTodaysEvents NOTIFY timeChanged)
    Q_PROPERTY(int monthCount READ getMonthCount CONSTANT)
    Q_PROPERTY(QVariantMap eventsMap READ getEventsMap CONSTANT)
    Q_PROPERTY(QVariantMap seasonalEventsMap READ getSeasonalEventsMap CONSTANT)

public:
    TCalendarDialogController(std::shared_ptr<news::TEventsStorage> eventsStorage,
                              std::shared_ptr<shared::IClockService> clock, QQmlEngine* qmlEngine,
                              QQuickItem* parentItem);
    ~TCalendarDialogController() override;

    void ensureItemCreated() override;
    void close() override;

    QString getCurrentTimeServer() const;
    QDate getTodayDateServer() const;
    QString getTodayKey() const;
    /// The names of the regular ones, without those that the server save has ended.
    QString getTodaysEvents() const;
    QDate getMinimumDate() const;
    QDate getMaximumDate() const;
    int getMonthCount() const { return MonthCount; }
    /// A list of TEventQMLEntry for each day that has events.
    QVariantMap getEventsMap() const { return regular.entries; }
    QVariantMap getSeasonalEventsMap() const { return seasonal.entries; }

    // Months count from the present one.
    Q_INVOKABLE QString getMonthTitle(int Month) const;
    /// Six weeks from a Monday on; of each day its "key", its "number" and whether it is "inMonth".
    Q_INVOKABLE QVariantList getDaysOfMonth(int Month) const;

public slots:
    void showDialog();
    void closeButtonClicked() { close(); }
    QString getTooltipForDay(const QString& DateString) const { return regular.tooltip(DateString); }
    QString getSeasonalTooltipForDay(const QString& DateString) const { return seasonal.tooltip(DateString); }
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    /// Every second.
    void timeChanged();

private:
    static constexpr int MonthCount = 12;

    struct TDays {
        std::map<QString, news::EventList> events;
        QVariantMap entries;

        QString tooltip(const QString& day) const;
    };

    void add(const news::TEventInformation& event);

    std::shared_ptr<news::TEventsStorage> eventsStorage;
    std::shared_ptr<shared::IClockService> clock;
    TDays regular;
    TDays seasonal;
    /// The parent of all entries; null while the dialog is closed.
    QObject* entryOwner = nullptr;
    QTimer secondTimer;
};

}
