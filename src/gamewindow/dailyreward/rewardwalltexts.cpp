#include "dailyreward/dailyrewardstorage.h"
#include "gamewindow/dailyreward/rewardwalldialogcontroller.h"
#include "shared/numbers.h"
#include "shared/text/richtext.h"
#include "shared/text/texts.h"
#include "shared/text/timetexts.h"
#include "shared/text/webmarkup.h"

/// What the reward wall tells of its times and in its tooltips.
namespace velmo::gamewindow {

using namespace dailyreward;

namespace {

constexpr char Locked[] = "#D33C3C";
constexpr char Unlocked[] = "#44AD25";
constexpr char Active[] = "#C0C0C0";
constexpr char Inactive[] = "#707070";

QString lessThanOneMinute()
{
    return shared::joinWithListSeparator(
        {qtTrId("time_less_than_one_minute"), qtTrId("time_less_than_one_minute_short")});
}

QString jokers(int count)
{
    return count == 1 ? qtTrId("currency_view_daily_reward_joker_singular_tooltip")
                      : qtTrId("currency_view_daily_reward_joker_tooltip");
}

QString minutesLeft(qint64 seconds)
{
    return seconds > 60 ? shared::formatMinutesShort(seconds / 60) : qtTrId("time_less_than_one_minute");
}

/// The first, one from the middle and the last.
QString exampleNames(const std::vector<TDailyRewardObject>& objects)
{
    QStringList names;
    for (const std::size_t index : std::set<std::size_t>{0, objects.size() / 2, objects.size() - 1}) {
        if (index < objects.size())
            names += objects[index].name.toHtmlEscaped();
    }
    return names.join(QStringLiteral(", "));
}

QString describe(const TDailyReward& reward)
{
    if (reward.kind == TDailyReward::PickItems) {
        const QString names = exampleNames(reward.objects);
        return reward.pickCount == 1
                   ? qtTrId("rewardwall_daily_pick_item").arg(names)
                   : qtTrId("rewardwall_daily_pick_items").arg(QString::number(reward.pickCount), names);
    }
    QString text;
    if (reward.xpBoost > 0)
        text += shared::bulletListItem(qtTrId("rewardwall_daily_reward_xp_boost", reward.xpBoost).arg(reward.xpBoost));
    if (reward.preyWildcards != 0)
        text += shared::bulletListItem(
            qtTrId("rewardwall_daily_prey_wildcard", reward.preyWildcards).arg(reward.preyWildcards));
    for (const TDailyRewardObject& object : reward.objects) {
        text += shared::bulletListItem(
            QStringLiteral("%1x %2").arg(QString::number(object.count), object.name.toHtmlEscaped()));
    }
    return text;
}

}

QString TRewardWallDialogController::getRewardStreakTimeLeft() const
{
    switch (EDailyRewardStreakState(getDailyRewardStreakState())) {
    case EDailyRewardStreakState::Expired:
        return storage ? qtTrId("expired") : QString();
    case EDailyRewardStreakState::Running:
        return secondsOfStreak() >= 60 ? shared::formatHoursMinutes(secondsOfStreak()) : lessThanOneMinute();
    default:
        return {};
    }
}

QString TRewardWallDialogController::getDailyRewardTimeToUnlock() const
{
    const qint64 seconds = secondsToUnlock();
    if (seconds < 0)
        return {};
    return seconds >= 60 ? shared::formatHoursMinutes(seconds) : lessThanOneMinute();
}

QString TRewardWallDialogController::rewardStreakLengthHoverText() const
{
    const auto isFree = [](const auto& bonus) { return !bonus->needsPremium; };
    const auto firstPremium = std::ranges::find_if_not(bonuses, isFree);
    const bool hasBoth = firstPremium != bonuses.begin() && firstPremium != bonuses.end();
    const std::array lengths = hasBoth ? std::array{bonuses.front()->neededRewardStreakLength,
                                                    (*std::prev(firstPremium))->neededRewardStreakLength,
                                                    bonuses.back()->neededRewardStreakLength}
                                       : std::array{2, 3, 7};
    return qtTrId("rewardwall_reward_streak")
        .arg(QString::number(lengths[0]), QString::number(lengths[1]), QString::number(lengths[2]));
}

QString TRewardWallDialogController::jokersNeededCurrencyViewhHoverText() const
{
    return qtTrId("rewardwall_jokers_explanation").arg(jokers(2), jokers(1), QString::number(MostJokers));
}

QString TRewardWallDialogController::rewardStreakStateHoverText() const
{
    using enum EDailyRewardStreakState;
    QStringList lines;
    const int needed = getJokersNeededForCollecting();
    const QString count = shared::formatNumberWithSeparators(needed);
    switch (EDailyRewardStreakState(getDailyRewardStreakState())) {
    case AlreadyCollected:
        lines += qtTrId("rewardwall_reward_streak_already_collected_hover_text");
        break;
    case Expired:
        lines += qtTrId("rewardwall_reward_streak_expired_hover_text").arg(count, jokers(needed));
        break;
    case Running:
        lines += qtTrId("rewardwall_reward_streak_running_hover_text").arg(minutesLeft(secondsOfStreak()));
        if (needed != 0)
            lines += qtTrId("rewardwall_reward_streak_uses_jokers").arg(count, jokers(needed));
        break;
    case NeverCollected:
        lines += qtTrId("rewardwall_reward_streak_never_collected_hover_text");
        break;
    default:
        lines += qtTrId("rewardwall_reward_streak_running_frozen_hover_text");
    }
    lines += qtTrId("rewardwall_reward_streak_resting_bonuses");
    return lines.join("<br>");
}

QString TRewardWallDialogController::restingBonusHoverText(int Index) const
{
    if (!storage || Index < 0 || Index >= int(std::min(bonuses.size(), storage->restingAreaBonuses().size())))
        return {};
    const TQmlRestingAreaBonus& bonus = *bonuses[Index];
    const auto& infos = storage->restingAreaBonuses();
    const QString streakColor = bonus.isLockedByRewardStreakLength ? Locked : Unlocked;
    const QString length = QString::number(bonus.neededRewardStreakLength);

    QString text = shared::markupFromWeb(infos[Index].description);
    if (!bonus.isActive())
        text += qtTrId("rewardwall_resting_area_bonus_locked").arg(Locked);
    text += "<br>";
    text += bonus.needsPremium ? qtTrId("rewardwall_resting_area_locked_by_premium_count")
                                     .arg(bonus.isLockedByPremium ? Locked : Unlocked, streakColor, length)
                               : qtTrId("rewardwall_resting_area_locked_by_count").arg(streakColor, length);
    text += "<br><br>";

    QStringList active;
    for (std::size_t i = 0; i < std::min(bonuses.size(), infos.size()); ++i) {
        if (bonuses[i]->isActive())
            active += shared::markupFromWeb(infos[i].description);
    }
    if (active.size() == 1)
        text += qtTrId("rewardwall_resting_area_active_bonus") + active.first();
    else if (!active.isEmpty())
        text += qtTrId("rewardwall_resting_area_active_bonuses") + active.join(", ");
    return text;
}

QString TRewardWallDialogController::dailyRewardHoverText(int Index) const
{
    if (!storage || Index < 0 || Index >= int(storage->dailyRewards().size()))
        return {};
    const TDailyRewardSet& day = storage->dailyRewards()[Index];
    return qtTrId("rewardwall_daily_reward_details")
        .arg(isPremium() ? Inactive : Active, isPremium() ? Active : Inactive, describe(day.free),
             describe(day.premium));
}

QStringList TRewardWallDialogController::dailyRewardStateHoverTexts() const
{
    QStringList texts;
    for (int day = 0; day < int(rewards.size()); ++day)
        texts += dailyRewardStateHoverText(day);
    return texts;
}

QString TRewardWallDialogController::dailyRewardStateHoverText(int Index) const
{
    if (!storage || Index < 0 || Index >= int(rewards.size()))
        return {};
    const int next = getNextDailyRewardPosition();
    if (Index != next)
        return Index < next ? qtTrId("rewardwall_daily_reward_collected") : qtTrId("rewardwall_daily_reward_waiting");
    if (isDailyRewardLocked())
        return qtTrId("rewardwall_daily_reward_is_unlocking").arg(shared::formatMinutesShort(secondsToUnlock() / 60));

    const qint64 left = secondsOfStreak();
    return QStringList{
        qtTrId("rewardwall_daily_reward_unlocked"),
        isUsingRewardShrine() ? qtTrId("rewardwall_daily_reward_shrine_theretfore_free")
                              : qtTrId("rewardwall_daily_reward_shrine_makes_it_free"),
        left < 0 ? qtTrId("rewardwall_reward_streak_expired").arg(jokers(2))
                 : qtTrId("rewardwall_reward_streak_running_hover_text").arg(shared::formatMinutesShort(left / 60))}
        .join("<br>");
}

}
