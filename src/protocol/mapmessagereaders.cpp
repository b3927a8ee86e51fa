#include "protocol/coordinates.h"
#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/servermap.pb.h"
#include "worldmap/protocolareas.h"

#include <stdexcept>

namespace velmo::protocol {

using namespace protobuf::protocol;
using worldmap::TWorldMapCoordinate;
using worldmap::TWorldMapCuboid;
using worldmap::TWorldMapExtent;

namespace {

// In place of an x coordinate: the message names a creature instead of a field.
constexpr quint16 CreatureInsteadOfField = 0xFFFF;

// Object types from here on end a field; the low byte tells how many fields after it are left out.
constexpr quint16 FirstEndOfField = 0xFF00;

/// Returns the number of fields after this one that are left out.
unsigned readMapField(TProtobufServerMessageTranslator& in, MapField* field)
{
    bool hadZero = false;
    for (;;) {
        const quint16 value = in.readUInt16();
        if (value >= FirstEndOfField) {
            const unsigned skipped = value & 0xFF;
            if (skipped != 0)
                field->set_skip_count(skipped);
            return skipped;
        }
        if (value != 0) {
            in.readObject(field->add_objects(), value);
        } else {
            if (hadZero)
                throw std::runtime_error("field has more than one zero id appearance");
            hadZero = true;
        }
    }
}

void readMapArea(TProtobufServerMessageTranslator& in, MapArea* area, const TWorldMapCuboid& cuboid)
{
    const TWorldMapExtent& extent = cuboid.extent;
    const unsigned fieldCount =
        extent.x > 0 && extent.y > 0 && extent.z > 0 ? unsigned(extent.x) * unsigned(extent.y) * unsigned(extent.z) : 0;
    auto* fields = area->mutable_field_data()->mutable_fields()->mutable_fields();
    fields->Reserve(int(fieldCount));

    for (unsigned index = 0; index < fieldCount; ++index) {
        MapField* field = fields->Add();
        toProtobuf(worldmap::calculateFieldOfArea(cuboid, index, in.currentPosition().z),
                   field->MutableExtension(MapFieldExtraData::extension)->mutable_position());
        index += readMapField(in, field);
        if (index > fieldCount)
            throw std::runtime_error("Skip fields exceeds the number of fields to read");
    }
}

void readFullMap(TProtobufServerMessageTranslator& in, GameserverMessageFullMap& message)
{
    in.setCurrentPosition(in.readPosition());
    toProtobuf(in.currentPosition(), message.mutable_position());
    readMapArea(in, message.mutable_area(), in.currentPosition().calculateFullMapCuboid());
}

// The player has moved: what comes into view follows from the new position.
template <typename TMessage>
void readAreaAfterMove(TProtobufServerMessageTranslator& in, TMessage& message, const TWorldMapExtent& move,
                       TWorldMapCuboid (TWorldMapCoordinate::*calculateArea)() const)
{
    in.setCurrentPosition(in.currentPosition().translatedBy(move));
    readMapArea(in, message.mutable_area(), (in.currentPosition().*calculateArea)());
}

void readLeftColumn(TProtobufServerMessageTranslator& in, GameserverMessageLeftColumn& message)
{
    readAreaAfterMove(in, message, {-1, 0, 0}, &TWorldMapCoordinate::calculateLeftColumnCuboid);
}

void readRightColumn(TProtobufServerMessageTranslator& in, GameserverMessageRightColumn& message)
{
    readAreaAfterMove(in, message, {1, 0, 0}, &TWorldMapCoordinate::calculateRightColumnCuboid);
}

void readTopRow(TProtobufServerMessageTranslator& in, GameserverMessageTopRow& message)
{
    readAreaAfterMove(in, message, {0, -1, 0}, &TWorldMapCoordinate::calculateTopRowCuboid);
}

void readBottomRow(TProtobufServerMessageTranslator& in, GameserverMessageBottomRow& message)
{
    readAreaAfterMove(in, message, {0, 1, 0}, &TWorldMapCoordinate::calculateBottomRowCuboid);
}

void readTopFloor(TProtobufServerMessageTranslator& in, GameserverMessageTopFloor& message)
{
    readAreaAfterMove(in, message, {1, 1, -1}, &TWorldMapCoordinate::calculateTopFloorCuboid);
}

void readBottomFloor(TProtobufServerMessageTranslator& in, GameserverMessageBottomFloor& message)
{
    readAreaAfterMove(in, message, {-1, -1, 1}, &TWorldMapCoordinate::calculateBottomFloorCuboid);
}

void readFieldData(TProtobufServerMessageTranslator& in, GameserverMessageFieldData& message)
{
    const TWorldMapCoordinate field = in.readPosition();
    toProtobuf(field, message.mutable_position());
    readMapArea(in, message.mutable_area(), TWorldMapCuboid(field));
}

void readCreateOnMap(TProtobufServerMessageTranslator& in, GameserverMessageCreateOnMap& message)
{
    in.readPosition(message.mutable_position());
    message.set_stack_position(in.readUInt8());
    in.readObject(message.mutable_object());
}

void readChangeOnMap(TProtobufServerMessageTranslator& in, GameserverMessageChangeOnMap& message)
{
    const quint16 x = in.readUInt16();
    if (x == CreatureInsteadOfField) {
        const quint32 creatureId = in.readUInt32();
        in.readObject(message.mutable_object());
        message.mutable_object()->MutableExtension(CreatureData::extension)->set_creature_id(creatureId);
    } else {
        in.readPosition(message.mutable_position(), x);
        message.set_stack_position(in.readUInt8());
        in.readObject(message.mutable_object());
    }
}

void readDeleteOnMap(TProtobufServerMessageTranslator& in, GameserverMessageDeleteOnMap& message)
{
    const quint16 x = in.readUInt16();
    if (x == CreatureInsteadOfField) {
        message.set_creature_id(in.readUInt32());
    } else {
        in.readPosition(message.mutable_object_position()->mutable_position(), x);
        message.mutable_object_position()->set_stack_position(in.readUInt8());
    }
}

void readMoveCreature(TProtobufServerMessageTranslator& in, GameserverMessageMoveCreature& message)
{
    const quint16 x = in.readUInt16();
    if (x == CreatureInsteadOfField) {
        message.set_creature_id(in.readUInt32());
    } else {
        in.readPosition(message.mutable_origin(), x);
        message.set_stack_position(in.readUInt8());
    }
    in.readPosition(message.mutable_destination());
}

const TServerMessageReader readers[] = {
    reads<readFullMap>,     reads<readTopRow>,       reads<readRightColumn>, reads<readBottomRow>,
    reads<readLeftColumn>,  reads<readFieldData>,    reads<readCreateOnMap>, reads<readChangeOnMap>,
    reads<readDeleteOnMap>, reads<readMoveCreature>, reads<readTopFloor>,    reads<readBottomFloor>,
};

}

TServerMessageReaders mapMessageReaders()
{
    return readers;
}

}
