#pragma once

#include <memory>
#include <QtGlobal>

class QQuickItem;

namespace velmo::authentication {
class TAuthenticationProcessController;
}
namespace velmo::game {
class IGameSession;
}
namespace velmo::gamewindow {
class TAboutDialogController;
class TActionBarManager;
class TBugReportDialogController;
class TBlessingsDialogController;
class TButtonBarController;
class TCalendarDialogController;
class TCharacterTradeDialogController;
class TChatController;
class TConfirmMoveObjectToStashDialogController;
class TCrashReportDialogController;
class TCyclopediaDialogController;
class TCooldownBarController;
class TDailyRemainingTournamentPlaytimeIndicatorController;
class TDeathDialogController;
class TEditMinimapMarkerDialogController;
class TEditTextController;
class TExivaOptionsDialogController;
class TFPSLatencyIndicatorController;
class TGameSessionDisconnectReactionController;
class TGameWindowController;
class THighscoresDialogController;
class THirelingNameChangeController;
class TImbuingDialogController;
class TInspectObjectDialogController;
class TInspectPlayerDialogController;
class TLinkCopyWarningDialogController;
class TMapWindowController;
class TManageLootContainerDialogController;
class TMessageDialogController;
class TNewsDialogController;
class TPreyDialogController;
class TQuestLogController;
class TOptionsMenuDialogController;
class TReportViolationController;
class TRewardWallDialogController;
class TSelectObjectAmountDialogController;
class TSelectOutfitDialogController;
class TSelfClosingMessageDialog;
class TServerModalDialogController;
template <typename TDialog>
class TSessionDialog;
class TSidebarManager;
class TSidebarPanelsManager;
class TSidebarWidgetsManager;
class TSocialDialogController;
class TStashDialogController;
class TStoreDialogController;
class TTournamentDialogController;
class TTournamentTicketConfigurationDialogController;
class TTutorialHintDialogController;
class TTutorialOverlayController;
class TWhiteBlacklistDialogController;
}
namespace velmo::market {
class TMarketController;
}
namespace velmo::news {
class TEventsUploader;
class TNewsDiskIO;
class TNewsStorage;
}
namespace velmo::qmlcomponents {
class TLenshelpManager;
}
namespace velmo::screenshot {
class TScreenshotManager;
}

namespace velmo::client {

class TClientOptionsModeSwitcher;
class TGameClientBase;

/// The controllers of what the player sees, one of each for the client's whole life, joined to each other and to the
/// router of game actions. A feature adds a member, the line that makes it, and its name to the list of
/// visitParticipants. They go in the reverse of their order here.
class TClientControllers {
public:
    /// The game window shows its start screen already.
    TClientControllers(TGameClientBase& services, std::shared_ptr<gamewindow::TGameWindowController> gameWindow);
    ~TClientControllers();

    /// An empty pointer when a game has ended.
    void tellSession(const std::shared_ptr<game::IGameSession>& session) const;
    /// Once a frame during a game, after the session has moved on to this time.
    void prepareFrame(game::IGameSession& session, qint64 predictedTimestamp);
    /// Before the session writes the character's files for the last time.
    void savePendingChanges() const;

    const std::shared_ptr<gamewindow::TGameWindowController> gameWindow;

    // The map and what stands around it
    std::shared_ptr<gamewindow::TChatController> chat;
    std::shared_ptr<gamewindow::TWhiteBlacklistDialogController> ignoreListDialog;
    std::shared_ptr<qmlcomponents::TLenshelpManager> lenshelp;
    std::shared_ptr<gamewindow::TFPSLatencyIndicatorController> fpsLatencyIndicator;
    std::shared_ptr<gamewindow::TDailyRemainingTournamentPlaytimeIndicatorController> playtimeIndicator;
    std::shared_ptr<gamewindow::TMapWindowController> mapWindow;
    std::shared_ptr<gamewindow::TActionBarManager> actionBars;
    std::shared_ptr<gamewindow::TCooldownBarController> cooldownBar;
    std::shared_ptr<gamewindow::TTutorialOverlayController> tutorialOverlay;
    std::shared_ptr<screenshot::TScreenshotManager> screenshots;

    // Signing in and out
    std::shared_ptr<authentication::TAuthenticationProcessController> login;
    std::shared_ptr<gamewindow::TGameSessionDisconnectReactionController> disconnectReactions;
    std::shared_ptr<gamewindow::TMessageDialogController> connectingDialog;
    std::shared_ptr<gamewindow::TSessionDialog<gamewindow::TMessageDialogController>> exitDialog;
    std::shared_ptr<gamewindow::TSessionDialog<gamewindow::TSelfClosingMessageDialog>> loginAdviceDialog;
    std::shared_ptr<gamewindow::TMessageDialogController> configurationInvalidDialog;

    // The start screen
    std::shared_ptr<news::TEventsUploader> eventsUploader;
    std::shared_ptr<gamewindow::TCalendarDialogController> calendarDialog;
    std::shared_ptr<gamewindow::TCrashReportDialogController> crashReportDialog;

    // Dialogs
    std::shared_ptr<gamewindow::TServerModalDialogController> serverModalDialog;
    std::shared_ptr<gamewindow::THirelingNameChangeController> hirelingNameChange;
    std::shared_ptr<gamewindow::TEditTextController> editTextDialog;
    std::shared_ptr<gamewindow::TReportViolationController> reportViolationDialog;
    std::shared_ptr<gamewindow::TBugReportDialogController> bugReportDialog;
    std::shared_ptr<gamewindow::TOptionsMenuDialogController> optionsDialog;
    std::shared_ptr<gamewindow::TAboutDialogController> aboutDialog;
    std::shared_ptr<gamewindow::TBlessingsDialogController> blessingsDialog;
    std::shared_ptr<gamewindow::TExivaOptionsDialogController> exivaOptionsDialog;
    std::shared_ptr<gamewindow::THighscoresDialogController> highscoresDialog;
    std::shared_ptr<gamewindow::TCharacterTradeDialogController> characterTradeDialog;
    std::shared_ptr<gamewindow::TManageLootContainerDialogController> lootContainersDialog;
    std::shared_ptr<gamewindow::TDeathDialogController> deathDialog;
    std::shared_ptr<gamewindow::TSelectOutfitDialogController> outfitDialog;
    std::shared_ptr<gamewindow::TInspectObjectDialogController> inspectObjectDialog;
    std::shared_ptr<gamewindow::TInspectPlayerDialogController> inspectPlayerDialog;
    std::shared_ptr<gamewindow::TEditMinimapMarkerDialogController> minimapMarkerDialog;
    std::shared_ptr<gamewindow::TLinkCopyWarningDialogController> linkCopyWarningDialog;
    std::shared_ptr<gamewindow::TSelectObjectAmountDialogController> amountDialog;
    std::shared_ptr<gamewindow::TConfirmMoveObjectToStashDialogController> confirmStowingDialog;
    std::shared_ptr<gamewindow::TStashDialogController> stashDialog;
    std::shared_ptr<gamewindow::TCyclopediaDialogController> cyclopediaDialog;
    std::shared_ptr<market::TMarketController> marketDialog;
    std::shared_ptr<gamewindow::TImbuingDialogController> imbuingDialog;
    std::shared_ptr<gamewindow::TRewardWallDialogController> rewardWallDialog;
    std::shared_ptr<gamewindow::TSocialDialogController> socialDialog;
    std::shared_ptr<gamewindow::TStoreDialogController> storeDialog;
    std::shared_ptr<gamewindow::TTournamentDialogController> tournamentDialog;
    std::shared_ptr<gamewindow::TTournamentTicketConfigurationDialogController> tournamentTicketDialog;
    std::shared_ptr<gamewindow::TPreyDialogController> preyDialog;
    std::shared_ptr<gamewindow::TQuestLogController> questLogDialog;
    std::shared_ptr<gamewindow::TTutorialHintDialogController> tutorialHintDialog;

    // News
    std::shared_ptr<news::TNewsStorage> newsStorage;
    std::shared_ptr<news::TNewsDiskIO> newsDiskIO;
    std::shared_ptr<gamewindow::TNewsDialogController> newsDialog;

    // Sidebars
    std::shared_ptr<TClientOptionsModeSwitcher> optionsModeSwitcher;
    std::shared_ptr<gamewindow::TSidebarManager> sidebars;
    std::shared_ptr<gamewindow::TSidebarPanelsManager> panels;
    std::shared_ptr<gamewindow::TSidebarWidgetsManager> widgets;

private:
    void createWindowControllers();
    void createLogin();
    void createStartScreen();
    void createNews();
    void createDialogs();
    void createSidebars();
    void updateCooldowns(qint64 frameTime);
    void addDialogButtons(gamewindow::TButtonBarController& buttonBar) const;
    void connectGameActions() const;
    template <typename TVisit>
    void visitParticipants(const TVisit& visit) const;

    TGameClientBase& services;
    /// The item that dialogs stand in.
    QQuickItem* const dialogs;
    bool areCooldownsLate = false;
};

}
