#pragma once

#include "authentication/gameserverloginrequestdata.h"
#include "gamewindow/dailyreward/returnerrewarddialogcontroller.h"
#include "gamewindow/entertextdialogcontrollers.h"
#include "gamewindow/login/charactertradeduepaymentdialogcontroller.h"
#include "gamewindow/login/emergencydialogcontroller.h"
#include "gamewindow/login/surveyinvitationdialogcontroller.h"
#include "gamewindow/messagedialogcontroller.h"
#include "input/gameaction.h"

#include <QStateMachine>

namespace velmo::shared {
class IClockService;
}
namespace velmo::assets {
class TAssetManager;
}
namespace velmo::game {
class IGameSession;
class TPremiumTimeStorage;
}
namespace velmo::gamewindow {
class TCharacterSelectionController;
}

namespace velmo::authentication {

class TLoginRequestUploader;

/// Leads from the login button to a chosen character: the web login, a second factor, the notices after it, the
/// character list and the wait for the assets. It keeps the credentials for later games until logout, in memory only,
/// but for an email address that is to be remembered.
class TAuthenticationProcessController : public QStateMachine {
    Q_OBJECT

public:
    TAuthenticationProcessController(std::shared_ptr<config::TClientOptions> clientOptions,
                                     std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage,
                                     std::shared_ptr<gamewindow::TCharacterSelectionController> characterSelection,
                                     std::shared_ptr<TLoginRequestUploader> loginUploader,
                                     std::shared_ptr<assets::TAssetManager> assetManager, QQmlEngine* qmlEngine,
                                     QQuickItem* dialogPlaceholder);
    ~TAuthenticationProcessController() override;

    /// Logs out whoever was signed in. Ignored while a login is under way.
    void requestLoginWithCredentials(const QString& email, const QString& password);
    /// Shows the characters of the last login again; nothing without one. The flag says whether cancelling the list
    /// logs out.
    void restart(bool clearCredentials);
    void logout();
    /// Closes whatever is open, without emitting abort.
    void stopLoginProcess();

    const TLoginCredentials& credentials() const { return loginCredentials; }
    /// Those that were chosen last.
    const std::vector<TCharacterLoginData>& selectedCharacters() const { return selected; }

    /// The character list follows what happens to the character in this session.
    void setGameSession(std::shared_ptr<game::IGameSession> session);

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

signals:
    void requestCharacterGameserverLogin();
    /// The login was cancelled, or the player has read why it failed.
    void abort();
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void authenticatedChanged(bool IsAuthenticated);
    /// Which news the account gets.
    void newsFlagsReceived(bool isReturner, bool showRewardNews);
    void fpsTrackingActiveChanged(bool FpsTrackingActive);
    void optionsTrackingActiveChanged(bool OptionsTrackingActive);

    // For the machine's own transitions.
    void advanceStateMachine();
    void advanceStateMachineToLoginUpload();
    void advanceStateMachineDirectlyToCharacterSelection();
    void advanceStateMachineToWaitForAssetCompletion();

private:
    using TStep = void (TAuthenticationProcessController::*)();

    QState* createState(TStep onEntered, TStep onLeft = nullptr, QState* parent = nullptr);
    QAbstractState* createFinalState(TStep onEntered);
    void createStates();
    QState* createPostLoginDialogsState();
    void connectEMailCodeRequests();

    /// Starts the machine, and leaves its initial state by this signal.
    void startWith(TStep signal);
    void onStarted();
    void onStopped();

    void onShowLoginWaitingDialogStateEntered();
    void onLoginFailedStateEntered();
    void onShowTwoFactorTokenInputStateEntered();
    void onShowTwoFactorTokenInputStateLeft();
    void onShowTwoFactorEMailInputStateEntered();
    void onShowTwoFactorEMailInputStateLeft();
    void onShowReturnerRewardStateEntered();
    void onShowEmergencyDialogEntered();
    void onShowCharacterTradeDuePaymentStateEntered();
    void onShowSurveyInvitationStateEntered();
    void onShowCharacterSelectionStateEntered();
    void onShowCharacterSelectionStateLeft();
    void onStartGameServerLoginStateEntered();
    void onWaitForAssetsCompletionEntered();
    void onLoginAbortedStateEntered();

    void showEMailCodeInfo(const QString& text);
    void setAuthenticated(bool isAuthenticated);
    void closeMessageDialog();
    void closeDialogs();

    std::shared_ptr<config::TClientOptions> clientOptions;
    std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage;
    std::shared_ptr<gamewindow::TCharacterSelectionController> characterSelection;
    std::shared_ptr<TLoginRequestUploader> loginUploader;
    std::shared_ptr<assets::TAssetManager> assetManager;

    gamewindow::TGenericEnterTextDialogController tokenDialog;
    gamewindow::TTwoFactorEMailCodeEnterTextDialogController emailCodeDialog;
    gamewindow::TMessageDialogController messageDialog;
    gamewindow::TSurveyInvitationDialogController surveyDialog;
    gamewindow::TReturnerRewardDialogController returnerRewardDialog;
    gamewindow::TEmergencyDialogController emergencyDialog;
    gamewindow::TCharacterTradeDuePaymentDialogController duePaymentDialog;

    TLoginCredentials loginCredentials;
    std::vector<TCharacterLoginData> selected;
    bool authenticated = false;
    bool clearCredentialsOnAbort = true;
    /// A lone tutorial character does after a web login, but not when the player comes back to the list.
    bool entersAtOnce = false;
    /// Starting and stopping take a turn of the event loop; these two bridge it.
    TStep pendingStart = nullptr;
    bool isStopping = false;
};

/// With a character selection and an uploader of its own.
std::shared_ptr<TAuthenticationProcessController>
createAuthenticationProcessController(const std::shared_ptr<config::TClientOptions>& clientOptions,
                                      std::shared_ptr<game::TPremiumTimeStorage> premiumTimeStorage,
                                      std::shared_ptr<assets::TAssetManager> assetManager,
                                      const std::shared_ptr<shared::IClockService>& clock, QQmlEngine* qmlEngine,
                                      QQuickItem* dialogPlaceholder, const QUrl& loginUrl);

}
