#include "protocol/protobufservermessagetranslator.h"
#include "velmoprotobuf/protocol/envelope.pb.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <functional>
#include <google/protobuf/arena.h>
#include <limits>
#include <QBuffer>

// A whole map from the wire of the game into memory. Protocol Buffers set the mark: the counters tell how long they
// need for the same message from its own serialised form.

namespace velmo::protocol {

using protobuf::protocol::GameserverMessage;

namespace {

constexpr quint16 PlainType = 0x0100;
constexpr quint16 CumulativeType = 0x0101;

QByteArray makeFullMap()
{
    QByteArray bytes;
    QDataStream out(&bytes, QIODevice::WriteOnly);
    out.setByteOrder(QDataStream::LittleEndian);
    out << quint8(100) << quint16(1000) << quint16(1000) << quint8(7);
    for (int field = 0; field < 18 * 14 * 8; ++field)
        out << PlainType << PlainType << CumulativeType << quint8(5) << quint16(0xFF00);
    return bytes;
}

// Keeps the shortest time: everything longer was something else on the machine.
void measure(double& microseconds, const std::function<void()>& operation)
{
    const auto start = std::chrono::steady_clock::now();
    operation();
    const std::chrono::duration<double, std::micro> time = std::chrono::steady_clock::now() - start;
    microseconds = std::min(microseconds, time.count());
}

void ReadFullMap(benchmark::State& state)
{
    const auto buffer = std::make_shared<QBuffer>();
    buffer->setData(makeFullMap());
    buffer->open(QIODevice::ReadOnly);
    const auto device = std::make_shared<shared::TIODeviceReader>(buffer, QDataStream::LittleEndian);
    TProtobufServerMessageTranslator translator(std::make_shared<TProtocolReader>(device), {CumulativeType}, {}, {});
    const std::string serialised = translator.translateMessage()->SerializeAsString();

    double read = std::numeric_limits<double>::max();
    double parsed = read;
    double parsedInArena = read;
    for (auto _ : state) {
        buffer->seek(0);
        measure(read, [&] { translator.translateMessage(); });
        measure(parsed, [&] { GameserverMessage().ParseFromString(serialised); });
        measure(parsedInArena, [&] {
            google::protobuf::Arena arena;
            google::protobuf::Arena::CreateMessage<GameserverMessage>(&arena)->ParseFromString(serialised);
        });
    }
    state.counters["read_us"] = read;
    state.counters["protobuf_us"] = parsed;
    state.counters["protobuf_in_arena_us"] = parsedInArena;
    state.counters["read/protobuf"] = read / parsed;
    state.counters["read/protobuf_in_arena"] = read / parsedInArena;
}
BENCHMARK(ReadFullMap);

}

}
