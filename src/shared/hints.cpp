#include "shared/hints.h"

#include <QDebug>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace shared {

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
            object["title"].toString(),
            QStringLiteral("<style>a { color: #c0c0c0; }</style>") + richText,
            QDateTime::fromString(object["displayAfter"].toString(), Qt::ISODate),
            QDateTime::fromString(object["displayUntil"].toString(), Qt::ISODate),
            object.contains("emergency"),
            object["emergency"].toBool(),
        });
    }
    return hints;
}

}
