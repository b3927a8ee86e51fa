#include "gamewindow/panels/premiumpanelcontroller.h"

#include "game/igamesession.h"
#include "game/premiumprotocolmessagehandler.h"
#include "game/premiumtimestorage.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "store/storeopenparameters.h"
#include "store/storeprotocolmessagehandler.h"

namespace velmo::gamewindow {

using namespace std::chrono_literals;

namespace {

constexpr quint32 DaysOfReminding = 3;
constexpr auto FeatureListHighlight = 5s;
constexpr auto DeeplinkHighlight = 10min;
/// The experience boosts. Links to them don't make the button call.
constexpr int UnrelatedCategoryType = 1;

}

TPremiumPanelController::TPremiumPanelController()
{
    premiumMessagesByFeature[game::EPremiumFeature::RenewPremium] = renewMessage;
    connect(&highlightTimer, &QTimer::timeout, this, &TPremiumPanelController::stopHighlight);
}

TPremiumPanelController::~TPremiumPanelController()
{
    // Before the messages that it shows.
    releasePanelQuickItem();
}

void TPremiumPanelController::setPanelQuickItem(QQuickItem* item)
{
    TSidebarPanelControllerBase::setPanelQuickItem(item);
    connect(item, &QQuickItem::visibleChanged, this, [this, item] { emit isVisibleChanged(item->isVisible()); });
    hide();
}

void TPremiumPanelController::setGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    sessionConnections.disconnectAll();
    // They were meant for the session before.
    premiumMessages.clear();
    emit premiumMessagesChanged();
    stopHighlight();
    if (!session) {
        hide();
        return;
    }

    sessionConnections.follow(session->getPremiumProtocolMessageHandler(),
                              &game::TPremiumProtocolMessageHandler::newPremiumFeatureList, this,
                              &TPremiumPanelController::onNewPremiumFeatureList);
    sessionConnections.follow(session->getStoreProtocolMessageHandler(),
                              &store::TStoreProtocolMessageHandler::storeButtonDeeplinkChanged, this,
                              &TPremiumPanelController::onStoreDeeplinkChanged);
    if (shouldShowPanel())
        showFolded();
}

void TPremiumPanelController::setPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage)
{
    premiumTimeStorage = std::move(storage);
    connect(premiumTimeStorage.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this,
            &TPremiumPanelController::onPremiumTimeChanged);
    onPremiumTimeChanged();
}

void TPremiumPanelController::onPremiumTimeChanged()
{
    renewMessage->setDays(int(premiumTimeStorage->getRemainingPremiumDays()));
}

bool TPremiumPanelController::shouldShowPanel() const
{
    if (!premiumTimeStorage || !premiumTimeStorage->hasPremiumTime())
        return true;
    return premiumTimeStorage->getPremiumStatus() == game::EPremiumStatus::PremiumWithEnd &&
           premiumTimeStorage->getRemainingPremiumDays() <= DaysOfReminding;
}

void TPremiumPanelController::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input;
    act(action, this, on(EGameActionType::TogglePremiumPanel, &TPremiumPanelController::toggle),
        [this](const TGameActionChangeTutorialModeEnabled& tutorial) {
            if (tutorial.enabled)
                hide();
            else if (shouldShowPanel())
                showFolded();
        });
}

void TPremiumPanelController::toggle()
{
    stopHighlight();
    // Who never had premium keeps the panel.
    if (premiumTimeStorage && !premiumTimeStorage->hasPremiumTime())
        return;
    if (panelQuickItem && panelQuickItem->isVisible())
        hide();
    else
        showFolded();
}

void TPremiumPanelController::showFolded()
{
    setMaximized(false);
    show();
}

void TPremiumPanelController::setMaximized(bool maximized)
{
    if (std::exchange(isMaximized, maximized) == maximized)
        return;
    emit maximziedChanged();
    stopHighlight();
}

void TPremiumPanelController::onNewPremiumFeatureList(const std::vector<game::EPremiumFeature>& features)
{
    premiumMessages.clear();
    for (const game::EPremiumFeature feature : features)
        premiumMessages += premiumMessagesByFeature.at(feature).get();
    emit premiumMessagesChanged();
    startHighlight(FeatureListHighlight);
}

void TPremiumPanelController::onStoreDeeplinkChanged(const store::TStoreOpenParameters& deeplink)
{
    if (deeplink.kind != shared::EStoreTarget::HomePage && deeplink.categoryType != UnrelatedCategoryType)
        startHighlight(DeeplinkHighlight);
}

void TPremiumPanelController::startHighlight(std::chrono::milliseconds duration)
{
    if (isMaximized || highlightTimer.remainingTimeAsDuration() >= duration)
        return;
    highlightTimer.start(duration);
    if (!std::exchange(highlighted, true))
        emit highlightMaximizeButtonChanged();
}

void TPremiumPanelController::stopHighlight()
{
    highlightTimer.stop();
    if (std::exchange(highlighted, false))
        emit highlightMaximizeButtonChanged();
}

}
