#include "protocol/coordinates.h"
#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/servereffects.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using worldmap::TWorldMapCoordinate;

namespace {

// The message is a small program: it moves a cursor over rows of fields and drops effects where it stands.
void readGraphicalEffects(TProtobufServerMessageTranslator& in, GameserverMessageGraphicalEffects& message)
{
    enum { End = 0, MoveCursor = 1, Delay = 2, Effect = 3, MissileFromCursor = 4, MissileToCursor = 5 };
    constexpr int FieldsPerRow = 18;

    const TWorldMapCoordinate start = in.readPosition();
    TWorldMapCoordinate cursor = start;
    int steps = 0;
    quint16 delay = 0;
    while (const quint8 instruction = in.readUInt8()) {
        switch (instruction) {
        case MoveCursor:
            steps += in.readUInt8();
            cursor = start.translatedBy({steps % FieldsPerRow, steps / FieldsPerRow, 0});
            break;
        case Delay:
            delay = in.readUInt16();
            break;
        case Effect: {
            AppearanceInstance* effect = message.add_effects();
            effect->set_type_id(in.readUInt8());
            auto* details = effect->MutableExtension(GraphicalEffectAppearanceInstance::extension);
            toProtobuf(cursor, details->mutable_position());
            details->set_start_delay(delay);
            delay = 0;
            break;
        }
        case MissileFromCursor:
        case MissileToCursor: {
            AppearanceInstance* missile = message.add_effects();
            missile->set_type_id(in.readUInt8());
            const int x = in.readInt8();
            const int y = in.readInt8();
            const TWorldMapCoordinate otherEnd = cursor.translatedBy({x, y, 0});
            auto* details = missile->MutableExtension(MissileEffectAppearanceInstance::extension);
            toProtobuf(instruction == MissileFromCursor ? cursor : otherEnd, details->mutable_origin());
            toProtobuf(instruction == MissileFromCursor ? otherEnd : cursor, details->mutable_target());
            delay = 0;
            break;
        }
        }
    }
}

void readRemoveGraphicalEffect(TProtobufServerMessageTranslator& in, GameserverMessageRemoveGraphicalEffect& message)
{
    AppearanceInstance* effect = message.mutable_effect();
    in.readPosition(effect->MutableExtension(GraphicalEffectAppearanceInstance::extension)->mutable_position());
    effect->set_type_id(in.readUInt8());
}

void readAmbientLight(TProtobufServerMessageTranslator& in, GameserverMessageAmbientLight& message)
{
    message.set_intensity(in.readUInt8());
    message.set_color(in.readUInt8());
}

void readVelmoTime(TProtobufServerMessageTranslator& in, GameserverMessageVelmoTime& message)
{
    message.set_hour(in.readUInt8());
    message.set_minute(in.readUInt8());
}

const TServerMessageReader readers[] = {
    reads<readAmbientLight>,
    reads<readGraphicalEffects>,
    reads<readRemoveGraphicalEffect>,
    reads<readVelmoTime>,
};

}

TServerMessageReaders effectMessageReaders()
{
    return readers;
}

}
