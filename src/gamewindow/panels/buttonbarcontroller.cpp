#include "gamewindow/panels/buttonbarcontroller.h"

#include "config/clientoptions.h"
#include "config/sidebaroptions.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/guardedcall.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace input;
using shared::EWidgetType;

namespace {

using T = TButtonBarController;

template <int Type>
std::shared_ptr<IGameAction> simple()
{
    return makeGameAction<TGameActionSimple>(Type);
}

template <typename TAction>
std::shared_ptr<IGameAction> create()
{
    return makeGameAction<TAction>();
}

struct TBarButton {
    T::EButtons button;
    /// What it is for: a widget or an action. Neither for a button that its feature drives.
    std::optional<EWidgetType> widget;
    std::shared_ptr<IGameAction> (*createAction)();
    const char* image;
    const char* openText;
    const char* closeText;
    const char* helpText;
};

constexpr TBarButton Buttons[] = {
    {T::SKILLS_WIDGET, EWidgetType::Skills, nullptr, "qrc:/images/button-skills-up.png",
     QT_TRID_NOOP("buttonbar_skillswidget_open_tooltip"), QT_TRID_NOOP("buttonbar_skillswidget_close_tooltip"),
     QT_TRID_NOOP("buttonbar_lenshelp_skills")},
    {T::BATTLE_WIDGET, EWidgetType::BattleList, nullptr, "qrc:/images/button-battlelist-up.png",
     QT_TRID_NOOP("buttonbar_battlewidget_open_tooltip"), QT_TRID_NOOP("buttonbar_battlewidget_close_tooltip"),
     QT_TRID_NOOP("buttonbar_lenshelp_battle")},
    {T::PARTY_WIDGET, EWidgetType::PartyList, nullptr, "qrc:/images/icon-battlelist-party-button.png",
     QT_TRID_NOOP("buttonbar_partylist_open_tooltip"), QT_TRID_NOOP("buttonbar_partylist_close_tooltip"),
     QT_TRID_NOOP("buttonbar_lenshelp_party")},
    {T::VIP_WIDGET, EWidgetType::Vip, nullptr, "qrc:/images/button-viplist-up.png",
     QT_TRID_NOOP("buttonbar_vipwidget_open_tooltip"), QT_TRID_NOOP("buttonbar_vipwidget_close_tooltip"),
     QT_TRID_NOOP("buttonbar_lenshelp_vip")},
    {T::SPELLS_WIDGET, EWidgetType::SpellList, nullptr, "qrc:/images/button-spelllistwidget-up.png",
     QT_TRID_NOOP("buttonbar_spelllistwidget_open_tooltip"), QT_TRID_NOOP("buttonbar_spelllistwidget_close_tooltip"),
     QT_TRID_NOOP("buttonbar_lenshelp_spells")},
    {T::QUEST_DIALOG, std::nullopt, simple<EGameActionType::ShowQuestlog>, "qrc:/images/button-questlog-up.png",
     QT_TRID_NOOP("buttonbar_questdialog_open_tooltip"), "", QT_TRID_NOOP("buttonbar_lenshelp_quests")},
    {T::QUEST_TRACKER_WIDGET, EWidgetType::QuestTracker, nullptr, "qrc:/images/skin/classic/icon-questtracker.png",
     QT_TRID_NOOP("buttonbar_questtracker_open_tooltip"), QT_TRID_NOOP("buttonbar_questtracker_close_tooltip"),
     QT_TRID_NOOP("buttonbar_lenshelp_questtracker")},
    {T::UNJUSTIFIED_WIDGET, EWidgetType::UnjustifiedPoints, nullptr, "qrc:/images/button-unjustpoints-up.png",
     QT_TRID_NOOP("buttonbar_unjustwidget_open_tooltip"), QT_TRID_NOOP("buttonbar_unjustwidget_close_tooltip"),
     QT_TRID_NOOP("buttonbar_lenshelp_unjustified")},
    {T::PREY_DIALOG, std::nullopt, create<TGameActionOpenPreyDialog>, "qrc:/images/skin/classic/icon-preydialogue.png",
     QT_TRID_NOOP("buttonbar_preydialog_tooltip"), "", QT_TRID_NOOP("buttonbar_lenshelp_prey_window")},
    {T::PREY_WIDGET, EWidgetType::Prey, nullptr, "qrc:/images/button-preywidget-up.png",
     QT_TRID_NOOP("buttonbar_preywidget_open_tooltip"), QT_TRID_NOOP("buttonbar_preywidget_close_tooltip"),
     QT_TRID_NOOP("buttonbar_lenshelp_prey_widget")},
    {T::DAILY_REWARD_DIALOG, std::nullopt, simple<EGameActionType::RequestOpenRewardWall>,
     "qrc:/images/button-rewardwall-up.png", QT_TRID_NOOP("buttonbar_rewardwall_open_tooltip"), "",
     QT_TRID_NOOP("buttonbar_lenshelp_dailyreward")},
    {T::ANALYTICS_WIDGET, EWidgetType::AnalyticsSelector, nullptr, "qrc:/images/button-analyticsselector-up.png",
     QT_TRID_NOOP("buttonbar_analyticsselector_open_tooltip"),
     QT_TRID_NOOP("buttonbar_analyticsselector_close_tooltip"), QT_TRID_NOOP("buttonbar_lenshelp_analytics")},
    {T::COMPENDIUM_DIALOG, std::nullopt, nullptr, "qrc:/images/button-compendium-up.png",
     QT_TRID_NOOP("buttonbar_news_open_tooltip"), "", QT_TRID_NOOP("buttonbar_lenshelp_compendium")},
    {T::CYCLOPEDIA_DIALOG, std::nullopt, nullptr, "qrc:/images/button-cyclopedia-up.png",
     QT_TRID_NOOP("buttonbar_cyclopedia_tooltip"), "", QT_TRID_NOOP("buttonbar_lenshelp_cyclopedia")},
    {T::BESTIARY_TRACKER_WIDGET, EWidgetType::BestiaryTracker, nullptr,
     "qrc:/images/skin/classic/icon-bestiarytracker.png", QT_TRID_NOOP("buttonbar_bestiarytracker_open_tooltip"),
     QT_TRID_NOOP("buttonbar_bestiarytracker_close_tooltip"), QT_TRID_NOOP("buttonbar_lenshelp_bestiarytracker")},
    {T::SOCIAL_DIALOG, std::nullopt, nullptr, "qrc:/images/button-social-up.png",
     QT_TRID_NOOP("buttonbar_social_open_tooltip"), "", QT_TRID_NOOP("buttonbar_lenshelp_social")},
    {T::TOURNAMENT_LEADERBOARD_WIDGET, EWidgetType::TournamentLeaderboard, nullptr,
     "qrc:/images/button-leaderboard-up.png", QT_TRID_NOOP("buttonbar_leaderboard_open_tooltip"),
     QT_TRID_NOOP("buttonbar_leaderboard_close_tooltip"), QT_TRID_NOOP("buttonbar_lenshelp_tournament_leaderboard")},
    {T::TOURNAMENT_DIALOG, std::nullopt, create<TGameActionOpenTournamentDialog>,
     "qrc:/images/button-tournament-up.png", QT_TRID_NOOP("buttonbar_tournament_open_tooltip"), "",
     QT_TRID_NOOP("buttonbar_lenshelp_tournament")},
    {T::LENSHELP, std::nullopt, simple<EGameActionType::StartLenshelp>, "qrc:/images/skin/classic/icon-lenshelp.png",
     QT_TRID_NOOP("buttonbar_lenshelp_tooltip"), "", QT_TRID_NOOP("buttonbar_lenshelp_lenshelp")},
    {T::HIGHSCORES_DIALOG, std::nullopt, create<TGameActionOpenHighscoresDialog>,
     "qrc:/images/button-highscores-up.png", QT_TRID_NOOP("buttonbar_highscores_open_tooltip"), "",
     QT_TRID_NOOP("buttonbar_lenshelp_highscores")},
};

static_assert(std::size(Buttons) == config::NumberOfBarButtons,
              "config/clientoptions.h counts the buttons that the bar shows at first");

const TBarButton* find(int button)
{
    const auto* const found = std::ranges::find(Buttons, button, &TBarButton::button);
    return found == std::end(Buttons) ? nullptr : found;
}

/// Empty for the buttons that have a controller of their own.
std::shared_ptr<IGameAction> actionOf(int button)
{
    const TBarButton* const row = find(button);
    if (row && row->widget)
        return makeGameAction<TGameActionToggleWidget>(*row->widget);
    return row && row->createAction ? row->createAction() : nullptr;
}

}

TButtonBarController::TButtonBarController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* qmlEngine,
                                           QQuickItem* dialogPlaceholder)
    : clientOptions(std::move(clientOptions)), logoutDialog(qmlEngine, dialogPlaceholder)
{
    connect(&logoutDialog, &TMessageDialogController::acceptClicked, this, &T::onLogoutConfirmed);
    connect(this->clientOptions.get(), &config::TClientOptions::buttonBarOptionsChanged, this,
            &T::onButtonOptionsChanged);
    connect(this, &T::highlightRewardWallButtonChanged, this, &T::callingButtonsChanged);
    connect(this, &T::highlightTournamentButtonChanged, this, &T::callingButtonsChanged);
}

TButtonBarController::~TButtonBarController() = default;

void TButtonBarController::onButtonOptionsChanged()
{
    std::vector<int> shown = clientOptions->buttonBarOptions();
    std::erase_if(shown, [this](int button) { return !buttons.contains(button); });
    buttonsModel->setEntries(std::move(shown));
}

void TButtonBarController::addButton(EButtons button, std::shared_ptr<TBarButtonController> controller)
{
    adopt(controller.get());
    buttons[button] = std::move(controller);
    onButtonOptionsChanged();
}

void TButtonBarController::addWidgetButtons(const std::function<bool(EWidgetType)>& canOpen)
{
    for (const TBarButton& row : Buttons)
        if (row.widget && canOpen(*row.widget))
            addButton(row.button);
}

void TButtonBarController::setStoreButton(std::shared_ptr<TBarButtonController> controller)
{
    adopt(controller.get());
    storeButton = std::move(controller);
    emit storeButtonControllerChanged();
}

void TButtonBarController::adopt(const TBarButtonController* controller)
{
    if (!controller)
        return;
    connect(controller, &TBarButtonController::publishGameAction, this, &T::publishGameAction);
    connect(controller, &TBarButtonController::changed, this, &T::callingButtonsChanged);
}

void TButtonBarController::connectToGameSession(const std::shared_ptr<game::IGameSession>& session)
{
    logoutDialog.close();
    sessionConnections.disconnectAll();
    setLeaderboardWidgetEnabled(false);
    for (const auto& [button, controller] : buttons)
        if (controller)
            controller->connectToGameSession(session);
    if (storeButton)
        storeButton->connectToGameSession(session);
    sidebarOptions = session ? session->getSidebarOptions() : nullptr;
    if (!sidebarOptions)
        return;

    sessionConnections.follow(sidebarOptions, &config::TSidebarOptions::sidebarPanelsOptionsChanged, this,
                              &T::applyControlButtonsVisibleFromOptions);
    sessionConnections.follow(session, &game::IGameSession::worldTournamentTypeSet, this,
                              [this](game::EWorldTournamentType type) {
                                  setLeaderboardWidgetEnabled(type != game::EWorldTournamentType::None);
                              });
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
    else if (const auto found = buttons.find(Button); found != buttons.end() && found->second)
        found->second->click();
}

QVariantMap describeBarButton(int button)
{
    const TBarButton* const row = find(button);
    if (!row)
        return {};
    return {{"image", row->image},
            {"open", qtTrId(row->openText)},
            {"close", row->widget ? qtTrId(row->closeText) : QString()},
            {"help", qtTrId(row->helpText)}};
}

std::vector<const char*> barButtonTexts()
{
    std::vector<const char*> texts;
    std::ranges::transform(Buttons, std::back_inserter(texts), &TBarButton::openText);
    return texts;
}

void TButtonBarController::onWidgetVisible(EWidgetType type)
{
    openWidgets.insert(type);
    emit buttonDownChanged();
}

void TButtonBarController::onWidgetHidden(EWidgetType type)
{
    if (openWidgets.erase(type) > 0)
        emit buttonDownChanged();
}

QVariantList TButtonBarController::getButtonsDown() const
{
    QVariantList down;
    for (const TBarButton& row : Buttons)
        if (row.widget && openWidgets.contains(*row.widget))
            down += int(row.button);
    return down;
}

QVariantList TButtonBarController::getCallingButtons() const
{
    QVariantList calling;
    if (highlightRewardWallButton)
        calling += int(DAILY_REWARD_DIALOG);
    if (highlightTournamentButton)
        calling += int(TOURNAMENT_DIALOG);
    for (const auto& [button, controller] : buttons)
        if (controller && controller->isHighlighted())
            calling += button;
    return calling;
}

void TButtonBarController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, on(EGameActionType::DailyRewardReadyToPickUp, [this] { setRewardWallHighlighted(true); }),
        on(EGameActionType::DailyRewardNotReadyToPickUp, [this] { setRewardWallHighlighted(false); }),
        [this](const TGameActionHighlightTournamentButton& change) { setTournamentHighlighted(change.enabled); });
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

void TButtonBarController::onStoreButtonClicked()
{
    if (storeButton)
        storeButton->click();
}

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
