#include "shared/files/iodevicereader.h"
#include "shared/files/iodevicewriter.h"
#include "shared/thrown.h"

#include <gtest/gtest.h>
#include <QBuffer>
#include <QTcpSocket>

using namespace velmo::shared;

namespace {
constexpr char NotEnough[] = "not enough bytes available";

std::shared_ptr<QBuffer> deviceWith(const QByteArray& bytes)
{
    auto device = std::make_shared<QBuffer>();
    device->setData(bytes);
    device->open(QIODevice::ReadOnly);
    return device;
}

TIODeviceReader readerOf(const QByteArray& hex)
{
    return {deviceWith(QByteArray::fromHex(hex)), QDataStream::LittleEndian};
}
}

TEST(IODeviceReader, ReadsWhatTheWriterWrote)
{
    auto device = std::make_shared<QBuffer>();
    {
        TIODeviceWriter writer(device, QDataStream::LittleEndian);
        ASSERT_TRUE(writer.open(QIODevice::WriteOnly));
        writer.writeUInt8(0xfe);
        writer.writeUInt16(0x0102);
        writer.writeUInt32(0xfffffffe);
        writer.writeUInt64(0x0102030405060708);
        writer.writeBool(true);
        writer.writeShortString("caf\u00e9");
        writer.writeString("");
        writer.writeBytes("raw");
        EXPECT_EQ(writer.pos(), 26);
    }
    EXPECT_FALSE(device->isOpen());
    EXPECT_EQ(device->data().left(3).toHex(), "fe0201");

    TIODeviceReader reader(device, QDataStream::LittleEndian);
    reader.open(QIODevice::ReadOnly);
    EXPECT_EQ(reader.peekUInt8(), 0xfe);
    EXPECT_EQ(reader.readInt8(), -2);
    EXPECT_EQ(reader.readUInt16(), 0x0102);
    EXPECT_EQ(reader.readInt32(), -2);
    EXPECT_EQ(reader.readUInt64(), 0x0102030405060708u);
    EXPECT_TRUE(reader.readBool());
    EXPECT_EQ(reader.readShortString(), "caf\u00e9");
    EXPECT_EQ(reader.readString(), "");
    EXPECT_EQ(reader.peekBytes(3), "raw");
    EXPECT_EQ(reader.readBytes(3), "raw");
    EXPECT_FALSE(reader.hasBytesAvailable(1));
    EXPECT_TRUE(reader.hasBytesAvailable(0));
}

TEST(IODeviceReader, ReadsScaledDecimals)
{
    const struct {
        const char* hex;
        double value;
    } cases[] = {
        {"05ffffff7f", 0.0},
        {"0200000000", -21'474'836.47},
        {"00ffffffff", 2'147'483'648.0},
        {"0100000080", 0.1},
    };
    for (const auto& c : cases)
        EXPECT_DOUBLE_EQ(readerOf(c.hex).readDouble(), c.value) << c.hex;
}

TEST(IODeviceReader, TakesNothingOfAValueThatIsCut)
{
    auto reader = readerOf("05");
    EXPECT_EQ(thrownText([&] { reader.readUInt16(); }), NotEnough);
    EXPECT_EQ(reader.readUInt8(), 5);

    auto text = readerOf("0500616263");
    EXPECT_EQ(thrownText([&] { text.readString(); }), NotEnough);
    EXPECT_EQ(text.pos(), 2);
    EXPECT_EQ(thrownText([&] { text.readBytes(0xffffffff); }), NotEnough);
}

TEST(IODeviceReader, SkipsOnlyForwards)
{
    auto reader = readerOf("00010203040506070809");
    reader.skipTo(0);
    reader.skipTo(8);
    EXPECT_EQ(reader.readUInt8(), 8);
    EXPECT_EQ(thrownText([&] { reader.skipTo(8); }), "can't skip. pos is already bigger than skip position.");
    EXPECT_EQ(thrownText([&] { reader.skipTo(11); }), NotEnough);
    EXPECT_TRUE(reader.seek(1));
    EXPECT_EQ(reader.readUInt8(), 1);
}

TEST(IODeviceReader, IsAtTheEndWithTheLastByte)
{
    auto reader = readerOf("00010203040506070809");
    for (const auto& [position, isAtEnd] : {std::pair(8, false), {9, true}, {10, true}}) {
        reader.skipTo(position);
        EXPECT_EQ(reader.atEnd(), isAtEnd) << position;
    }
    EXPECT_FALSE(readerOf("").atEnd());
}

TEST(IODeviceReader, LeavesADeviceOpenThatItDidNotOpen)
{
    const auto device = deviceWith("x");
    {
        TIODeviceReader reader(device, QDataStream::LittleEndian);
    }
    EXPECT_TRUE(device->isOpen());

    TIODeviceReader socket(std::make_shared<QTcpSocket>(), QDataStream::LittleEndian);
    EXPECT_EQ(thrownText([&] { socket.readUInt8(); }), "attempting to read from unconnected socket");
}

TEST(IODeviceWriter, CutsTextsToTheirLength)
{
    auto device = std::make_shared<QBuffer>();
    TIODeviceWriter writer(device, QDataStream::LittleEndian);
    writer.open(QIODevice::ReadWrite);
    writer.writeShortString(QString(300, 'a'));
    writer.writeString(QString(70'000, 'b'));

    device->seek(0);
    TIODeviceReader reader(device, QDataStream::LittleEndian);
    EXPECT_EQ(reader.readShortString(), QString(255, 'a'));
    EXPECT_EQ(reader.readString(), QString(65'535, 'b'));
    EXPECT_FALSE(reader.hasBytesAvailable(1));
}
