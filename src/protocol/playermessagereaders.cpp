#include "protocol/fieldreaders.h"
#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

struct TLossRisk {
    int ofBackpack;
    int ofOtherEquipment;
};

// In percent. 255 says that everything is lost.
TLossRisk readLossRisk(TTranslator& in)
{
    constexpr int Everything = 255;

    const int risk = in.readUInt8();
    return risk == Everything ? TLossRisk{100, 100} : TLossRisk{risk, risk / 10};
}

void readBlessingsDialog(TTranslator& in, GameserverMessageBlessingsDialog& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        BlessingCount* blessing = message.add_blessing_counts();
        blessing->set_blessing(in.readUInt16());
        blessing->set_charges(in.readUInt8());
        blessing->set_charges_from_store(in.readUInt8());
    }
    message.set_promoted(in.readBool());
    message.set_death_penalty_value_1(in.readUInt8());
    message.set_death_penalty_value_2(in.readUInt8());
    message.set_death_penalty_value_3(in.readUInt8());
    message.set_death_penalty_value_4(in.readUInt8());
    const TLossRisk toPlayers = readLossRisk(in);
    message.set_loss_reduction_percent(toPlayers.ofBackpack);
    message.set_loss_reduction_tenths(toPlayers.ofOtherEquipment);
    const TLossRisk toOthers = readLossRisk(in);
    message.set_second_loss_reduction_percent(toOthers.ofBackpack);
    message.set_second_loss_reduction_tenths(toOthers.ofOtherEquipment);
    message.set_first_flag(in.readBool());
    message.set_second_flag(in.readBool());
    for (int count = in.readUInt8(); count > 0; --count) {
        BlessingHistoryEntry* entry = message.add_history();
        entry->set_timestamp(in.readUInt32());
        entry->set_was_gained(in.readUInt8());
        entry->set_description(in.readString());
    }
}

void readBlessings(TTranslator& in, GameserverMessageBlessings& message)
{
    const quint16 mask = in.readUInt16();
    message.set_blessing_status(in.readUInt8());
    // The client doesn't depend on this order: it sorts them by number.
    for (const int blessing : {1, 32, 64, 16, 4, 8, 2, 128, 256})
        if ((mask & blessing) != 0)
            message.add_blessings(blessing);
}

void readSwitchPreset(TTranslator& in, GameserverMessageSwitchPreset& message)
{
    message.set_preset(in.readUInt32());
}

void readPremiumTrigger(TTranslator& in, GameserverMessagePremiumTrigger& message)
{
    for (int count = in.readUInt8(); count > 0; --count)
        message.add_triggers(in.readUInt8());
}

void readPlayerDataBasic(TTranslator& in, GameserverMessagePlayerDataBasic& message)
{
    message.set_is_premium(in.readBool());
    message.set_premium_until(in.readUInt32());
    readVocation(in, &message);
    message.set_has_reached_main(in.readBool());
    for (int count = in.readUInt16(); count > 0; --count)
        message.add_known_spells(in.readUInt8());
    message.set_show_mana_shield(in.readBool());
}

void readPlayerDataCurrent(TTranslator& in, GameserverMessagePlayerDataCurrent& message)
{
    message.set_hit_points(in.readUInt16());
    message.set_max_hit_points(in.readUInt16());
    message.set_free_capacity(in.readUInt32());
    message.set_experience(in.readUInt64());
    message.set_level(in.readUInt16());
    message.set_level_percent(in.readUInt8());
    message.set_experience_factor_1(in.readUInt16());
    message.set_experience_factor_2(in.readUInt16());
    message.set_experience_factor_3(in.readUInt16());
    message.set_experience_factor_4(in.readUInt16());
    message.set_mana(in.readUInt16());
    message.set_max_mana(in.readUInt16());
    message.set_soul_points(in.readUInt8());
    message.set_stamina_minutes(in.readUInt16());
    message.set_base_speed(in.readUInt16());
    message.set_food_seconds(in.readUInt16());
    message.set_offline_training_minutes(in.readUInt16());
    message.set_experience_boost_seconds(in.readUInt16());
    message.set_experience_boost_flag(in.readBool());
    message.set_mana_shield(in.readUInt16());
    message.set_max_mana_shield(in.readUInt16());
}

void readPlayerSkills(TTranslator& in, GameserverMessagePlayerSkills& message)
{
    in.readSkillInfo(message.mutable_skill_1());
    in.readSkillInfo(message.mutable_skill_2());
    in.readSkillInfo(message.mutable_skill_3());
    in.readSkillInfo(message.mutable_skill_4());
    in.readSkillInfo(message.mutable_skill_5());
    in.readSkillInfo(message.mutable_skill_6());
    in.readSkillInfo(message.mutable_skill_7());
    in.readSkillInfo(message.mutable_skill_8());
    in.readSimpleSkillInfo(message.mutable_skill_9());
    in.readSimpleSkillInfo(message.mutable_skill_10());
    in.readSimpleSkillInfo(message.mutable_skill_11());
    in.readSimpleSkillInfo(message.mutable_skill_12());
    in.readSimpleSkillInfo(message.mutable_skill_13());
    in.readSimpleSkillInfo(message.mutable_skill_14());
    message.mutable_capacity()->set_value(in.readUInt32());
    message.mutable_capacity()->set_base_value(in.readUInt32());
}

void readPlayerState(TTranslator& in, GameserverMessagePlayerState& message)
{
    constexpr int StateCount = 27;

    const quint32 mask = in.readUInt32();
    for (int state = 0; state < StateCount; ++state)
        if ((mask >> state & 1) != 0)
            message.add_states(state);
}

void readClearTarget(TTranslator& in, GameserverMessageClearTarget& message)
{
    message.set_creature_id(in.readUInt32());
}

void readSpellDelay(TTranslator& in, GameserverMessageSpellDelay& message)
{
    message.set_spell_id(in.readUInt8());
    message.set_delay(in.readUInt32());
}

void readSpellGroupDelay(TTranslator& in, GameserverMessageSpellGroupDelay& message)
{
    message.set_spell_group(in.readUInt8());
    message.set_delay(in.readUInt32());
}

void readMultiUseDelay(TTranslator& in, GameserverMessageMultiUseDelay& message)
{
    message.set_delay(in.readUInt32());
}

void readSetTactics(TTranslator& in, GameserverMessageSetTactics& message)
{
    message.set_combat_mode(in.readUInt8());
    message.set_chase_mode(in.readBool());
    message.set_secure_mode(in.readBool());
    message.set_pvp_mode(in.readUInt8());
}

void readRestingAreaState(TTranslator& in, GameserverMessageRestingAreaState& message)
{
    message.set_is_in_resting_area(in.readBool());
    message.set_is_active(in.readBool());
    message.set_text(in.readString());
}

void readUnjustifiedPoints(TTranslator& in, GameserverMessageUnjustifiedPoints& message)
{
    for (UnjustifiedPointsInfo* period : {message.mutable_day(), message.mutable_week(), message.mutable_month()}) {
        period->set_progress(in.readUInt8());
        period->set_kills_to_next_skull(in.readUInt8());
    }
    message.set_skull_duration(in.readUInt8());
}

void readPvpSituations(TTranslator& in, GameserverMessagePvpSituations& message)
{
    message.set_open_pvp_situation_count(in.readUInt8());
}

void readPlayerDataTournament(TTranslator& in, GameserverMessagePlayerDataTournament& message)
{
    enum { Daily = 0, Total = 1, DailyAndTotal = 2 };

    const int type = in.readUInt8();
    message.set_playtime_type(type);
    if (type == Daily || type == DailyAndTotal)
        message.set_daily_remaining_seconds(in.readUInt32());
    if (type == Total || type == DailyAndTotal)
        message.set_total_remaining_seconds(in.readUInt32());
}

void readOutfit(TTranslator& in, GameserverMessageOutfit& message)
{
    enum { ForTarget = 3, ForBothGenders = 4 };

    in.readOutfit(message.mutable_current_outfit());
    message.mutable_current_mount()->set_look_type(in.readUInt16());
    in.readOutfitColors(message.mutable_current_mount()->mutable_colors());
    message.set_current_summon_id(in.readUInt16());

    for (int count = in.readUInt16(); count > 0; --count)
        in.readAvailableOutfit(message.add_outfits(), true);
    for (int count = in.readUInt16(); count > 0; --count)
        in.readAvailableOutfit(message.add_mounts(), false);
    for (int count = in.readUInt16(); count > 0; --count)
        in.readAvailableOutfit(message.add_summons(), false);

    message.set_dialog_mode(in.readUInt8());
    message.set_is_mounted(in.readBool());
    if (message.dialog_mode() == ForTarget) {
        message.set_dialog_target_id(in.readUInt32());
    } else if (message.dialog_mode() == ForBothGenders) {
        for (int count = in.readUInt16(); count > 0; --count) {
            OutfitForBothGenders* outfit = message.add_both_gender_outfits();
            outfit->set_male_look_type(in.readUInt16());
            outfit->set_female_look_type(in.readUInt16());
        }
    }
}

void readHirelingNameChange(TTranslator& in, GameserverMessageHirelingNameChange& message)
{
    message.set_hireling_creature_id(in.readUInt32());
    message.set_hireling_data(in.readUInt32());
}

const TServerMessageReader readers[] = {
    reads<readBlessingsDialog>,      reads<readBlessings>,
    reads<readSwitchPreset>,         reads<readPremiumTrigger>,
    reads<readPlayerDataBasic>,      reads<readPlayerDataCurrent>,
    reads<readPlayerSkills>,         reads<readPlayerState>,
    reads<readClearTarget>,          reads<readSpellDelay>,
    reads<readSpellGroupDelay>,      reads<readMultiUseDelay>,
    reads<readSetTactics>,           reads<readRestingAreaState>,
    reads<readUnjustifiedPoints>,    reads<readPvpSituations>,
    reads<readPlayerDataTournament>, reads<readOutfit>,
    reads<readHirelingNameChange>,
};

}

TServerMessageReaders playerMessageReaders()
{
    return readers;
}

}
