#pragma once

#include "gamewindow/dailyreward/dailyrewardpickitemsdialogcontroller.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/sessiondialog.h"
#include "input/gameaction.h"

#include <QTimer>

namespace velmo::shared {
class IClockService;
}
namespace velmo::dailyreward {
class TDailyRewardStorage;
}
namespace velmo::game {
class TPremiumTimeStorage;
}

namespace velmo::gamewindow {

class TQmlDailyReward : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool isPickItemsReward MEMBER isPickItemsReward CONSTANT)
    Q_PROPERTY(bool isFixedItemsReward MEMBER isFixedItemsReward CONSTANT)
    Q_PROPERTY(bool containsXPBoost MEMBER containsXPBoost CONSTANT)

public:
    bool isPickItemsReward = false;
    bool isFixedItemsReward = false;
    bool containsXPBoost = false;
};

class TQmlRestingAreaBonus : public QObject {
    Q_OBJECT
    Q_PROPERTY(bool needsPremium MEMBER needsPremium CONSTANT)
    Q_PROPERTY(bool isLockedByPremium MEMBER isLockedByPremium CONSTANT)
    Q_PROPERTY(int neededRewardStreakLength MEMBER neededRewardStreakLength CONSTANT)
    Q_PROPERTY(bool isLockedByRewardStreakLength MEMBER isLockedByRewardStreakLength CONSTANT)

public:
    bool isActive() const { return !isLockedByPremium && !isLockedByRewardStreakLength; }

    bool needsPremium = false;
    bool isLockedByPremium = false;
    int neededRewardStreakLength = 0;
    bool isLockedByRewardStreakLength = false;
};

class TQmlDailyRewardHistoryEntry : public QObject {
    Q_OBJECT
    Q_PROPERTY(QString timestamp MEMBER timestamp CONSTANT)
    Q_PROPERTY(bool changedBySupport MEMBER changedBySupport CONSTANT)
    Q_PROPERTY(QString description MEMBER description CONSTANT)
    Q_PROPERTY(int newRewardStreakLength MEMBER newRewardStreakLength CONSTANT)

public:
    QString timestamp;
    bool changedBySupport = false;
    QString description;
    int newRewardStreakLength = 0;
};

/// The reward wall: the streak of collected days with its bonuses, the reward of each day, and the streak's history.
/// The server opens it; what the player collects goes out as game actions.
class TRewardWallDialogController : public TSessionDialog<> {
    Q_OBJECT
    Q_PROPERTY(bool isPremium READ isPremium NOTIFY premiumStatusChanged)
    Q_PROPERTY(int instantRewardAccessAmount READ getInstantRewardAccessAmount NOTIFY instantRewardAccessAmountChanged)
    Q_PROPERTY(int dailyRewardJokerAmount READ getDailyRewardJokerAmount NOTIFY dailyRewardJokerAmountChanged)
    Q_PROPERTY(int maxDailyRewardJokerAmount READ getMaxDailyRewardJokerAmount CONSTANT)
    Q_PROPERTY(int jokersNeededForCollecting READ getJokersNeededForCollecting NOTIFY rewardWallChanged)
    Q_PROPERTY(int rewardStreakLength READ getRewardStreakLength NOTIFY rewardWallChanged)
    /// An EDailyRewardStreakState.
    Q_PROPERTY(int dailyRewardStreakState READ getDailyRewardStreakState NOTIFY rewardWallChanged)
    Q_PROPERTY(QList<QObject*> restingAreaBonuses READ getRestingAreaBonuses NOTIFY rewardWallChanged)
    Q_PROPERTY(QList<QObject*> dailyRewards READ getDailyRewards NOTIFY rewardWallChanged)
    Q_PROPERTY(int nextDailyRewardPosition READ getNextDailyRewardPosition NOTIFY rewardWallChanged)
    Q_PROPERTY(bool isUsingRewardShrine READ isUsingRewardShrine NOTIFY rewardWallChanged)
    Q_PROPERTY(QList<QObject*> history READ getHistory NOTIFY historyChanged)
    Q_PROPERTY(bool isHistoryKnown READ isHistoryKnown NOTIFY historyChanged)
    // These follow the clock.
    Q_PROPERTY(QString rewardStreakTimeLeft READ getRewardStreakTimeLeft NOTIFY timeChanged)
    Q_PROPERTY(double rewardStreakTimeLeftProgress READ getRewardStreakTimeLeftProgress NOTIFY timeChanged)
    Q_PROPERTY(bool isDailyRewardLocked READ isDailyRewardLocked NOTIFY timeChanged)
    Q_PROPERTY(QString dailyRewardTimeToUnlock READ getDailyRewardTimeToUnlock NOTIFY timeChanged)
    Q_PROPERTY(double dailyRewardTimeToUnlockProgress READ getDailyRewardTimeToUnlockProgress NOTIFY timeChanged)
    // Tooltips with markup.
    Q_PROPERTY(QString rewardStreakLengthHoverText READ rewardStreakLengthHoverText NOTIFY rewardWallChanged)
    Q_PROPERTY(QString rewardStreakStateHoverText READ rewardStreakStateHoverText NOTIFY timeChanged)
    /// One for each of the dailyRewards.
    Q_PROPERTY(QStringList dailyRewardStateHoverTexts READ dailyRewardStateHoverTexts NOTIFY timeChanged)

public:
    TRewardWallDialogController(std::shared_ptr<shared::IClockService> clock,
                                std::shared_ptr<game::TPremiumTimeStorage> premium, QQmlEngine* qmlEngine,
                                QQuickItem* parentItem);
    ~TRewardWallDialogController() override;

    void close() override;
    void ensureItemCreated() override;

    bool isPremium() const;
    int getInstantRewardAccessAmount() const;
    int getDailyRewardJokerAmount() const;
    int getMaxDailyRewardJokerAmount() const { return MostJokers; }
    int getJokersNeededForCollecting() const;
    int getRewardStreakLength() const;
    int getDailyRewardStreakState() const;
    QList<QObject*> getRestingAreaBonuses() const { return listOf(bonuses); }
    QList<QObject*> getDailyRewards() const { return listOf(rewards); }
    int getNextDailyRewardPosition() const;
    bool isUsingRewardShrine() const;
    QList<QObject*> getHistory() const { return listOf(history); }
    bool isHistoryKnown() const;
    QString getRewardStreakTimeLeft() const;
    double getRewardStreakTimeLeftProgress() const;
    bool isDailyRewardLocked() const { return secondsToUnlock() > 0; }
    QString getDailyRewardTimeToUnlock() const;
    double getDailyRewardTimeToUnlockProgress() const;

    QString rewardStreakLengthHoverText() const;
    QString rewardStreakStateHoverText() const;
    QStringList dailyRewardStateHoverTexts() const;
    // The next three stay as they are while what they belong to is shown. An index outside the lists has no tooltip.
    Q_INVOKABLE QString jokersNeededCurrencyViewhHoverText() const;
    Q_INVOKABLE QString restingBonusHoverText(int Index) const;
    Q_INVOKABLE QString dailyRewardHoverText(int Index) const;
    QString dailyRewardStateHoverText(int Index) const;

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void getMoreInstantRewardAccessClicked();
    void getPremiumClicked();
    void historyButtonClicked();
    void collectRewardButtonClicked();

signals:
    void publishGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);
    void premiumStatusChanged();
    void instantRewardAccessAmountChanged();
    void dailyRewardJokerAmountChanged();
    void rewardWallChanged();
    void historyChanged();
    void timeChanged();

private:
    static constexpr int MostJokers = 3;

    void onGameSessionChanged() override;
    void onPremiumTimeChanged();
    void showDialog();
    void refresh();
    void rebuildHistory();
    void showRefusal(const QString& text);

    /// Null while there is none to collect.
    const dailyreward::TDailyReward* currentReward() const;
    void onItemsPicked(const dailyreward::TDailyRewardItemWithCountList& PickedItems);
    void confirmInstantAccess();
    void collect();

    // Negative when the time is over.
    qint64 secondsOfStreak() const;
    qint64 secondsToUnlock() const;
    qint64 secondsUntil(quint32 unixTime) const;

    const std::shared_ptr<shared::IClockService> clock;
    const std::shared_ptr<game::TPremiumTimeStorage> premium;
    std::shared_ptr<dailyreward::TDailyRewardStorage> storage;
    TDailyRewardPickItemsDialogController pickItemsDialog;
    TSelfClosingMessageDialog infoDialog;
    TSelfClosingMessageDialog instantAccessDialog;
    TSelfClosingMessageDialog warningDialog;
    QTimer secondTimer;

    TQmlRows<TQmlRestingAreaBonus> bonuses;
    TQmlRows<TQmlDailyReward> rewards;
    TQmlRows<TQmlDailyRewardHistoryEntry> history;
    /// Empty while nothing waits to be sent.
    dailyreward::TDailyRewardItemWithCountList pickedItems;
};

}
