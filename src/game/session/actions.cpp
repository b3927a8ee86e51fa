#include "chat/chatgameactionhandler.h"
#include "friends/viphandlers.h"
#include "friends/vipstorage.h"
#include "game/gameactionrouter.h"
#include "game/playerdata.h"
#include "game/playergameactionhandler.h"
#include "game/playerprotocolmessagehandler.h"
#include "game/session/gamesessionbase.h"
#include "gameactions/chatgameactionprovider.h"
#include "gameactions/genericchatgameactionprovider.h"
#include "gameactions/vipwidgetgameactionprovider.h"

namespace velmo::game {

void TGameSessionBase::createGameActionHandlers()
{
    // Providers of menu entries
    genericChatGameActionProvider =
        std::make_shared<input::TGenericChatGameActionProvider>(chatChannelStorage, vipStorage);
    chatGameActionProvider = std::make_shared<chat::TChatGameActionProvider>(
        chatChannelStorage, genericChatGameActionProvider, clientOptions);
    vipWidgetGameActionProvider = std::make_shared<creatures::TVipWidgetGameActionProvider>(vipStorage);

    // Handlers
    playerGameActionHandler = std::make_shared<TPlayerGameActionHandler>(creatureStorage, playerData);
    chatGameActionHandler = std::make_shared<chat::TChatGameActionHandler>(chatChannelStorage, textStorage,
                                                                           clientOptions, getClockService());
    vipGameActionHandler = std::make_shared<creatures::TVipGameActionHandler>(vipStorage);
}

void TGameSessionBase::connectGameActionHandlers()
{
    const TGameActionRouter& router = *gameActionRouter;

    // The handlers see each action in this order.
    addHandlers(router, playerGameActionHandler);
    addHandlers(router, chatGameActionHandler, vipGameActionHandler);

    // Publishers
    addPublishers(router, playerGameActionHandler, playerProtocolMessageHandler, playerData);
    addPublishers(router, vipStorage);
}

void TGameSessionBase::sendGameActionsTo(const network::TProtocolMessageQueue& queue)
{
    playerGameActionHandler->sendTo(queue);
    chatGameActionHandler->sendTo(queue);
    vipGameActionHandler->sendTo(queue);
}

}
