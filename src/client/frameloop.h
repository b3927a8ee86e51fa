#pragma once

#include "client/framecap.h"
#include "shared/countinglog.h"
#include "shared/time/ringbufferstopwatch.h"

#include <QMutex>
#include <QPointer>
#include <QTimer>

class QQuickItem;

namespace velmo::config {
class TClientOptions;
}

namespace velmo::client {

/// Keeps the window drawing, as often as the player's limit allows, and says when each frame is to be prepared. While
/// the window draws nothing (it is hidden or minimised) it goes on slowly by itself, so that the game does too.
class TFrameLoop : public QObject {
    Q_OBJECT

public:
    /// The driver is the item whose polishing makes its window draw.
    TFrameLoop(QQuickItem* renderDriver, std::shared_ptr<shared::IClockService> clock,
               std::shared_ptr<config::TClientOptions> clientOptions);

    void setInGame(bool inGame) { isInGame = inGame; }

signals:
    /// The frame will be seen so many microseconds from now, if it takes as long as the last ones.
    void frameStarted(qint64 renderLatency);
    /// On the thread that renders.
    void frameSwapped();

private:
    void onBeforeRenderFrameMainThread();
    void onRenderThreadFrameSwapped();
    /// False when it is too early; a timer then comes back in time.
    bool waitForFrameCap();

    QPointer<QQuickItem> renderDriver;
    std::shared_ptr<shared::IClockService> clock;
    std::shared_ptr<config::TClientOptions> clientOptions;
    TFrameCap frameCap;
    QTimer frameCapTimer;
    QTimer watchdogTimer;
    /// Guards the stop watch, which the thread that renders stops.
    QMutex frameLock;
    shared::TRingBufferStopWatch renderLatencyStopWatch;
    shared::TCountingLog log;
    bool isInGame = false;
};

}
