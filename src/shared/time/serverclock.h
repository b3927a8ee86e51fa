#pragma once

#include <QDateTime>
#include <QTimeZone>

namespace velmo::shared {

const QTimeZone& serverTimeZone();

/// In the server's time zone.
inline constexpr QTime ServerSaveTime = QTime::fromMSecsSinceStartOfDay(10 * 60 * 60 * 1000);

/// The latest daily server save at or before now, in the server's time zone.
QDateTime lastServerSaveDateTime(const QDateTime& now = QDateTime::currentDateTimeUtc());

}
