// What the session hands on to its objects after they were made: the client's own storages, and the server's settings.

#include "analysers/itemtrackingstorage.h"
#include "chat/chatgameactionhandler.h"
#include "chat/chatprotocolmessagehandler.h"
#include "game/premiumprotocolmessagehandler.h"
#include "game/premiumtimestorage.h"
#include "gameactions/chatgameactionprovider.h"
#include "gameactions/genericchatgameactionprovider.h"
#include "gameactions/genericobjectgameactionprovider.h"
#include "gameactions/vipwidgetgameactionprovider.h"
#include "gameactions/worldmapgameactionprovider.h"
#include "minimap/minimapmarkerhandlers.h"
#include "minimap/minimaptilestorage.h"
#include "session/gamesessionbase.h"
#include "teamfinder/teamfinderprotocolmessagehandler.h"
#include "world/messages/creatureprotocolmessagehandler.h"
#include "world/messages/worldmapprotocolmessagehandler.h"
#include "world/worldmapstorage.h"

namespace velmo::game {

void TGameSessionBase::setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                                          const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers)
{
    if (const auto previous = std::exchange(minimapTileStorage, tiles)) {
        previous->setWorldMapStorage(nullptr);
        worldmapProtocolMessageHandler->disconnect(previous.get());
        creatureProtocolMessageHandler->disconnect(previous.get());
    }
    if (tiles)
        feedMinimap(*tiles);

    minimapProtocolMessageHandler =
        markers ? std::make_shared<minimap::TMinimapProtocolMessageHandler>(markers, getClockService()) : nullptr;
    if (minimapProtocolMessageHandler)
        minimapProtocolMessageHandler->receiveFrom(*protocolMessageQueue);
}

void TGameSessionBase::feedMinimap(minimap::TMinimapTileStorage& tiles) const
{
    using TMapHandler = worldmap::TWorldmapProtocolMessageHandler;
    constexpr auto UpdateField = &minimap::TMinimapTileStorage::updateFieldIfOnCurrentFloor;

    tiles.setWorldMapStorage(worldMapStorage);
    connect(worldmapProtocolMessageHandler.get(), &TMapHandler::storedVolumeUpdated, &tiles, [&tiles](int floor) {
        tiles.setCurrentFloor(floor);
        tiles.markFieldsMissingFromWorldMap();
    });
    connect(worldmapProtocolMessageHandler.get(), &TMapHandler::fieldChanged, &tiles, UpdateField);
    connect(creatureProtocolMessageHandler.get(), &creatures::TCreatureProtocolMessageHandler::fieldChanged, &tiles,
            UpdateField);
}

void TGameSessionBase::setWhiteBlacklist(const std::shared_ptr<chat::TWhiteBlacklist>& list)
{
    chatProtocolMessageHandler->setWhiteBlacklist(list);
    teamFinderProtocolMessageHandler->setWhiteBlacklist(list);
    genericChatGameActionProvider->setIgnoreList(list);
    chatGameActionHandler->setWhiteBlacklist(list);
}

void TGameSessionBase::setPremiumTimeStorage(const std::shared_ptr<TPremiumTimeStorage>& storage)
{
    premiumProtocolMessageHandler->setPremiumTimeStorage(storage);
    genericObjectGameActionProvider->setPremiumStatusSource(storage);
    vipWidgetGameActionProvider->setPremiumStatusProvider(storage);
    itemTrackingStorage->setPremiumStatusProvider(storage);
}

void TGameSessionBase::onWorldTypeReceived(EWorldType type)
{
    worldType = type;
    vipWidgetGameActionProvider->setWorldType(type);
    emit worldTypeSet();
}

void TGameSessionBase::onCanReportBugsSettingReceived(bool canReportBugs)
{
    worldMapGameActionProvider->setMapBugReportsAllowed(canReportBugs);
    chatGameActionProvider->setCanReportBugs(canReportBugs);
}

}
