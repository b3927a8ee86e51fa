#include "gamewindow/panels/buttonbarcontroller.h"

#include "config/clientoptions.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "input/gameactions.h"
#include "shared/guardedcall.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace input;
using shared::EWidgetType;

namespace {

using T = TButtonBarController;

constexpr std::pair<T::EButtons, EWidgetType> WidgetButtons[] = {
    {T::SKILLS_WIDGET, EWidgetType::Skills},
    {T::BATTLE_WIDGET, EWidgetType::BattleList},
    {T::PARTY_WIDGET, EWidgetType::PartyList},
    {T::VIP_WIDGET, EWidgetType::Vip},
    {T::SPELLS_WIDGET, EWidgetType::SpellList},
    {T::QUEST_TRACKER_WIDGET, EWidgetType::QuestTracker},
    {T::UNJUSTIFIED_WIDGET, EWidgetType::UnjustifiedPoints},
    {T::PREY_WIDGET, EWidgetType::Prey},
    {T::ANALYTICS_WIDGET, EWidgetType::AnalyticsSelector},
    {T::BESTIARY_TRACKER_WIDGET, EWidgetType::BestiaryTracker},
    {T::TOURNAMENT_LEADERBOARD_WIDGET, EWidgetType::TournamentLeaderboard},
};

/// Empty for the buttons that have a controller of their own.
std::shared_ptr<IGameAction> actionOf(int button)
{
    for (const auto& [widgetButton, widget] : WidgetButtons)
        if (widgetButton == button)
            return makeGameAction<TGameActionToggleWidget>(widget);

    switch (button) {
    case T::QUEST_DIALOG:
        return makeGameAction<TGameActionSimple>(EGameActionType::ShowQuestlog);
    case T::PREY_DIALOG:
        return makeGameAction<TGameActionOpenPreyDialog>();
    case T::DAILY_REWARD_DIALOG:
        return makeGameAction<TGameActionSimple>(EGameActionType::RequestOpenRewardWall);
    case T::TOURNAMENT_DIALOG:
        return makeGameAction<TGameActionOpenTournamentDialog>();
    case T::LENSHELP:
        return makeGameAction<TGameActionSimple>(EGameActionType::StartLenshelp);
    case T::HIGHSCORES_DIALOG:
        return makeGameAction<TGameActionOpenHighscoresDialog>();
    default:
        return nullptr;
    }
}

}

TButtonBarController::TButtonBarController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                           QQuickItem* dialogPlaceholder)
    : clientOptions(std::move(clientOptions)), logoutDialog(qmlEngine, dialogPlaceholder)
{
    logoutDialog.setCloseOnButtonClick(true);
    connect(&logoutDialog, &TMessageDialogController::acceptClicked, this, &T::onLogoutConfirmed);
    connect(this->clientOptions.get(), &config::TClientOptions::buttonBarOptionsChanged, this,
            &T::onButtonOptionsChanged);
    onButtonOptionsChanged();
}

TButtonBarController::~TButtonBarController() = default;

void TButtonBarController::onButtonOptionsChanged()
{
    buttonsModel->setEntries(clientOptions->buttonBarOptions());
}

void TButtonBarController::connectToGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    logoutDialog.close();
    sessionConnections.disconnectAll();
    setLeaderboardWidgetEnabled(false);
    sidebarOptions = session ? session->getSidebarOptions() : nullptr;
    if (!sidebarOptions)
        return;

    sessionConnections.addConnection(connect(sidebarOptions.get(),
                                             &config::TSidebarOptions::sidebarPanelsOptionsChanged, this,
                                             &T::applyControlButtonsVisibleFromOptions));
    sessionConnections.addConnection(connect(session.get(), &game::IGameSession::worldTournamentTypeSet, this,
                                             [this](game::EWorldTournamentType type) {
                                                 setLeaderboardWidgetEnabled(type != game::EWorldTournamentType::None);
                                             }));
    applyControlButtonsVisibleFromOptions();
}

void TButtonBarController::connectToPremiumTimeStorage(std::shared_ptr<game::TPremiumTimeStorage> storage)
{
    if (premiumTimeStorage)
        premiumTimeStorage->disconnect(this);
    premiumTimeStorage = std::move(storage);
    connect(premiumTimeStorage.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this, &T::premiumTimeChanged);
    emit premiumTimeChanged();
}

bool TButtonBarController::hasPremiumStatus() const
{
    return premiumTimeStorage && premiumTimeStorage->isPremium();
}

// The grid

void TButtonBarController::applyControlButtonsVisibleFromOptions()
{
    setControlButtonsVisible(sidebarOptions->sidebarPanelsOptions().controlButtonsVisible);
}

void TButtonBarController::setControlButtonsVisible(bool visible)
{
    if (std::exchange(controlButtonsVisible, visible) == visible)
        return;

    if (sidebarOptions) {
        config::TSidebarPanelsOptions options = sidebarOptions->sidebarPanelsOptions();
        options.controlButtonsVisible = visible;
        sidebarOptions->setSidebarPanelsOptions(options);
    }
    emit controlButtonsVisibleChanged();
}

void TButtonBarController::onControlButtonClicked(int Button)
{
    if (Button == PARTY_WIDGET && !hasPremiumStatus())
        emit publishGameAction(makeGameAction<TGameActionOpenStore>(store::TStoreOpenParameters::atPremiumTime()));
    else if (const auto action = actionOf(Button))
        emit publishGameAction(action);
}

void TButtonBarController::onWidgetVisible(EWidgetType type)
{
    openWidgets.insert(type);
    emit buttonDownChanged();
}

void TButtonBarController::onWidgetHidden(EWidgetType type)
{
    openWidgets.erase(type);
    emit buttonDownChanged();
}

QVariantList TButtonBarController::getButtonsDown() const
{
    QVariantList buttons;
    for (const auto& [button, widget] : WidgetButtons)
        if (openWidgets.contains(widget))
            buttons += int(button);
    return buttons;
}

void TButtonBarController::handleGameAction(const IGameAction& action)
{
    switch (action.getType()) {
    case EGameActionType::DailyRewardReadyToPickUp:
        setRewardWallHighlighted(true);
        break;
    case EGameActionType::DailyRewardNotReadyToPickUp:
        setRewardWallHighlighted(false);
        break;
    case EGameActionType::HighlightTournamentButton:
        setTournamentHighlighted(static_cast<const TGameActionHighlightTournamentButton&>(action).enabled);
        break;
    }
}

void TButtonBarController::setRewardWallHighlighted(bool highlighted)
{
    if (std::exchange(highlightRewardWallButton, highlighted) != highlighted)
        emit highlightRewardWallButtonChanged();
}

void TButtonBarController::setTournamentHighlighted(bool highlighted)
{
    if (std::exchange(highlightTournamentButton, highlighted) == highlighted)
        return;
    // The player has seen it; the start screen counts the days until the next time from now.
    if (!highlighted)
        clientOptions->setDateTimeOption(config::EClientOption::TournamentButtonLastHighlightDateTime,
                                         QDateTime::currentDateTime());
    emit highlightTournamentButtonChanged();
}

void TButtonBarController::setLeaderboardWidgetEnabled(bool enabled)
{
    if (std::exchange(isLeaderboardWidgetEnabled, enabled) != enabled)
        emit leaderboardButtonEnabledChanged();
}

// The fixed buttons

void TButtonBarController::onOptionsButtonClicked()
{
    emit publishGameAction(makeGameAction<TGameActionOpenOptionsMenuDialog>());
}

void TButtonBarController::onLogoutButtonClicked()
{
    shared::callGuarded(this, [this] {
        logoutDialog.showWarning(qtTrId("buttonbar_logout_warning"), createYesNoMessageDialogButtons());
    });
}

void TButtonBarController::onLogoutConfirmed()
{
    emit publishGameAction(makeGameAction<TGameActionQuitGame>(true));
}

}
