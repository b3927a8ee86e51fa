#include "session/walkingworld.h"

#include "creatures/creature.h"
#include "creatures/creaturemovementspeedcalculator.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "creatures/creaturestorage.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "input/gameactions.h"
#include "shared/chatmessagemode.h"
#include "world/worldmapstorage.h"

namespace velmo::game {

using namespace worldmap;

TWalkingWorld::TWalkingWorld(const IGameSession& session)
    : worldMap(session.getWorldMapStorage())
    , creatures(session.getCreatureStorage())
    , speedCalculator(session.getCreatureMovementSpeedCalculator())
    , playerData(session.getPlayerData())
    , router(session.getGameActionRouter())
{
}

// The character

bool TWalkingWorld::hasPlayerCreature() const
{
    return creatures->getPlayerCreature() != nullptr;
}

TWorldMapCoordinate TWalkingWorld::getPlayerPosition() const
{
    const auto player = creatures->getPlayerCreature();
    return player ? player->getPosition() : TWorldMapCoordinate();
}

bool TWalkingWorld::isPlayerAlive() const
{
    const auto player = creatures->getPlayerCreature();
    return player && !player->isDead();
}

bool TWalkingWorld::isPlayerUnableToWalk() const
{
    return playerData->hasPlayerState(EPlayerState::Rooted) || playerData->hasPlayerState(EPlayerState::Feared);
}

bool TWalkingWorld::isPlayerMovementFinished() const
{
    const auto player = creatures->getPlayerCreature();
    return !player || !player->isMoving();
}

void TWalkingWorld::startPlayerMovement(const TWorldMapExtent& step)
{
    const auto player = creatures->getPlayerCreature();
    if (!player)
        return;
    const TWorldMapCoordinate from = player->getPosition();
    const TWorldMapCoordinate to = from.translatedBy(step);
    worldMap->startCreatureMovement(*player, from, to, worldMap->getElevation(from), worldMap->getElevation(to));
}

void TWalkingWorld::turnPlayer(ECreatureLookDirection facing)
{
    if (const auto player = creatures->getPlayerCreature())
        player->setLookDirection(facing);
}

void TWalkingWorld::setPlayerWalking(bool isWalking)
{
    if (const auto player = creatures->getPlayerCreature())
        player->getPlaceholderInstance()->setWalkIntentActive(isWalking);
}

qint64 TWalkingWorld::calculateStepDuration(const TWorldMapExtent& step, quint16 groundWaypoints) const
{
    const auto player = creatures->getPlayerCreature();
    return player ? speedCalculator->calculateStepDurationWithDiagonalPenalty(*player, step, groundWaypoints) : 0;
}

// The ground

bool TWalkingWorld::isInsideStoredVolume(const TWorldMapCoordinate& field) const
{
    return worldMap->isInsideStoredVolume(field);
}

bool TWalkingWorld::hasField(const TWorldMapCoordinate& field) const
{
    return worldMap->hasField(field);
}

EWalkability TWalkingWorld::getWalkability(const TWorldMapCoordinate& field) const
{
    return worldMap->getWalkability(field);
}

quint16 TWalkingWorld::getGroundWaypoints(const TWorldMapCoordinate& field) const
{
    return worldMap->getGroundWaypoints(field);
}

quint32 TWalkingWorld::getElevation(const TWorldMapCoordinate& field) const
{
    return worldMap->getElevation(field);
}

// Targets and messages

quint32 TWalkingWorld::getAttackTargetId() const
{
    return creatures->getAttackTargetId();
}

quint32 TWalkingWorld::getFollowTargetId() const
{
    return creatures->getFollowTargetId();
}

void TWalkingWorld::showStatusMessage(const QString& text)
{
    const QColor color = chat::textOverlayColorForMessageMode(chat::EChatmessageMode::Refusal);
    router->handleGameAction(input::makeGameAction<input::TGameActionSetStatusLine>(text, color));
}

}
