#include "session/gamesessionbase.h"

#include "creatures/creaturemovementspeedcalculator.h"
#include "game/gameactionrouter.h"
#include "game/gamesessionmetainfo.h"
#include "game/playerdata.h"
#include "network/protocolmessagequeue.h"
#include "shared/outlivecallers.h"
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
    , clientOptions(std::move(clientOptions))
    , clipboardHelper(std::move(clipboardHelper))
    , urlTools(std::move(urlTools))
    , clock(std::move(clock))
    , appearancesManager(std::move(appearancesManager))
    , appearanceInstanceFactory(std::move(appearanceInstanceFactory))
    , itemPriceStorage(std::move(itemPriceStorage))
{
    worldMapViewport = std::make_shared<worldmap::TWorldMapViewport>();
    creatureMovementSpeedCalculator = std::make_shared<creatures::TCreatureMovementSpeedCalculator>();
    playerData = std::make_shared<TPlayerData>();
    gameActionRouter = std::make_shared<TGameActionRouter>();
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
    if (!keeper)
        keeper = shared::outliveCallers(shared_from_this());
}

#define VELMO_GETTER(module, Name, member)                                                                             \
    std::shared_ptr<module::T##Name> TGameSessionBase::get##Name() const                                               \
    {                                                                                                                  \
        return member;                                                                                                 \
    }
VELMO_SESSION_OBJECTS(VELMO_GETTER)
#undef VELMO_GETTER

void TGameSessionBase::onPlayerCreatureAddedToCreatureStorage(const std::weak_ptr<creatures::TCreature>& player)
{
    playerCreature = player;
    emit playerCreatureAddedToCreatureStorage(player);
}

void TGameSessionBase::onSettingHintsFromServerChanged(bool canChangePvPFrameSetting)
{
    mayChangePvPFrameSetting = canChangePvPFrameSetting;
}

void TGameSessionBase::onWorldTournamentTypeReceived(EWorldTournamentType type)
{
    worldTournamentType = type;
    emit worldTournamentTypeSet(type);
}

void TGameSessionBase::onMessageAtEndOfLoginRampUpReceived()
{
    if (!std::exchange(rampUpFinished, true))
        emit loginRampUpFinished();
}

}
