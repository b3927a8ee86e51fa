#pragma once

#include "input/gameaction.h"
#include "session/gamesessionbase.h"

#include <QTimer>

namespace velmo::sessiondump {
class TSessiondumpPlayer;
class TSessiondumpProgressClockService;
}

namespace velmo::game {

struct TSessiondumpGameSessionMetaInfo;

/// Plays a recorded session as if it were live, but sends no messages and writes no character's settings.
class TSessiondumpGameSession : public TGameSessionBase {
    Q_OBJECT

public:
    using TGameSessionBase::TGameSessionBase;
    ~TSessiondumpGameSession() override;

    void initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo) override;
    void start() override;
    void quit() override;
    void serviceConnections() override;
    void setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                            const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers) override;
    /// What the recording tells of premium is that of somebody else.
    void setPremiumTimeStorage(const std::shared_ptr<TPremiumTimeStorage>& storage) override;
    /// Features see the time of the recording, whatever the client predicts.
    void onPrepareNextFrameToRender(qint64 nextFramePredictedTimestamp) override;

    /// The clock of the recording, which the player drives.
    std::shared_ptr<shared::IClockService> getClockService() const override;
    /// Exists from initialize on.
    const std::shared_ptr<sessiondump::TSessiondumpPlayer>& getPlayer() const { return player; }

public slots:
    /// Whoever logs out leaves the recording.
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

protected:
    /// Disconnects, once.
    void end();
    virtual void createPlayer(const TSessiondumpGameSessionMetaInfo& metaInfo);
    /// Called by the event loop soon after a frame was prepared, and after serviceConnections.
    virtual void processReplayStep();
    /// The last state of the game stays on the screen.
    virtual void onSessiondumpFinished() {}

    std::shared_ptr<sessiondump::TSessiondumpPlayer> player;
    quint32 characterId = 0;

private:
    void scheduleReplayStep();
    void onRequestResetOfStorages();

    std::shared_ptr<sessiondump::TSessiondumpProgressClockService> progressClock;
    std::shared_ptr<TSessiondumpGameSessionMetaInfo> metaInfo;
    /// The player's map, while it shows the recording.
    std::shared_ptr<minimap::TMinimapTileStorage> lentMap;
    QTimer replayTimer;
    bool hasEnded = false;
};

}
