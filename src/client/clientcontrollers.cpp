#include "client/clientcontrollers.h"

#include "assets/assetservices.h"
#include "chat/chatmodemanager.h"
#include "client/clientoptionsmodeswitcher.h"
#include "client/gameclientbase.h"
#include "config/velmoconfig.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "gamewindow/about/aboutdialogcontroller.h"
#include "gamewindow/actionbars/actionbarmanager.h"
#include "gamewindow/blessings/blessingsdialogcontroller.h"
#include "gamewindow/chat/chatcontroller.h"
#include "gamewindow/chat/whiteblacklistdialogcontroller.h"
#include "gamewindow/container/confirmmoveobjecttostashdialogcontroller.h"
#include "gamewindow/container/selectobjectamountdialogcontroller.h"
#include "gamewindow/contextmenucontroller.h"
#include "gamewindow/cyclopedia/cyclopediabuttoncontroller.h"
#include "gamewindow/cyclopedia/cyclopediadialogcontroller.h"
#include "gamewindow/dailyreward/rewardwalldialogcontroller.h"
#include "gamewindow/depot/stashdialogcontroller.h"
#include "gamewindow/edittextcontroller.h"
#include "gamewindow/exivaoptions/exivaoptionsdialogcontroller.h"
#include "gamewindow/frame/gamewindowcontroller.h"
#include "gamewindow/friends/socialbuttoncontroller.h"
#include "gamewindow/friends/socialdialogcontroller.h"
#include "gamewindow/highscores/highscoresdialogcontroller.h"
#include "gamewindow/imbuing/imbuingdialogcontroller.h"
#include "gamewindow/indicators/indicatorcontrollers.h"
#include "gamewindow/inspect/inspectdialogcontrollers.h"
#include "gamewindow/lenshelpmanager.h"
#include "gamewindow/login/authenticationprocesscontroller.h"
#include "gamewindow/login/gamesessiondisconnectreactioncontroller.h"
#include "gamewindow/map/mapwindowcontroller.h"
#include "gamewindow/market/marketcontroller.h"
#include "gamewindow/minimap/editminimapmarkerdialogcontroller.h"
#include "gamewindow/news/calendardialogcontroller.h"
#include "gamewindow/news/newsbuttoncontroller.h"
#include "gamewindow/news/newsdialogcontroller.h"
#include "gamewindow/options/optionsmenudialogcontroller.h"
#include "gamewindow/outfit/selectoutfitdialogcontroller.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "gamewindow/panels/sidebarpanelsmanager.h"
#include "gamewindow/prey/preydialogcontroller.h"
#include "gamewindow/questlog/questlogcontroller.h"
#include "gamewindow/quickloot/managelootcontainerdialogcontroller.h"
#include "gamewindow/reporting/bugreportdialogcontroller.h"
#include "gamewindow/reporting/crashreportdialogcontroller.h"
#include "gamewindow/reporting/reportviolationcontroller.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "gamewindow/smalldialogs/deathdialogcontroller.h"
#include "gamewindow/smalldialogs/hirelingnamechangecontroller.h"
#include "gamewindow/smalldialogs/linkcopywarningdialogcontroller.h"
#include "gamewindow/smalldialogs/servermodaldialogcontroller.h"
#include "gamewindow/smalldialogs/textcopycontroller.h"
#include "gamewindow/spells/cooldownbarcontroller.h"
#include "gamewindow/statusbar/statusbarcontroller.h"
#include "gamewindow/store/storeandresourcebalancehelpercontroller.h"
#include "gamewindow/store/storebuttoncontroller.h"
#include "gamewindow/store/storedialogcontroller.h"
#include "gamewindow/targetselectioncontroller.h"
#include "gamewindow/tournament/tournamentdialogcontroller.h"
#include "gamewindow/tournament/tournamentticketconfigurationdialogcontroller.h"
#include "gamewindow/trade/charactertradedialogcontroller.h"
#include "gamewindow/tutorial/tutorialhintdialogcontroller.h"
#include "gamewindow/tutorial/tutorialoverlaycontroller.h"
#include "gamewindow/widgets/sidebarwidgetsmanager.h"
#include "input/clipboardgameactionhandler.h"
#include "input/openwebsitegameactionhandler.h"
#include "keyboard/eventfiltermanager.h"
#include "keyboard/keyboardshortcuthandler.h"
#include "minimap/minimapservices.h"
#include "news/eventsuploader.h"
#include "news/newsdiskio.h"
#include "screenshot/screenshotmanager.h"
#include "shared/files/velmofilesystemhelper.h"
#include "shared/web/downloadpool.h"
#include "shared/web/networkaccessmanagerwrapper.h"
#include "store/dynamicallyloadedimagemanager.h"
#include "systemsurvey/slidingfpscounter.h"

#include <QQuickWindow>

namespace velmo::client {

using namespace gamewindow;
using authentication::TAuthenticationProcessController;
using std::make_shared;

/// Pictures of the store come from the address that the game server names.
static std::shared_ptr<store::TDynamicallyLoadedImageManager>
createStoreImageManager(const shared::TVelmoFileSystemHelper& fileSystem)
{
    constexpr int MaxConcurrentDownloads = 6;

    auto images = make_shared<store::TDynamicallyLoadedImageManager>(make_shared<shared::TDownloadPool>(
        MaxConcurrentDownloads, make_shared<shared::QNetworkAccessManagerWrapper>()));
    images->enableDiskCache(fileSystem.storeImagesFolder());
    return images;
}

TClientControllers::TClientControllers(TGameClientBase& services, std::shared_ptr<TGameWindowController> gameWindow)
    : gameWindow(std::move(gameWindow)), services(services), dialogs(this->gameWindow->findDialogPlaceholder())
{
    this->gameWindow->createGameFrame();
    createWindowControllers();
    createLogin();
    createStartScreen();
    createNews();
    createDialogs();
    createSidebars();
    connectGameActions();
    // A stored schedule is announced at once, and has to reach the button bar.
    eventsUploader->requestUpdate();
}

TClientControllers::~TClientControllers()
{
    newsDiskIO->saveNewsDataAsync(newsStorage->snapshot());
    TContextMenuController::instance.reset();
}

void TClientControllers::createWindowControllers()
{
    using keyboard::TEventFilterManager;
    QObject::connect(services.eventFilterManager.get(), &TEventFilterManager::requestDialogFocus, gameWindow.get(),
                     &TGameWindowController::releaseFocusFromChatInput);
    QObject::connect(services.eventFilterManager.get(), &TEventFilterManager::releaseDialogFocus, gameWindow.get(),
                     &TGameWindowController::bindFocusToChatInput);
    TContextMenuController::createInstance(services.engine, gameWindow->getGameWindowItem(),
                                           services.eventFilterManager);
    lenshelp = make_shared<qmlcomponents::TLenshelpManager>(services.engine, gameWindow->findMainFrame());

    // The map
    mapWindow = make_shared<TMapWindowController>(services.engine, gameWindow->findMapWindowPane(),
                                                  services.clientOptions, services.mouseInputMapper, lenshelp);
    fpsLatencyIndicator = make_shared<TFPSLatencyIndicatorController>(services.clientOptions);
    fpsLatencyIndicator->setIndicatorItem(gameWindow->findFpsLatencyIndicator());
    playtimeIndicator = make_shared<TDailyRemainingTournamentPlaytimeIndicatorController>(services.clientOptions);
    playtimeIndicator->setIndicatorItem(gameWindow->findRemainingTournamentPlaytimeIndicator());
    screenshots =
        make_shared<screenshot::TScreenshotManager>(services.clientOptions, services.fileSystemHelper, services.clock,
                                                    dialogs->window()->contentItem(), gameWindow->findMapWindowPane());

    // The chat
    chat = make_shared<TChatController>(services.config->getUIntAtLeast("CHAT", "maxChatInputHistoryLength", 1000, 1),
                                        dialogs, gameWindow->findChat(), services.engine, services.clientOptions,
                                        services.mouseInputMapper, services.fileSystemHelper, services.chatModeManager);
    QObject::connect(services.whiteBlacklist.get(), &chat::TWhiteBlacklist::messageFiltered, chat.get(),
                     &TChatController::onMessageFiltered);
    ignoreListDialog = make_shared<TWhiteBlacklistDialogController>(services.engine, dialogs, services.whiteBlacklist);

    // The bars
    actionBars =
        make_shared<TActionBarManager>(gameWindow->findHorizontalActionBars(), services.engine, dialogs,
                                       services.clientOptions, services.chatModeManager, services.eventFilterManager);
    actionBars->restoreLastAktionBarConfiguration();
    cooldownBar = make_shared<TCooldownBarController>(gameWindow->findCooldownBar());

    tutorialOverlay =
        make_shared<TTutorialOverlayController>(services.engine, gameWindow->findTutorialOverlay(),
                                                gameWindow->getGameWindowItem(), services.eventFilterManager);
}

void TClientControllers::createLogin()
{
    QQmlEngine* const engine = services.engine;
    login = authentication::createAuthenticationProcessController(services.clientOptions, services.premiumTimeStorage,
                                                                  services.assets->assetManager, services.clock, engine,
                                                                  dialogs, services.config->getUrl("loginWebService"));
    QObject::connect(gameWindow.get(), &TGameWindowController::loginRequested, login.get(),
                     &TAuthenticationProcessController::requestLoginWithCredentials);
    QObject::connect(login.get(), &TAuthenticationProcessController::authenticatedChanged, gameWindow.get(),
                     &TGameWindowController::onAuthenticatedChanged);

    disconnectReactions = make_shared<TGameSessionDisconnectReactionController>(login, gameWindow, engine, dialogs);
    connectingDialog = make_shared<TMessageDialogController>(engine, dialogs);
    configurationInvalidDialog = make_shared<TSelfClosingMessageDialog>(engine, dialogs);
    exitDialog = make_shared<TSessionDialog<TMessageDialogController>>(engine, dialogs);
    loginAdviceDialog = make_shared<TSessionDialog<TSelfClosingMessageDialog>>(engine, dialogs);
}

void TClientControllers::createStartScreen()
{
    using news::TEventsUploader;
    const auto events = make_shared<news::TEventsStorage>();
    eventsUploader = make_shared<TEventsUploader>(services.config->getClientWebServiceUrl(),
                                                  make_shared<shared::TJsonDocumentHttpPostSender>(),
                                                  services.fileSystemHelper, services.clock);
    QObject::connect(eventsUploader.get(), &TEventsUploader::updated, events.get(),
                     &news::TEventsStorage::onEventsUpdated);
    QObject::connect(eventsUploader.get(), &TEventsUploader::scheduleReceived, gameWindow->getEventsPreview(),
                     &TEventsPreviewController::onScheduleReceived);
    QObject::connect(eventsUploader.get(), &TEventsUploader::updated, gameWindow->getEventsPreview(),
                     &TEventsPreviewController::onEventScheduleUpdated);
    QObject::connect(gameWindow.get(), &TGameWindowController::startScreenNowDisplayed, eventsUploader.get(),
                     &TEventsUploader::requestUpdate);
    calendarDialog = make_shared<TCalendarDialogController>(events, services.clock, services.engine, dialogs);

    crashReportDialog = make_shared<TCrashReportDialogController>(services.engine, dialogs);
}

void TClientControllers::createNews()
{
    newsStorage = make_shared<news::TNewsStorage>();
    newsDiskIO = make_shared<news::TNewsDiskIO>(services.fileSystemHelper);
    QObject::connect(newsDiskIO.get(), &news::TNewsDiskIO::loadingNewsDataSucceeded, newsStorage.get(),
                     &news::TNewsStorage::applyNewsDataFromDisk);
    QObject::connect(login.get(), &TAuthenticationProcessController::newsFlagsReceived, newsStorage.get(),
                     &news::TNewsStorage::setPlayerFlags);
    newsDiskIO->loadNewsDataAsync();
    newsDialog = make_shared<TNewsDialogController>(services.engine, dialogs, services.config->getClientWebServiceUrl(),
                                                    newsStorage);
}

void TClientControllers::createDialogs()
{
    QQmlEngine* const engine = services.engine;
    outfitDialog = make_shared<TSelectOutfitDialogController>(services.assets->appearanceInstanceFactory,
                                                              services.clientOptions, engine, dialogs);
    hirelingNameChange = make_shared<THirelingNameChangeController>(engine, dialogs);
    serverModalDialog = make_shared<TServerModalDialogController>(engine, dialogs);
    editTextDialog = make_shared<TEditTextController>(engine, dialogs);
    reportViolationDialog = make_shared<TReportViolationController>(services.clock, engine, dialogs);
    bugReportDialog = make_shared<TBugReportDialogController>(engine, dialogs);
    aboutDialog = make_shared<TAboutDialogController>(services.fileSystemHelper, editTextDialog, engine, dialogs);
    optionsDialog = make_shared<TOptionsMenuDialogController>(
        services.clientOptions, services.slidingFpsCounter, services.fileSystemHelper, services.eventFilterManager,
        services.chatModeManager, services.minimapServices, engine, dialogs);
    QObject::connect(optionsDialog.get(), &TOptionsMenuDialogController::aboutRequested, aboutDialog.get(),
                     &TAboutDialogController::showDialog);
    QObject::connect(optionsDialog.get(), &TOptionsMenuDialogController::aboutToSaveBackup, chat.get(),
                     &TChatController::saveOpenChannels);
    blessingsDialog = make_shared<TBlessingsDialogController>(services.premiumTimeStorage, engine, dialogs);
    exivaOptionsDialog = make_shared<TExivaOptionsDialogController>(engine, dialogs);
    highscoresDialog = make_shared<THighscoresDialogController>(services.clock, engine, dialogs);
    minimapMarkerDialog =
        make_shared<TEditMinimapMarkerDialogController>(engine, dialogs, services.minimapServices->markerStorage);
    lootContainersDialog = make_shared<TManageLootContainerDialogController>(services.clientOptions, engine, dialogs);
    lootContainersDialog->setPremiumTimeStorage(services.premiumTimeStorage);
    characterTradeDialog = make_shared<TCharacterTradeDialogController>(engine, dialogs);
    deathDialog = make_shared<TDeathDialogController>(engine, dialogs);
    storeDialog = make_shared<TStoreDialogController>(createStoreImageManager(*services.fileSystemHelper),
                                                      services.clientOptions, engine, dialogs);
    tournamentDialog = make_shared<TTournamentDialogController>(services.clientOptions, engine, dialogs);
    tournamentDialog->connectToPremiumTimeStorage(services.premiumTimeStorage);
    tournamentTicketDialog = make_shared<TTournamentTicketConfigurationDialogController>(engine, dialogs);
    inspectObjectDialog = make_shared<TInspectObjectDialogController>(engine, dialogs, services.clientOptions);
    inspectPlayerDialog = make_shared<TInspectPlayerDialogController>(engine, dialogs, services.clientOptions);
    linkCopyWarningDialog = make_shared<TLinkCopyWarningDialogController>(engine, dialogs);
    amountDialog = make_shared<TSelectObjectAmountDialogController>(engine, dialogs);
    confirmStowingDialog =
        make_shared<TConfirmMoveObjectToStashDialogController>(services.clientOptions, engine, dialogs);
    stashDialog =
        make_shared<TStashDialogController>(services.mouseInputMapper, services.assets->appearancesManager,
                                            services.assets->traderStorage, services.clientOptions, engine, dialogs);
    cyclopediaDialog = make_shared<TCyclopediaDialogController>(TCyclopediaServices{
        services.assets->appearancesManager, services.clientOptions, services.mouseInputMapper, engine, dialogs});
    cyclopediaDialog->connectTabsToPremiumTimeStorage(services.premiumTimeStorage);
    marketDialog = make_shared<market::TMarketController>(engine, dialogs, services.clientOptions);
    imbuingDialog =
        make_shared<TImbuingDialogController>(services.clientOptions, services.premiumTimeStorage, engine, dialogs);
    rewardWallDialog =
        make_shared<TRewardWallDialogController>(services.clock, services.premiumTimeStorage, engine, dialogs);
    socialDialog = make_shared<TSocialDialogController>(services.clientOptions, engine, dialogs);
    socialDialog->setPremiumTimeStorage(services.premiumTimeStorage);
    socialDialog->setStaticMapData(services.cyclopediaMapStaticDataStorage);
    preyDialog = make_shared<TPreyDialogController>(services.clientOptions, engine, dialogs);
    questLogDialog = make_shared<TQuestLogController>(engine, dialogs);
    tutorialHintDialog = make_shared<TTutorialHintDialogController>(engine, dialogs);
}

void TClientControllers::createSidebars()
{
    optionsModeSwitcher = make_shared<TClientOptionsModeSwitcher>(services.clientOptions);
    sidebars = make_shared<TSidebarManager>(
        services.engine, gameWindow->findRightSidebarPlaceholder(), gameWindow->findRightSidebarManager(),
        gameWindow->findLeftSidebarPlaceholder(), gameWindow->findLeftSidebarManager());
    QObject::connect(mapWindow.get(), &TMapWindowController::unusedWidthChanged, sidebars.get(),
                     &TSidebarManager::onUnusedWidthChanged);
    mapWindow->onUnusedWidthChanged();

    panels = make_shared<TSidebarPanelsManager>(sidebars, services.clientOptions, services.mouseInputMapper, dialogs);
    panels->setMinimapStorages(services.minimapServices->tileStorage, services.minimapServices->markerStorage);
    panels->setPremiumTimeStorage(services.premiumTimeStorage);

    widgets = make_shared<TSidebarWidgetsManager>(
        TWidgetServices{services.engine, gameWindow->getGameWindowItem(), sidebars, services.clientOptions,
                        services.mouseInputMapper, services.eventFilterManager, services.premiumTimeStorage, dialogs});
    QObject::connect(optionsModeSwitcher.get(), &TClientOptionsModeSwitcher::configureSidebarFromClientOptions,
                     widgets.get(), &TSidebarWidgetsManager::restoreSidebarConfigurationFromOptions);
    QObject::connect(optionsModeSwitcher.get(), &TClientOptionsModeSwitcher::configureSidebarFromClientOptions,
                     panels.get(), &TSidebarPanelsManager::reorderPanelsFromOptions);
    panels->connectToSidebarWidgetsManager(*widgets);
    addDialogButtons(panels->buttonBar());
}

void TClientControllers::addDialogButtons(TButtonBarController& buttonBar) const
{
    using T = TButtonBarController;
    buttonBar.addButton(T::CYCLOPEDIA_DIALOG, make_shared<TCyclopediaButtonController>());
    buttonBar.addButton(T::SOCIAL_DIALOG, make_shared<TSocialButtonController>(socialDialog));
    buttonBar.addButton(T::HIGHSCORES_DIALOG);
    buttonBar.addButton(T::QUEST_DIALOG);
    buttonBar.addButton(T::PREY_DIALOG);
    buttonBar.addButton(T::COMPENDIUM_DIALOG, make_shared<TNewsButtonController>());
    buttonBar.addButton(T::LENSHELP);
    buttonBar.addButton(T::DAILY_REWARD_DIALOG);
    buttonBar.addButton(T::TOURNAMENT_DIALOG);
    buttonBar.setStoreButton(make_shared<TStoreButtonController>());
}

/// Controllers and services that take part in games: in this order they see a game action and learn of a new session.
/// What each of them is given follows from the functions that it has.
template <typename TVisit>
void TClientControllers::visitParticipants(const TVisit& visit) const
{
    const auto visitEach = [&visit](const auto&... participants) { (visit(*participants), ...); };
    // clang-format off
    visitEach(gameWindow->getTargetSelectionController()
        , services.keyboardShortcutHandler
        , fpsLatencyIndicator
        , services.openWebsiteGameActionHandler
        , services.clipboardGameActionHandler
        , lenshelp
        , calendarDialog
        , linkCopyWarningDialog
        , tutorialOverlay
        , TContextMenuController::instance
        , optionsModeSwitcher
        , services.chatModeManager
        , gameWindow
        , aboutDialog
        , services.textCopyController
        , hirelingNameChange
        , playtimeIndicator
        , panels
        , widgets
        , outfitDialog
        , serverModalDialog
        , disconnectReactions
        , chat
        , gameWindow->getStatusBarController()
        , cooldownBar
        , actionBars
        , services.whiteBlacklist
        , reportViolationDialog
        , optionsDialog
        , bugReportDialog
        , mapWindow
        , cyclopediaDialog
        , socialDialog
        , amountDialog
        , confirmStowingDialog
        , stashDialog
        , editTextDialog
        , inspectObjectDialog
        , inspectPlayerDialog
        , blessingsDialog
        , exivaOptionsDialog
        , highscoresDialog
        , screenshots
        , deathDialog
        , lootContainersDialog
        , characterTradeDialog
        , marketDialog
        , imbuingDialog
        , rewardWallDialog
        , storeDialog
        , tournamentDialog
        , tournamentTicketDialog
        , ignoreListDialog
        , minimapMarkerDialog
        , loginAdviceDialog
        , exitDialog
        , preyDialog
        , questLogDialog
        , newsDialog
        , tutorialHintDialog
        , login
    );
    // clang-format on
}

void TClientControllers::connectGameActions() const
{
    visitParticipants(
        [&router = *services.gameActionRouter](auto& participant) { addParticipant(router, participant); });
}

void TClientControllers::tellSession(const std::shared_ptr<game::IGameSession>& session) const
{
    visitParticipants([&session](auto& participant) {
        if constexpr (requires { participant.setGameSession(session); })
            participant.setGameSession(session);
    });
    services.balances->connectToGameSession(session);
}

void TClientControllers::prepareFrame(game::IGameSession& session, qint64 predictedTimestamp)
{
    mapWindow->updateFrame();
    panels->triggerUpdate();
    widgets->triggerUpdate();
    updateCooldowns(predictedTimestamp);
    tutorialOverlay->updateOverlayItems();
    deathDialog->advanceCountdown();
    fpsLatencyIndicator->update(session, services.slidingFpsCounter->currentFramesPerSecond());
}

/// The blow that starts a cooldown fills its frame with numbers and lines of chat, so the icons follow in the next one.
void TClientControllers::updateCooldowns(qint64 frameTime)
{
    areCooldownsLate = !areCooldownsLate && cooldownBar->hasChanged();
    if (areCooldownsLate)
        return;
    cooldownBar->updateCooldownDisplay(frameTime);
    actionBars->updateCooldowns(frameTime);
}

void TClientControllers::savePendingChanges() const
{
    panels->saveCurrentOpenPanels();
    widgets->savePendingChanges();
}

}
