// What the session hands on to its objects after they were made: the client's own storages, and the server's settings.

#include "chat/chatgameactionhandler.h"
#include "chat/chatprotocolmessagehandler.h"
#include "game/premiumprotocolmessagehandler.h"
#include "game/premiumtimestorage.h"
#include "game/session/gamesessionbase.h"
#include "gameactions/chatgameactionprovider.h"
#include "gameactions/genericchatgameactionprovider.h"
#include "gameactions/genericobjectgameactionprovider.h"
#include "gameactions/vipwidgetgameactionprovider.h"
#include "gameactions/worldmapgameactionprovider.h"

namespace velmo::game {

void TGameSessionBase::setMinimapStorages(
    [[maybe_unused]] const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
    [[maybe_unused]] const std::shared_ptr<minimap::TMinimapMarkerStorage>& markers)
{
}

void TGameSessionBase::setWhiteBlacklist(const std::shared_ptr<chat::TWhiteBlacklist>& list)
{
    chatProtocolMessageHandler->setWhiteBlacklist(list);
    genericChatGameActionProvider->setIgnoreList(list);
    chatGameActionHandler->setWhiteBlacklist(list);
}

void TGameSessionBase::setPremiumTimeStorage(const std::shared_ptr<TPremiumTimeStorage>& storage)
{
    premiumProtocolMessageHandler->setPremiumTimeStorage(storage);
    genericObjectGameActionProvider->setPremiumStatusSource(storage);
    vipWidgetGameActionProvider->setPremiumStatusProvider(storage);
}

void TGameSessionBase::onWorldTypeReceived(EWorldType type)
{
    worldType = type;
    emit worldTypeSet();
}

void TGameSessionBase::onCanReportBugsSettingReceived(bool canReportBugs)
{
    worldMapGameActionProvider->setMapBugReportsAllowed(canReportBugs);
    chatGameActionProvider->setCanReportBugs(canReportBugs);
}

}
