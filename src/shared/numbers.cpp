#include "shared/numbers.h"

#include <algorithm>
#include <cmath>
#include <QLocale>

namespace shared {

QString formatNumberWithSeparators(qint64 number)
{
    static const QLocale english(QLocale::English);
    return english.toString(number);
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
