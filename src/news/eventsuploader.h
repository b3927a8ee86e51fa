#pragma once

#include "news/eventschedule.h"
#include "shared/web/jsondocumentuploaderbase.h"

namespace velmo::shared {
class IClockService;
}
namespace velmo::shared {
class TVelmoFileSystemHelper;
}

namespace velmo::news {

/// Fetches the event schedule from the client web service and keeps it in the cache folder, where it serves from the
/// day's server save until midnight.
class TEventsUploader : public shared::TJsonDocumentUploaderBase {
    Q_OBJECT

public:
    TEventsUploader(const QUrl& serviceUrl, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender,
                    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                    std::shared_ptr<shared::IClockService> clock);

public slots:
    void requestUpdate();

signals:
    /// The events are there, from the service or the cache, maybe none; updated follows.
    void scheduleReceived();
    /// After a failed request with the events known before.
    void updated(const velmo::news::EventList& events);

private:
    void postScheduleRequest();
    void onFinished(bool successful, const QJsonDocument& answer);
    void takeEvents(const QJsonDocument& schedule);
    QJsonDocument readStoredSchedule() const;
    void storeSchedule(QJsonObject schedule) const;

    const QUrl serviceUrl;
    std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper;
    std::shared_ptr<shared::IClockService> clock;
    EventList events;
};

}
