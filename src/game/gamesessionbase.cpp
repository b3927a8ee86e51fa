#include "game/gamesessionbase.h"

#include "game/gamesessionmetainfo.h"
#include "shared/clockservice.h"
#include "worldmap/worldmapviewport.h"

namespace velmo::game {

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
}

qint64 TGameSessionBase::getCurrentTime() const
{
    return getClockService()->nowMilliseconds();
}

void TGameSessionBase::connectProtocolMessageHandlers()
{
    connect(protocolMessageQueue.get(), &TProtocolMessageQueue::receivedPlayerDataCurrentMessage, this,
            &TGameSessionBase::onMessageAtEndOfLoginRampUpReceived);
}

void TGameSessionBase::onMessageAtEndOfLoginRampUpReceived()
{
    disconnect(protocolMessageQueue.get(), &TProtocolMessageQueue::receivedPlayerDataCurrentMessage, this,
               &TGameSessionBase::onMessageAtEndOfLoginRampUpReceived);
    rampUpFinished = true;
    emit loginRampUpFinished();
}

}
