#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

enum EHouseState { InAuction = 0, Rented = 2, TransferPending = 3, MoveOutPending = 4 };

void readAuction(TTranslator& in, HouseData* house)
{
    house->set_highest_bidder_name(in.readString());
    house->set_own_limit_set(in.readBool());
    house->set_bid_disable_reason(in.readUInt8());
    if (!house->highest_bidder_name().empty()) {
        house->set_auction_end(in.readUInt32());
        house->set_highest_bid(in.readUInt64());
    }
    if (house->own_limit_set())
        house->set_own_bid_limit(in.readUInt64());
}

void readRent(TTranslator& in, HouseData* house)
{
    house->set_renter_name(in.readString());
    house->set_paid_until(in.readUInt32());
    house->set_is_own_house(in.readBool());
    if (house->is_own_house()) {
        house->set_move_out_disable_reason(in.readUInt8());
        house->set_transfer_disable_reason(in.readUInt8());
    }
}

void readTransfer(TTranslator& in, HouseData* house)
{
    house->set_transfer_time(in.readUInt32());
    house->set_new_owner_name(in.readString());
    house->set_new_owner_accepted(in.readBool());
    house->set_transfer_price(in.readUInt64());
    house->set_offered_to_me(in.readBool());
    if (house->offered_to_me()) {
        house->set_accept_transfer_disable_reason(in.readUInt8());
        house->set_reject_transfer_disable_reason(in.readUInt8());
    }
    if (house->is_own_house())
        house->set_cancel_transfer_disable_reason(in.readUInt8());
}

void readMoveOut(TTranslator& in, HouseData* house)
{
    house->set_move_out_time(in.readUInt32());
    if (house->is_own_house())
        house->set_cancel_move_out_disable_reason(in.readUInt8());
}

void readHouseData(TTranslator& in, HouseData* house)
{
    house->set_house_id(in.readUInt32());
    house->set_is_rentable(in.readBool());
    house->set_state(in.readUInt8());
    switch (house->state()) {
    case InAuction:
        readAuction(in, house);
        break;
    case Rented:
        readRent(in, house);
        break;
    case TransferPending:
        readRent(in, house);
        readTransfer(in, house);
        break;
    case MoveOutPending:
        readRent(in, house);
        readMoveOut(in, house);
        break;
    }
}

void readCyclopediaCurrentHouseData(TTranslator& in, GameserverMessageCyclopediaCurrentHouseData& message)
{
    for (int count = in.readUInt16(); count > 0; --count)
        readHouseData(in, message.add_houses());
}

void readCyclopediaStaticHouseData(TTranslator& in, GameserverMessageCyclopediaStaticHouseData& message)
{
    message.set_character_houses_value_1(in.readUInt32());
    message.set_character_houses_value_2(in.readUInt8());
    message.set_character_houses_value_3(in.readUInt8());
    message.set_character_houses_value_4(in.readUInt8());
    message.set_houses_limit_1(in.readUInt8());
    message.set_houses_limit_2(in.readUInt8());
    message.set_houses_limit_3(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count)
        message.add_cleared_flag_house_ids(in.readUInt32());
    for (int count = in.readUInt16(); count > 0; --count)
        message.add_set_flag_house_ids(in.readUInt32());
}

void readCyclopediaHouseActionResult(TTranslator& in, GameserverMessageCyclopediaHouseActionResult& message)
{
    constexpr int Bid = 1;
    constexpr int Success = 0;

    message.set_house_id(in.readUInt32());
    message.set_action(in.readUInt8());
    message.set_result(in.readUInt8());
    if (message.action() == Bid && message.result() == Success)
        message.set_outbidden(in.readBool());
}

void readStaticMarker(TTranslator& in, CyclopediaMapDataStaticMarker* marker)
{
    in.readPosition(marker->mutable_position());
    marker->set_icon(in.readUInt8());
    marker->set_description(in.readString());
}

void readAreaUnlock(TTranslator& in, CyclopediaMapDataAreaUnlock* unlock)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        CyclopediaMapUnlockedArea* area = unlock->add_unlocked_areas();
        area->set_area_id(in.readUInt16());
        area->set_state(in.readUInt8());
        area->set_progress(float(in.readUInt8() / 100.0));
    }
    for (int count = in.readUInt16(); count > 0; --count)
        unlock->add_first_area_list(in.readUInt16());
    for (int count = in.readUInt16(); count > 0; --count)
        unlock->add_second_area_list(in.readUInt16());
}

void readRaid(TTranslator& in, CyclopediaMapDataRaid* raid)
{
    in.readPosition(raid->mutable_position());
    raid->set_state(in.readUInt8());
}

void readViewpoints(TTranslator& in, CyclopediaMapDataViewpoints* viewpoints)
{
    viewpoints->set_id(in.readUInt16());
    viewpoints->set_value(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count) {
        CyclopediaMapDataViewpointFound* viewpoint = viewpoints->add_found();
        in.readPosition(viewpoint->mutable_position());
        viewpoint->set_state(in.readUInt8());
    }
}

void readPassage(TTranslator& in, CyclopediaMapDataPassage* passage)
{
    in.readPosition(passage->mutable_position());
    for (int count = in.readUInt8(); count > 0; --count)
        passage->add_area_ids(in.readUInt16());
}

void readSubAreaMonsters(TTranslator& in, CyclopediaMapDataSubAreaMonsters* monsters)
{
    monsters->set_subarea_id(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count) {
        CyclopediaMapMonsterRace* race = monsters->add_races();
        race->set_race_id(in.readUInt16());
        race->set_known(in.readBool());
        race->set_state(in.readUInt8());
    }
}

void readAreaDonations(TTranslator& in, CyclopediaMapDataAreaDonations* donations)
{
    donations->set_total(in.readUInt64());
    for (int count = in.readUInt8(); count > 0; --count) {
        CyclopediaMapAreaDonation* donation = donations->add_donations();
        donation->set_area_id(in.readUInt16());
        donation->set_active(in.readBool());
        donation->set_amount(in.readUInt64());
    }
}

void readCyclopediaMapData(TTranslator& in, GameserverMessageCyclopediaMapData& message)
{
    enum {
        StaticMarker = 0,
        AreaUnlock = 1,
        Raid = 2,
        ImminentRaidOfArea = 3,
        ImminentRaidOfSubArea = 4,
        Viewpoints = 5,
        Passage = 6,
        SubAreaMonsters = 7,
        MonsterKnowledge = 8,
        AreaDonations = 9,
        PlayerArea = 10
    };

    switch (in.readUInt8()) {
    case StaticMarker:
        readStaticMarker(in, message.mutable_static_marker());
        break;
    case AreaUnlock:
        readAreaUnlock(in, message.mutable_area_unlock());
        break;
    case Raid:
        readRaid(in, message.mutable_raid());
        break;
    case ImminentRaidOfArea:
        message.mutable_imminent_raid()->set_first_id(in.readUInt16());
        message.mutable_imminent_raid()->set_value(in.readUInt8());
        break;
    case ImminentRaidOfSubArea:
        message.mutable_imminent_raid()->set_second_id(in.readUInt16());
        message.mutable_imminent_raid()->set_value(in.readUInt8());
        break;
    case Viewpoints:
        readViewpoints(in, message.mutable_viewpoints());
        break;
    case Passage:
        readPassage(in, message.add_passages());
        break;
    case SubAreaMonsters:
        for (int count = in.readUInt8(); count > 0; --count)
            readSubAreaMonsters(in, message.add_subarea_monsters());
        break;
    case MonsterKnowledge:
        message.mutable_monster_knowledge()->set_race_id(in.readUInt16());
        message.mutable_monster_knowledge()->set_known(in.readBool());
        break;
    case AreaDonations:
        readAreaDonations(in, message.mutable_area_donations());
        break;
    case PlayerArea:
        message.mutable_player_area()->set_area_id(in.readUInt16());
        break;
    }
}

const TServerMessageReader readers[] = {
    reads<readCyclopediaCurrentHouseData>,
    reads<readCyclopediaHouseActionResult>,
    reads<readCyclopediaMapData>,
    reads<readCyclopediaStaticHouseData>,
};

}

TServerMessageReaders cyclopediaMessageReaders()
{
    return readers;
}

}
