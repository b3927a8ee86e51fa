#pragma once

#include <QObject>

namespace velmo::qmlcomponents {

/// Writes numbers, times and marked texts for QML documents the way the rest of the program writes them. Names that
/// end in "AsMultiString" give alternatives for one plain Text, which shows the first that fits.
class TTextHelperQmlService : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    Q_INVOKABLE QString formatNumberWithThousandSeparators(qlonglong Number) const;
    Q_INVOKABLE QString formatNumberWithThousandSeparatorsAndThousandShortcutsAsMultiString(qlonglong Number) const;
    Q_INVOKABLE QString formatNumberWithThousandShortcutsAsMultiString(qlonglong Number) const;
    /// Below 10,000 in full, then "12 k", then "3 kk".
    Q_INVOKABLE QString formatNumberWithThousandSeparatorsShortestShortcut(qlonglong Number) const;

    Q_INVOKABLE QString formatSecondsToShortDaysHoursMinOrHoursMinOrMinSecondsOrSecondsTimeString(int Seconds) const;
    Q_INVOKABLE QString formatSecondsToShortHoursMinutesSecondsTimeString(qlonglong Seconds) const;
    /// "01:24", without the seconds that are over.
    Q_INVOKABLE QString formatSecondsToHoursMinutes(qlonglong Seconds) const;

    Q_INVOKABLE QString capitalizeEachWordInString(const QString& Text) const;
    /// The text becomes rich text: what comes from outside must be escaped before.
    Q_INVOKABLE QString replaceColorCodingsWithHtmlTags(const QString& TextWithColorCodings) const;

    // Unix times. Note the defaults: the player's time comes with seconds, the server's without.
    Q_INVOKABLE QString formatDateTime(int Timestamp, bool WithSeconds = true) const;
    Q_INVOKABLE QString formatDateTimeWithTimeZoneBerlin(int Timestamp, bool WithSeconds = false) const;
    /// The server's time zone has another name in summer.
    Q_INVOKABLE QString timeZoneBerlin(int Timestamp) const;
};

}
