// How the player of a live game walks: from the keys and clicks to the messages.

#include "creatures/creature.h"
#include "game/gameactionrouter.h"
#include "game/gamesessionmetainfo.h"
#include "game/playerprotocolmessagehandler.h"
#include "minimap/minimaptilestorage.h"
#include "session/gameservergamesession.h"
#include "session/walkingworld.h"
#include "walking/playermovementgameactionhandler.h"
#include "walking/playermovementintenthandler.h"

namespace velmo::game {

using walking::TPlayerMovementGameActionHandler;
using walking::TPlayerMovementIntentHandler;

void TGameserverGameSession::setUpWalking(const TGameSessionMetaInfo& metaInfo)
{
    movementIntentHandler =
        std::make_shared<TPlayerMovementIntentHandler>(metaInfo.playerMovementIntentHandlerConfiguration, clientOptions,
                                                       clock, std::make_shared<TWalkingWorld>(*this), sidebarOptions);
    movementGameActionHandler = std::make_shared<TPlayerMovementGameActionHandler>(movementIntentHandler);

    playerProtocolMessageHandler->setMovementIntentHandler(movementIntentHandler);
    connect(movementGameActionHandler.get(), &TPlayerMovementGameActionHandler::sendCancel,
            playerProtocolMessageHandler.get(), &TPlayerProtocolMessageHandler::cancel);
    connect(this, &IGameSession::playerCreatureAddedToCreatureStorage, this,
            &TGameserverGameSession::followPlayerCreature);
    addHandlers(*gameActionRouter, movementGameActionHandler);
    addPublishers(*gameActionRouter, movementGameActionHandler, movementIntentHandler);
}

void TGameserverGameSession::setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                                                const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers)
{
    TGameSessionBase::setMinimapStorages(tiles, markers);
    if (movementIntentHandler)
        movementIntentHandler->setWaypointCostProvider(tiles);
}

void TGameserverGameSession::followPlayerCreature(const std::weak_ptr<creatures::TCreature>& player)
{
    connect(player.lock().get(), &creatures::TCreature::positionWasUpdated, movementIntentHandler.get(),
            &TPlayerMovementIntentHandler::onPlayerPositionUpdated);
    movementIntentHandler->onPlayerCreatureAdded();
}

void TGameserverGameSession::processPerFrameTasks()
{
    movementIntentHandler->updateMovement();
}

}
