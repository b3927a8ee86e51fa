#include "session/sessiondumpgamesession.h"

#include "appearances/appearancesmanager.h"
#include "chat/chatchannelstorage.h"
#include "config/characterconfigurationmanager.h"
#include "container/containerstorage.h"
#include "game/gameactionrouter.h"
#include "game/gamesessionmetainfo.h"
#include "game/premiumprotocolmessagehandler.h"
#include "input/gameaction.h"
#include "input/takinggameactions.h"
#include "minimap/minimaptilestorage.h"
#include "session/nextframeupdater.h"
#include "sessiondump/sessiondumpplayer.h"

namespace velmo::game {

using network::TProtocolMessageQueue;
using sessiondump::TSessiondumpPlayer;

namespace {

/// Longer than an effect or a line of speech lasts.
constexpr qint64 LongestAnimationMilliseconds = 60000;

}

TSessiondumpGameSession::~TSessiondumpGameSession() = default;

void TSessiondumpGameSession::initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo)
{
    progressClock = std::make_shared<sessiondump::TSessiondumpProgressClockService>(clock);
    TGameSessionBase::initialize(metaInfo);
    this->metaInfo = std::dynamic_pointer_cast<TSessiondumpGameSessionMetaInfo>(metaInfo);
    if (!this->metaInfo)
        throw std::invalid_argument("wrong type of TGameSessionMetaInfo submitted");
    characterId = this->metaInfo->characterId;

    createStorages(*metaInfo);
    createProtocolMessageHandlers();
    connectProtocolMessageHandlers();
    createRenderProviders();
    createGameActionHandlers();
    connectGameActionHandlers();
    createPlayer(*this->metaInfo);

    replayTimer.setSingleShot(true);
    connect(&replayTimer, &QTimer::timeout, this, [this] {
        outliveCallers();
        processReplayStep();
    });
}

void TSessiondumpGameSession::createPlayer(const TSessiondumpGameSessionMetaInfo& metaInfo)
{
    player = std::make_shared<TSessiondumpPlayer>(
        std::make_shared<sessiondump::TSessiondumpAsyncLoader>(
            metaInfo.sessiondumpUrl, appearancesManager->specialAppearancesForProtocolParsing()),
        progressClock);

    const auto* source = player.get();
    connect(source, &TSessiondumpPlayer::finished, this, [this] { onSessiondumpFinished(); });
    connect(source, &TSessiondumpPlayer::gameserverMessageAvailable, protocolMessageQueue.get(),
            &TProtocolMessageQueue::enqueueServerMessage);
    connect(source, &TSessiondumpPlayer::requestResetOfStorages, this,
            &TSessiondumpGameSession::onRequestResetOfStorages);
    connect(source, &TSessiondumpPlayer::sessiondumpLoadingError, this, &IGameSession::connectionError);
    addHandlers(*gameActionRouter, player, this);
    addPublishers(*gameActionRouter, player);
}

void TSessiondumpGameSession::start()
{
    if (characterId != 0)
        characterConfigurationManager->load(characterId);
    else // Whoever waits for settings goes on with the standard ones.
        emit characterConfigurationManager->configurationLoadedForCharacter();
    // What the recording changes is nobody's: from here on nothing is written.
    characterConfigurationManager->load(0);

    gameActionRouter->handleGameAction(
        input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::SessiondumpStateRebuilt));
    player->start();
    player->setDuration(metaInfo->durationMilliseconds);
    emit connected();
}

void TSessiondumpGameSession::quit()
{
    progressClock->pause();
    replayTimer.stop();
    player->disconnect();
}

void TSessiondumpGameSession::setMinimapStorages(const std::shared_ptr<minimap::TMinimapTileStorage>& tiles,
                                                 const std::shared_ptr<minimap::TMinimapMarkerStorage>&)
{
    // The markers that were sent to somebody else aren't the player's.
    TGameSessionBase::setMinimapStorages(tiles, nullptr);
    if (lentMap)
        lentMap->setIsOfRecording(false);
    lentMap = tiles;
    if (lentMap)
        lentMap->setIsOfRecording(true);
}

void TSessiondumpGameSession::setPremiumTimeStorage(const std::shared_ptr<TPremiumTimeStorage>& storage)
{
    TGameSessionBase::setPremiumTimeStorage(storage);
    premiumProtocolMessageHandler->setPremiumTimeStorage(nullptr);
}

void TSessiondumpGameSession::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(pGameAction, this, input::on(input::EGameActionType::QuitGame, &TSessiondumpGameSession::end));
}

void TSessiondumpGameSession::end()
{
    if (!std::exchange(hasEnded, true))
        emit disconnected();
}

std::shared_ptr<shared::IClockService> TSessiondumpGameSession::getClockService() const
{
    return progressClock;
}

void TSessiondumpGameSession::serviceConnections()
{
    scheduleReplayStep();
}

void TSessiondumpGameSession::onPrepareNextFrameToRender(qint64)
{
    // The clock jumps as soon as the date of the recording is known; until then nothing may remember it.
    if (player->metadata().complete)
        TGameSessionBase::onPrepareNextFrameToRender(getCurrentTime());
    scheduleReplayStep();
}

void TSessiondumpGameSession::scheduleReplayStep()
{
    if (!replayTimer.isActive())
        replayTimer.start(0);
}

void TSessiondumpGameSession::processReplayStep()
{
    player->processSessiondump();
}

void TSessiondumpGameSession::onRequestResetOfStorages()
{
    nextFrameUpdater->update(getCurrentTime() + LongestAnimationMilliseconds);
    containerStorage->removeAllContainers();
    chatChannelStorage->clearAllChannels();
    gameActionRouter->handleGameAction(
        input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::SessiondumpStateRebuilt));
}

}
