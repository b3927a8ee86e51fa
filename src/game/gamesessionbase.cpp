#include "game/gamesessionbase.h"

#include "game/edittextprotocolmessagehandler.h"
#include "game/gamesessionmetainfo.h"
#include "game/servermodaldialogprotocolmessagehandler.h"
#include "network/guardedconnection.h"
#include "network/protocolmessagequeue.h"
#include "shared/time/clockservice.h"
#include "worldmap/worldmapviewport.h"

namespace velmo::game {

using network::connectGuarded;
using network::TProtocolMessageQueue;

TGameSessionBase::TGameSessionBase(std::shared_ptr<shared::TVelmoFileSystemHelper> fileSystemHelper,
                                   std::shared_ptr<appearances::TAppearancesManager> appearancesManager,
                                   std::shared_ptr<appearances::TAppearanceInstanceFactory> appearanceInstanceFactory,
                                   std::shared_ptr<config::TClientOptions> clientOptions,
                                   std::shared_ptr<shared::TVelmoClipboardHelper> clipboardHelper,
                                   std::shared_ptr<shared::TVelmoUrlTools> urlTools,
                                   std::shared_ptr<shared::IClockService> clock,
                                   std::shared_ptr<cyclopedia::TItemPriceStorage> itemPriceStorage)
    : fileSystemHelper(std::move(fileSystemHelper))
    , appearancesManager(std::move(appearancesManager))
    , appearanceInstanceFactory(std::move(appearanceInstanceFactory))
    , clientOptions(std::move(clientOptions))
    , clipboardHelper(std::move(clipboardHelper))
    , urlTools(std::move(urlTools))
    , clock(std::move(clock))
    , itemPriceStorage(std::move(itemPriceStorage))
    , worldMapViewport(std::make_shared<worldmap::TWorldMapViewport>())
{
}

TGameSessionBase::~TGameSessionBase() = default;

void TGameSessionBase::initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo)
{
    protocolMessageQueue = std::make_shared<TProtocolMessageQueue>(metaInfo->protocolMessageQueueConfiguration);
    connect(protocolMessageQueue.get(), &TProtocolMessageQueue::receivedMessage, this,
            &TGameSessionBase::outliveCallers);
}

void TGameSessionBase::outliveCallers()
{
    if (!std::exchange(outlivesCallers, true))
        QTimer::singleShot(0, [this, self = shared_from_this()] { outlivesCallers = false; });
}

qint64 TGameSessionBase::getCurrentTime() const
{
    return getClockService()->nowMilliseconds();
}

void TGameSessionBase::createProtocolMessageHandlers()
{
    editTextProtocolMessageHandler =
        std::make_shared<TEditTextProtocolMessageHandler>(appearanceInstanceFactory, clock);
    serverModalDialogProtocolMessageHandler = std::make_shared<TServerModalDialogProtocolMessageHandler>();
}

void TGameSessionBase::connectProtocolMessageHandlers()
{
    const auto* queue = protocolMessageQueue.get();
    connectGuarded(queue, &TProtocolMessageQueue::receivedPlayerDataCurrentMessage, this,
                   &TGameSessionBase::onMessageAtEndOfLoginRampUpReceived);

    auto* editText = editTextProtocolMessageHandler.get();
    connectGuarded(queue, &TProtocolMessageQueue::receivedEditTextMessage, editText,
                   &TEditTextProtocolMessageHandler::handleEditTextMessage);
    connectGuarded(queue, &TProtocolMessageQueue::receivedEditListMessage, editText,
                   &TEditTextProtocolMessageHandler::handleEditListMessage);
    connectGuarded(queue, &TProtocolMessageQueue::receivedEditGuildMessageMessage, editText,
                   &TEditTextProtocolMessageHandler::handleEditGuildMessageMessage);

    connectGuarded(queue, &TProtocolMessageQueue::receivedShowModalDialogMessage,
                   serverModalDialogProtocolMessageHandler.get(),
                   &TServerModalDialogProtocolMessageHandler::handleShowModalDialogMessage);
}

void TGameSessionBase::onMessageAtEndOfLoginRampUpReceived()
{
    if (!std::exchange(rampUpFinished, true))
        emit loginRampUpFinished();
}

}
