#include "network/protocolmessagequeue.h"
#include "network/unencryptedrawmessagestream.h"
#include "protocol/protobufservermessagetranslator.h"
#include "protocol/protocolservermessageprocessor.h"
#include "protocol/protocolserverpacketprocessor.h"
#include "server/bytes.h"

#include <benchmark/benchmark.h>

using namespace velmo::network;
using namespace velmo::protocol;
using localworld::TByteWriter;

namespace {

/// What a busy place in the world sends most: steps and health of creatures, and pauses.
TGameserverNetworkPacket packetOfSmallMessages(int count)
{
    TByteWriter writer;
    for (int i = 0; i < count; ++i) {
        switch (i % 3) {
        case 0:
            writer.u8(109).position(32000, 31000, 7).u8(1).position(32001, 31000, 7);
            break;
        case 1:
            writer.u8(140).u32(0x10000000).u8(80);
            break;
        default:
            writer.u8(182).u16(100);
            break;
        }
    }
    return TGameserverNetworkPacket(writer);
}

}

// From a deciphered payload to the signal that the handlers hear. A message may take 2 microseconds.
static void payloadToSignal(benchmark::State& state)
{
    constexpr int Messages = 10000;
    const int messagesPerPacket = int(state.range(0));

    const auto queue = std::make_shared<TProtocolMessageQueue>();
    int received = 0;
    const auto count = [&received] { ++received; };
    QObject::connect(queue.get(), &TProtocolMessageQueue::receivedMoveCreatureMessage, count);
    QObject::connect(queue.get(), &TProtocolMessageQueue::receivedCreatureHealthMessage, count);
    QObject::connect(queue.get(), &TProtocolMessageQueue::receivedWaitMessage, count);

    const auto stream = std::make_shared<TUnencryptedRawMessageStream>();
    const auto reader = std::make_shared<TProtocolReader>(
        std::make_shared<velmo::shared::TIODeviceReader>(stream, QDataStream::LittleEndian));
    const TProtobufServerMessageTranslator::TObjectTypeIds none;
    TProtocolServerPacketProcessor processor(
        stream, std::make_shared<TProtocolServerMessageProcessor>(
                    std::make_shared<TProtobufServerMessageTranslator>(reader, none, none, none), queue, true));

    const TGameserverNetworkPacket packet = packetOfSmallMessages(messagesPerPacket);
    for (auto _ : state) {
        received = 0;
        for (int i = 0; i < Messages / messagesPerPacket; ++i)
            processor.processPacket(packet);
        if (received != Messages) {
            state.SkipWithError("messages lost");
            break;
        }
    }
    state.counters["per message"] = benchmark::Counter(double(Messages) * double(state.iterations()),
                                                       benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}
BENCHMARK(payloadToSignal)->Arg(1)->Arg(10)->Arg(1000)->Unit(benchmark::kMillisecond);
