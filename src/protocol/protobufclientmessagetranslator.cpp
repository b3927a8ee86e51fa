#include "protocol/protobufclientmessagetranslator.h"

#include "protocol/clientmessagewriters.h"
#include "protocol/coordinates.h"
#include "shared/crypto/rsahelper.h"
#include "velmoprotobuf/protocol/common.pb.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

// A message with several extensions is written as the first of these.
constexpr int TypesInOrder[] = {
    10,  11,  20,  28,  30,  29,  42,  101, 102, 103, 104, 105, 190, 106, 107, 108, 109, 100, 111, 112, 113,
    114, 15,  195, 196, 198, 199, 119, 120, 139, 133, 130, 131, 132, 140, 141, 206, 205, 207, 209, 135, 136,
    204, 160, 203, 150, 244, 245, 247, 248, 246, 124, 121, 122, 123, 127, 128, 125, 126, 129, 161, 162, 151,
    155, 152, 170, 154, 158, 153, 171, 172, 212, 210, 211, 236, 163, 164, 165, 166, 168, 167, 142, 220, 221,
    222, 223, 224, 225, 226, 227, 228, 229, 240, 241, 249, 242, 231, 137, 138, 156, 250, 251, 252, 253, 201,
    254, 238, 239, 230, 233, 213, 214, 215, 235, 237, 232, 243, 115, 216, 217, 218, 208, 143, 145, 144, 202,
    40,  219, 200, 146, 147, 148, 149, 41,  173, 43,  186, 177, 44,  45,  118};

using TWritersInOrder = std::vector<TClientMessageWriter>;

TWritersInOrder gatherWriters()
{
    TWritersInOrder writers;
    for (const TClientMessageWriters& subject :
         {chatMessageWriters(), connectionMessageWriters(), containerMessageWriters(), creatureMessageWriters(),
          cyclopediaMessageWriters(), dialogMessageWriters(), marketMessageWriters(), movementMessageWriters(),
          objectMessageWriters(), playerMessageWriters(), preyMessageWriters(), socialMessageWriters(),
          storeMessageWriters(), tournamentMessageWriters(), tradeMessageWriters()})
        writers.insert(writers.end(), subject.begin(), subject.end());
    std::sort(writers.begin(), writers.end(), [](const auto& left, const auto& right) {
        const auto rank = [](int type) {
            return std::find(std::begin(TypesInOrder), std::end(TypesInOrder), type) - std::begin(TypesInOrder);
        };
        return rank(left.type) < rank(right.type);
    });
    return writers;
}

}

TProtobufClientMessageTranslator::TProtobufClientMessageTranslator(
    std::shared_ptr<TProtocolWriter> protocolWriter, std::shared_ptr<shared::TRsaHelper> rsaHelper,
    std::shared_ptr<TProtobufObjectPositionHelper> positionHelper)
    : writer(std::move(protocolWriter)), rsaHelper(std::move(rsaHelper)), positionHelper(std::move(positionHelper))
{
}

void TProtobufClientMessageTranslator::translateMessage(const GameclientMessage& message)
{
    static const TWritersInOrder writers = gatherWriters();

    writeUInt8(quint8(message.type()));
    const bool isWritten = std::any_of(writers.begin(), writers.end(), [&](const TClientMessageWriter& writer) {
        return writer.writeIfPresent(*this, message);
    });
    if (!isWritten)
        qWarning("TProtobufClientMessageTranslator: received GameClientMessage with no or unexpected extension. Did "
                 "you forget to implement a translator?");
}

void TProtobufClientMessageTranslator::writeString(const std::string& text)
{
    writer->ioDeviceWriter()->writeString(QString::fromStdString(text));
}

void TProtobufClientMessageTranslator::writePosition(const Coordinate& position)
{
    writer->writePosition(fromProtobuf(position));
}

void TProtobufClientMessageTranslator::writePosition(const ObjectPosition& position)
{
    writer->writePosition(positionHelper->toCoordinate(position));
}

void TProtobufClientMessageTranslator::writeObjectIdentifier(const ObjectIdentifier& object)
{
    writeUInt16(quint16(object.type_id()));
    writeUInt8(quint8(object.data()));
}

void TProtobufClientMessageTranslator::writeObject(const ObjectPosition& position, const ObjectIdentifier& object)
{
    writePosition(position);
    writeUInt16(quint16(object.type_id()));
    writeUInt8(objectStackByte(position, object));
}

void TProtobufClientMessageTranslator::writeEnciphered(const QByteArray& bytes)
{
    // The result is as long as the key; what is longer would come out as garbage.
    const QByteArray block = rsaHelper->encrypt(bytes);
    if (bytes.size() > block.size())
        throw std::runtime_error("The login data is too long to be enciphered");
    writer->ioDeviceWriter()->writeBytes(block);
}

}
