#include "sessiondump/sessiondumpcatalog.h"

#include <QDebug>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace velmo::sessiondump {

namespace {

TSessiondumpCatalogEntry readEntry(const QJsonObject& entry)
{
    const QUrl hintsUrl(entry["hints"].toString());
    return {.url = QUrl(entry["url"].toString()),
            .hintsUrl = hintsUrl,
            .filesize = entry["filesize"].toInt(),
            .durationMilliseconds = entry["durationMilliseconds"].toInt(),
            .hasHints = !hintsUrl.isEmpty()};
}

}

TSessiondumpCatalog::TSessiondumpCatalog(const QJsonDocument& document)
{
    for (const QJsonValue& entry : document["sessiondumps"].toArray())
        entries.push_back(readEntry(entry.toObject()));
    autoplayIndex = document["autoplayIndex"].toInt(NoAutoplay);
}

void TSessiondumpCatalogLoader::onDownloadSuccess(const QUrl& URL, const QByteArray& Data)
{
    QJsonParseError error{};
    const QJsonDocument document = QJsonDocument::fromJson(Data, &error);
    if (error.error == QJsonParseError::NoError)
        emit catalogAvailable(std::make_shared<TSessiondumpCatalog>(document));
    else
        qCritical().noquote()
            << QStringLiteral("Sessiondump catalog '%1' could not be parsed to json").arg(URL.toString());
}

void TSessiondumpCatalogLoader::onDownloadFailed(const QUrl& URL, QNetworkReply::NetworkError,
                                                 const QString& ErrorString)
{
    qCritical().noquote()
        << QStringLiteral("Sessiondump catalog '%1' could not be downloaded: %2").arg(URL.toString(), ErrorString);
}

}
