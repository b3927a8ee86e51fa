#include "client/fpsdropslogger.h"

#include "config/clientoptions.h"
#include "config/renderer.h"
#include "shared/crash/crashhandler.h"
#include "shared/time/clockservice.h"

#include <numeric>
#include <QJsonDocument>

namespace velmo::client {
namespace {

constexpr int WatchedFrames = 200;
/// A frame is judged when it is in the middle of those that are watched.
constexpr int Judged = WatchedFrames / 2;
constexpr qint64 WarmUpMilliseconds = 60'000;
constexpr int SpikeFactor = 10;
constexpr int FrameDropDataType = 3;

}

FPSDropsLogger::FPSDropsLogger(const QUrl& recipientUrl, std::shared_ptr<config::TClientOptions> clientOptions,
                               std::shared_ptr<shared::IClockService> clock,
                               std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender)
    : recipientUrl(recipientUrl)
    , clientOptions(std::move(clientOptions))
    , clock(std::move(clock))
    , uploader(nullptr, std::move(sender))
    , startTime(this->clock->nowMilliseconds())
{
}

void FPSDropsLogger::addFrameDuration(qint64 duration)
{
    if (paused)
        return;

    if (frameDurations.size() == WatchedFrames) {
        durationSum -= frameDurations.front();
        frameDurations.pop_front();
    }
    frameDurations.push_back(duration);
    durationSum += duration;
    if (frameDurations.size() < WatchedFrames || clock->nowMilliseconds() - startTime < WarmUpMilliseconds)
        return;

    const qint64 spike = frameDurations[Judged];
    if (spike > reportThreshold && spike * (WatchedFrames - 1) > (durationSum - spike) * SpikeFactor) {
        reportThreshold = spike;
        uploader.upload(recipientUrl, QJsonDocument(report()));
    }
}

QJsonObject FPSDropsLogger::report() const
{
    const auto mean = [](auto from, auto to) { return std::accumulate(from, to, qint64(0)) / qint64(to - from); };
    const auto spike = frameDurations.begin() + Judged;
    return {
        {"dataType", FrameDropDataType},
        {"clientID", shared::TCrashHandler::clientId()},
        {"playerPosition", QString("%1,%2,%3").arg(playerPosition.x).arg(playerPosition.y).arg(playerPosition.z)},
        {"characterName", characterName},
        {"worldName", worldName},
        {"renderer", config::rendererText(config::EQtRenderer(config::chosenRenderer()))},
        {"lightEffectsActive", clientOptions->getBoolOption(config::LightEffectsEnabled)},
        {"frameRateLimitActive", clientOptions->getBoolOption(config::FrameRateLimitEnabled)},
        {"frameRateLimit", clientOptions->getIntOption(config::FrameRateLimit)},
        {"vsyncActive", clientOptions->getBoolOption(config::VSyncEnabled)},
        {"durationOfSpike", *spike},
        {"averageDurationBeforeSpike", mean(frameDurations.begin(), spike)},
        {"averageDurationAfterSpike", mean(spike + 1, frameDurations.end())},
    };
}

void FPSDropsLogger::clear()
{
    frameDurations.clear();
    durationSum = 0;
}

void FPSDropsLogger::setCharacter(const QString& name, const QString& world)
{
    characterName = name;
    worldName = world;
}

void FPSDropsLogger::onDialogVisibleChanged(bool visible)
{
    paused = visible;
    if (visible)
        clear();
}

}
