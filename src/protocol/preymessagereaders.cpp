#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/prey.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readPreyTimeLeft(TTranslator& in, GameserverMessagePreyTimeLeft& message)
{
    message.set_slot(in.readUInt8());
    message.set_time_left(in.readUInt16());
}

void readBonus(TTranslator& in, GameserverMessagePreyData& message)
{
    message.set_bonus_type(in.readUInt8());
    message.set_bonus_value(in.readUInt16());
    message.set_bonus_grade(in.readUInt8());
}

void readCreatures(TTranslator& in, GameserverMessagePreyData& message)
{
    for (int count = in.readUInt8(); count > 0; --count)
        in.readNameAndOutfit(message.add_creatures());
}

void readRaces(TTranslator& in, GameserverMessagePreyData& message)
{
    for (int count = in.readUInt16(); count > 0; --count)
        message.add_race_ids(in.readUInt16());
}

void readPreyData(TTranslator& in, GameserverMessagePreyData& message)
{
    enum {
        Locked = 0,
        Active = 2,
        ChooseCreature = 3,
        ChangeCreature = 4,
        ChooseRace = 5,
        ChangeRace = 6,
    };

    message.set_slot(in.readUInt8());
    message.set_state(in.readUInt8());
    switch (message.state()) {
    case Locked:
        message.set_unlock_option(in.readUInt8());
        break;
    case Active:
        in.readNameAndOutfit(message.add_creatures());
        readBonus(in, message);
        message.set_time_left(in.readUInt16());
        break;
    case ChooseCreature:
        readCreatures(in, message);
        break;
    case ChangeCreature:
        readBonus(in, message);
        readCreatures(in, message);
        break;
    case ChooseRace:
        readRaces(in, message);
        break;
    case ChangeRace:
        readBonus(in, message);
        readRaces(in, message);
        break;
    }
    message.set_time_until_free_list_reroll(in.readUInt32());
    message.set_automatic_extend_type(in.readUInt8());
}

void readPreyPrices(TTranslator& in, GameserverMessagePreyPrices& message)
{
    message.set_list_reroll_price(in.readUInt32());
    message.set_bonus_reroll_price(in.readUInt8());
    message.set_choose_prey_price(in.readUInt8());
    message.set_task_list_reroll_price(in.readUInt32());
    message.set_task_cancel_price(in.readUInt32());
    message.set_task_race_selection_price(in.readUInt8());
    message.set_task_reward_reroll_price(in.readUInt8());
}

void readReward(TTranslator& in, PreyHuntingTaskAmountReward* reward)
{
    reward->set_amount_to_hunt(in.readUInt16());
    reward->set_reward_tokens(in.readUInt16());
}

void readPreyHuntingTaskBaseData(TTranslator& in, GameserverMessagePreyHuntingTaskBaseData& message)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        PreyHuntingTaskRaceAndDifficulty* race = message.add_races();
        race->set_race_id(in.readUInt16());
        race->set_difficulty(in.readUInt8());
    }
    for (int count = in.readUInt8(); count > 0; --count) {
        PreyHuntingTaskDifficultyRewardRating* rating = message.add_reward_ratings();
        rating->set_difficulty(in.readUInt8());
        rating->set_reward_rating(in.readUInt8());
        readReward(in, rating->mutable_normal_hunt());
        readReward(in, rating->mutable_big_hunt());
    }
}

void readPreyHuntingTaskData(TTranslator& in, GameserverMessagePreyHuntingTaskData& message)
{
    enum { Locked = 0, ChooseFromList = 2, ChooseFromAll = 3, Running = 4, Finished = 5 };

    message.set_slot(in.readUInt8());
    message.set_state(in.readUInt8());
    switch (message.state()) {
    case Locked:
        message.set_unlock_option(in.readUInt8());
        break;
    case ChooseFromList:
    case ChooseFromAll:
        for (int count = in.readUInt16(); count > 0; --count) {
            PreyHuntingTaskRaceAndUnlockState* race = message.add_races();
            race->set_race_id(in.readUInt16());
            race->set_unlocked(in.readBool());
        }
        break;
    case Running:
    case Finished: {
        PreyHuntingTaskRaceAndUnlockState* race = message.add_races();
        race->set_race_id(in.readUInt16());
        race->set_unlocked(false);
        message.set_big_hunt_selected(in.readBool());
        message.set_amount_to_hunt(in.readUInt16());
        message.set_amount_hunted(in.readUInt16());
        message.set_reward_rating(in.readUInt8());
        break;
    }
    }
    message.set_time_until_free_list_reroll(in.readUInt32());
}

const TServerMessageReader readers[] = {
    reads<readPreyData>,     reads<readPreyHuntingTaskBaseData>, reads<readPreyHuntingTaskData>, reads<readPreyPrices>,
    reads<readPreyTimeLeft>,
};

}

TServerMessageReaders preyMessageReaders()
{
    return readers;
}

}
