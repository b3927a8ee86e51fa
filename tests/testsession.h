#pragma once

#include "game/igamesession.h"
#include "manualclock.h"

/// A session that has what a test puts into it, and does nothing by itself. For the real one see played/playedgame.h.
class TTestSession : public velmo::game::IGameSession {
public:
    void initialize(std::shared_ptr<velmo::game::TGameSessionMetaInfo>) override {}
    void start() override {}
    void quit() override {}
    void serviceConnections() override {}
    void onPrepareNextFrameToRender(qint64) override { ++frameCounter; }
    void setMinimapStorages(const std::shared_ptr<velmo::minimap::TMinimapTileStorage>&,
                            const std::shared_ptr<velmo::minimap::TMinimapMarkerStorage>&) override
    {
    }
    void setWhiteBlacklist(const std::shared_ptr<velmo::chat::TWhiteBlacklist>&) override {}
    void setPremiumTimeStorage(const std::shared_ptr<velmo::game::TPremiumTimeStorage>&) override {}

    velmo::game::EWorldType getWorldType() const override { return worldType; }
    velmo::game::EWorldTournamentType getWorldTournamentType() const override { return worldTournamentType; }
    bool isLoginRampUpFinished() const override { return rampUpFinished; }
    bool canChangePvPFrameSetting() const override { return mayChangePvPFrameSetting; }
    std::shared_ptr<velmo::shared::IClockService> getClockService() const override { return clock; }
    quint32 getFrameCounter() const override { return frameCounter; }
    std::weak_ptr<velmo::creatures::TCreature> getPlayerCreature() const override { return playerCreature; }

    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    std::weak_ptr<velmo::creatures::TCreature> playerCreature;
    velmo::game::EWorldType worldType = velmo::game::EWorldType::OpenPvP;
    velmo::game::EWorldTournamentType worldTournamentType = velmo::game::EWorldTournamentType::None;
    quint32 frameCounter = 0;
    bool rampUpFinished = true;
    bool mayChangePvPFrameSetting = true;

#define VELMO_OBJECT(module, Name, member)                                                                             \
    std::shared_ptr<velmo::module::T##Name> member;                                                                    \
    std::shared_ptr<velmo::module::T##Name> get##Name() const override                                                 \
    {                                                                                                                  \
        return member;                                                                                                 \
    }
    VELMO_SESSION_OBJECTS(VELMO_OBJECT)
#undef VELMO_OBJECT
};
