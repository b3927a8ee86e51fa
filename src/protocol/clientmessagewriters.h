#pragma once

#include "protocol/protobufclientmessagetranslator.h"
#include "velmoprotobuf/protocol/envelope.pb.h"

#include <span>

/// How the client's messages are written, in one table for each subject. A new message needs a function
/// that writes its fields in the order of the wire, a row in its subject's table, and a place in the order of
/// protobufclientmessagetranslator.cpp; see servermessagereaders.h for the opposite direction.
namespace velmo::protocol {

struct TClientMessageWriter {
    int type;
    /// False when the envelope holds no message of this type.
    bool (*writeIfPresent)(TProtobufClientMessageTranslator& out,
                           const protobuf::protocol::GameclientMessage& envelope);
};

using TClientMessageWriters = std::span<const TClientMessageWriter>;

TClientMessageWriters chatMessageWriters();
TClientMessageWriters connectionMessageWriters();
TClientMessageWriters containerMessageWriters();
TClientMessageWriters creatureMessageWriters();
TClientMessageWriters cyclopediaMessageWriters();
TClientMessageWriters dialogMessageWriters();
TClientMessageWriters marketMessageWriters();
TClientMessageWriters movementMessageWriters();
TClientMessageWriters objectMessageWriters();
TClientMessageWriters playerMessageWriters();
TClientMessageWriters preyMessageWriters();
TClientMessageWriters socialMessageWriters();
TClientMessageWriters storeMessageWriters();
TClientMessageWriters tournamentMessageWriters();
TClientMessageWriters tradeMessageWriters();

template <typename TFunction>
struct TMessageWrittenBy;
template <typename TMessage>
struct TMessageWrittenBy<void (*)(TProtobufClientMessageTranslator&, const TMessage&)> {
    using type = TMessage;
};

/// The row of a message that this function writes.
template <auto Write, typename TMessage = typename TMessageWrittenBy<decltype(Write)>::type>
constexpr TClientMessageWriter writes = {
    TMessage::kExtensionFieldNumber,
    [](TProtobufClientMessageTranslator& out, const protobuf::protocol::GameclientMessage& envelope) {
        if (!envelope.HasExtension(TMessage::extension))
            return false;
        Write(out, envelope.GetExtension(TMessage::extension));
        return true;
    }};

/// The row of a message that is nothing but its type.
template <typename TMessage>
constexpr TClientMessageWriter isTypeOnly = {
    TMessage::kExtensionFieldNumber,
    [](TProtobufClientMessageTranslator&, const protobuf::protocol::GameclientMessage& envelope) {
        return envelope.HasExtension(TMessage::extension);
    }};

}
