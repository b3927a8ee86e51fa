#include "chat/chatprotocolmessagehandler.h"
#include "friends/viphandlers.h"
#include "game/edittextprotocolmessagehandler.h"
#include "game/premiumprotocolmessagehandler.h"
#include "game/servermodaldialogprotocolmessagehandler.h"
#include "game/session/gamesessionbase.h"
#include "network/messageconnections.h"

namespace velmo::game {

using network::TProtocolMessageQueue;
using std::make_shared;

void TGameSessionBase::createProtocolMessageHandlers()
{
    // The world

    // Chat and friends
    chatProtocolMessageHandler = make_shared<chat::TChatProtocolMessageHandler>(
        effectStorage, textStorage, chatChannelStorage, itemPriceStorage, getClockService(), clientOptions);
    connect(this, &IGameSession::playerCreatureAddedToCreatureStorage, chatProtocolMessageHandler.get(),
            &chat::TChatProtocolMessageHandler::onPlayerCreatureAddedToCreatureStorage);
    connect(this, &IGameSession::worldTournamentTypeSet, chatProtocolMessageHandler.get(),
            &chat::TChatProtocolMessageHandler::onWorldTournamentTypeSet);
    vipProtocolMessageHandler = make_shared<creatures::TVipProtocolMessageHandler>(vipStorage);

    // The player

    // Containers and trades

    // Dialogs
    premiumProtocolMessageHandler = make_shared<TPremiumProtocolMessageHandler>();
    serverModalDialogProtocolMessageHandler = make_shared<TServerModalDialogProtocolMessageHandler>();
    editTextProtocolMessageHandler =
        make_shared<TEditTextProtocolMessageHandler>(appearanceInstanceFactory, getClockService());
}

void TGameSessionBase::connectProtocolMessageHandlers()
{
    const TProtocolMessageQueue& queue = *protocolMessageQueue;
    network::connectGuarded(&queue, &TProtocolMessageQueue::receivedPlayerDataCurrentMessage, this,
                            &TGameSessionBase::onMessageAtEndOfLoginRampUpReceived);

    // A message that several handlers take reaches them in this order.
    chatProtocolMessageHandler->receiveFrom(queue);
    vipProtocolMessageHandler->receiveFrom(queue);
    serverModalDialogProtocolMessageHandler->receiveFrom(queue);
    editTextProtocolMessageHandler->receiveFrom(queue);
    premiumProtocolMessageHandler->receiveFrom(queue);
}

void TGameSessionBase::connectLiveMessages()
{
    const TProtocolMessageQueue& queue = *protocolMessageQueue;

    serverModalDialogProtocolMessageHandler->sendTo(queue);
    editTextProtocolMessageHandler->sendTo(queue);
    sendGameActionsTo(queue);
}

}
