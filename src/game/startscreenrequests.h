#pragma once

#include "shared/web/jsondocumentuploaderbase.h"

#include <QTimer>

/// The boosted creature and the live numbers of the start screen, from the client web service. A request that fails,
/// and an answer that lacks a number, leave the old value; the signal comes in any case.
namespace velmo::game {

class TBoostedCreatureRequestUploader : public shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    TBoostedCreatureRequestUploader(const QUrl& url, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender);

    /// 0 until the service has told it.
    int getRaceId() const { return raceId; }

public slots:
    void requestUpdate();

signals:
    void boostedCreatureReceived();

private:
    void onFinished(bool successful, const QJsonDocument& answer);

    const QUrl url;
    int raceId = 0;
};

struct TLiveInformation {
    int playersOnline = 0;
    int twitchStreams = 0;
    int twitchViewers = 0;
    int youTubeStreams = 0;
    int youTubeViewers = 0;
};

class TLiveInformationRequestUploader : public shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    TLiveInformationRequestUploader(const QUrl& url, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender);

    const TLiveInformation& getInformation() const { return information; }

    /// Asks at once and then again and again.
    void startRefreshing(std::chrono::milliseconds interval);
    void stopRefreshing() { refreshTimer.stop(); }

public slots:
    void requestUpdate();

signals:
    void newLiveInformationReceived();

private:
    void onFinished(bool successful, const QJsonDocument& answer);

    const QUrl url;
    TLiveInformation information;
    QTimer refreshTimer;
};

}
