#include "gamewindow/tournament/tournamentinformationdata.h"

#include "shared/text/gametexts.h"
#include "shared/text/timetexts.h"
#include "tournament/tournamentmessages.h"

#include <algorithm>
#include <cmath>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace velmo::gamewindow {

using game::ETournamentPlaytimeType;
using tournament::TTournamentConfigurationData;
using tournament::TTournamentReward;

namespace {

QString multiplier(quint16 hundredths)
{
    return QStringLiteral("%1x").arg(hundredths / 100.0, 0, 'f', 2);
}

QString yesOrNo(bool value)
{
    return value ? qtTrId("yes") : qtTrId("no");
}

QString limit(bool exists, qint64 seconds)
{
    return exists ? shared::formatHoursMinutesSeconds(seconds) : qtTrId("tournament_information_rule_no_limit");
}

bool isInteger(const QJsonValue& value)
{
    return value.isDouble() && value.toDouble() == std::trunc(value.toDouble());
}

TTournamentScore readScore(const QJsonObject& entry, bool isSubentry)
{
    const QString prefix = entry["score_prefix"].toString();
    const int score = isInteger(entry["score"]) ? entry["score"].toInt() : 0;
    const QString text = score == 0 ? QString() : QString::number(score);
    return {entry["title"].toString(), text.isEmpty() || prefix.isEmpty() ? text : prefix + ' ' + text,
            entry["description"].toString(), isSubentry};
}

bool isCompleteReward(const QJsonValue& set)
{
    const auto keys = {"level_range_start", "level_range_end", "velmo_coins", "tournament_coins", "voucher"};
    return std::ranges::all_of(keys, [&](const char* key) { return isInteger(set[QLatin1String(key)]); });
}

}

QString TTournamentInfoPhaseDataWrapper::registrationBeginDate() const
{
    return shared::formatDate(data.registrationBeginDate);
}

QString TTournamentInfoPhaseDataWrapper::cycleBeginDate() const
{
    return shared::formatDate(data.cycleBeginDate);
}

QString TTournamentInfoPhaseDataWrapper::cycleEndDate() const
{
    return shared::formatDate(data.cycleEndDate);
}

std::vector<TTournamentRule> readTournamentRules(const TTournamentConfigurationData& data)
{
    using enum ETournamentPlaytimeType;
    return {
        {qtTrId("tournament_information_rule_pvp_type_caption"), shared::worldPvpTypeText(data.worldType)},
        {qtTrId("tournament_information_rule_daily_playtime_caption"),
         limit(data.playtimeType != EntireOnly, data.dailyPlaytimeSeconds)},
        {qtTrId("tournament_information_rule_entire_playtime_caption"),
         limit(data.playtimeType != DailyOnly, data.entirePlaytimeSeconds)},
        {qtTrId("tournament_information_rule_playtime_reduction_on_active_battlesign"),
         yesOrNo(data.playtimeReductionOnActiveBattlesign)},
        {qtTrId("tournament_information_rule_death_penalty_modifier_caption"), multiplier(data.deathPenaltyModifier)},
        {qtTrId("tournament_information_rule_experience_multiplier_caption"), multiplier(data.experienceMultiplier)},
        {qtTrId("tournament_information_rule_skill_multiplier_caption"), multiplier(data.skillMultiplier),
         qtTrId("tournament_information_rule_skill_multiplier_description")},
        {qtTrId("tournament_information_rule_spawn_rate_multiplier_caption"), multiplier(data.spawnRateMultiplier)},
        {qtTrId("tournament_information_rule_loot_probability_caption"), multiplier(data.lootProbability)},
        {qtTrId("tournament_information_rule_rent_percentage_caption"), QString("%1%").arg(data.rentPercentage)},
        {qtTrId("tournament_information_rule_house_auction_durations_caption"),
         QString::number(data.houseAuctionDurations)},
        {qtTrId("tournament_information_rule_shared_experience_active"), yesOrNo(data.sharedExperienceActive)},
    };
}

std::vector<TTournamentScore> readTournamentScores(const QByteArray& json)
{
    std::vector<TTournamentScore> scores;
    // Its keys are sorted.
    const QJsonObject document = QJsonDocument::fromJson(json).object();
    for (const QJsonValue& entry : document) {
        scores.push_back(readScore(entry.toObject(), false));
        const QJsonArray kinds = entry["list"].toArray();
        for (const QJsonValue& kind : kinds)
            scores.push_back(readScore(kind.toObject(), true));
    }
    return scores;
}

TTournamentInfoConfigurationDataWrapper::TTournamentInfoConfigurationDataWrapper(
    const TTournamentConfigurationData& data)
    : rules({
          {"rule", [](const TTournamentRule& rule) -> QVariant { return rule.caption; }},
          {"setting", [](const TTournamentRule& rule) -> QVariant { return rule.setting; }},
          {"description", [](const TTournamentRule& rule) -> QVariant { return rule.description; }},
      })
    , scores({
          {"action", [](const TTournamentScore& score) -> QVariant { return score.action; }},
          {"score", [](const TTournamentScore& score) -> QVariant { return score.score; }},
          {"subentry", [](const TTournamentScore& score) -> QVariant { return score.subentry; }},
          {"description", [](const TTournamentScore& score) -> QVariant { return score.description; }},
      })
    , rewards({
          {"rankingrangebegin", [](const TTournamentReward& reward) -> QVariant { return reward.rankingRangeBegin; }},
          {"rankingrangeend", [](const TTournamentReward& reward) -> QVariant { return reward.rankingRangeEnd; }},
          {"tournamentcoins", [](const TTournamentReward& reward) -> QVariant { return reward.tournamentCoins; }},
          {"velmocoins", [](const TTournamentReward& reward) -> QVariant { return reward.velmoCoins; }},
          {"vouchers", [](const TTournamentReward& reward) -> QVariant { return reward.vouchers; }},
          {"trophyid", [](const TTournamentReward& reward) -> QVariant { return reward.trophyID; }},
          {"rewarditemid", [](const TTournamentReward& reward) -> QVariant { return reward.rewardItemID; }},
          {"deedid", [](const TTournamentReward& reward) -> QVariant { return reward.deedID; }},
      })
    , cycleName(data.cycleName)
{
    rules.setEntries(readTournamentRules(data));
    scores.setEntries(readTournamentScores(data.scoresJson.toUtf8()));
    readRewards(data.rewardsJson.toUtf8());
}

void TTournamentInfoConfigurationDataWrapper::readRewards(const QByteArray& json)
{
    QJsonObject document = QJsonDocument::fromJson(json).object();
    if (isInteger(document["voucherwinprobability"]))
        voucherWinProbability = document["voucherwinprobability"].toInt();

    QJsonArray complete;
    const QJsonArray sets = document["reward_set"].toArray();
    std::ranges::copy_if(sets, std::back_inserter(complete), isCompleteReward);
    document["reward_set"] = complete;

    auto table = tournament::readRewards(QJsonDocument(document).toJson());
    std::ranges::sort(table, {}, &TTournamentReward::rankingRangeBegin);
    rewards.setEntries(std::move(table));
}

}
