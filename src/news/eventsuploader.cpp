#include "news/eventsuploader.h"

#include "shared/files/velmofilesystemhelper.h"
#include "shared/time/clockservice.h"
#include "shared/time/serverclock.h"

#include <QJsonObject>

namespace velmo::news {

namespace {

constexpr char FetchTimeKey[] = "lastupdatetimestamp";

}

TEventsUploader::TEventsUploader(const QUrl& serviceUrl, std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender,
                                 std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                 std::shared_ptr<shared::IClockService> clock)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender))
    , serviceUrl(serviceUrl)
    , fileSystemHelper(std::move(fileSystemHelper))
    , clock(std::move(clock))
{
    connect(this, &TEventsUploader::finished, this, &TEventsUploader::onFinished);
}

void TEventsUploader::requestUpdate()
{
    QDateTime todaysServerSave = clock->currentDateTime().toTimeZone(shared::serverTimeZone());
    todaysServerSave.setTime(shared::ServerSaveTime);

    const QJsonDocument stored = readStoredSchedule();
    if (stored[FetchTimeKey].toInt(-1) < todaysServerSave.toSecsSinceEpoch()) {
        postScheduleRequest();
        return;
    }
    takeEvents(stored);
    emit updated(events);
}

void TEventsUploader::postScheduleRequest()
{
    upload(serviceUrl, QJsonDocument(QJsonObject{{"type", "eventschedule"}}));
}

void TEventsUploader::onFinished(bool successful, const QJsonDocument& answer)
{
    if (successful) {
        takeEvents(answer);
        storeSchedule(answer.object());
    }
    emit updated(events);
}

void TEventsUploader::takeEvents(const QJsonDocument& schedule)
{
    events = parseEventSchedule(schedule);
    emit scheduleReceived();
}

QJsonDocument TEventsUploader::readStoredSchedule() const
{
    try {
        return fileSystemHelper->readEventSchedule();
    } catch (const std::runtime_error& error) {
        qWarning() << "The stored event schedule can't be read:" << error.what();
        return {};
    }
}

void TEventsUploader::storeSchedule(QJsonObject schedule) const
{
    schedule[FetchTimeKey] = clock->currentDateTime().toSecsSinceEpoch();
    try {
        fileSystemHelper->writeEventSchedule(QJsonDocument(schedule));
    } catch (const std::runtime_error& error) {
        qWarning() << "The event schedule can't be stored:" << error.what();
    }
}

}
