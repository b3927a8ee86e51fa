#pragma once

#include "walking/iwalkingworld.h"

#include <memory>

namespace velmo::creatures {
class TCreatureMovementSpeedCalculator;
class TCreatureStorage;
}
namespace velmo::worldmap {
class TWorldMapStorage;
}

namespace velmo::game {

class IGameSession;
class TGameActionRouter;
class TPlayerData;

/// A session as walking sees it.
class TWalkingWorld : public walking::IWalkingWorld {
public:
    explicit TWalkingWorld(const IGameSession& session);

    bool hasPlayerCreature() const override;
    worldmap::TWorldMapCoordinate getPlayerPosition() const override;
    bool isPlayerAlive() const override;
    bool isPlayerUnableToWalk() const override;
    bool isPlayerMovementFinished() const override;
    void startPlayerMovement(const worldmap::TWorldMapExtent& step) override;
    void turnPlayer(worldmap::ECreatureLookDirection facing) override;
    void setPlayerWalking(bool isWalking) override;
    qint64 calculateStepDuration(const worldmap::TWorldMapExtent& step, quint16 groundWaypoints) const override;

    bool isInsideStoredVolume(const worldmap::TWorldMapCoordinate& field) const override;
    bool hasField(const worldmap::TWorldMapCoordinate& field) const override;
    worldmap::EWalkability getWalkability(const worldmap::TWorldMapCoordinate& field) const override;
    quint16 getGroundWaypoints(const worldmap::TWorldMapCoordinate& field) const override;
    quint32 getElevation(const worldmap::TWorldMapCoordinate& field) const override;

    quint32 getAttackTargetId() const override;
    quint32 getFollowTargetId() const override;

    void showStatusMessage(const QString& text) override;

private:
    const std::shared_ptr<worldmap::TWorldMapStorage> worldMap;
    const std::shared_ptr<const creatures::TCreatureStorage> creatures;
    const std::shared_ptr<const creatures::TCreatureMovementSpeedCalculator> speedCalculator;
    const std::shared_ptr<const TPlayerData> playerData;
    const std::shared_ptr<TGameActionRouter> router;
};

}
