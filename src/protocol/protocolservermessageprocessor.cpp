#include "protocol/protocolservermessageprocessor.h"

#include "network/protocolmessagequeue.h"
#include "protocol/protobufservermessagetranslator.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/envelope.pb.h"

namespace velmo::protocol {

using network::EConnectionType;
using network::TPacketSequenceNumber;
using protobuf::protocol::GameserverMessage;
using protobuf::protocol::GameserverMessageMetaData;
using protobuf::protocol::GameserverMessageUnknown;

TUnknownGameserverException::TUnknownGameserverException(quint8 type)
    : messageType(type), text("Unknown Gameserver Message: " + QByteArray::number(type))
{
}

TProtocolServerMessageProcessor::TProtocolServerMessageProcessor(
    std::shared_ptr<TProtobufServerMessageTranslator> translator, std::shared_ptr<network::TProtocolMessageQueue> queue,
    bool isStrict)
    : translator(std::move(translator)), queue(std::move(queue)), isStrict(isStrict)
{
}

void TProtocolServerMessageProcessor::processMessage(quint64 receiveTime, TPacketSequenceNumber sequenceNumber,
                                                     EConnectionType connectionType)
{
    enqueue(translator->translateMessage(), receiveTime, sequenceNumber, connectionType);
}

void TProtocolServerMessageProcessor::processSerializedMessage(quint16 length, quint64 receiveTime,
                                                               TPacketSequenceNumber sequenceNumber,
                                                               EConnectionType connectionType)
{
    enqueue(translator->parseServerMessage(length), receiveTime, sequenceNumber, connectionType);
}

void TProtocolServerMessageProcessor::processClientMessage()
{
    queue->enqueueClientMessage(translator->readClientMessageType());
}

void TProtocolServerMessageProcessor::enqueue(const std::shared_ptr<GameserverMessage>& message, quint64 receiveTime,
                                              TPacketSequenceNumber sequenceNumber, EConnectionType connectionType)
{
    GameserverMessageMetaData* metaData = message->mutable_meta_data();
    metaData->set_receive_time(receiveTime);
    metaData->set_sequence_number(sequenceNumber);
    metaData->set_source(ConnectionTypes.toProtocol(connectionType));

    if (isStrict && message->HasExtension(GameserverMessageUnknown::extension))
        throw TUnknownGameserverException(
            quint8(message->GetExtension(GameserverMessageUnknown::extension).type_byte()));
    queue->enqueueServerMessage(message);
}

}
