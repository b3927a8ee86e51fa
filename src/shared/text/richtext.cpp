#include "shared/text/richtext.h"

#include <QRegularExpression>

namespace velmo::shared {

namespace {

/// Calls replacement with the two captured groups of every match; its results are not searched again.
template <class Replacement>
void replaceMatches(QString& text, const QRegularExpression& pattern, Replacement replacement)
{
    QString result;
    int end = 0;
    for (auto matches = pattern.globalMatch(text); matches.hasNext();) {
        const QRegularExpressionMatch match = matches.next();
        result += text.midRef(end, match.capturedStart() - end);
        result += replacement(match.captured(1), match.captured(2));
        end = match.capturedEnd();
    }
    if (end > 0)
        text = result + text.midRef(end);
}

}

void wrapInColorMarkup(QString& text, const QColor& color)
{
    text = coloredLabel(color, text);
}

void convertNewlinesToHtmlBreaks(QString& text)
{
    text.replace(QLatin1Char('\n'), QLatin1String("<br>\n"));
}

QString bulletListItem(const QString& text)
{
    return QStringLiteral("&bull; %1<br>").arg(text);
}

void convertLinkMarkup(QString& text, const QColor& color)
{
    static const QRegularExpression gap(QStringLiteral("\\}(\\s*)\\{"), QRegularExpression::UseUnicodePropertiesOption);
    static const QRegularExpression link(QStringLiteral("\\{([^\\}]*)\\}"));
    text.replace(gap, QStringLiteral("\\1"));
    text.replace(link,
                 QStringLiteral("<a href=\"\\1\" style=\"color:%1; text-decoration:none\">\\1</a>").arg(color.name()));
}

void convertNumberedLinkMarkup(QString& text,
                               const std::function<QString(quint16 number, const QString& label)>& formatter)
{
    static const QRegularExpression pattern(QStringLiteral("\\{([0-9]+)\\|([^\\}]*)\\}"));
    replaceMatches(text, pattern, [&formatter](const QString& number, const QString& label) {
        return formatter(number.toUShort(), label);
    });
}

QString coloredLabel(const QColor& color, const QString& label)
{
    return QStringLiteral("<font color=\"%1\">%2</font>").arg(color.name(), label);
}

void convertColorMarkup(QString& text,
                        const std::function<QString(const QColor& color, const QString& label)>& formatter)
{
    static const QRegularExpression pattern(QStringLiteral("\\{(#[0-9a-fA-F]{6})\\|([^\\}]*)\\}"));
    replaceMatches(text, pattern, [&formatter](const QString& color, const QString& label) {
        return formatter(QColor(color), label);
    });
}

}
