#include "qmlcomponents/texthelperqmlservice.h"

#include "shared/numbers.h"
#include "shared/text/richtext.h"
#include "shared/text/texts.h"
#include "shared/text/timetexts.h"

#include <QDateTime>

namespace velmo::qmlcomponents {

using shared::formatNumberWithSeparators;

QString TTextHelperQmlService::formatNumberWithThousandSeparators(qlonglong Number) const
{
    return formatNumberWithSeparators(Number);
}

QString
TTextHelperQmlService::formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(qlonglong Number) const
{
    return shared::formatAbbreviatedNumberAlternatives(Number);
}

QString TTextHelperQmlService::formatNumberWithThousandShortcutsAsMultiString(qlonglong Number) const
{
    return shared::buildNumberSearchAliases(Number);
}

QString TTextHelperQmlService::formatNumberWithThousandSeparatorsShortestShortcut(qlonglong Number) const
{
    if (Number >= 1'000'000)
        return formatNumberWithSeparators(Number / 1'000'000) + QLatin1String(" kk");
    if (Number >= 10'000)
        return formatNumberWithSeparators(Number / 1'000) + QLatin1String(" k");
    return formatNumberWithSeparators(Number);
}

QString
TTextHelperQmlService::formatSecondsToShortDaysHoursMinOrHoursMinOrMinSecondsOrSecondsTimeString(int Seconds) const
{
    return shared::formatDurationShort(Seconds);
}

QString TTextHelperQmlService::formatSecondsToShortHoursMinutesSecondsTimeString(qlonglong Seconds) const
{
    return shared::formatHoursMinutesSeconds(Seconds);
}

QString TTextHelperQmlService::formatSecondsToHoursMinutes(qlonglong Seconds) const
{
    return shared::formatHoursMinutes(Seconds);
}

QString TTextHelperQmlService::capitalizeEachWordInString(const QString& Text) const
{
    return shared::capitalizeWords(Text);
}

QString TTextHelperQmlService::replaceColorCodingsWithHtmlTags(const QString& TextWithColorCodings) const
{
    QString text = TextWithColorCodings;
    shared::convertColorMarkup(text);
    return text;
}

QString TTextHelperQmlService::formatDateTime(int Timestamp, bool WithSeconds) const
{
    return shared::formatDateTime(quint32(Timestamp), WithSeconds);
}

QString TTextHelperQmlService::formatDateTimeWithTimeZoneBerlin(int Timestamp, bool WithSeconds) const
{
    return shared::formatServerDateTimeWithSeconds(QDateTime::fromSecsSinceEpoch(quint32(Timestamp)), WithSeconds);
}

QString TTextHelperQmlService::timeZoneBerlin(int Timestamp) const
{
    return shared::serverZoneName(QDateTime::fromSecsSinceEpoch(quint32(Timestamp)));
}

}
