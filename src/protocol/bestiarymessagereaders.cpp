#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/bestiary.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readBestiaryTracker(TTranslator& in, GameserverMessageBestiaryTracker& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        BestiaryTrackerEntry* entry = message.add_entries();
        entry->set_race_id(in.readUInt16());
        entry->set_kill_count(in.readUInt32());
        entry->set_kills_for_details_1(in.readUInt16());
        entry->set_kills_for_details_2(in.readUInt16());
        entry->set_kills_for_details_3(in.readUInt16());
        entry->set_fully_unlocked(in.readBool());
    }
}

void readMonsterCyclopedia(TTranslator& in, GameserverMessageMonsterCyclopedia& message)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        MonsterClassification* classification = message.add_classifications();
        classification->set_name(in.readString());
        classification->set_total_monsters(in.readUInt16());
        classification->set_known_monsters(in.readUInt16());
    }
}

void readMonsterCyclopediaMonsters(TTranslator& in, GameserverMessageMonsterCyclopediaMonsters& message)
{
    message.set_classification_name(in.readString());
    for (int count = in.readUInt16(); count > 0; --count) {
        MonsterInClassification* monster = message.add_monsters();
        monster->set_race_id(in.readUInt16());
        monster->set_unlock_state(in.readUInt8());
        if (monster->unlock_state() != 0)
            monster->set_rarity(in.readUInt8());
    }
}

void readLoot(TTranslator& in, MonsterLoot* loot)
{
    loot->set_object_type_id(in.readUInt16());
    loot->set_rarity(in.readUInt8());
    loot->set_is_special_event_only(in.readBool());
    if (loot->object_type_id() != 0) {
        loot->set_name(in.readString());
        loot->set_drop_count_kind(in.readUInt8());
    }
}

void readBonusEffectOfRace(TTranslator& in, GameserverMessageMonsterCyclopediaRace& message)
{
    if (in.readBool()) {
        MonsterBonusEffectDetails* effect = message.mutable_bonus_effect();
        effect->set_id(in.readUInt8());
        effect->mutable_assignment()->set_unassign_cost(in.readUInt32());
    } else {
        message.set_bonus_effect_selection_enabled(in.readBool());
    }
}

void readMonsterCyclopediaRace(TTranslator& in, GameserverMessageMonsterCyclopediaRace& message)
{
    enum { Unknown = 0, FirstStage = 1, SecondStage = 2, ThirdStage = 3 };

    message.set_race_id(in.readUInt16());
    message.set_classification_name(in.readString());
    message.set_unlock_state(in.readUInt8());
    message.set_kill_count(in.readUInt32());
    message.set_kills_for_details_1(in.readUInt16());
    message.set_kills_for_details_2(in.readUInt16());
    message.set_kills_for_details_3(in.readUInt16());
    if (message.unlock_state() == Unknown)
        return;

    message.set_difficulty(in.readUInt8());
    message.set_rarity(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count)
        readLoot(in, message.add_loot());
    if (message.unlock_state() == FirstStage)
        return;

    message.set_bonus_points_on_unlock(in.readUInt16());
    message.set_attack_type(in.readUInt8());
    message.set_is_spellcaster(in.readBool());
    message.set_hitpoints(in.readUInt32());
    message.set_experience(in.readUInt32());
    message.set_speed(in.readUInt16());
    message.set_armor(in.readUInt16());
    if (message.unlock_state() == SecondStage)
        return;

    for (int count = in.readUInt8(); count > 0; --count) {
        CreatureResistance* sensitivity = message.add_sensitivities();
        sensitivity->set_element(in.readUInt8());
        sensitivity->set_value(in.readInt16());
    }
    for (int count = in.readUInt16(); count > 0; --count)
        message.add_locations(in.readString());
    if (message.unlock_state() == ThirdStage)
        return;

    readBonusEffectOfRace(in, message);
}

void readMonsterCyclopediaBonusEffects(TTranslator& in, GameserverMessageMonsterCyclopediaBonusEffects& message)
{
    constexpr int NoLimit = 255;

    message.set_bonus_points(in.readInt32());
    for (int count = in.readUInt8(); count > 0; --count) {
        MonsterBonusEffectDetails* effect = message.add_bonus_effects();
        effect->set_id(in.readUInt8());
        effect->set_name(in.readString());
        effect->set_description(in.readString());
        effect->set_category(in.readUInt8());
        effect->set_unlock_cost(in.readUInt16());
        effect->set_unlocked(in.readBool());
        if (in.readBool()) {
            effect->mutable_assignment()->set_assigned_race_id(in.readUInt16());
            effect->mutable_assignment()->set_unassign_cost(in.readUInt32());
        }
    }
    if (const quint8 remaining = in.readUInt8(); remaining != NoLimit)
        message.set_remaining_assignable_bonus_effects(remaining);
    for (int count = in.readUInt16(); count > 0; --count)
        message.add_fully_unlocked_race_ids(in.readUInt16());
}

void readMonsterCyclopediaNewDetails(TTranslator& in, GameserverMessageMonsterCyclopediaNewDetails& message)
{
    message.set_race_id(in.readUInt16());
}

const TServerMessageReader readers[] = {
    reads<readBestiaryTracker>,
    reads<readMonsterCyclopedia>,
    reads<readMonsterCyclopediaBonusEffects>,
    reads<readMonsterCyclopediaMonsters>,
    reads<readMonsterCyclopediaNewDetails>,
    reads<readMonsterCyclopediaRace>,
};

}

TServerMessageReaders bestiaryMessageReaders()
{
    return readers;
}

}
