#include "gamewindow/login/authenticationprocesscontroller.h"

#include "assets/assetmanager.h"
#include "config/clientoptions.h"
#include "gamewindow/login/characterselectioncontroller.h"
#include "gamewindow/login/loginrequestuploader.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

#include <QFinalState>

namespace velmo::authentication {

using config::EClientOption;
using gamewindow::TCharacterSelectionController;
using gamewindow::TDialogControllerBase;
using gamewindow::TGenericEnterTextDialogController;
using gamewindow::TMessageDialogController;

namespace {

using T = TAuthenticationProcessController;

constexpr int LongestToken = 8;

}

TAuthenticationProcessController::TAuthenticationProcessController(
    std::shared_ptr<config::TClientOptions> clientOptions,
    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage,
    std::shared_ptr<TCharacterSelectionController> characterSelection,
    std::shared_ptr<TLoginRequestUploader> loginUploader, std::shared_ptr<assets::TAssetManager> assetManager,
    QQmlEngine* qmlEngine, QQuickItem* dialogPlaceholder)
    : clientOptions(clientOptions)
    , premiumTimeStorage(std::move(premiumTimeStorage))
    , characterSelection(std::move(characterSelection))
    , loginUploader(std::move(loginUploader))
    , assetManager(std::move(assetManager))
    , tokenDialog(qtTrId("request_two_factor_token_caption"), qtTrId("request_two_factor_token_text"), LongestToken,
                  qmlEngine, dialogPlaceholder)
    , emailCodeDialog(qmlEngine, dialogPlaceholder, nullptr, qtTrId("request_two_factor_email_code_caption"),
                      qtTrId("request_two_factor_email_code_text"),
                      qtTrId("request_two_factor_email_code_request_new_code_button_text"))
    , messageDialog(qmlEngine, dialogPlaceholder)
    , surveyDialog(clientOptions, qmlEngine, dialogPlaceholder)
    , returnerRewardDialog(qmlEngine, dialogPlaceholder)
    , emergencyDialog(clientOptions, qmlEngine, dialogPlaceholder)
    , duePaymentDialog(clientOptions, qmlEngine, dialogPlaceholder)
{
    tokenDialog.isCode = true;
    createStates();
    connectEMailCodeRequests();
    connect(this, &T::started, this, &T::onStarted);
    connect(this, &T::stopped, this, &T::onStopped);
    connect(&surveyDialog, &gamewindow::TSurveyInvitationDialogController::publishGameAction, this,
            &T::publishGameAction);
    connect(this->characterSelection.get(), &TCharacterSelectionController::publishGameAction, this,
            &T::publishGameAction);
}

TAuthenticationProcessController::~TAuthenticationProcessController() = default;

// The machine

QState* TAuthenticationProcessController::createState(TStep onEntered, TStep onLeft, QState* parent)
{
    auto* state = new QState(parent ? parent : this);
    connect(state, &QState::entered, this, onEntered);
    if (onLeft)
        connect(state, &QState::exited, this, onLeft);
    return state;
}

QAbstractState* TAuthenticationProcessController::createFinalState(TStep onEntered)
{
    auto* state = new QFinalState(this);
    connect(state, &QFinalState::entered, this, onEntered);
    return state;
}

void TAuthenticationProcessController::createStates()
{
    auto* initial = new QState(this);
    auto* waiting = createState(&T::onShowLoginWaitingDialogStateEntered, &T::closeMessageDialog);
    auto* failed = createState(&T::onLoginFailedStateEntered, &T::closeMessageDialog);
    auto* token = createState(&T::onShowTwoFactorTokenInputStateEntered, &T::onShowTwoFactorTokenInputStateLeft);
    auto* emailCode = createState(&T::onShowTwoFactorEMailInputStateEntered, &T::onShowTwoFactorEMailInputStateLeft);
    auto* notices = createPostLoginDialogsState();
    auto* selection = createState(&T::onShowCharacterSelectionStateEntered, &T::onShowCharacterSelectionStateLeft);
    auto* gameLogin = createState(&T::onStartGameServerLoginStateEntered);
    auto* assetsWait = createState(&T::onWaitForAssetsCompletionEntered, &T::closeMessageDialog);
    auto* succeeded = createFinalState(&T::closeDialogs);
    auto* aborted = createFinalState(&T::onLoginAbortedStateEntered);
    setInitialState(initial);

    const TLoginRequestUploader* uploader = loginUploader.get();
    initial->addTransition(this, &T::advanceStateMachineToLoginUpload, waiting);
    initial->addTransition(this, &T::advanceStateMachineDirectlyToCharacterSelection, selection);
    waiting->addTransition(uploader, &TLoginRequestUploader::loginSuccessful, notices);
    waiting->addTransition(uploader, &TLoginRequestUploader::loginFailed, failed);
    waiting->addTransition(uploader, &TLoginRequestUploader::loginFailedDueToInvalidServerResponse, failed);
    waiting->addTransition(uploader, &TLoginRequestUploader::tooManyEmailCodeRequests, failed);
    waiting->addTransition(uploader, &TLoginRequestUploader::alreadyRequestedEMailCodeRecently, failed);
    waiting->addTransition(uploader, &TLoginRequestUploader::loginFailedDueToMissingTwoFactorToken, token);
    waiting->addTransition(uploader, &TLoginRequestUploader::loginFailedDueToMissingEMailLoginCode, emailCode);
    waiting->addTransition(&messageDialog, &TMessageDialogController::discardClicked, aborted);
    failed->addTransition(&messageDialog, &TMessageDialogController::acceptClicked, aborted);
    token->addTransition(&tokenDialog, &TGenericEnterTextDialogController::textEntered, waiting);
    token->addTransition(&tokenDialog, &TDialogControllerBase::abort, aborted);
    emailCode->addTransition(&emailCodeDialog, &TGenericEnterTextDialogController::textEntered, waiting);
    emailCode->addTransition(&emailCodeDialog, &TDialogControllerBase::abort, aborted);
    notices->addTransition(notices, &QState::finished, selection);
    selection->addTransition(characterSelection.get(), &TCharacterSelectionController::requestCharacterLogin,
                             gameLogin);
    selection->addTransition(characterSelection.get(), &TDialogControllerBase::abort, aborted);
    gameLogin->addTransition(this, &T::advanceStateMachineToWaitForAssetCompletion, assetsWait);
    gameLogin->addTransition(this, &T::advanceStateMachine, succeeded);
    assetsWait->addTransition(assetManager.get(), &assets::TAssetManager::assetsComplete, gameLogin);
    assetsWait->addTransition(assetManager.get(), &assets::TAssetManager::loadingFailed, assetsWait);
    assetsWait->addTransition(&messageDialog, &TMessageDialogController::acceptClicked, selection);
    assetsWait->addTransition(&messageDialog, &TMessageDialogController::discardClicked, selection);
}

/// Each notice passes on when its dialog closes, or at once when it has nothing to show.
QState* TAuthenticationProcessController::createPostLoginDialogsState()
{
    auto* notices = new QState(this);
    auto* returner = createState(&T::onShowReturnerRewardStateEntered, nullptr, notices);
    auto* emergency = createState(&T::onShowEmergencyDialogEntered, nullptr, notices);
    auto* payments = createState(&T::onShowCharacterTradeDuePaymentStateEntered, nullptr, notices);
    auto* survey = createState(&T::onShowSurveyInvitationStateEntered, nullptr, notices);
    auto* done = new QFinalState(notices);
    notices->setInitialState(returner);

    returner->addTransition(&returnerRewardDialog, &TDialogControllerBase::dialogClosed, emergency);
    returner->addTransition(this, &T::advanceStateMachine, emergency);
    emergency->addTransition(&emergencyDialog, &TDialogControllerBase::dialogClosed, payments);
    emergency->addTransition(this, &T::advanceStateMachine, payments);
    payments->addTransition(&duePaymentDialog, &TDialogControllerBase::dialogClosed, survey);
    payments->addTransition(this, &T::advanceStateMachine, survey);
    survey->addTransition(&surveyDialog, &TDialogControllerBase::dialogClosed, done);
    survey->addTransition(this, &T::advanceStateMachine, done);
    return notices;
}

void TAuthenticationProcessController::startWith(TStep signal)
{
    pendingStart = signal;
    if (!isRunning())
        start();
}

void TAuthenticationProcessController::onStarted()
{
    if (const TStep signal = std::exchange(pendingStart, nullptr))
        emit(this->*signal)();
    else
        stopLoginProcess();
}

void TAuthenticationProcessController::onStopped()
{
    isStopping = false;
    if (pendingStart)
        start();
}

void TAuthenticationProcessController::stopLoginProcess()
{
    pendingStart = nullptr;
    if (isRunning()) {
        isStopping = true;
        stop();
    }
    closeDialogs();
}

// From outside

void TAuthenticationProcessController::requestLoginWithCredentials(const QString& email, const QString& password)
{
    if (isRunning() && !isStopping)
        return;

    // A list that was cancelled on the way into the game leaves its account signed in.
    logout();
    loginCredentials.email = email;
    loginCredentials.password = password;
    loginCredentials.stayLoggedIn = clientOptions->getBoolOption(EClientOption::SessionRemainLoggedIn);
    const bool remember = clientOptions->getBoolOption(EClientOption::RememberLoginEmail);
    clientOptions->setStringOption(EClientOption::LoginEmailAddress, remember ? email : QString());
    startWith(&T::advanceStateMachineToLoginUpload);
}

void TAuthenticationProcessController::restart(bool clearCredentials)
{
    if (!authenticated)
        return;

    loginUploader->updateCharacterFromGameSession();
    clearCredentialsOnAbort = clearCredentials;
    if (!isRunning() || isStopping)
        startWith(&T::advanceStateMachineDirectlyToCharacterSelection);
}

void TAuthenticationProcessController::logout()
{
    loginCredentials = {};
    characterSelection->setCharacterData({}, {}, {});
    characterSelection->setLastSelectedCharacterName({});
    setAuthenticated(false);
    premiumTimeStorage->resetPremiumTime();
}

void TAuthenticationProcessController::setGameSession(std::shared_ptr<game::IGameSession> session)
{
    loginUploader->setGameSession(std::move(session));
}

void TAuthenticationProcessController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(
        pGameAction, this,
        [this](const input::TGameActionFinishedTutorialForCharacter& finished) {
            characterSelection->clearTutorialFlag(finished.characterName);
            loginUploader->clearTutorialFlag(finished.characterName);
            selected = characterSelection->getPendingLogins();
        },
        [this](const input::TGameActionTournamentTicketPurchaseStateChanged& change) {
            loginUploader->setTournamentTicketPurchaseState(ETournamentTicketPurchaseState(change.purchaseState));
        });
}

// The states

void TAuthenticationProcessController::onShowLoginWaitingDialogStateEntered()
{
    messageDialog.showMessage(qtTrId("loginwait_caption"), qtTrId("loginwait_text"),
                              gamewindow::createCancelMessageDialogButtons());
    loginUploader->sendLoginRequest(loginCredentials);
    clearCredentialsOnAbort = true;
    entersAtOnce = true;
}

void TAuthenticationProcessController::onLoginFailedStateEntered()
{
    const bool hasReason = loginUploader->getErrorCode() != TLoginRequestUploader::NoJsonErrorCode &&
                           !loginUploader->getErrorMessage().isEmpty();
    messageDialog.showMessage(qtTrId("loginerror_caption"),
                              hasReason ? loginUploader->getErrorMessage() : qtTrId("login_failed_error_message"),
                              gamewindow::createOkMessageDialogButtons());
}

void TAuthenticationProcessController::onShowTwoFactorTokenInputStateEntered()
{
    tokenDialog.showDialog();
}

void TAuthenticationProcessController::onShowTwoFactorTokenInputStateLeft()
{
    loginCredentials.token = tokenDialog.enteredText;
}

void TAuthenticationProcessController::onShowTwoFactorEMailInputStateEntered()
{
    emailCodeDialog.setAdditionalInfoTextVisible(false);
    emailCodeDialog.setButtonVisible(loginUploader->getShowResendButton());
    emailCodeDialog.showDialog();
}

void TAuthenticationProcessController::onShowTwoFactorEMailInputStateLeft()
{
    loginCredentials.emailCode = emailCodeDialog.enteredText;
}

void TAuthenticationProcessController::onShowReturnerRewardStateEntered()
{
    if (loginUploader->getReturnerNotification()) {
        returnerRewardDialog.ensureItemCreated();
        returnerRewardDialog.show();
    } else {
        emit advanceStateMachine();
    }
}

void TAuthenticationProcessController::onShowEmergencyDialogEntered()
{
    if (loginUploader->getShowEmergencyDialog())
        emergencyDialog.showDialog();
    else
        emit advanceStateMachine();
}

void TAuthenticationProcessController::onShowCharacterTradeDuePaymentStateEntered()
{
    if (!duePaymentDialog.showDialogIfDue(loginUploader->getDuePayments()))
        emit advanceStateMachine();
}

void TAuthenticationProcessController::onShowSurveyInvitationStateEntered()
{
    const auto& survey = loginUploader->getSurvey();
    if (!survey || !surveyDialog.showSurveyInvitation(int(survey->id), survey->invitationText, survey->invitationToken,
                                                      survey->endTime))
        emit advanceStateMachine();
}

void TAuthenticationProcessController::onShowCharacterSelectionStateEntered()
{
    const TCharacterList& characters = loginUploader->getCharacters();
    const TPlaySessionData& session = loginUploader->getSession();
    loginCredentials.sessionKey = session.sessionKey;
    premiumTimeStorage->setPremiumTime(session.isPremium, quint32(session.premiumUntil));
    emit newsFlagsReceived(session.isReturner, session.showRewardNews);
    if (session.isReturner)
        emit publishGameAction(input::makeGameAction<input::TGameActionRefreshCompendiumNews>());
    setAuthenticated(true);

    characterSelection->setAccountPremiumStatus(premiumTimeStorage->getPremiumStatus(),
                                                premiumTimeStorage->getRemainingPremiumDays());
    characterSelection->setAccountStatus(session.status);
    characterSelection->setCharacterData(characters, loginUploader->getWorlds(), session);
    emit fpsTrackingActiveChanged(session.fpsTracking);
    emit optionsTrackingActiveChanged(session.optionTracking);

    if (std::exchange(entersAtOnce, false) && characters.size() == 1 && characters.front().isTutorial)
        characterSelection->confirmCharacterByName(characters.front().name);
    else
        characterSelection->openCharacterSelection();
}

void TAuthenticationProcessController::onShowCharacterSelectionStateLeft()
{
    characterSelection->closeCharacterSelection();
}

void TAuthenticationProcessController::onStartGameServerLoginStateEntered()
{
    selected = characterSelection->getPendingLogins();
    characterSelection->setLastSelectedCharacterName(selected.front().characterName);

    using EState = assets::TAssetManager::EState;
    const bool isQuick = clientOptions->getBoolOption(EClientOption::QuickLogin);
    if (assetManager->getState() == EState::Complete ||
        (isQuick && assetManager->getState() == EState::AppearancesLoaded)) {
        emit requestCharacterGameserverLogin();
        emit advanceStateMachine();
    } else {
        emit advanceStateMachineToWaitForAssetCompletion();
    }
}

void TAuthenticationProcessController::onWaitForAssetsCompletionEntered()
{
    if (assetManager->getState() == assets::TAssetManager::EState::Failed)
        messageDialog.showMessage(qtTrId("error"), qtTrId("gamefiles_missing_text"),
                                  gamewindow::createOkMessageDialogButtons());
    else
        messageDialog.showMessage(qtTrId("login_wait_please_wait"), qtTrId("gamefiles_wait_text"),
                                  gamewindow::createCancelMessageDialogButtons());
}

void TAuthenticationProcessController::onLoginAbortedStateEntered()
{
    loginUploader->cancelRequests();
    closeDialogs();
    if (clearCredentialsOnAbort)
        logout();
    emit abort();
}

// Helpers

void TAuthenticationProcessController::connectEMailCodeRequests()
{
    const TLoginRequestUploader* uploader = loginUploader.get();
    connect(&emailCodeDialog, &gamewindow::TTwoFactorEMailCodeEnterTextDialogController::buttonClicked, this,
            [this] { loginUploader->sendEMailCodeRequest(loginCredentials); });
    connect(uploader, &TLoginRequestUploader::emailCodeRequestSuccessful, this, [this](bool isSent) {
        showEMailCodeInfo(isSent ? qtTrId("request_two_factor_email_code_new_request_reply_success")
                                 : qtTrId("request_two_factor_email_code_new_request_reply_fail"));
    });
    const auto tellOfFailure = [this] {
        showEMailCodeInfo(qtTrId("request_two_factor_email_code_new_request_reply_fail"));
    };
    connect(uploader, &TLoginRequestUploader::loginFailed, this, tellOfFailure);
    // None of these answers the request for a code.
    for (const auto senseless : {&TLoginRequestUploader::loginFailedDueToInvalidServerResponse,
                                 &TLoginRequestUploader::loginFailedDueToMissingTwoFactorToken,
                                 &TLoginRequestUploader::loginFailedDueToMissingEMailLoginCode})
        connect(uploader, senseless, this, tellOfFailure);
    connect(uploader, &TLoginRequestUploader::alreadyRequestedEMailCodeRecently, this, [this] {
        showEMailCodeInfo(qtTrId("request_two_factor_email_code_new_request_reply_already_requested_recently"));
    });
    connect(uploader, &TLoginRequestUploader::tooManyEmailCodeRequests, this, [this] {
        emailCodeDialog.setButtonVisible(false);
        showEMailCodeInfo(qtTrId("request_two_factor_email_code_new_request_reply_too_many_requests"));
    });
}

void TAuthenticationProcessController::showEMailCodeInfo(const QString& text)
{
    emailCodeDialog.setAdditionalInfo(text);
    emailCodeDialog.setAdditionalInfoTextVisible(true);
}

void TAuthenticationProcessController::setAuthenticated(bool isAuthenticated)
{
    if (std::exchange(authenticated, isAuthenticated) != isAuthenticated)
        emit authenticatedChanged(isAuthenticated);
}

void TAuthenticationProcessController::closeMessageDialog()
{
    messageDialog.close();
}

void TAuthenticationProcessController::closeDialogs()
{
    characterSelection->closeCharacterSelection();
    tokenDialog.destroyItems();
    emailCodeDialog.destroyItems();
    surveyDialog.destroyItems();
    returnerRewardDialog.destroyItems();
    emergencyDialog.destroyItems();
    duePaymentDialog.destroyItems();
    messageDialog.destroyItems();
}

std::shared_ptr<TAuthenticationProcessController>
createAuthenticationProcessController(const std::shared_ptr<config::TClientOptions>& clientOptions,
                                      std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage,
                                      std::shared_ptr<assets::TAssetManager> assetManager,
                                      const std::shared_ptr<shared::IClockService>& clock, QQmlEngine* qmlEngine,
                                      QQuickItem* dialogPlaceholder, const QUrl& loginUrl)
{
    auto selection =
        std::make_shared<TCharacterSelectionController>(clientOptions, clock, qmlEngine, dialogPlaceholder);
    auto uploader = std::make_shared<TLoginRequestUploader>(
        loginUrl, std::make_shared<shared::TJsonDocumentHttpPostSender>(), clock, clientOptions, premiumTimeStorage);
    return std::make_shared<T>(clientOptions, std::move(premiumTimeStorage), std::move(selection), std::move(uploader),
                               std::move(assetManager), qmlEngine, dialogPlaceholder);
}

}
