#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/analyser.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readImpactTracking(TTranslator& in, GameserverMessageImpactTracking& message)
{
    enum { Healing = 0, DamageReceived = 2 };

    message.set_impact_type(in.readUInt8());
    message.set_amount(in.readUInt32());
    if (message.impact_type() != Healing)
        message.set_element(in.readUInt8());
    if (message.impact_type() == DamageReceived)
        message.set_source_name(in.readString());
}

void readItemWasted(TTranslator& in, GameserverMessageItemWasted& message)
{
    message.set_object_type_id(in.readUInt16());
}

void readItemLooted(TTranslator& in, GameserverMessageItemLooted& message)
{
    in.readObject(message.mutable_item());
    message.set_name(in.readString());
}

void readKillTracking(TTranslator& in, GameserverMessageKillTracking& message)
{
    in.readNameAndOutfit(message.mutable_creature());
    for (int count = in.readUInt8(); count > 0; --count)
        in.readObject(message.add_loot());
}

void readPartyHuntAnalyser(TTranslator& in, GameserverMessagePartyHuntAnalyser& message)
{
    message.set_session_seconds(in.readUInt32());
    message.set_party_leader_id(in.readUInt32());
    message.set_loot_type(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count) {
        PartyMemberStats* member = message.add_members();
        member->set_creature_id(in.readUInt32());
        member->set_is_in_party(in.readBool());
        member->set_gain(in.readUInt64());
        member->set_waste(in.readUInt64());
        member->set_damage(in.readUInt64());
        member->set_healing(in.readUInt64());
    }
    if (const bool hasNames = in.readBool(); !hasNames)
        return;
    for (int count = in.readUInt8(); count > 0; --count) {
        PartyMemberName* member = message.add_member_names();
        member->set_creature_id(in.readUInt32());
        member->set_name(in.readString());
    }
}

const TServerMessageReader readers[] = {
    reads<readImpactTracking>, reads<readItemLooted>,        reads<readItemWasted>,
    reads<readKillTracking>,   reads<readPartyHuntAnalyser>,
};

}

TServerMessageReaders analyserMessageReaders()
{
    return readers;
}

}
