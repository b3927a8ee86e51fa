#include "shared/time/serverclock.h"

namespace velmo::shared {

const QTimeZone& serverTimeZone()
{
    static const QTimeZone zone("Europe/Berlin");
    return zone;
}

QDateTime lastServerSaveDateTime(const QDateTime& now)
{
    const QDate today = now.toTimeZone(serverTimeZone()).date();
    const QDateTime save(today, ServerSaveTime, serverTimeZone());
    return now >= save ? save : QDateTime(today.addDays(-1), ServerSaveTime, serverTimeZone());
}

}
