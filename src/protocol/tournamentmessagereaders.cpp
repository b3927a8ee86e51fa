#include "protocol/fieldreaders.h"
#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readPurchaseData(TTranslator& in, TournamentInfoPurchaseData* purchase)
{
    enum { BuyAndConfigure = 1, Configure = 2 };

    purchase->set_ticket_purchase_state(in.readUInt8());
    purchase->set_regular_ticket_gold_price(in.readUInt32());
    const bool sellsRestrictedTickets = in.readBool();
    const quint32 restrictedTicketPrice = in.readUInt32();
    if (sellsRestrictedTickets)
        purchase->set_restricted_ticket_coin_price(restrictedTicketPrice);
    purchase->set_possible_ticket_action(in.readUInt8());
    if (purchase->possible_ticket_action() == BuyAndConfigure || purchase->possible_ticket_action() == Configure) {
        TournamentInfoPurchaseDataRegistrationPhase* phase = purchase->mutable_registration_phase();
        phase->set_has_regular_character(in.readBool());
        phase->set_has_restricted_character(in.readBool());
        phase->set_minimum_level(in.readUInt16());
    }
}

void readPhaseData(TTranslator& in, TournamentInfoPhaseData* phase)
{
    phase->set_registration_begin(in.readUInt32());
    phase->set_cycle_begin(in.readUInt32());
    phase->set_cycle_end(in.readUInt32());
    phase->set_current_phase(in.readUInt8());
    phase->set_complete_phase_seconds(in.readUInt32());
    phase->set_remaining_phase_seconds(in.readUInt32());
}

void readServerConfiguration(TTranslator& in, TournamentInfoServerConfigurationData* configuration)
{
    enum { DailyLimit = 0, EntireLimit = 1, BothLimits = 2 };

    configuration->set_world_pvp_type(in.readUInt8());
    configuration->set_playtime_reduction_on_battle_sign(in.readBool());
    const quint8 limits = in.readUInt8();
    configuration->set_playtime_limit_kind(limits);
    if (limits == DailyLimit || limits == BothLimits)
        configuration->set_daily_playtime(in.readUInt32());
    if (limits == EntireLimit || limits == BothLimits)
        configuration->set_entire_playtime(in.readUInt32());
    configuration->set_death_penalty_modifier(in.readUInt16());
    configuration->set_experience_multiplier(in.readUInt16());
    configuration->set_skill_multiplier(in.readUInt16());
    configuration->set_spawn_rate_multiplier(in.readUInt16());
    configuration->set_loot_probability(in.readUInt16());
    configuration->set_rent_percentage(in.readUInt8());
    configuration->set_house_auction_durations(in.readUInt8());
    configuration->set_score_rules(in.readString());
    configuration->set_reward_rules(in.readString());
    configuration->set_cycle_name(in.readString());
}

void readTicketConfiguration(TTranslator& in, TournamentInfoTicketConfigurationData* configuration)
{
    for (int count = in.readUInt8(); count > 0; --count)
        configuration->add_first_texts(in.readString());
    for (int count = in.readUInt8(); count > 0; --count)
        configuration->add_regions(in.readString());
    for (int count = in.readUInt8(); count > 0; --count)
        configuration->add_vocations(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count)
        configuration->add_starting_locations(in.readString());
    if (in.readBool()) {
        configuration->mutable_current()->set_region(in.readString());
        configuration->mutable_current()->set_vocation(in.readUInt8());
        configuration->mutable_current()->set_starting_location(in.readString());
    }
}

void readTournamentCharacterData(TTranslator& in, TournamentCharacterData* character)
{
    character->set_character_id(in.readUInt32());
    character->set_name(in.readString());
    character->set_completed_tournaments(in.readUInt16());
    character->set_highest_rank(in.readUInt32());
    character->set_highest_rank_date(in.readUInt32());
    character->set_highest_rank_text(in.readString());
    character->set_value_7(in.readUInt32());
    character->set_value_8(in.readUInt32());
    character->set_value_9(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count) {
        TournamentUnclaimedItem* item = character->add_unclaimed_items();
        item->set_first_value(in.readUInt8());
        item->set_second_value(in.readUInt16());
    }
    for (int count = in.readUInt8(); count > 0; --count) {
        TournamentClaimedItem* item = character->add_claimed_items();
        item->set_first_value(in.readUInt16());
        item->set_second_value(in.readUInt8());
    }
    in.readOutfit(character->mutable_outfit());
    character->set_total_playtime(in.readUInt32());
    character->set_total_deaths(in.readUInt32());
}

void readCharacters(TTranslator& in, TournamentInformationCharacters* characters)
{
    if (in.readBool())
        readTournamentCharacterData(in, characters->mutable_regular_character());
    if (in.readBool())
        readTournamentCharacterData(in, characters->mutable_restricted_character());
}

void readTournamentInformation(TTranslator& in, GameserverMessageTournamentInformation& message)
{
    enum {
        PurchaseData = 0,
        PhaseData = 1,
        ServerConfiguration = 2,
        TicketConfiguration = 3,
        Characters = 4,
        Playtime = 5
    };

    switch (in.readUInt8()) {
    case PurchaseData:
        readPurchaseData(in, message.mutable_purchase_data());
        break;
    case PhaseData:
        readPhaseData(in, message.mutable_phase_data());
        break;
    case ServerConfiguration:
        readServerConfiguration(in, message.mutable_configuration());
        break;
    case TicketConfiguration:
        readTicketConfiguration(in, message.mutable_ticket_configuration());
        break;
    case Characters:
        readCharacters(in, message.mutable_characters());
        break;
    case Playtime:
        message.mutable_playtime()->set_playtime_flag(in.readBool());
        break;
    }
}

void readLeaderboardPage(TTranslator& in, GameserverMessageTournamentLeaderboard& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        TournamentLeaderboardWorldInfo* world = message.add_worlds();
        world->set_world_name(in.readString());
        world->set_world_text(in.readString());
    }
    message.set_selected_world(in.readString());
    message.set_refresh_seconds(in.readUInt16());
    message.set_selected_page(in.readUInt16());
    message.set_page_count(in.readUInt16());
}

void readTournamentLeaderboard(TTranslator& in, GameserverMessageTournamentLeaderboard& message)
{
    enum { Page = 0, EntriesOnly = 1 };

    message.set_kind(in.readUInt8());
    message.set_error(in.readUInt8());
    if (message.error() != 0 || message.kind() > EntriesOnly)
        return;

    if (message.kind() == Page)
        readLeaderboardPage(in, message);
    for (int count = in.readUInt8(); count > 0; --count) {
        TournamentLeaderBoardEntry* entry = message.add_entries();
        entry->set_rank(in.readUInt32());
        entry->set_previous_rank(in.readUInt32());
        entry->set_name(in.readString());
        readVocation(in, entry);
        entry->set_points(in.readUInt64());
        entry->set_rank_change(in.readUInt8());
        entry->set_first_flag(in.readBool());
        entry->set_second_flag(in.readBool());
    }
    message.set_selected_index(in.readInt8());
    message.set_info_text(in.readString());
}

const TServerMessageReader readers[] = {reads<readTournamentInformation>, reads<readTournamentLeaderboard>};

}

TServerMessageReaders tournamentMessageReaders()
{
    return readers;
}

}
