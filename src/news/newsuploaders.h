#pragma once

#include "news/newsstorage.h"
#include "shared/web/jsondocumentuploaderbase.h"

#include <QUrl>

namespace velmo::news {

/// The same page of every category, or with no count only their numbers.
struct TNewsQueryParameters {
    int offset = 0;
    int count = 0;
    bool isReturner = false;
    bool showRewardNews = false;

    auto operator<=>(const TNewsQueryParameters&) const = default;
};

/// Asks the client web service for news, for each page at most three times. The count begins anew with another edition
/// of the news, another kind of player, and an answer that has failed to come.
class TNewsRequestUploader : public shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    TNewsRequestUploader(const QUrl& serviceUrl, std::shared_ptr<TNewsStorage> storage,
                         std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender);

    void sendQuery(const TNewsQueryParameters& parameters);
    /// Whether an answer is on its way.
    bool isWaiting() const { return pendingQueries > 0; }

signals:
    /// Each entry says whether it counts as read.
    void receivedNewsEntries(const velmo::news::TNewsData& data);
    void newsQueryFailed(const QString& ErrorMessage);

private:
    void onFinished(bool successful, const QJsonDocument& answer);
    void beginAnew();

    const QUrl serviceUrl;
    const std::shared_ptr<TNewsStorage> storage;
    std::map<TNewsQueryParameters, int> sendCounts;
    int pendingQueries = 0;
};

/// Tells the client web service which news are opened.
class TNewsViewsUploader : public shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    TNewsViewsUploader(const QUrl& serviceUrl, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender);

    void reportViewed(TNewsEntryID id);

private:
    const QUrl serviceUrl;
};

}
