#include "session/sessiondumpgamesession.h"

#include "appearances/appearancesmanager.h"
#include "chat/chatchannelstorage.h"
#include "config/characterconfigurationmanager.h"
#include "container/containerstorage.h"
#include "game/gameactionrouter.h"
#include "game/gamesessionmetainfo.h"
#include "input/gameaction.h"
#include "session/nextframeupdater.h"
#include "sessiondump/sessiondumpplayer.h"

namespace velmo::game {

using network::TProtocolMessageQueue;
using sessiondump::TSessiondumpPlayer;

namespace {

/// No animation and no effect lasts longer.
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

void TSessiondumpGameSession::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    if (pGameAction && pGameAction->getType() == input::EGameActionType::QuitGame)
        end();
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
