#include "client/frameloop.h"

#include "config/clientoptions.h"
#include "shared/time/clockservice.h"

#include <QQuickWindow>
#include <QThread>

namespace velmo::client {
namespace {

constexpr int WatchdogInGameMilliseconds = 500;
constexpr int WatchdogOnStartScreenMilliseconds = 100;
/// Timers aren't exact enough for less.
constexpr qint64 ShortestTimedWaitMicroseconds = 2000;
constexpr int AveragedFrames = 10;

}

TFrameLoop::TFrameLoop(QQuickItem* renderDriver, std::shared_ptr<shared::IClockService> clock,
                       std::shared_ptr<config::TClientOptions> clientOptions)
    : renderDriver(renderDriver)
    , clock(clock)
    , clientOptions(std::move(clientOptions))
    , renderLatencyStopWatch(AveragedFrames, clock)
{
    frameCapTimer.setTimerType(Qt::PreciseTimer);
    for (QTimer* timer : {&frameCapTimer, &watchdogTimer}) {
        timer->setSingleShot(true);
        connect(timer, &QTimer::timeout, this, &TFrameLoop::onBeforeRenderFrameMainThread);
    }
    watchdogTimer.start(WatchdogOnStartScreenMilliseconds);

    const QQuickWindow* window = renderDriver->window();
    connect(window, &QQuickWindow::afterAnimating, this, &TFrameLoop::onBeforeRenderFrameMainThread);
    connect(window, &QQuickWindow::frameSwapped, this, &TFrameLoop::onRenderThreadFrameSwapped, Qt::DirectConnection);
}

void TFrameLoop::onBeforeRenderFrameMainThread()
{
    watchdogTimer.start(isInGame ? WatchdogInGameMilliseconds : WatchdogOnStartScreenMilliseconds);
    if (!waitForFrameCap())
        return;

    QMutexLocker locker(&frameLock);
    const qint64 renderLatency = renderLatencyStopWatch.averageMicroseconds();
    renderLatencyStopWatch.start();
    locker.unlock();

    if (renderDriver) {
        renderDriver->polish();
        renderDriver->window()->requestUpdate();
    }
    // The window's signals come out of Qt's render loop, which an exception would leave in the middle of a frame.
    try {
        emit frameStarted(renderLatency);
    } catch (const std::exception& error) {
        log.critical(QStringLiteral("The frame could not be prepared: %1").arg(error.what()));
    }
}

bool TFrameLoop::waitForFrameCap()
{
    if (!clientOptions->getBoolOption(config::FrameRateLimitEnabled))
        return true;

    const qint64 wait =
        frameCap.timeToWait(clientOptions->getIntOption(config::FrameRateLimit), clock->nowMicroseconds());
    if (wait >= ShortestTimedWaitMicroseconds) {
        frameCapTimer.start(int(wait / 1000) - 1);
        return false;
    }
    if (wait > 0)
        QThread::usleep(ulong(wait));
    frameCap.startFrame(clock->nowMicroseconds());
    return true;
}

void TFrameLoop::onRenderThreadFrameSwapped()
{
    QMutexLocker locker(&frameLock);
    renderLatencyStopWatch.stop();
    locker.unlock();
    emit frameSwapped();
}

}
