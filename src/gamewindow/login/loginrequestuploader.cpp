#include "gamewindow/login/loginrequestuploader.h"

#include "appearances/outfitappearanceinstance.h"
#include "authentication/gameserverloginrequestdata.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "dailyreward/dailyrewardstorage.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "game/premiumtimestorage.h"
#include "game/recordings.h"
#include "gamewindow/login/authenticationjsondocumenthelper.h"
#include "gamewindow/login/emergencydialogcontroller.h"
#include "shared/text/gametexts.h"
#include "shared/time/clockservice.h"

#include <QJsonObject>

namespace velmo::authentication {

namespace {

using THelper = TAuthenticationJsonDocumentHelper;

/// The error codes of the service that mean more than a refusal.
enum EErrorCode { TokenMissing = 6, EMailCodeMissing = 8, TooManyCodeRequests = 9, CodeRequestedRecently = 10 };

constexpr quint32 EmergencyMessageSeconds = 28 * 24 * 60 * 60;

}

TLoginRequestUploader::TLoginRequestUploader(const QUrl& loginUrl,
                                             std::shared_ptr<shared::TJsonDocumentHttpPostSender> sender,
                                             std::shared_ptr<shared::IClockService> clock,
                                             std::shared_ptr<config::TClientOptions> clientOptions,
                                             std::shared_ptr<const game::TPremiumTimeStorage> premiumTimeStorage)
    : TJsonDocumentUploaderBase(nullptr, std::move(sender))
    , loginUrl(loginUrl)
    , clock(std::move(clock))
    , clientOptions(std::move(clientOptions))
    , premiumTimeStorage(std::move(premiumTimeStorage))
{
    connect(this, &TLoginRequestUploader::finished, this, &TLoginRequestUploader::onFinished);
}

void TLoginRequestUploader::sendLoginRequest(const TLoginCredentials& credentials)
{
    dropPendingUploads();
    upload(loginUrl, THelper::buildLoginDocument(credentials));
}

void TLoginRequestUploader::sendEMailCodeRequest(const TLoginCredentials& credentials)
{
    upload(loginUrl, THelper::buildEMailCodeRequestDocument(credentials.email, credentials.password));
}

void TLoginRequestUploader::onFinished(bool successful, const QJsonDocument& answer)
{
    characters.clear();
    worlds.clear();
    session = {};

    const QJsonObject root = answer.object();
    if (!successful)
        reportFailure(root);
    else if (const auto isCodeSent = THelper::readEMailCodeRequestSuccessful(root))
        emit emailCodeRequestSuccessful(*isCodeSent);
    else if (THelper::isLogin(root))
        takeLogin(root);
    else
        emit loginFailedDueToInvalidServerResponse();
}

void TLoginRequestUploader::takeLogin(const QJsonObject& root)
{
    THelper::readPlaydata(root, characters, worlds);
    for (TPlaydataCharacter& character : characters)
        character.dailyRewardTime = clock->currentDateTime();
    session = THelper::readSession(root);
    survey = THelper::readSurvey(root);
    duePayments = THelper::readCharacterTradePayments(root);
    returnerNotification = THelper::readReturnerNotification(root);
    showEmergencyDialog = isEmergencyMessageDue();
    emit loginSuccessful();
}

void TLoginRequestUploader::reportFailure(const QJsonObject& root)
{
    switch (errorCode) {
    case TokenMissing:
        emit loginFailedDueToMissingTwoFactorToken();
        break;
    case EMailCodeMissing:
        showResendButton = THelper::readShowResendButton(root);
        emit loginFailedDueToMissingEMailLoginCode();
        break;
    case TooManyCodeRequests:
        emit tooManyEmailCodeRequests();
        break;
    case CodeRequestedRecently:
        emit alreadyRequestedEMailCodeRecently();
        break;
    case NoJsonErrorCode:
        emit loginFailedDueToInvalidServerResponse();
        break;
    default:
        emit loginFailed(errorMessage);
    }
}

bool TLoginRequestUploader::isEmergencyMessageDue() const
{
    if (!clientOptions)
        return false;

    const QJsonObject message = gamewindow::readImportantBalancingMessage();
    // Without a sign, so that a date in the future is very old.
    const auto age = quint32(clock->currentDateTime().toSecsSinceEpoch() - message["dateOfCurrentChanges"].toInt());
    const auto lastSeen = quint32(clientOptions->getIntOption(config::EClientOption::EmergencyDialogVersion));
    return age <= EmergencyMessageSeconds && lastSeen < quint32(message["id"].toInt());
}

void TLoginRequestUploader::clearTutorialFlag(const QString& characterName)
{
    for (TPlaydataCharacter& character : characters)
        if (character.name == characterName)
            character.isTutorial = false;
}

void TLoginRequestUploader::setGameSession(std::shared_ptr<game::IGameSession> newSession)
{
    if (!newSession)
        updateCharacterFromGameSession();
    gameSession = std::move(newSession);
}

void TLoginRequestUploader::updateCharacterFromGameSession()
{
    const auto creature = gameSession ? gameSession->getPlayerCreature().lock() : nullptr;
    const auto player = gameSession ? gameSession->getPlayerData() : nullptr;
    if (!creature || !player || game::isRecording(*gameSession))
        return;

    session.isPremium = premiumTimeStorage->isPremium();
    session.premiumUntil = int(premiumTimeStorage->getPremiumUntil());
    const auto character = std::ranges::find(characters, creature->getName(), &TPlaydataCharacter::name);
    if (character == characters.end())
        return;

    using TOutfit = appearances::TCustomizableOutfitAppearanceInstance;
    if (const auto* outfit = dynamic_cast<const TOutfit*>(creature->getOutfitInstance().get())) {
        character->outfitId = outfit->getAppearanceType().id;
        character->outfit = outfit->getOutfitConfiguration();
    }
    character->level = player->level();
    // Whoever has none yet keeps what the service calls him.
    if (player->vocation() != creatures::EVocation::None)
        character->vocation = shared::vocationText(int(player->vocation()), player->promoted());
    character->remainingDailyPlaytime = player->dailyRemainingTournamentPlaytime().count();
    character->remainingEntirePlaytime = player->entireRemainingTournamentPlaytime().count();
    updateDailyReward(*character);
}

void TLoginRequestUploader::updateDailyReward(TPlaydataCharacter& character) const
{
    const auto storage = gameSession->getDailyRewardStorage();
    const auto isReady = storage ? storage->isDailyRewardReadyToPickUp() : std::nullopt;
    if (!isReady || character.dailyRewardState == EDailyRewardState::DailyRewardStateNotAvailable)
        return;
    character.dailyRewardState =
        *isReady ? EDailyRewardState::DailyRewardStateNotCollected : EDailyRewardState::DailyRewardStateCollected;
    character.dailyRewardTime = clock->currentDateTime();
}

}
