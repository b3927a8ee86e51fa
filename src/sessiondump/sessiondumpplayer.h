#pragma once

#include "input/gameaction.h"
#include "sessiondump/sessiondumpasyncloader.h"
#include "sessiondump/sessiondumpprogressclockservice.h"
#include "shared/reentrancyguard.h"

#include <map>
#include <optional>

namespace velmo::sessiondump {

/// Plays a recorded session in time: with every processSessiondump it releases the messages that are due by the
/// progress clock. It pauses, also at a time set before, runs faster or slower, and skips forwards and backwards. All
/// times are in milliseconds since the beginning of the recording.
class TSessiondumpPlayer : public QObject {
    Q_OBJECT

public:
    static constexpr qint64 Never = std::numeric_limits<qint64>::max();

    TSessiondumpPlayer(std::shared_ptr<TSessiondumpAsyncLoader> loader,
                       std::shared_ptr<TSessiondumpProgressClockService> progressClock);

    void start();
    /// At least once a frame. Does nothing inside itself.
    void processSessiondump();

    void pause();
    /// Forgets the time at which to pause, too.
    void resume();
    bool isPaused() const { return !progressClock->isRunning(); }
    bool isRunning() const { return progressClock->isRunning(); }
    void setPauseAt(qint64 time) { pauseTime = time; }
    /// Never, when none is set.
    qint64 pauseAt() const { return pauseTime; }

    qint64 replayTime() const { return progressClock->replayTime(); }
    /// The replay time of the last processSessiondump.
    qint64 currentTime() const { return stepTime; }

    /// Unlike a pause, holding the clock stops everything that moves by it.
    void holdClock();
    void releaseClock();
    void doubleSpeed();
    void setSpeedFactor(double factor) { progressClock->setTimeFactor(factor); }
    /// How fast the replay runs, which may be slower than asked for.
    double effectiveSpeed() const { return behind ? achievedSpeed : progressClock->timeFactor(); }

    /// Runs there as fast as possible, and goes on at the given speed.
    void skipTo(qint64 time, double restoreSpeed);
    void cancelSkip();
    bool isSkipping() const { return skip.has_value(); }
    /// A skip backwards begins anew at the marker before its target: the start of a packet from which the whole game
    /// can be rebuilt.
    void addMarker(qint64 time, quint32 filePosition) { markers[time] = filePosition; }

    qint64 duration() const { return totalTime; }
    /// Only ever becomes longer.
    void setDuration(qint64 time);
    void setLoadedTime(qint64 time);
    /// 0 to 1.
    double loadedFraction() const;
    TSessiondumpMetadata metadata() const { return loader ? loader->metadata() : TSessiondumpMetadata(); }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void preprocessingMessageAvailable(
        const velmo::sessiondump::TSessiondumpPacketInfo& PacketInfo,
        const velmo::sessiondump::TSessiondumpMessageInfo& MessageInfo,
        const velmo::sessiondump::TLightweightSessiondumpMessageProcessor::TMessageRawBytesReaderFunction&
            RawMessageBytesReaderFunction);
    void
    gameserverMessageAvailable(const std::shared_ptr<velmo::protobuf::protocol::GameserverMessage>& pGameserverMessage);
    void
    gameclientMessageAvailable(const std::shared_ptr<velmo::protobuf::protocol::GameclientMessage>& pGameclientMessage);
    void paused();
    /// Everything is played. Comes with every step until the replay skips back.
    void finished();
    void sessiondumpInfoChanged();
    void sessiondumpPacketsProcessed();
    void skipToMarkerChanged();
    /// The next messages rebuild the whole game.
    void requestResetOfStorages();
    void sessiondumpProcessingChanged();
    void sessiondumpLoadingError(const QString& ErrorMessage);
    void finishedLoadingSessiondump();

private:
    struct TSkip {
        qint64 target;
        double restoreSpeed;
    };

    void onSessiondumpMetadataLoaded();
    void onPreprocessingMessageAvailable(const TSessiondumpPacketInfo& packet);
    void onGameserverMessageAvailable(const std::shared_ptr<protobuf::protocol::GameserverMessage>& message);
    void onSessiondumpFinished();
    void onSkipToMarkerReached();

    void pauseIfDue();
    /// Goes back to a marker where that is needed, and returns how far to decode.
    qint64 prepareSkip(qint64 previousTime);
    const std::pair<const qint64, quint32>* findMarker(qint64 time) const;

    const std::shared_ptr<TSessiondumpAsyncLoader> loader;
    const std::shared_ptr<TSessiondumpProgressClockService> progressClock;
    shared::TClockService wallClock;
    shared::TReentrancyMarker processing{"TSessiondumpPlayer::processSessiondump()"};

    qint64 pauseTime = Never;
    qint64 stepTime = 0;
    std::map<qint64, quint32> markers;
    qint64 totalTime = 0;
    qint64 loadedTime = 0;
    std::optional<TSkip> skip;
    double achievedSpeed = 0.0;
    bool behind = false;
};

}
