#pragma once

#include "prey/preystorage.h"

#include <map>

namespace velmo::prey {

enum class EHuntingTaskSlotState {
    Locked,
    Exhausted,
    /// The player chooses from a short list, or from a long one.
    SelectionGrid,
    SelectionAll,
    Running,
    Finished
};

/// What a task of a difficulty pays for one rating. Amounts are in kills, rewards in tokens.
struct TPreyHuntingTaskReward {
    static constexpr int UnknownDifficulty = 6;
    static constexpr quint8 HighestRating = 5;

    int difficulty = UnknownDifficulty;
    /// Stars, from 1 on.
    quint8 rating = 0;
    quint16 smallHuntAmount = 0;
    quint16 smallHuntReward = 0;
    quint16 bigHuntAmount = 0;
    quint16 bigHuntReward = 0;
};

/// A race that can be hunted, or is.
struct TPreyHuntingTaskRaceInfo {
    quint16 raceId = 0;
    QString name = {};
    /// By rating, from 1 on.
    std::map<quint8, TPreyHuntingTaskReward> rewards = {};
    bool bigHuntAmountUnlocked = false;
    /// It is the creature of an active prey slot.
    bool isPreySelected = false;

    /// An empty record for a rating that the race doesn't have.
    TPreyHuntingTaskReward reward(quint8 rating) const;
};

/// One slot of the hunting tasks as the server has described it last.
class TPreyHuntingTaskData : public THuntingSlot {
    Q_OBJECT

public:
    /// What a new state replaces.
    struct TContent {
        EHuntingTaskSlotState state = EHuntingTaskSlotState::Exhausted;
        EPreyUnlockOption unlockOption = EPreyUnlockOption::None;
        /// The offered ones, or the hunted one alone.
        std::vector<TPreyHuntingTaskRaceInfo> races = {};
        bool bigHuntAmountSelected = false;
        quint16 amountToHunt = 0;
        quint16 amountHunted = 0;
        quint8 rewardRating = 0;
    };

    using THuntingSlot::THuntingSlot;

    const TContent& getContent() const { return content; }

signals:
    void preyHuntingTaskChanged();

private:
    friend class TPreyHuntingTaskStorage;

    TContent content;
};

/// The character's hunting tasks, their prices and the tokens that they pay. Unknown slots are ignored.
class TPreyHuntingTaskStorage : public QObject {
    Q_OBJECT

public:
    struct TPrices {
        int goldReroll = 0;
        /// In wildcards.
        int raceSelection = 0;
        int cancelHuntingTask = 0;
        /// In wildcards.
        int rerollReward = 0;
    };

    TPreyHuntingTaskStorage();

    /// The slots stay the same objects.
    const std::array<std::shared_ptr<TPreyHuntingTaskData>, SlotCount>& getPreyHuntingTaskData() const { return tasks; }
    void setTask(TPreyId slot, const TPreyHuntingTaskData::TContent& content);
    /// In seconds from now.
    void setTimeUntilFreeListReroll(TPreyId slot, qint64 seconds);

    const TPrices& getPrices() const { return prices; }
    void setPrices(const TPrices& newPrices);
    int getPreyHuntingTaskTokens() const { return tokens; }
    void setPreyHuntingTaskTokens(int amount);

    /// By race.
    void setRaceDifficulties(const std::map<quint16, int>& newDifficulties) { difficulties = newDifficulties; }
    void setRewardTable(const std::vector<TPreyHuntingTaskReward>& table) { rewardTable = table; }
    /// With the rewards of its difficulty.
    TPreyHuntingTaskRaceInfo describeRace(quint16 raceId, bool bigHuntAmountUnlocked) const;

    void markPreySelectedRaces(const std::set<quint16>& races);
    std::set<quint16> getRunningTaskRaceIds() const;

signals:
    void preyHuntingTaskTokensAmountChanged();
    void pricesChanged();

private:
    /// Of several rows the last one counts.
    TPreyHuntingTaskReward findReward(int difficulty, quint8 rating) const;

    std::array<std::shared_ptr<TPreyHuntingTaskData>, SlotCount> tasks;
    TPrices prices;
    std::map<quint16, int> difficulties;
    std::vector<TPreyHuntingTaskReward> rewardTable;
    int tokens = 0;
};

}
