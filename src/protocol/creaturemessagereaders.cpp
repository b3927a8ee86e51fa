#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/servercreatures.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readCreatureData(TTranslator& in, GameserverMessageCreatureData& message)
{
    in.readCreature(message.mutable_creature(), TTranslator::NewCreature);
}

void readInspectionState(TTranslator& in, GameserverMessageInspectionState& message)
{
    in.readCreatureId(message.mutable_creature());
    message.mutable_creature()->set_inspection_state(in.readUInt8());
}

void readCreatureUpdate(TTranslator& in, GameserverMessageCreatureUpdate& message)
{
    enum { WholeCreature = 0, Mana = 11, Status = 12, Vocation = 13, OtherIcons = 14 };

    CreatureData* creature = message.mutable_creature();
    in.readCreatureId(creature);
    switch (in.readUInt8()) {
    case WholeCreature:
        creature->clear_known_creature_id();
        if (const quint16 marker = in.readUInt16(); TTranslator::isCreatureMarker(marker))
            in.readCreature(creature, TTranslator::ECreatureMarker(marker));
        break;
    case Mana:
        creature->set_mana_percent(in.readUInt8());
        break;
    case Status:
        creature->set_status_flag(in.readBool());
        break;
    case Vocation:
        creature->set_vocation(in.readUInt8() % TTranslator::FirstPromotedVocation);
        break;
    case OtherIcons:
        in.readCreatureIcons(creature);
        break;
    }
}

void readCreatureHealth(TTranslator& in, GameserverMessageCreatureHealth& message)
{
    in.readCreatureId(message.mutable_creature());
    message.mutable_creature()->set_health_percent(in.readUInt8());
}

void readCreatureLight(TTranslator& in, GameserverMessageCreatureLight& message)
{
    in.readCreatureId(message.mutable_creature());
    message.mutable_creature()->set_light_intensity(in.readUInt8());
    message.mutable_creature()->set_light_color(in.readUInt8());
}

void readCreatureOutfit(TTranslator& in, GameserverMessageCreatureOutfit& message)
{
    in.readCreatureId(message.mutable_creature());
    in.readOutfit(message.mutable_creature()->mutable_outfit());
    in.readMountOutfit(message.mutable_creature()->mutable_mount_outfit());
}

void readCreatureSpeed(TTranslator& in, GameserverMessageCreatureSpeed& message)
{
    in.readCreatureId(message.mutable_creature());
    message.set_base_speed(in.readUInt16());
    message.mutable_creature()->set_speed(in.readUInt16());
}

void readCreatureSkull(TTranslator& in, GameserverMessageCreatureSkull& message)
{
    in.readCreatureId(message.mutable_creature());
    message.mutable_creature()->set_skull(in.readUInt8());
}

void readCreatureParty(TTranslator& in, GameserverMessageCreatureParty& message)
{
    in.readCreatureId(message.mutable_creature());
    message.mutable_creature()->set_party_flag(in.readUInt8());
}

void readCreatureUnpass(TTranslator& in, GameserverMessageCreatureUnpass& message)
{
    in.readCreatureId(message.mutable_creature());
    message.mutable_creature()->set_unpassable(in.readBool());
}

void readCreatureMarks(TTranslator& in, GameserverMessageCreatureMarks& message)
{
    message.set_creature_id(in.readUInt32());
    message.set_mark_type(in.readUInt8());
    message.set_mark_color(in.readUInt8());
}

void readCreatureType(TTranslator& in, GameserverMessageCreatureType& message)
{
    message.set_creature_id(in.readUInt32());
    message.set_creature_type(in.readUInt8());
    if (message.creature_type() == TTranslator::SummonedCreature)
        message.set_summoner_id(in.readUInt32());
}

const TServerMessageReader readers[] = {
    reads<readCreatureData>,  reads<readInspectionState>, reads<readCreatureUpdate>, reads<readCreatureHealth>,
    reads<readCreatureLight>, reads<readCreatureOutfit>,  reads<readCreatureSpeed>,  reads<readCreatureSkull>,
    reads<readCreatureParty>, reads<readCreatureUnpass>,  reads<readCreatureMarks>,  reads<readCreatureType>,
};

}

TServerMessageReaders creatureMessageReaders()
{
    return readers;
}

}
