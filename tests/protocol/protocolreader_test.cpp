#include "protocol/protocolreader.h"

#include <gtest/gtest.h>
#include <QBuffer>

namespace velmo::protocol {

namespace {

class ProtocolReader : public testing::Test {
protected:
    TProtocolReader makeReader(const QByteArray& bytes)
    {
        buffer->setData(bytes);
        buffer->open(QIODevice::ReadOnly);
        return TProtocolReader(std::make_shared<shared::TIODeviceReader>(buffer, QDataStream::LittleEndian));
    }

    std::shared_ptr<QBuffer> buffer = std::make_shared<QBuffer>();
};

}

TEST_F(ProtocolReader, ReadsValues)
{
    TProtocolReader reader = makeReader(QByteArray::fromHex("01 0302 07060504 0f0e0d0c0b0a0908 fe fdff fcffffff 02"
                                                            "e803d00707 d007 07 d7 d8 2b 02 63000080 00 00000000"));
    EXPECT_EQ(reader.readUInt8(), 0x01);
    EXPECT_EQ(reader.readUInt16(), 0x0203);
    EXPECT_EQ(reader.readUInt32(), 0x04050607u);
    EXPECT_EQ(reader.readUInt64(), 0x08090a0b0c0d0e0fu);
    EXPECT_EQ(reader.readInt8(), -2);
    EXPECT_EQ(reader.readInt16(), -3);
    EXPECT_EQ(reader.readInt32(), -4);
    EXPECT_TRUE(reader.readBool());
    EXPECT_EQ(reader.readPosition(), worldmap::TWorldMapCoordinate(1000, 2000, 7));
    EXPECT_EQ(reader.readPosition(5), worldmap::TWorldMapCoordinate(5, 2000, 7));
    EXPECT_EQ(reader.readColor(), QColor(Qt::white));
    EXPECT_EQ(reader.readColor(), QColor(Qt::black));
    EXPECT_EQ(reader.readColor(), QColor(51, 51, 51));
    EXPECT_EQ(reader.readDecimal(), 1.0);
    EXPECT_EQ(reader.readDecimal(), -2147483647.0);
}

TEST_F(ProtocolReader, ReadsTextsAcrossPieces)
{
    const QByteArray text(5000, 'x');
    TProtocolReader reader = makeReader(QByteArray::fromHex("8813") + text + QByteArray::fromHex("0100e9") +
                                        QByteArray::fromHex("88130000") + text);
    EXPECT_EQ(reader.readString(), text.toStdString());
    EXPECT_EQ(reader.readString(), "\u00e9");
    EXPECT_EQ(reader.readByteString(), text.toStdString());
    EXPECT_EQ(reader.readBytes(0), "");
}

TEST_F(ProtocolReader, LeavesWhatItDidNotRead)
{
    TProtocolReader reader = makeReader("12345");
    reader.readUInt16();
    reader.synchronize();
    EXPECT_EQ(buffer->pos(), 2);

    EXPECT_THROW(reader.readUInt32(), std::runtime_error);
    EXPECT_EQ(reader.readUInt8(), '3');
    reader.synchronize();
    reader.synchronize();
    EXPECT_EQ(buffer->readAll(), "45");
}

}
