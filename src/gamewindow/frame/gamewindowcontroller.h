#pragma once

#include "game/startscreenrequests.h"
#include "gamewindow/frame/eventspreviewcontroller.h"
#include "gamewindow/frame/hintarea.h"
#include "gamewindow/messagedialogbutton.h"
#include "input/gameaction.h"

#include <QPointer>
#include <QQuickItem>

class QQmlEngine;

namespace velmo::config {
class TClientOptions;
}
namespace velmo::keyboard {
class TEventFilterManager;
}

namespace velmo::gamewindow {

class TStatusBarController;
class TTargetSelectionController;

class TMessageDialogController;

/// Drives what fills the client's window, which has two faces: the start screen, with the login mask and what the web
/// services tell, and the frame of the game. Other controllers get their places in the frame from here.
class TGameWindowController : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString gameWindowState READ getGameWindowState NOTIFY gameWindowStateChanged)
    Q_PROPERTY(QObject* statusBarController READ getStatusBarObject CONSTANT)
    Q_PROPERTY(bool statusBarVisible READ isStatusBarVisible NOTIFY statusBarVisibilityChanged)

    Q_PROPERTY(QString initialLoginEmail READ getInitialLoginEmail NOTIFY initialLoginEmailChanged)
    Q_PROPERTY(
        bool showEmailAsPlainText READ getShowEmailAsPlainText WRITE setShowEmailAsPlainText NOTIFY showEmailChanged)
    Q_PROPERTY(bool rememberEmail READ getRememberEmail WRITE setRememberEmail NOTIFY rememberEmailChanged)
    Q_PROPERTY(bool isAuthenticated READ getIsAuthenticated NOTIFY authenticatedStateChanged)
    Q_PROPERTY(bool isCapsLockActive READ getIsCapsLockActive NOTIFY isCapsLockActiveChanged)

    Q_PROPERTY(QString dragonLogoSource READ getDragonLogoSource NOTIFY tournamentIsHappeningChanged)
    Q_PROPERTY(QString hintAreaTitle READ getHintAreaTitle NOTIFY hintAreaTitleChanged)
    Q_PROPERTY(QString hintAreaRichText READ getHintAreaRichText NOTIFY hintAreaRichTextChanged)
    Q_PROPERTY(int onlinePlayerCount READ getOnlinePlayerCount NOTIFY liveInformationChanged)
    Q_PROPERTY(int twitchStreamCount READ getTwitchStreamCount NOTIFY liveInformationChanged)
    Q_PROPERTY(int twitchViewerCount READ getTwitchViewerCount NOTIFY liveInformationChanged)
    Q_PROPERTY(int youTubeStreamCount READ getYouTubeStreamCount NOTIFY liveInformationChanged)
    Q_PROPERTY(int youTubeViewerCount READ getYouTubeViewerCount NOTIFY liveInformationChanged)
    Q_PROPERTY(int boostedCreatureRace READ getBoostedCreatureRace NOTIFY boostedCreatureRaceChanged)
    Q_PROPERTY(QString boostedCreatureName READ getBoostedCreatureName NOTIFY boostedCreatureRaceChanged)

    /// A TEventsPreviewController.
    Q_PROPERTY(QObject* eventsPreview READ getEventsPreview CONSTANT)

public:
    /// Begins with the start screen, and so with its web requests.
    TGameWindowController(QQmlEngine* qmlEngine, std::shared_ptr<config::TClientOptions> clientOptions,
                          QQuickItem* placeholderItem,
                          std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager, const QUrl& hintsUrl,
                          const QUrl& clientWebServiceUrl, std::shared_ptr<shared::IClockService> clockService);
    ~TGameWindowController() override;

    // Each once; they throw std::runtime_error for a document with errors.
    /// With the start screen and the places of the dialogs and the tutorial.
    void createGameWindow();
    /// With all other places. The game can't be shown before.
    void createGameFrame();

    void switchToStartScreen();
    void switchToGameScreen();

    /// The options are back at the automatic renderer; a yes stores this one again.
    void askToKeepRenderer(int renderer);

    QQuickItem* getGameWindowItem() const { return gameWindowItem; }
    TTargetSelectionController* getTargetSelectionController() const { return targetSelectionController; }
    TStatusBarController* getStatusBarController() const { return statusBarController.get(); }
    QQuickItem* findMainFrame() const { return findItem("mainFrame"); }
    QQuickItem* findMapWindowPane() const { return findItem("mapWindowPane"); }
    QQuickItem* findLeftSidebarPlaceholder() const { return findItem("leftSidebarPlaceholder"); }
    QQuickItem* findRightSidebarPlaceholder() const { return findItem("rightSidebarPlaceholder"); }
    QQuickItem* findLeftSidebarManager() const { return findItem("leftSidebarManager"); }
    QQuickItem* findRightSidebarManager() const { return findItem("rightSidebarManager"); }
    QQuickItem* findChat() const { return findItem("chat"); }
    QQuickItem* findHorizontalActionBars() const { return findItem("horizontalActionBars"); }
    QQuickItem* findCooldownBar() const { return findItem("cooldownBar"); }
    QQuickItem* findFpsLatencyIndicator() const { return findItem("velmoFpsLatencyIndicator"); }
    QQuickItem* findRemainingTournamentPlaytimeIndicator() const
    {
        return findItem("velmoRemainingTournamentPlaytimeIndicator");
    }
    QQuickItem* findTutorialOverlay() const { return findItem("tutorialOverlay"); }
    QQuickItem* findDialogPlaceholder() const { return findItem("dialogPlaceholder"); }
    /// Polishing it asks the window for another frame.
    QQuickItem* getRenderDriverItem() const { return renderDriverItem; }

    /// "INGAME", or empty on the start screen.
    QString getGameWindowState() const;
    bool showsGame() const { return isInGame; }
    bool isStatusBarVisible() const;

    QString getInitialLoginEmail() const;
    bool getShowEmailAsPlainText() const;
    void setShowEmailAsPlainText(bool show);
    bool getRememberEmail() const;
    /// False also forgets the address.
    void setRememberEmail(bool remember);
    bool getIsAuthenticated() const { return isAuthenticated; }
    bool getIsCapsLockActive() const { return isCapsLockActive; }

    QString getDragonLogoSource() const;
    QString getHintAreaTitle() const { return hintArea.getTitle(); }
    QString getHintAreaRichText() const { return hintArea.getRichText(); }
    int getOnlinePlayerCount() const { return liveInformationUploader.getInformation().playersOnline; }
    int getTwitchStreamCount() const { return liveInformationUploader.getInformation().twitchStreams; }
    int getTwitchViewerCount() const { return liveInformationUploader.getInformation().twitchViewers; }
    int getYouTubeStreamCount() const { return liveInformationUploader.getInformation().youTubeStreams; }
    int getYouTubeViewerCount() const { return liveInformationUploader.getInformation().youTubeViewers; }
    int getBoostedCreatureRace() const { return boostedCreatureUploader.getRaceId(); }
    QString getBoostedCreatureName() const;

    TEventsPreviewController* getEventsPreview() { return &eventsPreview; }

    /// Also those that the application shows outside of this frame, and a widget that holds the keyboard.
    Q_INVOKABLE bool isAnyDialogOpen() const;
    Q_INVOKABLE void loginPressed(const QString& EMailAddress, const QString& Password);
    Q_INVOKABLE void optionsPressed();
    Q_INVOKABLE void quitPressed() { emit gameExitRequested(); }
    Q_INVOKABLE void manageClientsPressed() { emit openLauncherRequested(); }
    Q_INVOKABLE void manageAccountPressed() { publish(input::EGameActionType::OpenManageAccountUrl); }
    Q_INVOKABLE void forgotEMailAddressOrPasswordPressed() { publish(input::EGameActionType::OpenForgotLoginDataUrl); }
    Q_INVOKABLE void createNewAccountPressed() { publish(input::EGameActionType::OpenCreateAccountUrl); }
    Q_INVOKABLE void morvaneLogoPressed() { publish(input::EGameActionType::OpenMakerUrl); }
    Q_INVOKABLE void velmoLogoPressed();
    Q_INVOKABLE void twitchLogoPressed() { publish(input::EGameActionType::OpenStreamsUrl); }
    Q_INVOKABLE void youTubeLogoPressed() { publish(input::EGameActionType::OpenVideosUrl); }
    Q_INVOKABLE void linkClicked(const QString& Url);
    Q_INVOKABLE void linkHoverChanged(bool IsOverLink);
    Q_INVOKABLE void mapWindowHeightChanged(int NewHeight);

public slots:
    /// Takes the window to the whole screen and back.
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void onAuthenticatedChanged(bool authenticated);

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void loginRequested(const QString& EMailAddress, const QString& Password);
    void gameExitRequested();
    void openLauncherRequested();
    void startScreenNowDisplayed();
    void gameScreenNowDisplayed();
    /// For the document: no dialog holds the keyboard any more, or one does. The depot search counts as one.
    void bindFocusToChatInput();
    void releaseFocusFromChatInput();

    void gameWindowStateChanged();
    void statusBarVisibilityChanged();
    void initialLoginEmailChanged();
    void showEmailChanged();
    void rememberEmailChanged();
    void authenticatedStateChanged();
    void isCapsLockActiveChanged();
    void tournamentIsHappeningChanged();
    void hintAreaTitleChanged();
    void hintAreaRichTextChanged();
    void liveInformationChanged();
    void boostedCreatureRaceChanged();

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    QObject* getStatusBarObject() const;
    QQuickItem* findItem(const char* objectName) const;
    void publish(int actionType);
    void setInGame(bool inGame);
    void updateCapsLock();
    void onOptionChanged(int option);
    void onClientOptionsChangedAfterShowGameWindows();
    void applyMapWindowHeight();
    void onKeepRendererAnswered(EMessageDialogButtonIdentifier button, int renderer);

    QQmlEngine* const qmlEngine;
    std::shared_ptr<config::TClientOptions> clientOptions;
    const QPointer<QQuickItem> placeholderItem;
    std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager;

    const std::unique_ptr<TStatusBarController> statusBarController;
    QPointer<QQuickItem> gameWindowItem;
    QPointer<QQuickItem> gameFrameItem;
    QPointer<QQuickItem> renderDriverItem;
    /// A child of the game window's item.
    TTargetSelectionController* targetSelectionController = nullptr;
    TMessageDialogController* pendingMessageDialog = nullptr;
    bool isInGame = false;
    bool isAuthenticated = false;
    bool isCapsLockActive = false;

    THintArea hintArea;
    TEventsPreviewController eventsPreview;
    game::TLiveInformationRequestUploader liveInformationUploader;
    game::TBoostedCreatureRequestUploader boostedCreatureUploader;
};

}
