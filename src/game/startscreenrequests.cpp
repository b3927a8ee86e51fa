#include "game/startscreenrequests.h"

#include <QJsonObject>

namespace velmo::game {

namespace {

QJsonDocument requestOfType(const char* type)
{
    return QJsonDocument(QJsonObject{{"type", type}});
}

void readCount(const QJsonValue& value, int& count)
{
    count = std::max(0, value.toInt(count));
}

}

TBoostedCreatureRequestUploader::TBoostedCreatureRequestUploader(
    const QUrl& url, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender)), url(url)
{
    connect(this, &TJsonDocumentUploaderBase::finished, this, &TBoostedCreatureRequestUploader::onFinished);
}

void TBoostedCreatureRequestUploader::requestUpdate()
{
    upload(url, requestOfType("boostedcreature"));
}

void TBoostedCreatureRequestUploader::onFinished(bool successful, const QJsonDocument& answer)
{
    if (successful)
        readCount(answer["raceid"], raceId);
    emit boostedCreatureReceived();
}

TLiveInformationRequestUploader::TLiveInformationRequestUploader(
    const QUrl& url, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender)), url(url)
{
    connect(this, &TJsonDocumentUploaderBase::finished, this, &TLiveInformationRequestUploader::onFinished);
    connect(&refreshTimer, &QTimer::timeout, this, &TLiveInformationRequestUploader::requestUpdate);
}

void TLiveInformationRequestUploader::startRefreshing(std::chrono::milliseconds interval)
{
    requestUpdate();
    refreshTimer.start(interval);
}

void TLiveInformationRequestUploader::requestUpdate()
{
    upload(url, requestOfType("cacheinfo"));
}

void TLiveInformationRequestUploader::onFinished(bool successful, const QJsonDocument& answer)
{
    if (successful) {
        readCount(answer["playersonline"], information.playersOnline);
        readCount(answer["twitchstreams"], information.twitchStreams);
        readCount(answer["twitchviewer"], information.twitchViewers);
        readCount(answer["gamingyoutubestreams"], information.youTubeStreams);
        readCount(answer["gamingyoutubeviewer"], information.youTubeViewers);
    }
    emit newLiveInformationReceived();
}

}
