#pragma once

#include <concepts>
#include <limits>
#include <QString>
#include <utility>

namespace velmo::shared {

/// With a comma between thousands, whatever the computer's language.
QString formatNumberWithSeparators(qint64 number);

/// Alternative texts, of which a Text of QML shows the first that fits: 1,234,567, then 1,234 k, 1,234k, 1 kk and 1kk.
/// A unit that the number doesn't reach is left out.
QString formatAbbreviatedNumberAlternatives(qint64 number);
/// Always four texts, of which only the first has separators: 1,234,567, 1234567, 1234k, 1kk.
QString buildNumberSearchAliases(qint64 number);

/// In ounces with two decimals, from the hundredths that the server counts.
QString formatWeight(qint64 hundredths);

/// The largest int for a larger number, which a document or a timer would take for a negative one.
constexpr int withinInt(std::integral auto number)
{
    constexpr int Largest = std::numeric_limits<int>::max();
    return std::cmp_less(number, Largest) ? int(number) : Largest;
}

/// Fits the corner of an item slot: 9999, 10k, 65k+.
QString formatCompactCount(quint32 count);

/// The percentage of the value, rounded up, from 20 to 100,000: a market fee.
quint32 clampPercentOf(quint32 value, quint32 percent);

/// The end of a chart's axis after a new highest value. Stays where it is while the value still
/// fits and fills enough of the axis.
double adjustChartMaximum(double maximum, double value);

}
