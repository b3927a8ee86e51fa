#include "shared/files/compressionhelper.h"

#include <gtest/gtest.h>
#include <zlib.h>

using namespace velmo::shared;

namespace {
/// Compresses packets as the game server does.
class TDeflater {
public:
    TDeflater() { deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, -MAX_WBITS, 8, Z_DEFAULT_STRATEGY); }
    ~TDeflater() { deflateEnd(&stream); }

    /// One stream for all packets, each without the end of its flush.
    QByteArray syncPacket(const QByteArray& text)
    {
        QByteArray packet = run(text, Z_SYNC_FLUSH);
        EXPECT_TRUE(packet.endsWith(QByteArray("\0\0\xff\xff", 4)));
        packet.chop(4);
        return packet;
    }

    /// A stream for every packet.
    QByteArray finishedPacket(const QByteArray& text)
    {
        const QByteArray packet = run(text, Z_FINISH);
        deflateReset(&stream);
        return packet;
    }

private:
    QByteArray run(const QByteArray& text, int flush)
    {
        QByteArray packet(text.size() + 100, '\0');
        stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
        stream.avail_in = text.size();
        stream.next_out = reinterpret_cast<Bytef*>(packet.data());
        stream.avail_out = packet.size();
        deflate(&stream, flush);
        packet.chop(int(stream.avail_out));
        return packet;
    }

    z_stream stream = {};
};
}

TEST(CompressionHelper, InflatesOneStreamAcrossPackets)
{
    TDeflater server;
    TCompressionHelper helper;
    EXPECT_FALSE(helper.isInitialized());
    EXPECT_EQ(helper.initialize(false), Z_OK);
    EXPECT_TRUE(helper.isInitialized());
    for (const char* text : {"a text and a text", "a text again", "and the last text"}) {
        EXPECT_EQ(helper.decompress(server.syncPacket(text)), text);
        EXPECT_EQ(helper.initialize(false), Z_OK) << "keeps the stream";
    }
}

TEST(CompressionHelper, KeepsIndependentPacketsIndependent)
{
    TDeflater server;
    TCompressionHelper helper;
    helper.initialize(true);
    EXPECT_EQ(helper.decompress(server.finishedPacket("one")), "one");

    helper.decompress("\xff\xff damaged");
    EXPECT_EQ(helper.lastResult(), Z_DATA_ERROR);
    EXPECT_EQ(helper.decompress(server.finishedPacket("two")), "two");
    EXPECT_EQ(helper.lastResult(), Z_OK);
}

TEST(CompressionHelper, StopsAtTheLargestPacket)
{
    for (const bool finishMode : {true, false}) {
        TDeflater server;
        TCompressionHelper helper;
        helper.initialize(finishMode);
        const auto packet = [&](int size) {
            const QByteArray text(size, 'x');
            return finishMode ? server.finishedPacket(text) : server.syncPacket(text);
        };
        EXPECT_EQ(helper.decompress(packet(65'535)).size(), 65'535);
        EXPECT_EQ(helper.lastResult(), Z_OK);
        EXPECT_EQ(helper.decompress(packet(65'536)).size(), 65'535);
        EXPECT_EQ(helper.lastResult(), Z_BUF_ERROR);
    }
}

TEST(ZlibInflateWrapper, TellsTheLastError)
{
    TZlibInflateWrapper wrapper;
    wrapper.init(true);
    std::vector<unsigned char> output;
    const unsigned char damaged[] = {0xff, 0xff};
    EXPECT_EQ(wrapper.inflate(damaged, sizeof damaged, output), Z_DATA_ERROR);
    EXPECT_TRUE(output.empty());
    EXPECT_EQ(wrapper.lastErrorText(), "Error during inflating (-3)");
    wrapper.init(true);
    EXPECT_EQ(wrapper.lastErrorText(), "TZlibInflateWrapper::init: already initialized (-2)");
}
