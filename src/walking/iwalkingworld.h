#pragma once

#include "worldmap/walkability.h"
#include "worldmap/worldmapcoordinate.h"

#include <QString>

namespace velmo::walking {

/// The player's character and the world around it, as far as walking reads and changes them. The game session makes
/// it out of its storages.
class IWalkingWorld {
public:
    virtual ~IWalkingWorld() = default;

    // The character
    virtual bool hasPlayerCreature() const = 0;
    /// The field that the server told last; (0, 0, 0) without a character.
    virtual worldmap::TWorldMapCoordinate getPlayerPosition() const = 0;
    /// A dead one's steps are not shown before the server confirms them.
    virtual bool isPlayerAlive() const = 0;
    /// Rooted or feared, which are the player states 19 and 20.
    virtual bool isPlayerUnableToWalk() const = 0;
    /// No step is being shown.
    virtual bool isPlayerMovementFinished() const = 0;
    /// Shows the step without changing the character's position. No step at all ends the one that is shown.
    virtual void startPlayerMovement(const worldmap::TWorldMapExtent& step) = 0;
    virtual void turnPlayer(worldmap::ECreatureLookDirection facing) = 0;
    virtual void setPlayerWalking(bool isWalking) = 0;
    /// In milliseconds, with the delay that a diagonal step brings.
    virtual qint64 calculateStepDuration(const worldmap::TWorldMapExtent& step, quint16 groundWaypoints) const = 0;

    // The ground
    virtual bool isInsideStoredVolume(const worldmap::TWorldMapCoordinate& field) const = 0;
    virtual bool hasField(const worldmap::TWorldMapCoordinate& field) const = 0;
    virtual worldmap::EWalkability getWalkability(const worldmap::TWorldMapCoordinate& field) const = 0;
    /// 255 where there is no ground.
    virtual quint16 getGroundWaypoints(const worldmap::TWorldMapCoordinate& field) const = 0;
    virtual quint32 getElevation(const worldmap::TWorldMapCoordinate& field) const = 0;

    // Other creatures: 0 for none
    virtual quint32 getAttackTargetId() const = 0;
    virtual quint32 getFollowTargetId() const = 0;

    virtual void showStatusMessage(const QString& text) = 0;
};

}
