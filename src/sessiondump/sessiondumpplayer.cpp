#include "sessiondump/sessiondumpplayer.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/chatmessagemode.h"
#include "velmoprotobuf/protocol/envelope.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/servereffects.pb.h"

namespace velmo::sessiondump {

using protobuf::protocol::GameserverMessageGraphicalEffects;
using protobuf::protocol::GameserverMessageMessage;

namespace {

/// For decoding, in each processSessiondump.
constexpr qint64 BudgetMilliseconds = 200;
/// Above it nobody could see effects or read messages.
constexpr double FastestSpeedWithEffects = 16.0;

}

TSessiondumpPlayer::TSessiondumpPlayer(std::shared_ptr<TSessiondumpAsyncLoader> loader,
                                       std::shared_ptr<TSessiondumpProgressClockService> progressClock)
    : loader(std::move(loader)), progressClock(std::move(progressClock))
{
}

void TSessiondumpPlayer::start()
{
    using TLoader = TSessiondumpAsyncLoader;
    using TPlayer = TSessiondumpPlayer;
    const TLoader* source = loader.get();
    connect(source, &TLoader::sessiondumpMetadataLoaded, this, &TPlayer::onSessiondumpMetadataLoaded);
    connect(source, &TLoader::finished, this, &TPlayer::finishedLoadingSessiondump);
    connect(source, &TLoader::gameserverMessageAvailable, this, &TPlayer::onGameserverMessageAvailable);
    connect(source, &TLoader::sessiondumpFinished, this, &TPlayer::onSessiondumpFinished);
    connect(source, &TLoader::gameclientMessageAvailable, this, &TPlayer::gameclientMessageAvailable);
    connect(source, &TLoader::preprocessingMessageAvailable, this, &TPlayer::onPreprocessingMessageAvailable);
    connect(source, &TLoader::preprocessingMessageAvailable, this, &TPlayer::preprocessingMessageAvailable);
    connect(source, &TLoader::sessiondumpLoadingError, this, &TPlayer::sessiondumpLoadingError);

    progressClock->freeze();
    loader->start();
    emit sessiondumpProcessingChanged();
}

void TSessiondumpPlayer::onSessiondumpMetadataLoaded()
{
    progressClock->pause();
    progressClock->setStartDateTime(loader->metadata().recordingTime);
    progressClock->setLapsedTime(0);
    progressClock->restart();
    loader->createDecodingChain();
    progressClock->resume();
}

void TSessiondumpPlayer::onPreprocessingMessageAvailable(const TSessiondumpPacketInfo& packet)
{
    // Only the login rebuilds everything. Further markers would lose what came before them.
    if (markers.empty())
        addMarker(packet.time, quint32(packet.startPosition));
    setLoadedTime(packet.time);
}

void TSessiondumpPlayer::processSessiondump()
{
    const shared::TReentrancyGuard guard(processing);
    if (!guard.isAcquired())
        return;

    const qint64 previousTime = stepTime;
    const qint64 start = wallClock.nowMilliseconds();
    stepTime = replayTime();
    pauseIfDue();
    const qint64 target = skip ? prepareSkip(previousTime) : stepTime;

    const qint64 lastBefore = loader->lastProcessedPacketTime();
    behind = !loader->processUntil(target, BudgetMilliseconds);
    const qint64 lastAfter = loader->lastProcessedPacketTime();

    if (skip && loader->nextPacketTime() >= skip->target) {
        stepTime = skip->target;
        progressClock->setReplayTime(stepTime);
        onSkipToMarkerReached();
    }
    if (behind) {
        stepTime = loader->nextPacketTime();
        progressClock->setReplayTime(stepTime);
        achievedSpeed = double(lastAfter - lastBefore) / double(wallClock.nowMilliseconds() - start);
    }
    if (lastAfter != lastBefore) {
        progressClock->setReplayTime(std::max(stepTime, lastAfter));
        emit sessiondumpPacketsProcessed();
    }
    // Otherwise all that was missed would come at once.
    if (loader->isWaitingForDownload()) {
        stepTime = lastAfter;
        progressClock->setReplayTime(stepTime);
    }
}

void TSessiondumpPlayer::pauseIfDue()
{
    if (stepTime < pauseTime)
        return;
    progressClock->freeze();
    progressClock->setReplayTime(pauseTime);
    stepTime = pauseTime;
    emit sessiondumpProcessingChanged();
}

qint64 TSessiondumpPlayer::prepareSkip(qint64 previousTime)
{
    const auto* marker = findMarker(skip->target);
    if (marker != nullptr && (marker != findMarker(stepTime) || skip->target < previousTime)) {
        loader->rewindDecodingTo(marker->second);
        progressClock->setReplayTime(marker->first);
        stepTime = marker->first;
        emit requestResetOfStorages();
    }
    return std::max(stepTime, skip->target);
}

const std::pair<const qint64, quint32>* TSessiondumpPlayer::findMarker(qint64 time) const
{
    if (markers.empty())
        return nullptr;
    const auto later = markers.upper_bound(time);
    return &*(later == markers.begin() ? later : std::prev(later));
}

void TSessiondumpPlayer::pause()
{
    if (!isRunning())
        return;
    progressClock->freeze();
    emit sessiondumpProcessingChanged();
}

void TSessiondumpPlayer::resume()
{
    pauseTime = Never;
    if (isRunning())
        return;
    progressClock->unfreeze();
    emit sessiondumpProcessingChanged();
}

void TSessiondumpPlayer::holdClock()
{
    progressClock->pause();
    emit paused();
}

void TSessiondumpPlayer::releaseClock()
{
    if (progressClock->timeFactor() == 0.0)
        progressClock->resume();
}

void TSessiondumpPlayer::doubleSpeed()
{
    resume();
    setSpeedFactor(std::max(2.0 * progressClock->timeFactor(), 1.0));
}

void TSessiondumpPlayer::skipTo(qint64 time, double restoreSpeed)
{
    skip = {time, restoreSpeed};
    emit skipToMarkerChanged();
}

void TSessiondumpPlayer::cancelSkip()
{
    skip.reset();
    emit skipToMarkerChanged();
}

void TSessiondumpPlayer::onSkipToMarkerReached()
{
    setSpeedFactor(skip->restoreSpeed);
    cancelSkip();
}

void TSessiondumpPlayer::setDuration(qint64 time)
{
    if (time <= totalTime)
        return;
    totalTime = time;
    emit sessiondumpInfoChanged();
}

void TSessiondumpPlayer::setLoadedTime(qint64 time)
{
    if (time == loadedTime)
        return;
    setDuration(time);
    if (time > loadedTime) {
        loadedTime = time;
        emit sessiondumpInfoChanged();
    }
}

double TSessiondumpPlayer::loadedFraction() const
{
    return totalTime == 0 ? 0.0 : double(loadedTime) / double(totalTime);
}

void TSessiondumpPlayer::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    using namespace input;
    const auto resumeAfterEnd = [this] {
        // The end of a recording leaves it so.
        if (progressClock->timeFactor() == 0.0)
            setSpeedFactor(1.0);
        resume();
    };
    act(pGameAction, this, on(EGameActionType::SessiondumpPause, &TSessiondumpPlayer::pause),
        on(EGameActionType::SessiondumpResume, resumeAfterEnd), [this](const TGameActionSessiondumpSkipTo& skip) {
            skipTo(skip.targetTime, std::min(progressClock->timeFactor(), 1.0));
        });
}

void TSessiondumpPlayer::onGameserverMessageAvailable(
    const std::shared_ptr<protobuf::protocol::GameserverMessage>& message)
{
    const bool isText = message->type() == GameserverMessageMessage::kExtensionFieldNumber;
    const bool isEffect = message->type() == GameserverMessageGraphicalEffects::kExtensionFieldNumber;
    const bool isTooFast = isSkipping() || progressClock->timeFactor() > FastestSpeedWithEffects;
    if (isTooFast && (isText || isEffect))
        return;
    if (isText &&
        message->GetExtension(GameserverMessageMessage::extension).mode() == int(chat::EChatmessageMode::MarketMessage))
        return;
    emit gameserverMessageAvailable(message);
}

void TSessiondumpPlayer::onSessiondumpFinished()
{
    pause();
    setSpeedFactor(0.0);
    emit finished();
}

}
