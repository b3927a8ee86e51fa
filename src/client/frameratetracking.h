#pragma once

#include "client/fpsdropslogger.h"
#include "systemsurvey/fpshistoryuploader.h"

#include <QTimer>

namespace velmo::client {

class TGameClientBase;

/// Tells the game's makers how smoothly the client runs. It exists only while the login service asks for that.
class TFrameRateTracking {
public:
    explicit TFrameRateTracking(const TGameClientBase& services);

    /// The last one took so many milliseconds.
    void startNewFrame(qint64 lastFrameDuration);
    /// Sends what has not been sent yet.
    void upload() { fpsHistoryController.uploadHistoryAndClearIt(); }
    /// The same before the program ends, which would take back what is still under way. Waits for a second at most.
    void uploadAndWait();

    FPSDropsLogger fpsDropsLogger;

private:
    std::shared_ptr<systemsurvey::TFPSHistory> fpsHistory;
    std::shared_ptr<systemsurvey::TFPSHistoryUploader> uploader;
    systemsurvey::TFPSHistoryController fpsHistoryController;
    QTimer sampleTimer;
    QTimer uploadTimer;
};

}
