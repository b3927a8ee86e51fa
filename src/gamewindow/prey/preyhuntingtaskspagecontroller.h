#pragma once

#include "gamewindow/idialogtabpage.h"
#include "gamewindow/livequestion.h"
#include "gamewindow/prey/preyrenderinfo.h"
#include "shared/qtconnectionmanager.h"

#include <QTimer>

namespace velmo::store {
struct TStoreOpenParameters;
}

namespace velmo::gamewindow {

/// One hunting task as documents see it, in the dialog and in the widget. What the player wants of it is only
/// announced.
class TSinglePreyHuntingTaskController : public QObject {
    Q_OBJECT
    /// As that of a prey.
    Q_PROPERTY(bool awaitsList MEMBER awaitsList NOTIFY freeListRerollChangedChanged)
    Q_PROPERTY(int slotState READ slotState NOTIFY slotChanged)
    Q_PROPERTY(QAbstractItemModel* races READ races CONSTANT)
    /// Of the hunted creature; 0 for none.
    Q_PROPERTY(int huntedRace READ huntedRace NOTIFY slotChanged)
    Q_PROPERTY(QString huntedName READ huntedName NOTIFY slotChanged)
    Q_PROPERTY(int amountToHunt READ amountToHunt NOTIFY slotChanged)
    Q_PROPERTY(int amountHunted READ amountHunted NOTIFY slotChanged)
    Q_PROPERTY(int rewardTokens READ rewardTokens NOTIFY slotChanged)
    Q_PROPERTY(int rewardRating READ rewardRating NOTIFY slotChanged)
    Q_PROPERTY(bool bigHuntAmountSelected READ bigHuntAmountSelected NOTIFY slotChanged)
    Q_PROPERTY(int unlockOption READ unlockOption NOTIFY slotChanged)
    Q_PROPERTY(
        double timeToFreeListRerollProgress READ timeToFreeListRerollProgress NOTIFY freeListRerollChangedChanged)
    Q_PROPERTY(QString timeToFreeListReroll READ timeToFreeListReroll NOTIFY freeListRerollChangedChanged)
    Q_PROPERTY(bool freeListRerollAvailable READ freeListRerollAvailable NOTIFY freeListRerollChangedChanged)

public:
    explicit TSinglePreyHuntingTaskController(std::shared_ptr<prey::TPreyHuntingTaskData> data);

    int slotState() const { return int(data->getContent().state); }
    QAbstractItemModel* races() { return &shownRaces; }
    int huntedRace() const { return hunted().raceId; }
    QString huntedName() const { return hunted().name; }
    int amountToHunt() const { return data->getContent().amountToHunt; }
    int amountHunted() const { return data->getContent().amountHunted; }
    /// 0 while there is no task.
    int rewardTokens() const;
    int rewardRating() const { return data->getContent().rewardRating; }
    bool bigHuntAmountSelected() const { return data->getContent().bigHuntAmountSelected; }
    int unlockOption() const { return int(data->getContent().unlockOption); }
    double timeToFreeListRerollProgress() const;
    QString timeToFreeListReroll() const;
    bool freeListRerollAvailable() const { return data->isNextListFree(); }

    Q_INVOKABLE void rerollRaces() { emit requestRerollRaces(data->slot); }
    Q_INVOKABLE void selectAllRaces() { emit requestRaceSelection(data->slot); }
    Q_INVOKABLE void startPreyHuntTask(int raceId, bool bigHuntAmount)
    {
        emit requestStartHunt(data->slot, quint16(raceId), bigHuntAmount);
    }
    Q_INVOKABLE void cancelHuntingTask() { emit requestCancelHunt(data->slot); }
    Q_INVOKABLE void rerollReward() { emit requestRerollReward(data->slot); }
    Q_INVOKABLE void claimReward() { emit requestClaimReward(data->slot); }
    Q_INVOKABLE void unlockSlotPermanently() { emit requestUnlockPermanently(data->slot); }
    Q_INVOKABLE void unlockSlotWithPremium() { emit requestUnlockWithPremium(data->slot); }
    Q_INVOKABLE void setRacesFilter(const QString& text) { shownRaces.setNameFilter(text); }

signals:
    void slotChanged();
    void freeListRerollChangedChanged();
    void requestRerollRaces(velmo::prey::TPreyId slot);
    void requestRaceSelection(velmo::prey::TPreyId slot);
    void requestStartHunt(velmo::prey::TPreyId slot, quint16 raceId, bool bigHuntAmountSelected);
    void requestCancelHunt(velmo::prey::TPreyId slot);
    void requestRerollReward(velmo::prey::TPreyId slot);
    void requestClaimReward(velmo::prey::TPreyId slot);
    void requestUnlockPermanently(velmo::prey::TPreyId slot);
    void requestUnlockWithPremium(velmo::prey::TPreyId slot);

private:
    void onHuntingTaskDataChanged();
    prey::TPreyHuntingTaskRaceInfo hunted() const;
    qint64 secondsUntilFreeList() const { return prey::secondsUntil(data->getTimeOfFreeListReroll()); }

    const std::shared_ptr<prey::TPreyHuntingTaskData> data;
    bool awaitsList = false;
    TPreyHuntingTaskRaceInfoModel allRaces;
    TPreyRaceSortProxyModel shownRaces{allRaces};
};

/// The page of the three hunting tasks. Whatever costs something is asked about first.
class TPreyHuntingTasksPageController : public IDialogTabPage {
    Q_OBJECT
    Q_PROPERTY(QList<QObject*> slots READ getTasks NOTIFY preyHuntingTasksChanged)
    Q_PROPERTY(int goldRerollPrice READ goldRerollPrice NOTIFY pricesChanged)
    Q_PROPERTY(int raceSelectionPrice READ raceSelectionPrice NOTIFY pricesChanged)
    Q_PROPERTY(int cancelHuntingTaskPrice READ cancelHuntingTaskPrice NOTIFY pricesChanged)
    Q_PROPERTY(int rerollRewardPrice READ rerollRewardPrice NOTIFY pricesChanged)
    /// What the player has for them.
    Q_PROPERTY(double gold READ gold NOTIFY balancesChanged)
    Q_PROPERTY(int wildcards READ wildcards NOTIFY balancesChanged)

public:
    TPreyHuntingTasksPageController(QQmlEngine* engine, QQuickItem* placeholder);

    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession) override;
    void showDialogTab() override;
    void hideDialogTab() override;

    QList<QObject*> getTasks() const { return listOf(tasks); }
    // 0 without a session.
    int goldRerollPrice() const { return prices().goldReroll; }
    int raceSelectionPrice() const { return prices().raceSelection; }
    int cancelHuntingTaskPrice() const { return prices().cancelHuntingTask; }
    int rerollRewardPrice() const { return prices().rerollReward; }
    qint64 gold() const;
    int wildcards() const;

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void preyHuntingTasksChanged();
    void pricesChanged();
    void balancesChanged();

private:
    void rebuildTasks();
    // The tasks, which ask for these, exist only with a session.
    void onRequestRerollRaces(prey::TPreyId slot);
    void onRequestRaceSelection(prey::TPreyId slot);
    void onRequestStartHunt(prey::TPreyId slot, quint16 raceId, bool bigHuntAmountSelected);
    void onRequestCancelHunt(prey::TPreyId slot);
    void onRequestRerollReward(prey::TPreyId slot);
    void onRequestClaimReward(prey::TPreyId slot);
    void openStore(const store::TStoreOpenParameters& place);
    void ask(prey::TPreyId slot, std::function<TQuestionText()> describe, std::function<void()> onYes);
    prey::TPreyHuntingTaskStorage::TPrices prices() const;

    std::shared_ptr<game::IGameSession> session;
    std::shared_ptr<prey::TPreyHuntingTaskStorage> storage;
    shared::TQtConnectionManager connections;
    TLiveQuestion question;
    TQmlRows<TSinglePreyHuntingTaskController> tasks;
    QTimer freeListTimer;
};

}
