#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/reward.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readDailyRewardCollectionState(TTranslator& in, GameserverMessageDailyRewardCollectionState& message)
{
    message.set_ready_to_pick_up(in.readBool());
}

void readOpenRewardWall(TTranslator& in, GameserverMessageOpenRewardWall& message)
{
    enum { Expired = 1, Running = 2 };

    message.set_is_using_reward_shrine(in.readBool());
    message.set_next_reward_unlock_time(in.readUInt32());
    message.set_next_reward_position(in.readUInt8());
    message.set_notice_kind(in.readUInt8());
    if (message.notice_kind() != 0)
        message.set_notice_text(in.readString());
    message.set_streak_state(in.readUInt8());
    if (message.streak_state() == Running)
        message.set_streak_deadline(in.readUInt32());
    if (message.streak_state() == Running || message.streak_state() == Expired)
        message.set_jokers_needed_for_collecting(in.readUInt16());
    message.set_reward_streak_length(in.readUInt16());
}

void readPickableRewardObject(TTranslator& in, DailyRewardObjectInfo* info)
{
    info->mutable_object()->set_type_id(in.readUInt16());
    info->set_name(in.readString());
    info->set_value(in.readUInt32());
}

void readFixedRewardObject(TTranslator& in, DailyRewardObjectInfo* info)
{
    info->mutable_object()->set_type_id(in.readUInt16());
    info->set_name(in.readString());
    info->set_count(in.readUInt8());
}

void readFixedReward(TTranslator& in, DailyReward* reward)
{
    enum { Object = 1, PreyWildcards = 2, ExperienceBoost = 3 };

    reward->set_total_kind_2(0);
    reward->set_total_kind_3(0);
    for (int count = in.readUInt8(); count > 0; --count) {
        switch (in.readUInt8()) {
        case Object:
            readFixedRewardObject(in, reward->add_objects());
            break;
        case PreyWildcards:
            reward->set_total_kind_2(reward->total_kind_2() + in.readUInt8());
            break;
        case ExperienceBoost:
            reward->set_total_kind_3(reward->total_kind_3() + in.readUInt16());
            break;
        }
    }
}

void readDailyReward(TTranslator& in, DailyReward* reward)
{
    enum { ObjectsToPick = 1, FixedContent = 2 };

    reward->set_reward_type(in.readUInt8());
    if (reward->reward_type() == ObjectsToPick) {
        reward->set_pick_count(in.readUInt8());
        for (int count = in.readUInt8(); count > 0; --count)
            readPickableRewardObject(in, reward->add_objects());
    } else if (reward->reward_type() == FixedContent) {
        readFixedReward(in, reward);
    }
}

void readDailyRewardBasic(TTranslator& in, GameserverMessageDailyRewardBasic& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        DailyRewardSet* rewards = message.add_reward_sets();
        readDailyReward(in, rewards->mutable_first_reward());
        readDailyReward(in, rewards->mutable_second_reward());
    }
    for (int count = in.readUInt8(); count > 0; --count) {
        RestingAreaBonusEntry* bonus = message.add_resting_area_bonuses();
        bonus->set_text(in.readString());
        bonus->set_value(in.readUInt8());
    }
    message.set_value_3(in.readUInt8());
}

void readDailyRewardHistory(TTranslator& in, GameserverMessageDailyRewardHistory& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        DailyRewardHistoryEntry* entry = message.add_entries();
        entry->set_timestamp(in.readUInt32());
        entry->set_changed_by_support(in.readUInt8());
        entry->set_description(in.readString());
        entry->set_new_reward_streak_length(in.readUInt16());
    }
}

const TServerMessageReader readers[] = {
    hasNoFields<GameserverMessageCloseRewardWall>,
    reads<readDailyRewardBasic>,
    reads<readDailyRewardCollectionState>,
    reads<readDailyRewardHistory>,
    reads<readOpenRewardWall>,
};

}

TServerMessageReaders rewardMessageReaders()
{
    return readers;
}

}
