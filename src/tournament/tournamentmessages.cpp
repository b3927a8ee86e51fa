#include "tournament/tournamentmessages.h"

#include "protocol/enumconversions.h"
#include "shared/numbers.h"
#include "shared/text/gametexts.h"
#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"

#include <algorithm>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace velmo::tournament {

using namespace protobuf::protocol;
using namespace protocol;

namespace {

std::set<QString> convertTexts(const google::protobuf::RepeatedPtrField<std::string>& texts)
{
    std::set<QString> result;
    for (const std::string& text : texts)
        result.insert(QString::fromStdString(text));
    return result;
}

TTournamentLeaderboardEntry convertEntry(const TournamentLeaderBoardEntry& entry)
{
    return {.rank = shared::withinInt(entry.rank()),
            .previousRank = shared::withinInt(entry.previous_rank()),
            .character = QString::fromStdString(entry.name()),
            .vocation = shared::vocationText(convertProtobufVocation(entry.vocation()), entry.promoted()),
            .score = qint64(entry.points()),
            .movement = TournamentMovements.toClient<ERankMovement>(entry.rank_change()),
            .showMovementInIntenseColors = entry.first_flag(),
            .isOnline = entry.second_flag()};
}

}

TTournamentPurchaseData convertPurchaseData(const TournamentInfoPurchaseData& data)
{
    TTournamentPurchaseData result{
        .ticketPurchaseState =
            TournamentTicketPurchaseStates.toClient<ETicketPurchaseState>(data.ticket_purchase_state()),
        .regularTicketGoldPrice = data.regular_ticket_gold_price(),
        .restrictedTicketCoinPriceAvailable = data.has_restricted_ticket_coin_price(),
        .restrictedTicketCoinPrice = data.restricted_ticket_coin_price(),
        .possibleTicketAction =
            TournamentPossibleTicketActions.toClient<EPossibleTicketAction>(data.possible_ticket_action())};
    if (result.possibleTicketAction != EPossibleTicketAction::None) {
        result.hasRegularTournamentCharacter = data.registration_phase().has_regular_character();
        result.hasRestrictedTournamentCharacter = data.registration_phase().has_restricted_character();
        result.minimumLevelForTicket = quint16(data.registration_phase().minimum_level());
    }
    return result;
}

TTournamentPhaseData convertPhaseData(const TournamentInfoPhaseData& data)
{
    return {data.registration_begin(),
            data.cycle_begin(),
            data.cycle_end(),
            TournamentPhases.toClient<ETournamentPhase>(data.current_phase()),
            data.complete_phase_seconds(),
            data.remaining_phase_seconds()};
}

TTournamentConfigurationData convertConfiguration(const TournamentInfoServerConfigurationData& data)
{
    const QString name = QString::fromStdString(data.cycle_name());
    return {.worldType = convertProtobufWorldType(data.world_pvp_type()),
            .playtimeType = TournamentPlaytimeTypes.toClient<game::ETournamentPlaytimeType>(data.playtime_limit_kind()),
            .dailyPlaytimeSeconds = data.daily_playtime(),
            .entirePlaytimeSeconds = data.entire_playtime(),
            .playtimeReductionOnActiveBattlesign = data.playtime_reduction_on_battle_sign(),
            .sharedExperienceActive = name.toUpper() != "VALOUR",
            .deathPenaltyModifier = quint16(data.death_penalty_modifier()),
            .experienceMultiplier = quint16(data.experience_multiplier()),
            .skillMultiplier = quint16(data.skill_multiplier()),
            .spawnRateMultiplier = quint16(data.spawn_rate_multiplier()),
            .lootProbability = quint16(data.loot_probability()),
            .rentPercentage = quint8(data.rent_percentage()),
            .houseAuctionDurations = quint8(data.house_auction_durations()),
            .scoresJson = QString::fromStdString(data.score_rules()),
            .rewardsJson = QString::fromStdString(data.reward_rules()),
            .cycleName = name};
}

TTournamentInfoTicketConfigurationData convertTicketConfiguration(const TournamentInfoTicketConfigurationData& data)
{
    TTournamentInfoTicketConfigurationData result{.regularRegions = convertTexts(data.first_texts()),
                                                  .restrictedRegions = convertTexts(data.regions()),
                                                  .startingLocations = convertTexts(data.starting_locations()),
                                                  .currentRegion = QString::fromStdString(data.current().region()),
                                                  .currentVocation = convertProtobufVocation(data.current().vocation()),
                                                  .currentStartingLocation =
                                                      QString::fromStdString(data.current().starting_location())};
    for (const int vocation : data.vocations())
        result.vocations.insert(convertProtobufVocation(vocation));
    return result;
}

TTournamentCharacterData convertCharacter(const TournamentCharacterData& data)
{
    enum EAddOns { FirstAddOn = 1, SecondAddOn = 2 };

    const Outfit& outfit = data.outfit();
    TTournamentCharacterData result{.characterID = data.character_id(),
                                    .name = QString::fromStdString(data.name()),
                                    .completedTournaments = data.completed_tournaments(),
                                    .highestRank = data.highest_rank(),
                                    .highestRankDate = data.highest_rank_date(),
                                    .highestRankDetail = QString::fromStdString(data.highest_rank_text()),
                                    .tournamentCoinsWon = data.value_7(),
                                    .velmoCoinsWon = data.value_8(),
                                    .vouchersWon = data.value_9(),
                                    .totalPlaytimeSeconds = data.total_playtime(),
                                    .totalDeaths = data.total_deaths(),
                                    .outfitID = quint16(outfit.look_type()),
                                    .headColor = quint8(outfit.colors().head()),
                                    .torsoColor = quint8(outfit.colors().torso()),
                                    .legsColor = quint8(outfit.colors().legs()),
                                    .detailColor = quint8(outfit.colors().detail()),
                                    .firstAddOn = bool(outfit.addons() & FirstAddOn),
                                    .secondAddOn = bool(outfit.addons() & SecondAddOn)};
    for (const TournamentUnclaimedItem& item : data.unclaimed_items())
        result.unclaimedItems.push_back({quint8(item.first_value()), quint16(item.second_value())});
    for (const TournamentClaimedItem& item : data.claimed_items())
        result.claimedItems.push_back({quint16(item.first_value()), quint8(item.second_value())});
    return result;
}

std::vector<TTournamentLeaderboardEntry>
convertLeaderboardEntries(const GameserverMessageTournamentLeaderboard& message)
{
    const std::vector<TTournamentReward> rewards = readRewards(QByteArray::fromStdString(message.info_text()));
    std::vector<TTournamentLeaderboardEntry> entries;
    for (const TournamentLeaderBoardEntry& received : message.entries()) {
        TTournamentLeaderboardEntry entry = convertEntry(received);
        const auto reward = std::ranges::find_if(rewards, [&](const TTournamentReward& r) {
            return r.rankingRangeBegin <= entry.rank && entry.rank <= r.rankingRangeEnd;
        });
        if (reward != rewards.end())
            entry.reward = *reward;
        entries.push_back(entry);
    }
    return entries;
}

std::vector<TTournamentReward> readRewards(const QByteArray& json)
{
    std::vector<TTournamentReward> rewards;
    const QJsonArray sets = QJsonDocument::fromJson(json).object()["reward_set"].toArray();
    for (const QJsonValue& set : sets)
        rewards.push_back({.rankingRangeBegin = set["level_range_start"].toInt(),
                           .rankingRangeEnd = set["level_range_end"].toInt(),
                           .tournamentCoins = set["tournament_coins"].toInt(),
                           .velmoCoins = set["velmo_coins"].toInt(),
                           .vouchers = set["voucher"].toInt(),
                           .trophyID = quint16(set["trophy"].toInt()),
                           .rewardItemID = quint16(set["rewarditem"].toInt()),
                           .deedID = quint16(set["deed"].toInt())});
    return rewards;
}

}
