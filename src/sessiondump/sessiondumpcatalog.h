#pragma once

#include "input/gameactiontemplates.h"

#include <memory>
#include <QNetworkReply>
#include <QUrl>
#include <vector>

class QJsonDocument;

namespace velmo::sessiondump {

/// A recorded session that can be played.
struct TSessiondumpCatalogEntry {
    QUrl url;
    /// What a tutorial says while the recording plays; empty for a plain recording.
    QUrl hintsUrl = {};
    /// In bytes; 0 when nobody knows.
    qint32 filesize = 0;
    qint64 durationMilliseconds = 0;
    bool hasHints = false;
    /// Whose settings are used; 0 for nobody's. No catalog names one.
    quint32 characterId = 0;
};

/// The recordings that a document lists, in its order.
struct TSessiondumpCatalog {
    static constexpr int NoAutoplay = -1;

    TSessiondumpCatalog() = default;
    explicit TSessiondumpCatalog(const QJsonDocument& document);

    std::vector<TSessiondumpCatalogEntry> entries;
    int autoplayIndex = NoAutoplay;
};

/// Makes a catalog out of what a shared::TDownloadPool brings.
class TSessiondumpCatalogLoader : public QObject {
    Q_OBJECT

public slots:
    void onDownloadSuccess(const QUrl& URL, const QByteArray& Data);
    void onDownloadFailed(const QUrl& URL, QNetworkReply::NetworkError Code, const QString& ErrorString);

signals:
    void catalogAvailable(const std::shared_ptr<velmo::sessiondump::TSessiondumpCatalog>& pSessiondumpCatalog);
};

/// Plays a recording, in place of the running game if there is one.
using TGameActionSessiondumpStart =
    input::TGameActionOf<input::EGameActionType::SessiondumpStart, TSessiondumpCatalogEntry>;

}
