#pragma once

#include "shared/coordinate.h"
#include "shared/web/jsondocumentuploaderbase.h"

#include <deque>

namespace velmo::shared {
class IClockService;
}
namespace velmo::config {
class TClientOptions;
}

namespace velmo::client {

/// Reports single frames that take ten times as long as those around them, and longer than 300 ms and all reported
/// before. It reports nothing in the first minute, nor while a dialog is open.
class FPSDropsLogger : public QObject {
    Q_OBJECT

public:
    FPSDropsLogger(const QUrl& recipientUrl, std::shared_ptr<config::TClientOptions> clientOptions,
                   std::shared_ptr<shared::IClockService> clock,
                   std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender);

    /// In milliseconds.
    void addFrameDuration(qint64 duration);
    /// Forgets the frames so far: the next one will be slow for a good reason.
    void clear();

    void setPlayerPosition(const shared::TCoordinate& position) { playerPosition = position; }
    void setCharacter(const QString& name, const QString& world);

public slots:
    void onDialogVisibleChanged(bool visible);

private:
    QJsonObject report() const;

    const QUrl recipientUrl;
    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<shared::IClockService> clock;
    shared::TJsonDocumentUploaderBase uploader;
    const qint64 startTime;

    std::deque<qint64> frameDurations;
    qint64 durationSum = 0;
    qint64 reportThreshold = 300;
    bool paused = false;

    shared::TCoordinate playerPosition;
    QString characterName;
    QString worldName;
};

}
