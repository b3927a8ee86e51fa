#include "session/tutorialsessiondumpgamesession.h"

#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "game/gameactionrouter.h"
#include "game/gamesessionmetainfo.h"
#include "gameactions/worldmapgameactionhandlers.h"
#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "sessiondump/sessiondumpplayer.h"
#include "shared/web/downloadpool.h"
#include "shared/web/networkaccessmanagerwrapper.h"
#include "tutorial/sessiondumphint.h"
#include "tutorial/sessiondumphints.h"
#include "tutorial/sessiondumphintsprocessor.h"
#include "tutorial/tutorialprogressuploader.h"
#include "tutorial/tutorialsessiondumpgameactionhandler.h"

#include <QJsonDocument>

namespace velmo::game {

using input::makeGameAction;
using sessiondump::TSessiondumpPlayer;

namespace {

constexpr std::chrono::milliseconds LongestHintsSilence = std::chrono::seconds(15);
/// The last report is sent when the session is about to end.
constexpr auto LongestProgressUpload = std::chrono::seconds(30);

}

TTutorialSessiondumpGameSession::~TTutorialSessiondumpGameSession() = default;

void TTutorialSessiondumpGameSession::initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo)
{
    tutorialMetaInfo = std::dynamic_pointer_cast<TTutorialSessiondumpGameSessionMetaInfo>(metaInfo);
    if (!tutorialMetaInfo)
        throw std::invalid_argument("wrong type of TGameSessionMetaInfo submitted");

    TSessiondumpGameSession::initialize(metaInfo);
    // The newcomer's own settings wait for his own game.
    characterId = 0;

    shared::connectGuarded(protocolMessageQueue.get(), &network::TProtocolMessageQueue::receivedPlayerDataBasicMessage,
                           this, &TTutorialSessiondumpGameSession::disguisePlayerCreature);
    connect(this, &IGameSession::disconnected, this, &TTutorialSessiondumpGameSession::endTutorialMode);
    connect(this, &IGameSession::connectionError, this, &TTutorialSessiondumpGameSession::endTutorialMode);
}

void TTutorialSessiondumpGameSession::createGameActionHandlers()
{
    hintsProcessor = std::make_shared<tutorial::TSessiondumpHintsProcessor>(hints);
    progressUploader = std::make_shared<tutorial::TTutorialProgressUploader>(
        tutorialMetaInfo->progressServiceUrl, tutorialMetaInfo->clientSessionId, tutorialMetaInfo->characterName,
        std::make_shared<shared::TJsonDocumentHttpPostSender>());
    tutorialGameActionHandler = std::make_shared<tutorial::TTutorialSessiondumpGameActionHandler>(
        progressUploader, tutorialMetaInfo->characterName);
    effectGameActionHandler =
        std::make_shared<effects::TEffectGameActionHandler>(effectStorage, appearanceInstanceFactory);

    addHandlers(*gameActionRouter, effectGameActionHandler, hintsProcessor, tutorialGameActionHandler);
    addPublishers(*gameActionRouter, hintsProcessor, tutorialGameActionHandler);
}

void TTutorialSessiondumpGameSession::start()
{
    const auto manager = std::make_shared<shared::TLimitedNetworkAccessManager>();
    manager->setTransferTimeout(int(LongestHintsSilence.count()));
    hintsDownload =
        std::make_shared<shared::TDownloadPool>(1, std::make_shared<shared::QNetworkAccessManagerWrapper>(manager));
    connect(hintsDownload.get(), &shared::TDownloadPool::success, this,
            [this](const QUrl&, const QByteArray& document) { startWithHints(document); });
    connect(hintsDownload.get(), &shared::TDownloadPool::failed, this,
            [this](const QUrl&, QNetworkReply::NetworkError, const QString& reason) { failToLoadHints(reason); });
    hintsDownload->download(tutorialMetaInfo->hintsUrl);
}

void TTutorialSessiondumpGameSession::startWithHints(const QByteArray& document)
{
    try {
        hints = std::make_shared<tutorial::TSessiondumpHints>(QJsonDocument::fromJson(document));
    } catch (const std::invalid_argument& error) {
        failToLoadHints(QString::fromUtf8(error.what()));
        return;
    }
    createGameActionHandlers();
    TSessiondumpGameSession::start();
    isInTutorialMode = true;
    gameActionRouter->handleGameAction(makeGameAction<input::TGameActionChangeTutorialModeEnabled>(true));
}

void TTutorialSessiondumpGameSession::failToLoadHints(const QString& reason)
{
    qWarning() << "The tutorial has no hints:" << reason;
    emit connectionError(reason);
}

void TTutorialSessiondumpGameSession::quit()
{
    endTutorialMode();
    hintsDownload.reset();
    QTimer::singleShot(LongestProgressUpload, [uploader = progressUploader] {});
    TSessiondumpGameSession::quit();
}

void TTutorialSessiondumpGameSession::endTutorialMode()
{
    if (!std::exchange(isInTutorialMode, false))
        return;
    gameActionRouter->handleGameAction(makeGameAction<input::TGameActionRemoveAllTutorialMarkers>());
    gameActionRouter->handleGameAction(makeGameAction<input::TGameActionChangeTutorialModeEnabled>(false));
}

qint64 TTutorialSessiondumpGameSession::nextHintTime() const
{
    const auto& hint = hintsProcessor->getCurrentHint();
    return hint ? hint->getTimestamp() : TSessiondumpPlayer::Never;
}

void TTutorialSessiondumpGameSession::processReplayStep()
{
    if (!hints)
        return;
    // Until then no time of the recording has come.
    if (player->metadata().complete) {
        // The clock may be past a hint already, while what the hint is about still waits to be shown.
        const qint64 time = player->currentTime();
        if (nextHintTime() <= time)
            publishDueHints(time);
        if (nextHintTime() > time)
            player->resume();
        player->setPauseAt(nextHintTime());
    }
    TSessiondumpGameSession::processReplayStep();
}

void TTutorialSessiondumpGameSession::publishDueHints(qint64 time)
{
    emit player->paused();
    hintsProcessor->updateCurrentHint();
    while (nextHintTime() <= time) {
        const auto hint = hintsProcessor->getCurrentHint();
        for (const auto& action : hint->takeGameActionsToPublish())
            emit hintsProcessor->publishGameAction(action);
        if (!hint->isFinished())
            break;
        hintsProcessor->updateCurrentHint();
    }
}

void TTutorialSessiondumpGameSession::disguisePlayerCreature()
{
    const auto creature = creatureStorage->getPlayerCreature();
    if (!creature)
        return;
    creature->setName(tutorialMetaInfo->characterName);
    creature->setOutfitInstance(hints->createPlayerOutfit(tutorialMetaInfo->isMale, *appearanceInstanceFactory));
}

}
