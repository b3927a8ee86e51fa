#pragma once

#include "protocol/protobufservermessagetranslator.h"
#include "velmoprotobuf/protocol/envelope.pb.h"

#include <span>

/// How the server's messages are read, in one table for each subject. A new message needs a function
/// that reads its fields in the order of the wire, and a row in its subject's table:
///
///     void readCloseContainer(TProtobufServerMessageTranslator& in, GameserverMessageCloseContainer& message)
///     {
///         message.set_container_id(in.readUInt8());
///     }
///
///     const TServerMessageReader readers[] = {reads<readCloseContainer>, ...};
namespace velmo::protocol {

struct TServerMessageReader {
    int type;
    /// Puts the message into its envelope.
    void (*read)(TProtobufServerMessageTranslator& in, protobuf::protocol::GameserverMessage& envelope);
};

using TServerMessageReaders = std::span<const TServerMessageReader>;

TServerMessageReaders analyserMessageReaders();
TServerMessageReaders bestiaryMessageReaders();
TServerMessageReaders characterInfoMessageReaders();
TServerMessageReaders characterTradeMessageReaders();
TServerMessageReaders chatMessageReaders();
TServerMessageReaders connectionMessageReaders();
TServerMessageReaders containerMessageReaders();
TServerMessageReaders creatureMessageReaders();
TServerMessageReaders cyclopediaMessageReaders();
TServerMessageReaders dialogMessageReaders();
TServerMessageReaders effectMessageReaders();
TServerMessageReaders mapMessageReaders();
TServerMessageReaders marketMessageReaders();
TServerMessageReaders noticeMessageReaders();
TServerMessageReaders playerMessageReaders();
TServerMessageReaders preyMessageReaders();
TServerMessageReaders questMessageReaders();
TServerMessageReaders rewardMessageReaders();
TServerMessageReaders socialMessageReaders();
TServerMessageReaders storeMessageReaders();
TServerMessageReaders teamFinderMessageReaders();
TServerMessageReaders tournamentMessageReaders();
TServerMessageReaders tradeMessageReaders();

template <typename TFunction>
struct TMessageReadBy;
template <typename TMessage>
struct TMessageReadBy<void (*)(TProtobufServerMessageTranslator&, TMessage&)> {
    using type = TMessage;
};

/// The row of a message that this function reads.
template <auto Read, typename TMessage = typename TMessageReadBy<decltype(Read)>::type>
constexpr TServerMessageReader reads = {
    TMessage::kExtensionFieldNumber,
    [](TProtobufServerMessageTranslator& in, protobuf::protocol::GameserverMessage& envelope) {
        Read(in, *envelope.MutableExtension(TMessage::extension));
    }};

/// The row of a message that is nothing but its type.
template <typename TMessage>
constexpr TServerMessageReader hasNoFields = {
    TMessage::kExtensionFieldNumber,
    [](TProtobufServerMessageTranslator&, protobuf::protocol::GameserverMessage& envelope) {
        envelope.MutableExtension(TMessage::extension);
    }};

}
