#include "systemsurvey/fpshistoryuploader.h"

#include "shared/crash/crashhandler.h"
#include "systemsurvey/fpshistory.h"

#include <QJsonArray>
#include <QJsonObject>

namespace systemsurvey {

namespace {

constexpr int FPSHistoryDataType = 1;

int rounded(double framesPerSecond)
{
    return int(framesPerSecond + 0.5);
}

}

QJsonDocument TFPSHistoryToJsonConverter::convert(const TFPSHistory& history, int renderer) const
{
    QJsonArray samples;
    for (const TFPSSample& sample : history.samples()) {
        samples.append(QJsonObject{
            {"maxFPS", rounded(sample.maxFPS)},
            {"minFPS", rounded(sample.minFPS)},
            {"averageFPS", rounded(sample.averageFPS)},
            {"timeStamp", QLocale::c().toString(sample.timeStamp, "yyyy-MM-dd hh:mm:ss,zzz")},
        });
    }
    return QJsonDocument(QJsonObject{
        {"dataType", FPSHistoryDataType},
        {"clientID", velmo::shared::TCrashHandler::clientId()},
        {"FPSHistory", samples},
        {"renderer", renderer},
    });
}

TFPSHistoryUploader::TFPSHistoryUploader(std::shared_ptr<velmo::shared::TJsonDocumentHttpPostSender> sender,
                                         const QUrl& recipient, std::shared_ptr<TFPSHistoryToJsonConverter> converter)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender)), recipient(recipient), converter(std::move(converter))
{
}

void TFPSHistoryUploader::uploadHistory(const TFPSHistory& history, int renderer)
{
    upload(recipient, converter->convert(history, renderer));
}

TFPSHistoryController::TFPSHistoryController(std::shared_ptr<TFPSHistoryUploader> uploader,
                                             std::shared_ptr<TFPSHistory> history, int renderer)
    : uploader(std::move(uploader)), history(std::move(history)), renderer(renderer)
{
}

void TFPSHistoryController::uploadHistoryAndClearIt()
{
    if (history->size() == 0)
        return;
    uploader->uploadHistory(*history, renderer);
    history->clear();
}

}
