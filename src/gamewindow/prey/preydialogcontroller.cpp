#include "gamewindow/prey/preydialogcontroller.h"

#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/prey/preyhuntingtaskspagecontroller.h"
#include "gamewindow/prey/preypreypagecontroller.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "prey/preyhandlers.h"
#include "shared/numbers.h"
#include "shared/resource.h"

namespace velmo::gamewindow {

using namespace input;
using T = TPreyDialogController;

TPreyDialogController::TPreyDialogController(std::shared_ptr<config::TClientOptions> clientOptions, QQmlEngine* engine,
                                             QQuickItem* parentItem)
    : TSessionDialog(engine, parentItem), notice(engine, parentItem)
{
    const auto& preyPage = tabs.add(
        PreyCreatures, std::make_unique<TPreyPreyPageController>(std::move(clientOptions), engine, parentItem));
    const auto& huntingTasksPage =
        tabs.add(HuntingTasks, std::make_unique<TPreyHuntingTasksPageController>(engine, parentItem));
    connect(&preyPage, &TPreyPreyPageController::publishGameAction, this, &T::publishGameAction);
    connect(&huntingTasksPage, &TPreyHuntingTasksPageController::publishGameAction, this, &T::publishGameAction);
}

void TPreyDialogController::onGameSessionChanged()
{
    tabs.forEach([this](IDialogTabPage& page) { page.setGameSession(gameSession); });
    if (!gameSession)
        return;
    follow(gameSession->getPreyStorage(), &prey::TPreyStorage::preyWildcardAmountChanged, this,
           &T::preyWildcardAmountChanged);
    follow(gameSession->getPreyHuntingTaskStorage(), &prey::TPreyHuntingTaskStorage::preyHuntingTaskTokensAmountChanged,
           this, &T::preyHuntingTaskTokensAmountChanged);
    follow(gameSession->getPlayerData(), &game::TPlayerData::playerDataChanged, this, &T::goldBalanceChanged);
    follow(gameSession->getPreyProtocolMessageHandler(), &prey::TPreyProtocolMessageHandler::requestShowMessageDialog,
           this, &T::onRequestShowMessageDialog);
}

void TPreyDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/PreyDialog.qml");
}

void TPreyDialogController::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    act(action, this, [this](const TGameActionOpenPreyDialog& opening) {
        showDialog(opening.page == EPreyPage::HuntingTasks ? HuntingTasks : PreyCreatures);
    });
}

void TPreyDialogController::showDialog(EDialogTab tab)
{
    close();
    if (!gameSession || !gameSession->getPlayerData()->hasReachedMain()) {
        notice.showMessage(qtTrId("prey_need_to_reach_main_caption"), qtTrId("prey_need_to_reach_main_text"),
                           createOkMessageDialogButtons());
        return;
    }
    if (!gameSession->getPreyStorage()->hasReceivedAllSlots()) {
        emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(qtTrId("prey_information_not_available")));
        return;
    }
    switchTo(tab);
    ensureItemCreated();
    show();
    using namespace shared::EResource;
    for (const int resource : {BankGold, InventoryGold, PreyWildcards, HuntingTaskTokens})
        emit publishGameAction(makeGameAction<TGameActionRequestResourceBalance>(resource));
}

void TPreyDialogController::close()
{
    notice.close();
    switchTo(NoTabInitialState);
    TDialogControllerBase::close();
}

void TPreyDialogController::requestTabSwitch(EDialogTab tab)
{
    if (tab != tabs.current())
        switchTo(tab);
}

void TPreyDialogController::switchTo(EDialogTab tab)
{
    tabs.show(tab);
    emit activeTabChanged();
}

QString TPreyDialogController::goldBalance() const
{
    return shared::formatNumberWithSeparators(gameSession ? gameSession->getPlayerData()->totalGoldBalance() : 0);
}

int TPreyDialogController::preyWildcards() const
{
    return gameSession && gameSession->getPreyStorage() ? gameSession->getPreyStorage()->getPreyWildcardAmount() : 0;
}

int TPreyDialogController::preyHuntingTaskTokens() const
{
    const auto storage = gameSession ? gameSession->getPreyHuntingTaskStorage() : nullptr;
    return storage ? storage->getPreyHuntingTaskTokens() : 0;
}

void TPreyDialogController::onRequestShowMessageDialog(const QString& text)
{
    notice.showMessage(qtTrId("info"), text, createOkMessageDialogButtons());
}

}
