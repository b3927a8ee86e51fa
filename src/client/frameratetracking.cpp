#include "client/frameratetracking.h"

#include "client/gameclientbase.h"
#include "config/renderer.h"
#include "config/velmoconfig.h"
#include "gamewindow/dialogstackcontroller.h"
#include "shared/web/jsondocumenthttppostsender.h"
#include "systemsurvey/fpscounter.h"
#include "systemsurvey/fpshistory.h"

#include <QEventLoop>

namespace velmo::client {

using namespace systemsurvey;
using gamewindow::TDialogStackController;
using shared::TJsonDocumentHttpPostSender;
using std::make_shared;

TFrameRateTracking::TFrameRateTracking(const TGameClientBase& services)
    : fpsDropsLogger(services.config->getUrl("fpsHistoryRecipient"), services.clientOptions, services.clock,
                     make_shared<TJsonDocumentHttpPostSender>())
    , fpsHistory(make_shared<TFPSHistory>(make_shared<TFPSCounter>(services.clock), services.clock))
    , uploader(make_shared<TFPSHistoryUploader>(make_shared<TJsonDocumentHttpPostSender>(),
                                                services.config->getUrl("fpsHistoryRecipient"),
                                                make_shared<TFPSHistoryToJsonConverter>()))
    , fpsHistoryController(uploader, fpsHistory, config::chosenRenderer())
{
    QObject::connect(TDialogStackController::instance.get(), &TDialogStackController::dialogVisible, &fpsDropsLogger,
                     &FPSDropsLogger::onDialogVisibleChanged);
    sampleTimer.callOnTimeout(fpsHistory.get(), &TFPSHistory::sampleCurrentFPSInformationAndClearFPSCounter);
    sampleTimer.start(std::chrono::milliseconds(services.config->getFpsHistorySampleRate()));
    uploadTimer.callOnTimeout(&fpsHistoryController, &TFPSHistoryController::uploadHistoryAndClearIt);
    uploadTimer.start(std::chrono::seconds(services.config->getFpsHistoryUploadRate()));
}

void TFrameRateTracking::uploadAndWait()
{
    if (fpsHistory->size() == 0)
        return;
    QEventLoop answer;
    QObject::connect(uploader.get(), &TFPSHistoryUploader::finished, &answer, &QEventLoop::quit);
    QTimer::singleShot(std::chrono::seconds(1), &answer, &QEventLoop::quit);
    upload();
    answer.exec(QEventLoop::ExcludeUserInputEvents);
}

void TFrameRateTracking::startNewFrame(qint64 lastFrameDuration)
{
    fpsHistory->counter()->startNewFrame();
    fpsDropsLogger.addFrameDuration(lastFrameDuration);
}

}
