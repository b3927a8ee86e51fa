#pragma once

#include "protocol/protocolreader.h"

#include <unordered_set>
#include <vector>

namespace velmo::protobuf::protocol {
class AppearanceInstance;
class AvailableOutfitData;
class Coordinate;
class CreatureData;
class GameclientMessage;
class GameserverMessage;
class InspectObjectInformation;
class NameAndOutfit;
class ObjectIdentifier;
class Outfit;
class OutfitColor;
class SkillInfo;
class StoreOpenParameters;
class StoreVisualisation;
}

namespace velmo::protocol {

/// Turns the bytes of game-server messages into GameserverMessages, one at a time. It follows the player's position
/// through the map messages, since new rows and floors name no fields themselves, so a session keeps one translator
/// from its first message to its last.
///
/// The messages' own fields are read in the files of servermessagereaders.h; they get the translator
/// for its values and for the records that several messages share.
class TProtobufServerMessageTranslator {
public:
    using TObjectTypeIds = std::unordered_set<quint16>;

    /// The object types that are followed by a count, by a liquid or by a container's marks.
    TProtobufServerMessageTranslator(std::shared_ptr<TProtocolReader> protocolReader, const TObjectTypeIds& cumulative,
                                     const TObjectTypeIds& liquid, const TObjectTypeIds& container);

    /// Throws std::runtime_error when the message is cut or makes no sense; its other bytes stay
    /// unread then. An unknown type becomes a GameserverMessageUnknown, of which only the type is read.
    std::shared_ptr<protobuf::protocol::GameserverMessage> translateMessage();
    /// Knows only the type: a client message becomes a GameclientMessageUnknown.
    std::shared_ptr<protobuf::protocol::GameclientMessage> readClientMessageType();

    /// The next bytes are a serialised message, as in some recorded sessions.
    std::shared_ptr<protobuf::protocol::GameserverMessage> parseServerMessage(quint32 length);
    std::shared_ptr<protobuf::protocol::GameclientMessage> parseClientMessage(quint32 length);

    /// The centre of the map that the client holds.
    const worldmap::TWorldMapCoordinate& currentPosition() const { return position; }
    void setCurrentPosition(const worldmap::TWorldMapCoordinate& position) { this->position = position; }

    // The values of TProtocolReader.
    quint8 readUInt8() { return reader->readUInt8(); }
    quint16 readUInt16() { return reader->readUInt16(); }
    quint32 readUInt32() { return reader->readUInt32(); }
    quint64 readUInt64() { return reader->readUInt64(); }
    qint8 readInt8() { return reader->readInt8(); }
    qint16 readInt16() { return reader->readInt16(); }
    qint32 readInt32() { return reader->readInt32(); }
    bool readBool() { return reader->readBool(); }
    std::string readString() { return reader->readString(); }
    std::string readByteString() { return reader->readByteString(); }
    double readDecimal() { return reader->readDecimal(); }
    worldmap::TWorldMapCoordinate readPosition(quint16 x = TProtocolReader::XNotReadYet)
    {
        return reader->readPosition(x);
    }
    void readPosition(protobuf::protocol::Coordinate* position, quint16 x = TProtocolReader::XNotReadYet);

    // Records that stand in several places of the messages.
    static constexpr quint16 TypeNotReadYet = 0;
    void readObject(protobuf::protocol::AppearanceInstance* object, quint16 typeId = TypeNotReadYet);
    void readObjectIdentifier(protobuf::protocol::ObjectIdentifier* identifier);
    /// What follows the type of an object that is no creature.
    void readObjectDetails(protobuf::protocol::AppearanceInstance* object);
    bool isCumulative(quint16 typeId) const { return objectDetails[typeId] == EObjectDetails::Count; }
    bool isLiquid(quint16 typeId) const { return objectDetails[typeId] == EObjectDetails::Liquid; }

    /// In place of an object's type these tell how much of a creature follows.
    enum ECreatureMarker : quint16 { NewCreature = 97, KnownCreature = 98, TurnedCreature = 99 };
    static constexpr bool isCreatureMarker(quint16 typeId) { return typeId >= NewCreature && typeId <= TurnedCreature; }
    static constexpr int SummonedCreature = 3;
    /// A promoted vocation is sent as the plain one plus this.
    static constexpr int FirstPromotedVocation = 10;
    void readCreature(protobuf::protocol::CreatureData* creature, ECreatureMarker marker);
    void readCreatureId(protobuf::protocol::CreatureData* creature);
    void readCreatureIcons(protobuf::protocol::CreatureData* creature);

    /// With colours and add-ons, or an object in place of both.
    void readOutfit(protobuf::protocol::Outfit* outfit);
    /// With colours only.
    void readMountOutfit(protobuf::protocol::Outfit* outfit);
    /// Whether any of the colours is not 0.
    bool readOutfitColors(protobuf::protocol::OutfitColor* colors);
    void readNameAndOutfit(protobuf::protocol::NameAndOutfit* creature);
    void readAvailableOutfit(protobuf::protocol::AvailableOutfitData* outfit, bool withAddons);

    void readSkillInfo(protobuf::protocol::SkillInfo* skill);
    void readSimpleSkillInfo(protobuf::protocol::SkillInfo* skill);

    /// Without the slot, which only some messages send before it.
    void readInspectedObject(protobuf::protocol::InspectObjectInformation* information);
    void readInspectedCharacter(protobuf::protocol::InspectObjectInformation* information);

    void readStoreOpenParameters(protobuf::protocol::StoreOpenParameters* parameters);
    void readStoreVisualisation(protobuf::protocol::StoreVisualisation* visualisation);

private:
    enum class EObjectDetails : quint8 { None, Count, Liquid, Container };

    std::shared_ptr<TProtocolReader> reader;
    worldmap::TWorldMapCoordinate position{10, 8, 7};
    // By object type.
    std::vector<EObjectDetails> objectDetails;
};

}
