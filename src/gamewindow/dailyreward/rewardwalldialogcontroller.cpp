#include "gamewindow/dailyreward/rewardwalldialogcontroller.h"

#include "dailyreward/dailyrewardstorage.h"
#include "game/igamesession.h"
#include "game/premiumtimestorage.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "shared/numbers.h"
#include "shared/text/timetexts.h"
#include "shared/time/clockservice.h"
#include "store/storeopenparameters.h"

namespace velmo::gamewindow {

using namespace dailyreward;
using input::makeGameAction;

namespace {

constexpr double SecondsOfDay = 24 * 60 * 60;

double partOfDay(qint64 seconds)
{
    return std::clamp(double(seconds) / SecondsOfDay, 0.0, 1.0);
}

}

TRewardWallDialogController::TRewardWallDialogController(std::shared_ptr<shared::IClockService> clockService,
                                                         std::shared_ptr<game::TPremiumTimeStorage> premiumTime,
                                                         QQmlEngine* qmlEngine, QQuickItem* parentItem)
    : TSessionDialog(qmlEngine, parentItem)
    , clock(std::move(clockService))
    , premium(std::move(premiumTime))
    , pickItemsDialog(qmlEngine, parentItem)
    , infoDialog(qmlEngine, parentItem)
    , instantAccessDialog(qmlEngine, parentItem)
    , warningDialog(qmlEngine, parentItem)
{
    using TSelf = TRewardWallDialogController;
    secondTimer.setInterval(std::chrono::seconds(1));
    secondTimer.callOnTimeout(this, &TSelf::timeChanged);
    connect(&pickItemsDialog, &TDailyRewardPickItemsDialogController::itemsPicked, this, &TSelf::onItemsPicked);
    connect(&instantAccessDialog, &TMessageDialogController::acceptClicked, this, &TSelf::collect);
    connect(&instantAccessDialog, &TMessageDialogController::discardClicked, this, [this] { pickedItems.clear(); });
    connect(&warningDialog, &TMessageDialogController::acceptClicked, this, &TSelf::confirmInstantAccess);
    connect(premium.get(), &game::TPremiumTimeStorage::premiumTimeChanged, this, &TSelf::onPremiumTimeChanged);
}

TRewardWallDialogController::~TRewardWallDialogController()
{
    destroyItems();
}

void TRewardWallDialogController::onGameSessionChanged()
{
    using TSelf = TRewardWallDialogController;
    pickItemsDialog.close();
    storage = gameSession ? gameSession->getDailyRewardStorage() : nullptr;
    using TStorage = TDailyRewardStorage;
    follow(storage, &TStorage::instantRewardAccessAmountChanged, this, &TSelf::instantRewardAccessAmountChanged);
    follow(storage, &TStorage::dailyRewardJokerAmountChanged, this, &TSelf::dailyRewardJokerAmountChanged);
    follow(storage, &TStorage::jokersNeededForCollectingChanged, this, &TSelf::rewardWallChanged);
    follow(storage, &TStorage::dailyRewardStreakStateChanged, this, &TSelf::rewardWallChanged);
    follow(storage, &TStorage::dailyRewardHistoryChanged, this, &TSelf::rebuildHistory);
}

void TRewardWallDialogController::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    using namespace input::EGameActionType;
    input::act(
        pGameAction, this, input::on(OpenRewardWallDialog, &TRewardWallDialogController::showDialog),
        input::on(CloseRewardWallDialog, &TRewardWallDialogController::close),
        input::on(RewardWallNotAvailable, [this] { showRefusal(qtTrId("rewardwall_need_to_reach_main_text")); }),
        input::on(ShowMessageDialog, [this](const input::payload::TText& message) { showRefusal(message.text); }));
}

// What is shown

void TRewardWallDialogController::ensureItemCreated()
{
    createItems("qrc:/qml/RewardWallDialog.qml");
}

void TRewardWallDialogController::showDialog()
{
    refresh();
    if (contentItem)
        return;
    ensureItemCreated();
    show();
    secondTimer.start();
}

void TRewardWallDialogController::close()
{
    for (TMessageDialogController* dialog : {&infoDialog, &instantAccessDialog, &warningDialog})
        dialog->close();
    secondTimer.stop();
    pickedItems.clear();
    TSessionDialog::close();
}

void TRewardWallDialogController::showRefusal(const QString& text)
{
    infoDialog.showMessage(qtTrId("rewardwall_no_daily_reward_available_caption"), text,
                           createOkMessageDialogButtons());
}

void TRewardWallDialogController::onPremiumTimeChanged()
{
    refresh();
    emit premiumStatusChanged();
}

void TRewardWallDialogController::refresh()
{
    TQmlRows<TQmlRestingAreaBonus> oldBonuses = std::exchange(bonuses, {});
    TQmlRows<TQmlDailyReward> oldRewards = std::exchange(rewards, {});
    if (storage) {
        for (const TRestingAreaBonusInfo& info : storage->restingAreaBonuses()) {
            TQmlRestingAreaBonus& bonus = *bonuses.emplace_back(std::make_unique<TQmlRestingAreaBonus>());
            bonus.needsPremium = info.neededStreakLength > storage->freeRestingAreaBonusLimit();
            bonus.isLockedByPremium = bonus.needsPremium && !isPremium();
            bonus.neededRewardStreakLength = info.neededStreakLength;
            bonus.isLockedByRewardStreakLength = info.neededStreakLength > getRewardStreakLength();
        }
        for (const TDailyRewardSet& day : storage->dailyRewards()) {
            const TDailyReward& reward = day.forAccount(isPremium());
            TQmlDailyReward& shown = *rewards.emplace_back(std::make_unique<TQmlDailyReward>());
            shown.isPickItemsReward = reward.kind == TDailyReward::PickItems;
            shown.isFixedItemsReward = !shown.isPickItemsReward;
            shown.containsXPBoost = shown.isFixedItemsReward && reward.xpBoost != 0;
        }
    }
    emit rewardWallChanged();
    emit timeChanged();
    releaseLater(std::move(oldBonuses));
    releaseLater(std::move(oldRewards));
    rebuildHistory();
}

bool TRewardWallDialogController::isHistoryKnown() const
{
    return storage && storage->dailyRewardHistory();
}

void TRewardWallDialogController::rebuildHistory()
{
    auto old = std::exchange(history, {});
    const auto entries = isHistoryKnown() ? *storage->dailyRewardHistory() : std::vector<TDailyRewardHistoryEntry>();
    for (const TDailyRewardHistoryEntry& entry : entries) {
        TQmlDailyRewardHistoryEntry& shown = *history.emplace_back(std::make_unique<TQmlDailyRewardHistoryEntry>());
        shown.timestamp = shared::formatDateTime(entry.timestamp, true);
        shown.changedBySupport = entry.changedBySupport;
        shown.description = entry.description;
        shown.newRewardStreakLength = entry.newRewardStreakLength;
    }
    emit historyChanged();
    releaseLater(std::move(old));
}

bool TRewardWallDialogController::isPremium() const
{
    return premium->isPremium();
}

int TRewardWallDialogController::getInstantRewardAccessAmount() const
{
    return storage ? shared::withinInt(storage->instantRewardAccessAmount()) : 0;
}

int TRewardWallDialogController::getDailyRewardJokerAmount() const
{
    return storage ? storage->dailyRewardJokerAmount() : 0;
}

int TRewardWallDialogController::getJokersNeededForCollecting() const
{
    return storage ? storage->jokersNeededForCollecting() : 0;
}

int TRewardWallDialogController::getRewardStreakLength() const
{
    return storage ? storage->rewardWallState().rewardStreakLength : 0;
}

int TRewardWallDialogController::getDailyRewardStreakState() const
{
    return int(storage ? storage->dailyRewardStreakState() : EDailyRewardStreakState::Expired);
}

int TRewardWallDialogController::getNextDailyRewardPosition() const
{
    return storage ? storage->rewardWallState().nextDailyRewardPosition : 0;
}

bool TRewardWallDialogController::isUsingRewardShrine() const
{
    return storage && storage->rewardWallState().isUsingRewardShrine;
}

// Times

qint64 TRewardWallDialogController::secondsUntil(quint32 unixTime) const
{
    return qint64(unixTime) - clock->currentDateTime().toSecsSinceEpoch();
}

qint64 TRewardWallDialogController::secondsOfStreak() const
{
    return storage ? secondsUntil(storage->rewardWallState().rewardStreakExpiry) : 0;
}

qint64 TRewardWallDialogController::secondsToUnlock() const
{
    return storage ? secondsUntil(storage->rewardWallState().dailyRewardUnlockTime) : 0;
}

double TRewardWallDialogController::getRewardStreakTimeLeftProgress() const
{
    const auto state = EDailyRewardStreakState(getDailyRewardStreakState());
    if (!storage || (state != EDailyRewardStreakState::Expired && state != EDailyRewardStreakState::Running))
        return 1;
    return state == EDailyRewardStreakState::Running ? partOfDay(secondsOfStreak()) : 0;
}

double TRewardWallDialogController::getDailyRewardTimeToUnlockProgress() const
{
    return partOfDay(secondsToUnlock());
}

// Collecting

const TDailyReward* TRewardWallDialogController::currentReward() const
{
    if (!storage || isDailyRewardLocked())
        return nullptr;
    const auto& days = storage->dailyRewards();
    const std::size_t position = storage->rewardWallState().nextDailyRewardPosition;
    return position < days.size() ? &days[position].forAccount(isPremium()) : nullptr;
}

void TRewardWallDialogController::collectRewardButtonClicked()
{
    const TDailyReward* const reward = currentReward();
    if (!reward)
        return;
    if (reward->kind == TDailyReward::PickItems) {
        pickItemsDialog.showDialog(*reward, gameSession->getPlayerData());
        return;
    }

    const TRewardWallState& wall = storage->rewardWallState();
    switch (wall.collectRestriction) {
    case EDailyRewardCollectRestriction::None:
        confirmInstantAccess();
        break;
    case EDailyRewardCollectRestriction::Warning:
        warningDialog.showMessage(qtTrId("warning"), wall.collectRestrictionText, createOkCancelMessageDialogButtons());
        break;
    case EDailyRewardCollectRestriction::Refused:
        infoDialog.showMessage(qtTrId("rewardwall_reward_not_collectable_caption"), wall.collectRestrictionText,
                               createOkMessageDialogButtons());
        break;
    }
}

void TRewardWallDialogController::onItemsPicked(const TDailyRewardItemWithCountList& PickedItems)
{
    pickedItems = PickedItems;
    confirmInstantAccess();
}

/// At a shrine collecting takes no instant access.
void TRewardWallDialogController::confirmInstantAccess()
{
    if (isUsingRewardShrine()) {
        collect();
        return;
    }

    const int accesses = getInstantRewardAccessAmount();
    const QString price = accesses == 0   ? qtTrId("rewardwall_confirm_instant_reward_access_not_possible")
                          : accesses == 1 ? qtTrId("rewardwall_confirm_instant_reward_access_last")
                                          : qtTrId("rewardwall_confirm_instant_reward_access_plural").arg(accesses);
    const QString text = qtTrId("rewardwall_for_free_using_shrine") + "\n\n" + price;
    if (accesses == 0) {
        pickedItems.clear();
        infoDialog.showMessage(qtTrId("rewardwall_warning_instant_reward_access_caption"), text,
                               createOkMessageDialogButtons());
    } else {
        instantAccessDialog.showMessage(qtTrId("rewardwall_confirm_instant_reward_access_caption"), text,
                                        createOkCancelMessageDialogButtons());
    }
}

void TRewardWallDialogController::collect()
{
    if (pickedItems.empty()) {
        emit publishGameAction(
            makeGameAction<input::TGameActionSimple>(input::EGameActionType::CollectFixedItemsDailyReward));
    } else {
        emit publishGameAction(makeGameAction<TGameActionCollectPickItemsDailyReward>(std::exchange(pickedItems, {})));
    }
}

void TRewardWallDialogController::getMoreInstantRewardAccessClicked()
{
    constexpr int InstantRewardAccessOffer = 2;
    const auto place = store::TStoreOpenParameters::atOfferType(InstantRewardAccessOffer);
    emit publishGameAction(makeGameAction<input::TGameActionOpenStore>(place));
}

void TRewardWallDialogController::getPremiumClicked()
{
    const auto place = store::TStoreOpenParameters::atPremiumTime();
    emit publishGameAction(makeGameAction<input::TGameActionOpenStore>(place));
}

void TRewardWallDialogController::historyButtonClicked()
{
    emit publishGameAction(makeGameAction<input::TGameActionSimple>(input::EGameActionType::RequestDailyRewardHistory));
}

}
