#include "shared/text/timetexts.h"

#include "shared/time/serverclock.h"

#include <QLocale>

namespace velmo::shared {

namespace {

constexpr qint64 MinutesPerHour = 60;
constexpr qint64 MinutesPerDay = 24 * MinutesPerHour;

const QString DateTimeFormat = QStringLiteral("yyyy-MM-dd, HH:mm");
const QString DateTimeSecondsFormat = QStringLiteral("yyyy-MM-dd, HH:mm:ss");
const QString WeekdayDateTimeFormat = QStringLiteral("ddd yyyy-MM-dd, HH:mm");

template <class... Numbers>
QString numbersInText(const char* textKey, Numbers... numbers)
{
    return qtTrId(textKey).arg(QString::number(numbers)...);
}

QString clockFace(const QString& left, qint64 right)
{
    return QStringLiteral("%1:%2").arg(left, QStringLiteral("%1").arg(right, 2, 10, QLatin1Char('0')));
}

QString clockFace(qint64 left, qint64 right)
{
    return clockFace(QStringLiteral("%1").arg(left, 2, 10, QLatin1Char('0')), right);
}

QString withServerZone(const QString& text, const QDateTime& serverTime)
{
    return qtTrId("%1 %2").arg(text, serverZoneName(serverTime));
}

qint64 dividedRoundingUp(qint64 value, qint64 divisor)
{
    return (value + divisor - 1) / divisor;
}

}

QString formatDate(quint32 unixTime)
{
    return QLocale().toString(QDateTime::fromSecsSinceEpoch(unixTime), QStringLiteral("yyyy-MM-dd"));
}

QString formatDateTime(quint32 unixTime, bool withSeconds)
{
    return QLocale().toString(QDateTime::fromSecsSinceEpoch(unixTime),
                              withSeconds ? DateTimeSecondsFormat : DateTimeFormat);
}

QString formatWeekdayDateTime(quint32 unixTime)
{
    return QLocale().toString(QDateTime::fromSecsSinceEpoch(unixTime), WeekdayDateTimeFormat);
}

QString serverZoneName(const QDateTime& time)
{
    return serverTimeZone().isDaylightTime(time) ? QStringLiteral("CEST") : QStringLiteral("CET");
}

QString formatServerTime(quint32 unixTime)
{
    const QDateTime time = QDateTime::fromSecsSinceEpoch(unixTime, serverTimeZone());
    return withServerZone(QLocale().toString(time, WeekdayDateTimeFormat), time);
}

QString formatServerDateTime(const QDateTime& time)
{
    return formatServerDateTimeWithSeconds(time, false);
}

QString formatServerDateTimeWithSeconds(const QDateTime& time, bool withSeconds)
{
    const QDateTime serverTime = time.toTimeZone(serverTimeZone());
    return withServerZone(QLocale().toString(serverTime, withSeconds ? DateTimeSecondsFormat : DateTimeFormat),
                          serverTime);
}

QString formatServerDateTimeShort(const QDateTime& time)
{
    const QDateTime serverTime = time.toTimeZone(serverTimeZone());
    return withServerZone(QLocale().toString(serverTime, QStringLiteral("MMM dd, HH:mm")), serverTime);
}

QString formatMinutesSeconds(int seconds)
{
    return clockFace(seconds / 60, seconds % 60);
}

QString formatHoursMinutes(qint64 seconds)
{
    return clockFace(seconds / 3600, seconds / 60 % 60);
}

QString formatHoursMinutesSeconds(qint64 seconds)
{
    return clockFace(formatHoursMinutes(seconds), seconds % 60);
}

QString formatHoursAndMinutes(qint64 minutes)
{
    return numbersInText(QT_TRID_NOOP("time_hours_and_minutes"), minutes / MinutesPerHour, minutes % MinutesPerHour);
}

QString formatMinutesShort(qint64 minutes)
{
    if (minutes < MinutesPerHour)
        return numbersInText(QT_TRID_NOOP("time_minutes_short"), minutes);
    return numbersInText(QT_TRID_NOOP("time_hours_and_minutes_short"), minutes / MinutesPerHour,
                         minutes % MinutesPerHour);
}

QString formatDaysHoursMinutesShort(qint64 minutes)
{
    if (minutes <= MinutesPerDay)
        return formatMinutesShort(minutes);
    return numbersInText(QT_TRID_NOOP("time_days_hours_and_minutes_short"), minutes / MinutesPerDay,
                         minutes % MinutesPerDay / MinutesPerHour, minutes % MinutesPerHour);
}

QString formatMinutesAndSecondsShort(qint64 seconds)
{
    if (seconds < 60)
        return numbersInText(QT_TRID_NOOP("time_second_short"), seconds);
    return numbersInText(QT_TRID_NOOP("time_minutes_and_seconds_short"), seconds / 60, seconds % 60);
}

QString formatMillisecondsShort(qint64 milliseconds)
{
    return formatMinutesAndSecondsShort(milliseconds / 1000);
}

QString formatDurationShort(qint64 seconds)
{
    if (seconds <= 3600)
        return formatMinutesAndSecondsShort(seconds);
    return formatDaysHoursMinutesShort((seconds + 30) / 60);
}

QString formatSecondsOrMinutes(qint64 milliseconds)
{
    const qint64 seconds = dividedRoundingUp(milliseconds, 1000);
    if (seconds > 60)
        return numbersInText(QT_TRID_NOOP("time_minutes"), dividedRoundingUp(seconds, 60));
    return numbersInText(seconds == 1 ? QT_TRID_NOOP("time_second") : QT_TRID_NOOP("time_seconds_plural"), seconds);
}

}
