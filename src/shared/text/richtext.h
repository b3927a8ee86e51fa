#pragma once

#include <functional>
#include <QColor>
#include <QString>

/// Turns the game's light markup into the rich text of Qt. What comes from the server, a file or
/// another player must be escaped (QString::toHtmlEscaped) before it becomes rich text.
namespace velmo::shared {

void wrapInColorMarkup(QString& text, const QColor& color);
void convertNewlinesToHtmlBreaks(QString& text);
QString bulletListItem(const QString& text);

/// Makes every {word} a link to itself. Neighbours with only white space between become one link.
void convertLinkMarkup(QString& text, const QColor& color);

/// Replaces every {number|label} by the formatter's text.
void convertNumberedLinkMarkup(QString& text,
                               const std::function<QString(quint16 number, const QString& label)>& formatter);

QString coloredLabel(const QColor& color, const QString& label);

/// Replaces every {#rrggbb|label} by the formatter's text.
void convertColorMarkup(
    QString& text, const std::function<QString(const QColor& color, const QString& label)>& formatter = coloredLabel);

}
