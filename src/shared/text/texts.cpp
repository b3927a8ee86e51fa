#include "shared/text/texts.h"

#include <algorithm>
#include <QKeySequence>
#include <QStringList>

namespace velmo::shared {

namespace {

QString firstLetters(const QString& text, int count)
{
    return text.size() > count ? text.left(count) + QChar(0x2026) : text;
}

}

QString fullClientVersion(const QString& version)
{
    return version + QLatin1Char('.') + QLatin1String(BuildNumber);
}

QString joinWithListSeparator(const QStringList& texts)
{
    return texts.join(ListSeparator);
}

QString keySequenceText(const QKeySequence& keys)
{
    const QString text = keys.toString(QKeySequence::PortableText);
    QStringList parts = text.split(QLatin1Char('+'));
    // The plus key itself: Ctrl++ splits into Ctrl and two empty parts.
    if (text.endsWith(QLatin1Char('+'))) {
        if (text.endsWith(QLatin1String("N+"), Qt::CaseInsensitive))
            parts.last() = QStringLiteral("N+");
        else
            parts.append(QStringLiteral("+"));
    }

    const QString key = parts.takeLast();
    QString result;
    for (const QString& modifier : qAsConst(parts)) {
        if (!modifier.isEmpty())
            result += modifier.front().toUpper();
    }
    return result + key;
}

QString capitalizeWords(const QString& text)
{
    QString result = text;
    for (int i = 0; i < result.size(); ++i) {
        if (i == 0 || result.at(i - 1) == QLatin1Char(' '))
            result[i] = result.at(i).toUpper();
    }
    return result;
}

bool containsAllWords(const QString& text, const QString& filter)
{
    return std::ranges::all_of(filter.split(' ', Qt::SkipEmptyParts),
                               [&](const QString& word) { return text.contains(word, Qt::CaseInsensitive); });
}

QString shownName(const QString& name)
{
    return firstLetters(name, 100);
}

QString shownDescription(const QString& text)
{
    return firstLetters(text, 2000);
}

}
