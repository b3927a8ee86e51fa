#include "shared/numbers.h"

#include "shared/text/texts.h"

#include <algorithm>
#include <cmath>
#include <QLocale>

namespace velmo::shared {

QString formatNumberWithSeparators(qint64 number)
{
    static const QLocale english(QLocale::English);
    return english.toString(number);
}

QString formatAbbreviatedNumberAlternatives(qint64 number)
{
    QStringList texts = {formatNumberWithSeparators(number)};
    for (const auto& [unit, suffix] : {std::pair(1000, "k"), std::pair(1'000'000, "kk")}) {
        if (number >= unit) {
            const QString shortened = formatNumberWithSeparators(number / unit);
            texts << shortened + ' ' + suffix << shortened + suffix;
        }
    }
    return joinWithListSeparator(texts);
}

QString buildNumberSearchAliases(qint64 number)
{
    return joinWithListSeparator({formatNumberWithSeparators(number), QString::number(number),
                                  QString::number(number / 1000) + "k", QString::number(number / 1'000'000) + "kk"});
}

QString formatWeight(qint64 hundredths)
{
    return QString::number(double(hundredths) / 100, 'f', 2);
}

QString formatCompactCount(quint32 count)
{
    if (count < 10'000)
        return QString::number(count);
    if (count < 65'000)
        return QStringLiteral("%1k").arg(count / 1000);
    return QStringLiteral("65k+");
}

quint32 clampPercentOf(quint32 value, quint32 percent)
{
    return std::clamp<quint64>((quint64(value) * percent + 99) / 100, 20, 100'000);
}

double adjustChartMaximum(double maximum, double value)
{
    if (value <= maximum && maximum <= 1.4 * value)
        return maximum;
    return std::ceil(std::max(1.0, 1.2 * value));
}

}
