#include "gamewindow/tournament/tournamentdialogcontroller.h"

#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/tournament/tournamentcharacterpagecontroller.h"
#include "gamewindow/tournament/tournamentinformationpagecontroller.h"
#include "gamewindow/tournament/tournamentleaderboardpagecontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/resource.h"
#include "tournament/tournamentprotocolmessagehandler.h"

#include <algorithm>

namespace velmo::gamewindow {

using namespace input;
using namespace tournament;

TTournamentDialogController::TTournamentDialogController(std::shared_ptr<config::TClientOptions> clientOptions,
                                                         QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem)
    , information(tabs.add(Information, std::make_unique<TTournamentInformationPageController>()))
    , characters(tabs.add(Characters, std::make_unique<TTournamentCharacterPageController>(std::move(clientOptions),
                                                                                           qmlEngine, parentItem)))
    , messageDialog(qmlEngine, parentItem)
{
    tabs.add(Leaderboard, std::make_unique<TTournamentLeaderboardPageController>(qmlEngine, parentItem));
    connect(&information, &TTournamentInformationPageController::publishGameAction, this,
            &TTournamentDialogController::publishGameAction);
    connect(&characters, &TTournamentCharacterPageController::publishGameAction, this,
            &TTournamentDialogController::publishGameAction);
}

void TTournamentDialogController::onGameSessionChanged()
{
    tabs.forEach([this](IDialogTabPage& page) { page.setGameSession(gameSession); });
    if (!gameSession)
        return;
    follow(gameSession->getTournamentInformationStorage(), &TTournamentInformationStorage::phaseDataChanged, this,
           &TTournamentDialogController::onPhaseDataChanged);
    follow(gameSession->getTournamentProtocolMessageHandler(),
           &TTournamentProtocolMessageHandler::requestShowTournamentMessage, this,
           &TTournamentDialogController::onRequestShowTournamentMessage);
}

void TTournamentDialogController::connectToPremiumTimeStorage(const std::shared_ptr<game::TPremiumTimeStorage>& storage)
{
    information.connectToPremiumTimeStorage(storage);
    characters.connectToPremiumTimeStorage(storage);
}

void TTournamentDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, [this](const TGameActionOpenTournamentDialog& opening) {
        showDialog(opening.page == ETournamentPage::Leaderboard ? Leaderboard : Information);
    });
}

void TTournamentDialogController::showDialog(int tab)
{
    using namespace shared::EResource;

    close();
    for (const int resource : {BankGold, InventoryGold, TicketVouchers})
        emit publishGameAction(makeGameAction<TGameActionRequestResourceBalance>(resource));
    emit publishGameAction(makeGameAction<TGameActionHighlightTournamentButton>(false));
    switchTab(tab);
    ensureItemCreated();
    show();
}

void TTournamentDialogController::close()
{
    messageDialog.close();
    hasSwitchedToLeaderboard = false;
    TSessionDialog::close();
    switchTab(NoTabInitialState);
}

void TTournamentDialogController::onBecameTopDialog()
{
    if (tabs.current() == Characters)
        characters.reloadCharacterInfo();
}

void TTournamentDialogController::requestTabSwitch(int tab)
{
    if (tab != tabs.current())
        switchTab(tab);
}

void TTournamentDialogController::switchTab(int tab)
{
    tabs.show(DialogTab(tab));
    emit dialogTabChanged();
}

void TTournamentDialogController::onPhaseDataChanged()
{
    const bool isRunning = gameSession->getTournamentInformationStorage()->currentPhase() == ETournamentPhase::Running;
    if (contentItem && isRunning && !std::exchange(hasSwitchedToLeaderboard, true))
        requestTabSwitch(Leaderboard);
}

void TTournamentDialogController::onRequestShowTournamentMessage(const QString& text)
{
    messageDialog.close();
    const bool isFighting =
        std::ranges::count(gameSession->getPlayerData()->playerStates(), game::EPlayerState::Fighting) > 0;
    if (isFighting && !contentItem)
        emit publishGameAction(
            makeGameAction<TGameActionAddTextMessage>(EGameActionType::AddBeneathMiddleMessage, text.trimmed()));
    else
        messageDialog.showMessage(qtTrId("tournament_message_dialog_caption"), text, createOkMessageDialogButtons());
}

void TTournamentDialogController::onOpenNewsButtonClicked()
{
    constexpr int TournamentNews = 2;
    emit publishGameAction(makeGameAction<TGameActionOpenNewsDialogWithCategory>(TournamentNews));
}

}
