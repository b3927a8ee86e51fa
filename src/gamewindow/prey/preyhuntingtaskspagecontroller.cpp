#include "gamewindow/prey/preyhuntingtaskspagecontroller.h"

#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/prey/preyquestions.h"
#include "input/gameactions.h"
#include "prey/preyhandlers.h"
#include "shared/numbers.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace input;
using prey::TPreyId;
using T = TPreyHuntingTasksPageController;
using TTask = TSinglePreyHuntingTaskController;

namespace {
constexpr char WildcardCaption[] = QT_TRID_NOOP("preyhuntingtask_confirm_using_prey_wildcard_caption");
}

TSinglePreyHuntingTaskController::TSinglePreyHuntingTaskController(std::shared_ptr<prey::TPreyHuntingTaskData> taskData)
    : data(std::move(taskData))
{
    connect(data.get(), &prey::TPreyHuntingTaskData::preyHuntingTaskChanged, this, &TTask::onHuntingTaskDataChanged);
    connect(data.get(), &prey::TPreyHuntingTaskData::listAwaitedChanged, this, [this](bool isAwaited) {
        awaitsList = isAwaited;
        emit freeListRerollChangedChanged();
    });
    onHuntingTaskDataChanged();
}

void TSinglePreyHuntingTaskController::onHuntingTaskDataChanged()
{
    allRaces.setEntries(data->getContent().races);
    shownRaces.setNameFilter({});
    emit slotChanged();
    emit freeListRerollChangedChanged();
}

prey::TPreyHuntingTaskRaceInfo TSinglePreyHuntingTaskController::hunted() const
{
    const auto& content = data->getContent();
    const bool isHunting = content.state >= prey::EHuntingTaskSlotState::Running && !content.races.empty();
    return isHunting ? content.races.front() : prey::TPreyHuntingTaskRaceInfo();
}

int TSinglePreyHuntingTaskController::rewardTokens() const
{
    const prey::TPreyHuntingTaskReward reward = hunted().reward(data->getContent().rewardRating);
    return bigHuntAmountSelected() ? reward.bigHuntReward : reward.smallHuntReward;
}

double TSinglePreyHuntingTaskController::timeToFreeListRerollProgress() const
{
    return preyRerollProgress(secondsUntilFreeList());
}

QString TSinglePreyHuntingTaskController::timeToFreeListReroll() const
{
    return preyRerollTimeText(secondsUntilFreeList());
}

TPreyHuntingTasksPageController::TPreyHuntingTasksPageController(QQmlEngine* engine, QQuickItem* placeholder)
    : question(engine, placeholder)
{
    freeListTimer.setInterval(FreeListInterval);
    connect(&freeListTimer, &QTimer::timeout, this, [this] {
        for (const auto& task : tasks)
            emit task->freeListRerollChangedChanged();
    });
}

void TPreyHuntingTasksPageController::setGameSession(const std::shared_ptr<game::IGameSession>& newSession)
{
    question.close();
    connections.disconnectAll();
    session = newSession;
    storage = session ? session->getPreyHuntingTaskStorage() : nullptr;
    if (storage) {
        connections.follow(storage, &prey::TPreyHuntingTaskStorage::pricesChanged, this, &T::pricesChanged);
        connections.follow(session->getPreyStorage(), &prey::TPreyStorage::preyWildcardAmountChanged, this,
                           &T::balancesChanged);
        connections.follow(session->getPlayerData(), &game::TPlayerData::playerDataChanged, this, &T::balancesChanged);
    } else {
        // Those of a new session are made when the tab shows them.
        rebuildTasks();
    }
}

void TPreyHuntingTasksPageController::showDialogTab()
{
    rebuildTasks();
    freeListTimer.start();
}

void TPreyHuntingTasksPageController::hideDialogTab()
{
    question.close();
    freeListTimer.stop();
}

void TPreyHuntingTasksPageController::rebuildTasks()
{
    TQmlRows<TTask> newTasks;
    if (storage) {
        for (const auto& data : storage->getPreyHuntingTaskData()) {
            const auto* const task = newTasks.emplace_back(std::make_unique<TTask>(data)).get();
            connect(task, &TTask::requestRerollRaces, this, &T::onRequestRerollRaces);
            connect(task, &TTask::requestRaceSelection, this, &T::onRequestRaceSelection);
            connect(task, &TTask::requestStartHunt, this, &T::onRequestStartHunt);
            connect(task, &TTask::requestCancelHunt, this, &T::onRequestCancelHunt);
            connect(task, &TTask::requestRerollReward, this, &T::onRequestRerollReward);
            connect(task, &TTask::requestClaimReward, this, &T::onRequestClaimReward);
            constexpr int HuntingTaskSlotOffer = 14;
            connect(task, &TTask::requestUnlockPermanently, this,
                    [this] { openStore(store::TStoreOpenParameters::atOfferType(HuntingTaskSlotOffer)); });
            connect(task, &TTask::requestUnlockWithPremium, this,
                    [this] { openStore(store::TStoreOpenParameters::atPremiumTime()); });
        }
    }
    showRows(tasks, std::move(newTasks), this, &T::preyHuntingTasksChanged);
}

prey::TPreyHuntingTaskStorage::TPrices TPreyHuntingTasksPageController::prices() const
{
    return storage ? storage->getPrices() : prey::TPreyHuntingTaskStorage::TPrices();
}

qint64 TPreyHuntingTasksPageController::gold() const
{
    return session ? session->getPlayerData()->totalGoldBalance() : 0;
}

int TPreyHuntingTasksPageController::wildcards() const
{
    return session ? session->getPreyStorage()->getPreyWildcardAmount() : 0;
}

void TPreyHuntingTasksPageController::ask(TPreyId slot, std::function<TQuestionText()> describe,
                                          std::function<void()> onYes)
{
    const auto readState = [=, this] { return storage->getPreyHuntingTaskData().at(slot)->getContent().state; };
    question.ask(whileInSameState(readState, std::move(describe)), std::move(onYes));
}

void TPreyHuntingTasksPageController::onRequestRerollRaces(TPreyId slot)
{
    ask(
        slot,
        [=, this] {
            return questionForNewList(storage->getPreyHuntingTaskData().at(slot)->isNextListFree(), goldRerollPrice(),
                                      gold());
        },
        [=, this] {
            storage->getPreyHuntingTaskData().at(slot)->setListAwaited(true);
            session->getPreyProtocolMessageHandler()->sendHuntingTaskListReroll(slot);
        });
}

void TPreyHuntingTasksPageController::onRequestRaceSelection(TPreyId slot)
{
    ask(
        slot, [this] { return questionForWildcards(qtTrId(WildcardCaption), raceSelectionPrice(), wildcards()); },
        [=, this] { session->getPreyProtocolMessageHandler()->sendHuntingTaskRaceSelection(slot); });
}

void TPreyHuntingTasksPageController::onRequestRerollReward(TPreyId slot)
{
    ask(
        slot, [this] { return questionForWildcards(qtTrId(WildcardCaption), rerollRewardPrice(), wildcards()); },
        [=, this] { session->getPreyProtocolMessageHandler()->sendHuntingTaskRewardReroll(slot); });
}

void TPreyHuntingTasksPageController::onRequestStartHunt(TPreyId slot, quint16 raceId, bool bigHuntAmountSelected)
{
    ask(
        slot,
        [] {
            return TQuestionText{qtTrId("preyhuntingtask_confirm_start_task_caption"),
                                 qtTrId("preyhuntingtask_confirm_start_task")};
        },
        [=, this] {
            session->getPreyProtocolMessageHandler()->sendHuntingTaskStartHunt(slot, raceId, bigHuntAmountSelected);
        });
}

void TPreyHuntingTasksPageController::onRequestCancelHunt(TPreyId slot)
{
    ask(
        slot,
        [this] {
            const QString price = shared::formatNumberWithSeparators(cancelHuntingTaskPrice());
            return TQuestionText{
                qtTrId("preyhuntingtask_confirm_cancel_task_caption"),
                qtTrId("preyhuntingtask_confirm_cancel_task").arg(price, shared::formatNumberWithSeparators(gold())),
                price};
        },
        [=, this] { session->getPreyProtocolMessageHandler()->sendHuntingTaskCancelHunt(slot); });
}

void TPreyHuntingTasksPageController::onRequestClaimReward(TPreyId slot)
{
    session->getPreyProtocolMessageHandler()->sendHuntingTaskClaimReward(slot);
}

void TPreyHuntingTasksPageController::openStore(const store::TStoreOpenParameters& place)
{
    emit publishGameAction(makeGameAction<TGameActionOpenStore>(place));
}

}
