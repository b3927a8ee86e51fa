#pragma once

#include "protocol/protobufobjectpositionhelper.h"
#include "protocol/protocolwriter.h"

#include <limits>
#include <QtDebug>
#include <string>

namespace velmo::shared {
class TRsaHelper;
}

namespace velmo::protobuf::protocol {
class Coordinate;
class GameclientMessage;
}

namespace velmo::protocol {

/// Turns GameclientMessages into the bytes that the game server reads.
///
/// The messages' own fields are written in the files of clientmessagewriters.h; they get the translator
/// for its values and for the records that several messages share.
class TProtobufClientMessageTranslator {
public:
    TProtobufClientMessageTranslator(std::shared_ptr<TProtocolWriter> protocolWriter,
                                     std::shared_ptr<shared::TRsaHelper> rsaHelper,
                                     std::shared_ptr<TProtobufObjectPositionHelper> positionHelper);

    /// Throws std::runtime_error for a login that doesn't fit into its enciphered block.
    void translateMessage(const protobuf::protocol::GameclientMessage& message);

    // Numbers too large for their width keep their low bits.
    void writeUInt8(quint8 value) { writer->ioDeviceWriter()->writeUInt8(value); }
    void writeUInt16(quint16 value) { writer->ioDeviceWriter()->writeUInt16(value); }
    void writeUInt32(quint32 value) { writer->ioDeviceWriter()->writeUInt32(value); }
    void writeUInt64(quint64 value) { writer->ioDeviceWriter()->writeUInt64(value); }
    void writeBool(bool value) { writer->ioDeviceWriter()->writeBool(value); }
    /// Takes UTF-8, writes Latin-1.
    void writeString(const std::string& text);

    void writePosition(const protobuf::protocol::Coordinate& position);
    void writePosition(const protobuf::protocol::ObjectPosition& position);
    void writeObjectIdentifier(const protobuf::protocol::ObjectIdentifier& object);
    /// The place, the type, and objectStackByte.
    void writeObject(const protobuf::protocol::ObjectPosition& position,
                     const protobuf::protocol::ObjectIdentifier& object);

    /// The number of entries as a TCount, then write(entry) for each. Entries that the number can't tell are
    /// left out: the server would take them for the next field.
    template <typename TCount, typename TEntries, typename TWrite>
    void writeList(const TEntries& entries, TWrite write)
    {
        constexpr int Most = std::numeric_limits<TCount>::max();
        const int count = std::min<int>(entries.size(), Most);
        if (count < entries.size())
            qWarning("Only the first %d of %d entries fit into a client message", count, int(entries.size()));
        if constexpr (sizeof(TCount) == 1)
            writeUInt8(TCount(count));
        else
            writeUInt16(TCount(count));
        for (int index = 0; index < count; ++index)
            write(entries[index]);
    }

    /// For the login: only the server can read this block.
    void writeEnciphered(const QByteArray& bytes);

private:
    std::shared_ptr<TProtocolWriter> writer;
    std::shared_ptr<shared::TRsaHelper> rsaHelper;
    std::shared_ptr<TProtobufObjectPositionHelper> positionHelper;
};

}
