#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/characterinfo.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readBaseInformation(TTranslator& in, CharacterInfoBaseInformation* information)
{
    information->set_name(in.readString());
    information->set_vocation(in.readString());
    information->set_level(in.readUInt16());
    in.readOutfit(information->mutable_outfit());
    information->set_is_tournament_character(in.readBool());
    information->set_is_own_character(in.readBool());
    information->set_title(in.readString());
}

void readGeneralStatistics(TTranslator& in, CharacterInfoGeneralStatistics* statistics)
{
    statistics->set_experience(in.readUInt64());
    statistics->set_level(in.readUInt16());
    statistics->set_level_percent(in.readUInt8());
    statistics->set_xp_base_rate(in.readUInt16());
    statistics->set_xp_tournament_bonus(in.readInt32());
    statistics->set_xp_low_level_bonus(in.readUInt16());
    statistics->set_xp_store_boost(in.readUInt16());
    statistics->set_xp_hunting_factor(in.readUInt16());
    statistics->set_store_xp_boost_remaining(in.readUInt16());
    statistics->set_store_xp_boost_button_visible(in.readBool());
    statistics->set_hit_points(in.readUInt16());
    statistics->set_max_hit_points(in.readUInt16());
    statistics->set_mana(in.readUInt16());
    statistics->set_max_mana(in.readUInt16());
    statistics->set_soul_points(in.readUInt8());
    statistics->set_stamina(in.readUInt16());
    statistics->set_food(in.readUInt16());
    statistics->set_offline_training(in.readUInt16());
    statistics->mutable_speed()->set_value(in.readUInt16());
    statistics->mutable_speed()->set_base_value(in.readUInt16());
    statistics->mutable_capacity()->set_value(in.readUInt32());
    statistics->mutable_capacity()->set_base_value(in.readUInt32());
    statistics->set_free_capacity(in.readUInt32());
    for (int count = in.readUInt8(); count > 0; --count) {
        CharacterInfoSkill* skill = statistics->add_skills();
        skill->set_skill_type(in.readUInt8());
        in.readSkillInfo(skill->mutable_skill());
    }
}

void readCombatStatistics(TTranslator& in, CharacterInfoCombatStatistics* statistics)
{
    in.readSimpleSkillInfo(statistics->mutable_critical_hit_chance());
    in.readSimpleSkillInfo(statistics->mutable_critical_extra_damage());
    in.readSimpleSkillInfo(statistics->mutable_life_leech_chance());
    in.readSimpleSkillInfo(statistics->mutable_life_leech_amount());
    in.readSimpleSkillInfo(statistics->mutable_mana_leech_chance());
    in.readSimpleSkillInfo(statistics->mutable_mana_leech_amount());
    statistics->set_current_blessings(in.readUInt8());
    statistics->set_max_blessings(in.readUInt8());
    statistics->set_attack_value(in.readUInt16());
    statistics->set_attack_type(in.readUInt8());
    statistics->set_special_attack_conversion(in.readUInt8());
    statistics->set_special_attack_type(in.readUInt8());
    statistics->set_armor_value(in.readUInt16());
    statistics->set_defense_value(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count) {
        EquipmentDamageReduction* reduction = statistics->add_damage_reductions();
        reduction->set_element(in.readUInt8());
        reduction->set_reduction(in.readInt8());
    }
}

void readPageNumbers(TTranslator& in, GameserverMessageCyclopediaCharacterInfo& message)
{
    message.set_current_page(in.readUInt16());
    message.set_page_count(in.readUInt16());
}

void readDeaths(TTranslator& in, GameserverMessageCyclopediaCharacterInfo& message)
{
    readPageNumbers(in, message);
    for (int count = in.readUInt16(); count > 0; --count) {
        CharacterInfoDeath* death = message.add_deaths();
        death->set_time(in.readUInt32());
        death->set_description(in.readString());
    }
}

void readKills(TTranslator& in, GameserverMessageCyclopediaCharacterInfo& message)
{
    readPageNumbers(in, message);
    for (int count = in.readUInt16(); count > 0; --count) {
        CharacterInfoKill* kill = message.add_kills();
        kill->set_time(in.readUInt32());
        kill->set_description(in.readString());
        kill->set_kind(in.readUInt8());
    }
}

void readAchievements(TTranslator& in, CharacterInfoAchievements* achievements)
{
    achievements->set_first_counter(in.readUInt16());
    achievements->set_second_counter(in.readUInt16());
    for (int count = in.readUInt16(); count > 0; --count) {
        AchievementData* achievement = achievements->add_entries();
        achievement->set_achievement_id(in.readUInt16());
        achievement->set_unlock_time(in.readUInt32());
        achievement->set_is_secret(in.readBool());
        if (achievement->is_secret()) {
            achievement->set_name(in.readString());
            achievement->set_description(in.readString());
            achievement->set_grade(in.readUInt8());
        }
    }
}

void readItemSummary(TTranslator& in, CharacterInfoItemList* summary)
{
    for (auto* items : {summary->mutable_list_1(), summary->mutable_list_2(), summary->mutable_list_3(),
                        summary->mutable_list_4(), summary->mutable_list_5()}) {
        for (int count = in.readUInt16(); count > 0; --count) {
            CharacterInfoItemDetail* item = items->Add();
            item->set_object_type_id(in.readUInt16());
            item->set_amount(in.readUInt32());
        }
    }
}

enum class EAddons { Absent, Present };

int readOwnedOutfits(TTranslator& in, google::protobuf::RepeatedPtrField<AvailableOutfitData>* outfits, EAddons addons)
{
    const int size = in.readUInt16();
    for (int count = size; count > 0; --count) {
        AvailableOutfitData* outfit = outfits->Add();
        outfit->set_look_type(in.readUInt16());
        outfit->set_name(in.readString());
        if (addons == EAddons::Present)
            outfit->set_addons(in.readUInt8());
        outfit->set_source(in.readUInt8());
        outfit->set_store_offer_id(in.readUInt32());
    }
    return size;
}

void readOutfitsMountsSummonSkins(TTranslator& in, CharacterInfoOutfitsMountsSummonSkins* looks)
{
    if (readOwnedOutfits(in, looks->mutable_outfits(), EAddons::Present) > 0)
        in.readOutfitColors(looks->mutable_outfit_colors());
    if (readOwnedOutfits(in, looks->mutable_mounts(), EAddons::Absent) > 0)
        in.readOutfitColors(looks->mutable_mount_colors());
    readOwnedOutfits(in, looks->mutable_summon_skins(), EAddons::Absent);
}

void readStorePurchases(TTranslator& in, CharacterInfoStorePurchases* purchases)
{
    purchases->set_remaining_store_xp_boost(in.readUInt32());
    purchases->set_remaining_daily_reward_xp_boost(in.readUInt32());
    for (int count = in.readUInt8(); count > 0; --count) {
        CharacterInfoStoreBlessingDetail* blessing = purchases->add_store_blessings();
        blessing->set_name(in.readString());
        blessing->set_count(in.readUInt8());
    }
    purchases->set_prey_slots(in.readUInt8());
    purchases->set_prey_wildcards(in.readUInt8());
    purchases->set_collection_tokens(in.readUInt8());
    purchases->set_has_charm_expansion(in.readBool());
    purchases->set_hirelings(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count)
        purchases->add_hireling_jobs(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count) {
        CharacterInfoHirelingOutfitDetail* outfit = purchases->add_hireling_outfits();
        outfit->set_name(in.readString());
        outfit->set_count(in.readUInt8());
    }
    for (int count = in.readUInt16(); count > 0; --count) {
        CharacterInfoHouseItemDetail* item = purchases->add_house_items();
        item->set_object_type_id(in.readUInt16());
        item->set_name(in.readString());
        item->set_count(in.readUInt8());
    }
}

void readInspection(TTranslator& in, GameserverMessageCyclopediaCharacterInfo& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        InspectObjectInformation* object = message.add_inspection();
        object->set_slot(in.readUInt8());
        in.readInspectedObject(object);
    }
    in.readInspectedCharacter(message.add_inspection());
}

void readAccountInfos(TTranslator& in, CharacterInfoAccountInfos* infos)
{
    infos->set_can_show_account_infos(in.readBool());
    if (!infos->can_show_account_infos())
        return;

    infos->set_is_online(in.readBool());
    infos->set_is_premium(in.readBool());
    infos->set_loyalty_title(in.readString());
    for (int count = in.readUInt8(); count > 0; --count) {
        FriendAccountSearchBadgeInfo* badge = infos->add_badges();
        badge->set_badge_id(in.readUInt32());
        badge->set_badge_name(in.readString());
    }
}

void readTitles(TTranslator& in, CharacterInfoTitles* titles)
{
    titles->set_current_title_id(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count) {
        CharacterTitle* title = titles->add_titles();
        title->set_title_id(in.readUInt8());
        title->set_name(in.readString());
        title->set_description(in.readString());
        title->set_first_flag(in.readBool());
        title->set_second_flag(in.readBool());
    }
}

void readCyclopediaCharacterInfo(TTranslator& in, GameserverMessageCyclopediaCharacterInfo& message)
{
    enum {
        BaseInformation = 0,
        GeneralStatistics = 1,
        CombatStatistics = 2,
        Deaths = 3,
        Kills = 4,
        Achievements = 5,
        ItemSummary = 6,
        OutfitsMountsSummonSkins = 7,
        StorePurchases = 8,
        Inspection = 9,
        AccountInfos = 10,
        Titles = 11
    };

    message.set_info_type(in.readUInt8());
    message.set_error_code(in.readUInt8());
    if (message.error_code() != 0)
        return;

    switch (message.info_type()) {
    case BaseInformation:
        readBaseInformation(in, message.mutable_base_information());
        break;
    case GeneralStatistics:
        readGeneralStatistics(in, message.mutable_general_statistics());
        break;
    case CombatStatistics:
        readCombatStatistics(in, message.mutable_combat_statistics());
        break;
    case Deaths:
        readDeaths(in, message);
        break;
    case Kills:
        readKills(in, message);
        break;
    case Achievements:
        readAchievements(in, message.mutable_achievements());
        break;
    case ItemSummary:
        readItemSummary(in, message.mutable_item_summary());
        break;
    case OutfitsMountsSummonSkins:
        readOutfitsMountsSummonSkins(in, message.mutable_outfits_mounts_summon_skins());
        break;
    case StorePurchases:
        readStorePurchases(in, message.mutable_store_summary());
        break;
    case Inspection:
        readInspection(in, message);
        break;
    case AccountInfos:
        readAccountInfos(in, message.mutable_account_infos());
        break;
    case Titles:
        readTitles(in, message.mutable_titles());
        break;
    }
}

const TServerMessageReader readers[] = {reads<readCyclopediaCharacterInfo>};

}

TServerMessageReaders characterInfoMessageReaders()
{
    return readers;
}

}
