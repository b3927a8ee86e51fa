#pragma once

#include <QString>

class QDateTime;

/// How the interface writes points in time and durations. Unix times are shown in the computer's
/// time zone; texts with "server" in their name show the server's and say which.
namespace velmo::shared {

QString formatDate(quint32 unixTime);
QString formatDateTime(quint32 unixTime, bool withSeconds = false);
QString formatWeekdayDateTime(quint32 unixTime);

/// "CET", or "CEST" in summer.
QString serverZoneName(const QDateTime& time);
QString formatServerTime(quint32 unixTime);
QString formatServerDateTime(const QDateTime& time);
QString formatServerDateTimeWithSeconds(const QDateTime& time, bool withSeconds = true);
/// With the month's name and without the year.
QString formatServerDateTimeShort(const QDateTime& time);

/// Clock faces such as 01:05. The first number grows past two digits.
QString formatMinutesSeconds(int seconds);
QString formatHoursMinutes(qint64 seconds);
QString formatHoursMinutesSeconds(qint64 seconds);

/// Durations with their units.
QString formatHoursAndMinutes(qint64 minutes);
QString formatMinutesShort(qint64 minutes);
QString formatDaysHoursMinutesShort(qint64 minutes);
QString formatMinutesAndSecondsShort(qint64 seconds);
QString formatMillisecondsShort(qint64 milliseconds);
/// Minutes and seconds up to an hour, above it days, hours and whole minutes.
QString formatDurationShort(qint64 seconds);
/// In one unit, rounded up.
QString formatSecondsOrMinutes(qint64 milliseconds);

}
