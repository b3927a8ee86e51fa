// modules: sessiondump gameserver
#include "manualclock.h"
#include "network/gameservernetworkpacketrawdataprocessor.h"
#include "network/protocolmessagequeue.h"
#include "network/unencryptedrawmessagestream.h"
#include "protocol/protobufservermessagetranslator.h"
#include "protocol/protocolservermessageprocessor.h"
#include "protocol/protocolserverpacketprocessor.h"
#include "server/sessionrecording.h"
#include "sessiondump/sessiondumpplayer.h"
#include "shared/crypto/xteahelper.h"
#include "shared/files/compressionhelper.h"

#include <benchmark/benchmark.h>
#include <malloc.h>
#include <QCoreApplication>

// The messages of a frame on their way to the handlers. Those of a recording come through a file, which costs half as
// much again as those of a server take without the sockets, and far less than 0.1 ms; a whole frame has 2. The memory
// that a recording takes must not grow with its length.

namespace {

using namespace velmo;
using localworld::TByteWriter;
using localworld::TSessionRecording;
using network::TProtocolMessageQueue;

constexpr int FrameMilliseconds = 16;

/// What a busy place in the world sends in a frame: steps, health and pauses.
std::vector<QByteArray> messagesOfFrame()
{
    std::vector<QByteArray> messages;
    for (int i = 0; i < 4; ++i) {
        messages.push_back(TByteWriter().u8(109).position(32000, 31000, 7).u8(1).position(32001, 31000, 7));
        messages.push_back(TByteWriter().u8(140).u32(0x10000000).u8(80));
        messages.push_back(TByteWriter().u8(182).u16(100));
    }
    return messages;
}

class TCountingHandler {
public:
    explicit TCountingHandler(const TProtocolMessageQueue& queue)
    {
        const auto count = [this] { ++received; };
        QObject::connect(&queue, &TProtocolMessageQueue::receivedMoveCreatureMessage, count);
        QObject::connect(&queue, &TProtocolMessageQueue::receivedCreatureHealthMessage, count);
        QObject::connect(&queue, &TProtocolMessageQueue::receivedWaitMessage, count);
    }

    int received = 0;
};

void checkAllReceived(benchmark::State& state, int received)
{
    if (received != int(state.iterations() * messagesOfFrame().size()))
        state.SkipWithError("messages lost");
}

void liveFrame(benchmark::State& state)
{
    const auto queue = std::make_shared<TProtocolMessageQueue>();
    const TCountingHandler handler(*queue);
    const auto stream = std::make_shared<network::TUnencryptedRawMessageStream>();
    const protocol::TProtobufServerMessageTranslator::TObjectTypeIds none;
    const auto translator = std::make_shared<protocol::TProtobufServerMessageTranslator>(
        std::make_shared<protocol::TProtocolReader>(
            std::make_shared<velmo::shared::TIODeviceReader>(stream, QDataStream::LittleEndian)),
        none, none, none);
    protocol::TProtocolServerPacketProcessor processor(
        stream, std::make_shared<protocol::TProtocolServerMessageProcessor>(translator, queue, true));
    const auto xtea = std::make_shared<shared::TXteaHelper>(QDataStream::LittleEndian);
    network::TGameserverNetworkPacketRawDataProcessor rawDataProcessor(xtea,
                                                                       std::make_shared<shared::TCompressionHelper>());

    TByteWriter payload;
    for (const QByteArray& message : messagesOfFrame())
        payload.raw(message);
    network::TGameserverNetworkPacket received(xtea->encrypt(TByteWriter().string(payload)));
    received.cipherKind = network::ECipherKind::Enciphered;
    for (auto _ : state) {
        auto packet = received;
        rawDataProcessor.transformIncoming(packet);
        processor.processPacket(packet);
    }
    checkAllReceived(state, handler.received);
}
BENCHMARK(liveFrame)->Unit(benchmark::kMicrosecond);

/// As many frames as the recording has.
void replayedFrame(benchmark::State& state)
{
    int argc = 1;
    char name[] = "sessiondump_bench";
    char* arguments[] = {name, nullptr};
    const QCoreApplication application(argc, arguments);
    QTemporaryFile file;
    file.open();
    {
        TSessionRecording recording("Emberlake", "Newt", 0);
        for (int frame = 0; frame < state.range(0); ++frame)
            for (const QByteArray& message : messagesOfFrame())
                recording.add(frame * FrameMilliseconds, TSessionRecording::Sent, message);
        file.write(recording.file());
        file.flush();
    }

    const size_t memoryBefore = mallinfo2().uordblks;
    const auto clock = std::make_shared<TManualClock>();
    sessiondump::TSessiondumpPlayer player(
        std::make_shared<sessiondump::TSessiondumpAsyncLoader>(QUrl::fromLocalFile(file.fileName()),
                                                               sessiondump::TTranslatorSettings()),
        std::make_shared<sessiondump::TSessiondumpProgressClockService>(clock));
    TProtocolMessageQueue queue;
    const TCountingHandler handler(queue);
    QObject::connect(&player, &sessiondump::TSessiondumpPlayer::gameserverMessageAvailable, &queue,
                     &TProtocolMessageQueue::enqueueServerMessage);
    player.start();
    while (player.duration() < (state.range(0) - 1) * FrameMilliseconds)
        QCoreApplication::processEvents();

    for (auto _ : state) {
        clock->milliseconds += FrameMilliseconds;
        player.processSessiondump();
    }
    checkAllReceived(state, handler.received);
    state.counters["memory_kB"] = double(mallinfo2().uordblks - memoryBefore) / 1024;
}
BENCHMARK(replayedFrame)->Arg(10'000)->Iterations(10'000)->Unit(benchmark::kMicrosecond);
BENCHMARK(replayedFrame)->Arg(200'000)->Iterations(200'000)->Unit(benchmark::kMicrosecond);

}
