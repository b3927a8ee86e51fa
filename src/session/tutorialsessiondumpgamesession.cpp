#include "session/tutorialsessiondumpgamesession.h"

#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "game/gameactionrouter.h"
#include "game/gamesessionmetainfo.h"
#include "gameactions/worldmapgameactionhandlers.h"
#include "input/gameactions.h"
#include "network/messageconnections.h"
#include "sessiondump/sessiondumpplayer.h"
#include "shared/web/limitednetworkaccessmanager.h"
#include "tutorial/sessiondumphint.h"
#include "tutorial/sessiondumphints.h"
#include "tutorial/sessiondumphintsprocessor.h"
#include "tutorial/tutorialprogressuploader.h"
#include "tutorial/tutorialsessiondumpgameactionhandler.h"

#include <QEventLoop>
#include <QJsonDocument>
#include <QNetworkReply>

namespace velmo::game {

using input::makeGameAction;
using sessiondump::TSessiondumpPlayer;

namespace {

constexpr auto LongestHintsDownload = std::chrono::seconds(15);
/// The last report is sent when the session is about to end.
constexpr auto LongestProgressUpload = std::chrono::seconds(30);

/// Returns when they are there. The player can't do anything meanwhile.
QJsonDocument downloadHints(const QUrl& url)
{
    shared::TLimitedNetworkAccessManager manager;
    QNetworkRequest request(url);
    request.setAttribute(QNetworkRequest::RedirectPolicyAttribute, QNetworkRequest::NoLessSafeRedirectPolicy);
    const std::unique_ptr<QNetworkReply> reply(manager.get(request));

    QTimer::singleShot(LongestHintsDownload, reply.get(), &QNetworkReply::abort);
    QEventLoop loop;
    QObject::connect(reply.get(), &QNetworkReply::finished, &loop, &QEventLoop::quit);
    if (!reply->isFinished())
        loop.exec(QEventLoop::ExcludeUserInputEvents);

    if (reply->error() != QNetworkReply::NoError)
        throw std::runtime_error(reply->errorString().toStdString());
    return QJsonDocument::fromJson(reply->readAll());
}

}

TTutorialSessiondumpGameSession::~TTutorialSessiondumpGameSession() = default;

void TTutorialSessiondumpGameSession::initialize(std::shared_ptr<TGameSessionMetaInfo> metaInfo)
{
    tutorialMetaInfo = std::dynamic_pointer_cast<TTutorialSessiondumpGameSessionMetaInfo>(metaInfo);
    if (!tutorialMetaInfo)
        throw std::invalid_argument("wrong type of TGameSessionMetaInfo submitted");
    hints = std::make_shared<tutorial::TSessiondumpHints>(downloadHints(tutorialMetaInfo->hintsUrl));

    TSessiondumpGameSession::initialize(metaInfo);
    // The newcomer's own settings wait for his own game.
    characterId = 0;

    shared::connectGuarded(protocolMessageQueue.get(), &network::TProtocolMessageQueue::receivedPlayerDataBasicMessage,
                           this, &TTutorialSessiondumpGameSession::disguisePlayerCreature);
    connect(this, &IGameSession::disconnected, this, &TTutorialSessiondumpGameSession::endTutorialMode);
    connect(this, &IGameSession::connectionError, this, &TTutorialSessiondumpGameSession::endTutorialMode);
    createGameActionHandlers();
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
    TSessiondumpGameSession::start();
    isInTutorialMode = true;
    gameActionRouter->handleGameAction(makeGameAction<input::TGameActionChangeTutorialModeEnabled>(true));
}

void TTutorialSessiondumpGameSession::quit()
{
    endTutorialMode();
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
