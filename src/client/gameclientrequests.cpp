// What the client asks of the sessions that it is going to start.

#include "assets/assetmanager.h"
#include "assets/assetservices.h"
#include "assets/contentcatalog.h"
#include "client/clientcontrollers.h"
#include "client/gameclient.h"
#include "config/velmoconfig.h"
#include "game/gamesessionmetainfo.h"
#include "gamewindow/login/authenticationprocesscontroller.h"
#include "input/takinggameactions.h"
#include "sessiondump/sessiondumpcatalog.h"
#include "shared/files/velmofilesystemhelper.h"

#include <QJsonDocument>
#include <QTimer>

namespace velmo::client {

using sessiondump::TSessiondumpCatalogEntry;

template <typename TMetaInfo>
std::shared_ptr<TMetaInfo> TGameClient::createSessionMetaInfo() const
{
    config->reload();
    const auto request = std::make_shared<TMetaInfo>();
    request->protocolMessageQueueConfiguration = std::make_shared<network::TProtocolMessageQueueConfiguration>(
        qint64(config->getSimulatedGameserverLag()), qint64(config->getSimulatedGameclientLag()));
    request->maximumNumberOfEffects = config->getMaximumNumberOfEffects();
    request->millisecondsForAmbientLightChange = config->getMillisecondsForAmbientLightChange();
    request->maxChatBacklogLength = config->getMaxChatBacklogLength();
    *request->playerMovementIntentHandlerConfiguration = config->getMovementConfiguration();
    return request;
}

std::shared_ptr<game::TGameSessionMetaInfo> TGameClient::buildGameserverSessionMetaInfo() const
{
    const auto request = createSessionMetaInfo<game::TGameserverGameSessionMetaInfo>();
    request->gameserverPublicKey = config->getGameserverPublicKey();
    const auto& catalog = assets->assetManager->contentCatalog();
    request->loginRequestData = {controllers->login->credentials(), controllers->login->selectedCharacters().front(),
                                 catalog ? catalog->version() : 0};
    return request;
}

std::shared_ptr<game::TGameSessionMetaInfo>
TGameClient::buildReplayMetaInfo(const TSessiondumpCatalogEntry& recording) const
{
    const auto fill = [&](const std::shared_ptr<game::TSessiondumpGameSessionMetaInfo>& request) {
        // A catalog that comes with the client doesn't know where its recordings are served.
        const QUrl server = config->getClientWebServiceUrl();
        request->sessiondumpUrl = server.resolved(recording.url);
        request->hintsUrl = recording.hasHints ? server.resolved(recording.hintsUrl) : QUrl();
        request->filesize = quint32(recording.filesize);
        request->durationMilliseconds = recording.durationMilliseconds;
        request->hasHints = recording.hasHints;
        request->characterId = recording.characterId;
        return request;
    };
    if (!recording.hasHints)
        return fill(createSessionMetaInfo<game::TSessiondumpGameSessionMetaInfo>());

    const auto request = createSessionMetaInfo<game::TTutorialSessiondumpGameSessionMetaInfo>();
    const auto& characters = controllers->login->selectedCharacters();
    if (!characters.empty()) {
        request->characterName = characters.front().characterName;
        request->isMale = characters.front().isMale;
    }
    request->progressServiceUrl = config->getUrl("tutorialProgressWebService");
    request->clientSessionId = controllers->login->credentials().sessionKey;
    return fill(request);
}

void TGameClient::queueTutorialIfNeeded()
{
    if (!controllers->login->selectedCharacters().front().isTutorialCharacter)
        return;
    const sessiondump::TSessiondumpCatalog catalog(fileSystemHelper->readTutorialCatalog());
    if (!catalog.entries.empty())
        gameSessionQueue.push_back(buildReplayMetaInfo(catalog.entries.front()));
}

void TGameClient::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    if (!controllers)
        return;
    input::act(pGameAction, this, [this](const sessiondump::TGameActionSessiondumpStart& start) {
        gameSessionQueue = {buildReplayMetaInfo(start)};
        // The session that is running now may be the one that publishes the action.
        QTimer::singleShot(0, this, &TGameClient::autoconnectNextGameSessionInQueue);
    });
}

}
