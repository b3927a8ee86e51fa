#include "gamewindow/frame/gamewindowcontroller.h"

#include "config/clientoptions.h"
#include "config/renderer.h"
#include "cyclopedia/staticdata.h"
#include "gamewindow/draganddropcontroller.h"
#include "gamewindow/frame/capslock.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/mousecursorcontroller.h"
#include "gamewindow/statusbar/statusbarcontroller.h"
#include "gamewindow/targetselectioncontroller.h"
#include "input/gameactions.h"
#include "keyboard/eventfiltermanager.h"
#include "qmlcomponents/quickitems.h"
#include "shared/guardedcall.h"
#include "shared/text/texts.h"

#include <QCoreApplication>
#include <QQuickWindow>

namespace velmo::gamewindow {

using namespace std::chrono_literals;
using config::EClientOption;

namespace {

constexpr auto LiveInformationInterval = 29s;
constexpr QRgb StartScreenColor = 0x041020;

}

TGameWindowController::TGameWindowController(QQmlEngine* qmlEngine,
                                             std::shared_ptr<config::TClientOptions> clientOptions,
                                             QQuickItem* placeholderItem,
                                             std::shared_ptr<keyboard::TEventFilterManager> eventFilterManager,
                                             const QUrl& hintsUrl, const QUrl& clientWebServiceUrl,
                                             std::shared_ptr<shared::IClockService> clockService)
    : qmlEngine(qmlEngine)
    , clientOptions(std::move(clientOptions))
    , placeholderItem(placeholderItem)
    , eventFilterManager(std::move(eventFilterManager))
    , statusBarController(std::make_unique<TStatusBarController>(this->clientOptions))
    , hintArea(hintsUrl, clockService)
    , eventsPreview(this->clientOptions, clockService)
    , liveInformationUploader(clientWebServiceUrl, std::make_shared<shared::TJsonDocumentHttpPostSender>())
    , boostedCreatureUploader(clientWebServiceUrl, std::make_shared<shared::TJsonDocumentHttpPostSender>())
{
    using T = TGameWindowController;
    connect(this->clientOptions.get(), &config::TClientOptions::optionChanged, this, &T::onOptionChanged);
    connect(&hintArea, &THintArea::titleChanged, this, &T::hintAreaTitleChanged);
    connect(&hintArea, &THintArea::richTextChanged, this, &T::hintAreaRichTextChanged);
    connect(&liveInformationUploader, &game::TLiveInformationRequestUploader::newLiveInformationReceived, this,
            &T::liveInformationChanged);
    connect(&boostedCreatureUploader, &game::TBoostedCreatureRequestUploader::boostedCreatureReceived, this,
            &T::boostedCreatureRaceChanged);
    connect(&eventsPreview, &TEventsPreviewController::tournamentIsHappeningChanged, this,
            &T::tournamentIsHappeningChanged);
    connect(&eventsPreview, &TEventsPreviewController::publishGameAction, this, &T::publishGameAction);

    switchToStartScreen();
}

TGameWindowController::~TGameWindowController()
{
    eventFilterManager->setDiscardUnhandledMouseButtons(false);
    delete pendingMessageDialog;
    // Their bindings read this controller, and each other's items.
    for (QQuickItem* const item : {gameFrameItem.data(), gameWindowItem.data()})
        qmlcomponents::deleteQuickItemLater(item);
}

void TGameWindowController::createGameWindow()
{
    gameWindowItem =
        qmlcomponents::createQuickItemFromUrl(QUrl("qrc:/qml/gamewindow.qml"), qmlEngine, placeholderItem,
                                              placeholderItem, {{"controller", QVariant::fromValue<QObject*>(this)}});
    renderDriverItem = findItem("renderDriver");
    placeholderItem->setProperty("backgroundImageVisible", true);

    auto* const dragAndDrop =
        new TDragAndDropController(gameWindowItem, findItem("dragApperanceInstanceIcon"), gameWindowItem);
    qmlEngine->rootContext()->setContextProperty(TDragAndDropController::ContextProperty, dragAndDrop);
    targetSelectionController = new TTargetSelectionController(gameWindowItem);
    // One click can't serve both.
    connect(targetSelectionController, &TTargetSelectionController::started, dragAndDrop,
            &TDragAndDropController::endDrag);

    placeholderItem->setProperty("backgroundImageSmooth", clientOptions->isSmoothFilteringEnabled());
    eventFilterManager->setDiscardUnhandledMouseButtons(true);
}

void TGameWindowController::createGameFrame()
{
    const QVariantMap properties{{"controller", QVariant::fromValue<QObject*>(this)},
                                 {"gameWindow", QVariant::fromValue<QQuickItem*>(gameWindowItem)}};
    gameFrameItem = qmlcomponents::createQuickItemFromUrl(QUrl("qrc:/qml/GameFrame.qml"), qmlEngine,
                                                          findItem("gameFrame"), gameWindowItem, properties);
    gameWindowItem->setProperty("frame", QVariant::fromValue(gameFrameItem.data()));

    connect(clientOptions.get(), &config::TClientOptions::gameWindowControllerOptionsChanged, this,
            &TGameWindowController::onClientOptionsChangedAfterShowGameWindows);
    onClientOptionsChangedAfterShowGameWindows();
}

QQuickItem* TGameWindowController::findItem(const char* objectName) const
{
    return gameWindowItem ? gameWindowItem->findChild<QQuickItem*>(objectName) : nullptr;
}

void TGameWindowController::switchToStartScreen()
{
    hintArea.updateHint();
    liveInformationUploader.startRefreshing(LiveInformationInterval);
    boostedCreatureUploader.requestUpdate();
    setInGame(false);
    updateCapsLock();
    qApp->installEventFilter(this);
    emit startScreenNowDisplayed();
}

void TGameWindowController::switchToGameScreen()
{
    liveInformationUploader.stopRefreshing();
    setInGame(true);
    qApp->removeEventFilter(this);
    emit gameScreenNowDisplayed();
}

void TGameWindowController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    if (!pGameAction || pGameAction->getType() != input::EGameActionType::ToggleFullscreen)
        return;
    config::TClientWindowOptions window = clientOptions->clientWindowOptions();
    window.isBorderless = !window.isBorderless;
    clientOptions->setClientWindowOptions(window);
}

void TGameWindowController::setInGame(bool inGame)
{
    if (inGame == isInGame)
        return;

    isInGame = inGame;
    placeholderItem->setProperty("backgroundImageVisible", !inGame);
    eventFilterManager->setKeyboardShortcutsEnabled(inGame);
    eventFilterManager->setPlayerMovementEnabled(inGame);
    if (QQuickWindow* window = placeholderItem->window())
        window->setColor(inGame ? QColor(Qt::black) : QColor(StartScreenColor));
    emit gameWindowStateChanged();
}

QString TGameWindowController::getGameWindowState() const
{
    return isInGame ? QStringLiteral("INGAME") : QString();
}

bool TGameWindowController::eventFilter(QObject* watched, QEvent* event)
{
    // The key may also have been pressed while another program had the keyboard.
    if (watched->isWindowType() && (event->type() == QEvent::KeyRelease || event->type() == QEvent::FocusIn))
        updateCapsLock();
    return false;
}

void TGameWindowController::updateCapsLock()
{
    const bool isActive = readCapsLockState();
    if (std::exchange(isCapsLockActive, isActive) != isActive)
        emit isCapsLockActiveChanged();
}

// Options

void TGameWindowController::onOptionChanged(int option)
{
    switch (option) {
    case EClientOption::MapWindowHeight:
        applyMapWindowHeight();
        break;
    case EClientOption::StatusBarEnabled:
        emit statusBarVisibilityChanged();
        break;
    case EClientOption::LoginEmailAddress:
        emit initialLoginEmailChanged();
        break;
    case EClientOption::ShowEMailAsPlainText:
        emit showEmailChanged();
        break;
    case EClientOption::RememberLoginEmail:
        emit rememberEmailChanged();
        break;
    }
}

void TGameWindowController::onClientOptionsChangedAfterShowGameWindows()
{
    placeholderItem->setProperty("backgroundImageSmooth", clientOptions->isSmoothFilteringEnabled());
    findCooldownBar()->setVisible(clientOptions->getBoolOption(EClientOption::CooldownBarEnabled));
    applyMapWindowHeight();
}

void TGameWindowController::applyMapWindowHeight()
{
    if (QQuickItem* pane = findItem("gamewindowUpperPane"))
        pane->setProperty("desiredMapWindowHeight", clientOptions->getIntOption(EClientOption::MapWindowHeight));
}

void TGameWindowController::mapWindowHeightChanged(int NewHeight)
{
    clientOptions->setIntOption(EClientOption::MapWindowHeight, NewHeight);
}

QObject* TGameWindowController::getStatusBarObject() const
{
    return statusBarController.get();
}

bool TGameWindowController::isStatusBarVisible() const
{
    return clientOptions->getBoolOption(EClientOption::StatusBarEnabled);
}

void TGameWindowController::askToKeepRenderer(int renderer)
{
    pendingMessageDialog = new TMessageDialogController(qmlEngine, findDialogPlaceholder(), this);
    connect(pendingMessageDialog, &TMessageDialogController::buttonClicked, this,
            [this, renderer](EMessageDialogButtonIdentifier button) { onKeepRendererAnswered(button, renderer); });
    pendingMessageDialog->showMessage(
        qtTrId("info"), qtTrId("keep_renderer_after_restart").arg(config::rendererText(config::EQtRenderer(renderer))),
        createYesNoMessageDialogButtons());
}

void TGameWindowController::onKeepRendererAnswered(EMessageDialogButtonIdentifier button, int renderer)
{
    if (button == ButtonYes) {
        clientOptions->setRendererOption(renderer);
        clientOptions->setRendererChangeConfirmationRequired(false);
        clientOptions->save();
    }
    pendingMessageDialog->close();
    std::exchange(pendingMessageDialog, nullptr)->deleteLater();
}

// The login mask

QString TGameWindowController::getInitialLoginEmail() const
{
    return clientOptions->getStringOption(EClientOption::LoginEmailAddress);
}

bool TGameWindowController::getShowEmailAsPlainText() const
{
    return clientOptions->getBoolOption(EClientOption::ShowEMailAsPlainText);
}

void TGameWindowController::setShowEmailAsPlainText(bool show)
{
    clientOptions->setBoolOption(EClientOption::ShowEMailAsPlainText, show);
}

bool TGameWindowController::getRememberEmail() const
{
    return clientOptions->getBoolOption(EClientOption::RememberLoginEmail);
}

void TGameWindowController::setRememberEmail(bool remember)
{
    clientOptions->setBoolOption(EClientOption::RememberLoginEmail, remember);
    if (!remember)
        clientOptions->setStringOption(EClientOption::LoginEmailAddress, {});
}

bool TGameWindowController::isAnyDialogOpen() const
{
    return eventFilterManager->isDialogOpen();
}

void TGameWindowController::loginPressed(const QString& EMailAddress, const QString& Password)
{
    shared::callGuarded(this, [&] { emit loginRequested(EMailAddress, Password); });
}

void TGameWindowController::onAuthenticatedChanged(bool authenticated)
{
    isAuthenticated = authenticated;
    emit authenticatedStateChanged();
}

// Around the login mask

void TGameWindowController::publish(int actionType)
{
    emit publishGameAction(input::makeGameAction<input::TGameActionSimple>(actionType));
}

void TGameWindowController::optionsPressed()
{
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenOptionsMenuDialog>());
}

void TGameWindowController::velmoLogoPressed()
{
    publish(eventsPreview.isTournamentRunning() ? input::EGameActionType::OpenTournamentDetailsUrl
                                                : input::EGameActionType::OpenWebsiteUrl);
}

void TGameWindowController::linkClicked(const QString& Url)
{
    emit publishGameAction(input::makeGameAction<input::TGameActionOpenUrl>(Url));
}

void TGameWindowController::linkHoverChanged(bool IsOverLink)
{
    if (const auto cursor = TMouseCursorController::instance)
        cursor->setPointingHand(IsOverLink);
}

QString TGameWindowController::getDragonLogoSource() const
{
    return eventsPreview.isTournamentRunning() ? "/images/skin/classic/client-dragon-logo-tournament.gif"
                                               : "/images/skin/classic/client-dragon-logo-regular.png";
}

QString TGameWindowController::getBoostedCreatureName() const
{
    return shared::capitalizeWords(cyclopedia::findStaticMonsterInformation(quint16(getBoostedCreatureRace())).name);
}

}
