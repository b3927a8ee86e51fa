#include "protocol/protobufservermessagetranslator.h"

#include "protocol/servermessagereaders.h"

#include <algorithm>
#include <array>
#include <google/protobuf/arena.h>
#include <stdexcept>

namespace velmo::protocol {

using protobuf::protocol::GameclientMessage;
using protobuf::protocol::GameclientMessageUnknown;
using protobuf::protocol::GameserverMessage;
using protobuf::protocol::GameserverMessageUnknown;

namespace {

using TReadersByType = std::array<const TServerMessageReader*, 256>;

TReadersByType gatherReaders()
{
    TReadersByType readers{};
    for (const TServerMessageReaders& subject :
         {analyserMessageReaders(),       bestiaryMessageReaders(), characterInfoMessageReaders(),
          characterTradeMessageReaders(), chatMessageReaders(),     connectionMessageReaders(),
          containerMessageReaders(),      creatureMessageReaders(), cyclopediaMessageReaders(),
          dialogMessageReaders(),         effectMessageReaders(),   mapMessageReaders(),
          marketMessageReaders(),         noticeMessageReaders(),   playerMessageReaders(),
          preyMessageReaders(),           questMessageReaders(),    rewardMessageReaders(),
          socialMessageReaders(),         storeMessageReaders(),    teamFinderMessageReaders(),
          tournamentMessageReaders(),     tradeMessageReaders()})
        for (const TServerMessageReader& reader : subject)
            readers[reader.type] = &reader;
    return readers;
}

// Types that no server uses; their envelopes say 0 instead.
constexpr struct {
    int first, last;
} UnusedTypes[] = {{5, 9},     {12, 14},   {16, 19},   {24, 24},   {26, 28},   {32, 39},   {46, 98},  {115, 115},
                   {129, 129}, {133, 138}, {175, 176}, {189, 189}, {194, 194}, {230, 230}, {255, 255}};

bool isUnused(int type)
{
    return std::any_of(std::begin(UnusedTypes), std::end(UnusedTypes),
                       [type](const auto& range) { return type >= range.first && type <= range.last; });
}

// A message and everything in it share one arena: a map is made of thousands of records.
std::shared_ptr<GameserverMessage> makeServerMessage()
{
    google::protobuf::ArenaOptions options;
    options.max_block_size = 64 * 1024;
    const auto arena = std::make_shared<google::protobuf::Arena>(options);
    return {arena, google::protobuf::Arena::CreateMessage<GameserverMessage>(arena.get())};
}

template <typename TMessage>
void parse(TMessage& message, const std::string& bytes)
{
    if (!message.ParsePartialFromString(bytes))
        throw std::runtime_error("damaged serialised message");
}

// However the reading ends, the device goes on behind what was read.
template <typename TRead>
void readSynchronized(TProtocolReader& reader, TRead read)
{
    try {
        read();
    } catch (...) {
        reader.synchronize();
        throw;
    }
    reader.synchronize();
}

}

TProtobufServerMessageTranslator::TProtobufServerMessageTranslator(std::shared_ptr<TProtocolReader> protocolReader,
                                                                   const TObjectTypeIds& cumulative,
                                                                   const TObjectTypeIds& liquid,
                                                                   const TObjectTypeIds& container)
    : reader(std::move(protocolReader)), objectDetails(0x10000, EObjectDetails::None)
{
    // A type in more than one set goes by the first of them.
    for (const quint16 typeId : container)
        objectDetails[typeId] = EObjectDetails::Container;
    for (const quint16 typeId : liquid)
        objectDetails[typeId] = EObjectDetails::Liquid;
    for (const quint16 typeId : cumulative)
        objectDetails[typeId] = EObjectDetails::Count;
}

std::shared_ptr<GameserverMessage> TProtobufServerMessageTranslator::translateMessage()
{
    static const TReadersByType readers = gatherReaders();

    auto message = makeServerMessage();
    readSynchronized(*reader, [&] {
        const quint8 type = readUInt8();
        if (readers[type] != nullptr) {
            message->set_type(type);
            readers[type]->read(*this, *message);
        } else {
            message->set_type(isUnused(type) ? 0 : type);
            message->MutableExtension(GameserverMessageUnknown::extension)->set_type_byte(type);
        }
    });
    return message;
}

std::shared_ptr<GameclientMessage> TProtobufServerMessageTranslator::readClientMessageType()
{
    auto message = std::make_shared<GameclientMessage>();
    readSynchronized(*reader, [&] {
        const quint8 type = readUInt8();
        message->set_type(type);
        message->MutableExtension(GameclientMessageUnknown::extension)->set_type_byte(type);
    });
    return message;
}

std::shared_ptr<GameserverMessage> TProtobufServerMessageTranslator::parseServerMessage(quint32 length)
{
    auto message = makeServerMessage();
    readSynchronized(*reader, [&] { parse(*message, reader->readBytes(length)); });
    return message;
}

std::shared_ptr<GameclientMessage> TProtobufServerMessageTranslator::parseClientMessage(quint32 length)
{
    auto message = std::make_shared<GameclientMessage>();
    readSynchronized(*reader, [&] { parse(*message, reader->readBytes(length)); });
    return message;
}

}
