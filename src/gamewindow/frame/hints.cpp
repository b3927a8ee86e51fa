#include "gamewindow/frame/hints.h"

#include "shared/text/texts.h"
#include "shared/text/webmarkup.h"

#include <QDebug>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace velmo::gamewindow {

QString THint::shownText() const
{
    return QStringLiteral("<style>a { color: #c0c0c0; }</style>") + shared::markupFromWeb(richText);
}

std::vector<THint> parseHints(const QByteArray& document)
{
    QJsonParseError error;
    const QJsonArray array = QJsonDocument::fromJson(document, &error).array();
    if (error.error != QJsonParseError::NoError)
        qWarning().noquote() << "Could not parse hints file at offset" << error.offset << ":" << error.errorString();

    std::vector<THint> hints;
    for (const QJsonValue& element : array) {
        const QJsonObject object = element.toObject();
        const QString richText = object["richText"].toString();
        if (richText.isEmpty())
            continue;
        hints.push_back({
            shared::shownName(object["title"].toString()),
            richText,
            QDateTime::fromString(object["displayAfter"].toString(), Qt::ISODate),
            QDateTime::fromString(object["displayUntil"].toString(), Qt::ISODate),
            object.contains("emergency"),
            object["emergency"].toBool(),
        });
    }
    return hints;
}

std::optional<THint> selectHint(const std::vector<THint>& hints, const QDateTime& now)
{
    if (const auto emergency = std::ranges::find_if(hints, &THint::emergency); emergency != hints.end())
        return *emergency;

    std::vector<const THint*> undated;
    for (const THint& hint : hints) {
        const bool isEarly = hint.displayAfter.isValid() && now < hint.displayAfter;
        const bool isLate = hint.displayUntil.isValid() && hint.displayUntil < now;
        if (hint.hasEmergencyKey || isEarly || isLate)
            continue;
        if (hint.displayAfter.isValid() || hint.displayUntil.isValid())
            return hint;
        undated.push_back(&hint);
    }
    if (undated.empty())
        return std::nullopt;
    return *undated[quint32(now.toMSecsSinceEpoch()) % undated.size()];
}

}
