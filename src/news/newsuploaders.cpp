#include "news/newsuploaders.h"

namespace velmo::news {

TNewsRequestUploader::TNewsRequestUploader(const QUrl& serviceUrl, std::shared_ptr<TNewsStorage> storage,
                                           std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender)), serviceUrl(serviceUrl), storage(std::move(storage))
{
    connect(this, &TNewsRequestUploader::finished, this, &TNewsRequestUploader::onFinished);
    connect(this->storage.get(), &TNewsStorage::playerFlagsChanged, this, &TNewsRequestUploader::beginAnew);
}

void TNewsRequestUploader::beginAnew()
{
    dropPendingUploads();
    pendingQueries = 0;
    sendCounts.clear();
}

void TNewsRequestUploader::sendQuery(const TNewsQueryParameters& parameters)
{
    constexpr int MostTries = 3;
    int& tries = sendCounts[parameters];
    if (tries >= MostTries && parameters != TNewsQueryParameters()) {
        qWarning().noquote() << QString(
                                    "Didn't send news query with params (%1, %2) (URL: %3) due to too many retries.")
                                    .arg(parameters.offset)
                                    .arg(parameters.count)
                                    .arg(serviceUrl.toString());
        return;
    }
    ++tries;
    ++pendingQueries;
    upload(serviceUrl, QJsonDocument(QJsonObject{{"type", "news"},
                                                 {"offset", parameters.offset},
                                                 {"count", parameters.count},
                                                 {"isreturner", parameters.isReturner},
                                                 {"showrewardnews", parameters.showRewardNews}}));
}

void TNewsRequestUploader::onFinished(bool successful, const QJsonDocument& answer)
{
    --pendingQueries;
    if (!successful) {
        // Nothing tells which query has failed, so all may be tried again.
        sendCounts.clear();
        emit newsQueryFailed(errorMessage);
        return;
    }
    TNewsData data = readNewsData(answer.object());
    for (TNewsEntry& entry : data.news)
        entry.isRead = storage->isKnownAsRead(entry);
    if (storage->getEditMark() != data.maxEditDate)
        sendCounts.clear();
    emit receivedNewsEntries(data);
}

TNewsViewsUploader::TNewsViewsUploader(const QUrl& serviceUrl,
                                       std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender)), serviceUrl(serviceUrl)
{
}

void TNewsViewsUploader::reportViewed(TNewsEntryID id)
{
    upload(serviceUrl, QJsonDocument(QJsonObject{{"type", "newsviewed"}, {"viewedid", qint64(id)}}));
}

}
