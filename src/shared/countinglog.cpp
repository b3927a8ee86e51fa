#include "shared/countinglog.h"

namespace velmo::shared {

void TCountingLog::critical(const QString& text, const QString& details)
{
    // Texts with numbers from outside in them could be countless.
    constexpr int MostTexts = 1000;
    if (counts.size() == MostTexts)
        counts.clear();

    const qint64 count = ++counts[text];
    qint64 rest = count;
    while (rest % 10 == 0)
        rest /= 10;
    if (rest != 1)
        return;
    const QString line = details.isEmpty() ? text : text + QStringLiteral(" - ") + details;
    if (count == 1)
        qCritical().noquote() << line;
    else
        qCritical().noquote() << line << QStringLiteral("(%1 times so far)").arg(count);
}

}
