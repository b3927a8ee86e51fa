#include "shared/files/compressedfile.h"
#include "shared/files/readonlymemoryblob.h"
#include "shared/thrown.h"

#include <gtest/gtest.h>
#include <lzma.h>
#include <QTemporaryDir>
#include <QtEndian>
#include <zlib.h>

using namespace velmo::shared;

namespace {
/// Long enough for a size of two bytes.
const QByteArray Text = QByteArray("a text that repeats, ").repeated(20);

QByteArray number(quint32 value)
{
    QByteArray bytes;
    for (; value > 0x7f; value >>= 7)
        bytes.append(char(value | 0x80));
    return bytes.append(char(value));
}

QByteArray container(quint8 codec, const QByteArray& packed, quint32 unpackedSize)
{
    return QByteArray("\0p", 2) + char(codec) + number(unpackedSize) + number(packed.size()) + packed;
}

QByteArray deflated(const QByteArray& text)
{
    const QByteArray zlibStream = qCompress(text).mid(4);
    return zlibStream.mid(2, zlibStream.size() - 6);
}

/// The layout with 5 bytes of properties and 8 of size, with an end mark.
QByteArray lzmaAlone(const QByteArray& text)
{
    lzma_options_lzma options;
    lzma_lzma_preset(&options, LZMA_PRESET_DEFAULT);
    lzma_stream stream = LZMA_STREAM_INIT;
    EXPECT_EQ(lzma_alone_encoder(&stream, &options), LZMA_OK);
    QByteArray packed(text.size() + 100, '\0');
    stream.next_in = reinterpret_cast<const uint8_t*>(text.data());
    stream.avail_in = text.size();
    stream.next_out = reinterpret_cast<uint8_t*>(packed.data());
    stream.avail_out = packed.size();
    EXPECT_EQ(lzma_code(&stream, LZMA_FINISH), LZMA_STREAM_END);
    packed.truncate(int(stream.total_out));
    lzma_end(&stream);
    return packed;
}

QByteArray lzip(const QByteArray& text)
{
    constexpr char DictionaryOf8MiB = 23;
    const QByteArray stream = lzmaAlone(text).mid(13);
    QByteArray trailer(20, '\0');
    qToLittleEndian<quint32>(quint32(crc32(0, reinterpret_cast<const Bytef*>(text.data()), text.size())),
                             trailer.data());
    qToLittleEndian<quint64>(text.size(), trailer.data() + 4);
    qToLittleEndian<quint64>(6 + stream.size() + 20, trailer.data() + 12);
    return QByteArray("LZIP\x01") + DictionaryOf8MiB + stream + trailer;
}
}

TEST(CompressedFile, UnpacksEveryKnownCodec)
{
    const struct {
        quint8 codec;
        QByteArray packed;
    } cases[] = {{0, Text}, {3, deflated(Text)}, {4, lzip(Text)}, {5, lzmaAlone(Text)}, {10, lzmaAlone(Text)}};
    for (const auto& c : cases) {
        EXPECT_EQ(unpackCompressedFile(container(c.codec, c.packed, Text.size())), Text) << int(c.codec);
        EXPECT_EQ(unpackCompressedFile(container(c.codec, c.packed.left(20), Text.size())).value_or("none").size(),
                  c.codec == 0 ? 20 : 4)
            << "cut packed data, " << int(c.codec);
    }
    EXPECT_EQ(unpackCompressedFile(QByteArray("\0\0p\0\x03\x03"
                                              "abc",
                                              9)),
              QByteArray("abc"));
}

TEST(CompressedFile, NoticesDamageAnywhereInTheData)
{
    constexpr int HeaderSize = 13;

    const QByteArray packed = lzmaAlone(Text);
    for (int position = HeaderSize; position < packed.size(); ++position) {
        QByteArray damaged = packed;
        damaged[position] = char(damaged[position] ^ 0x10);
        EXPECT_FALSE(unpackCompressedFile(container(5, damaged, Text.size()))) << position;
    }
    EXPECT_FALSE(unpackCompressedFile(container(5, packed, Text.size() - 1)));
}

TEST(CompressedFile, RefusesOtherContent)
{
    const QByteArray cases[] = {
        "",
        "p",
        QByteArray(5, '\0'),
        QByteArray("plain text"),
        QByteArray("p\x18\x01\x01x"),
        container(7, Text, Text.size()),
        container(0, Text, Text.size()).chopped(1),       // a packed size past the end
        container(0, Text, 3),                            // more data than announced
        container(3, deflated(Text), 0xffffffff),         // an absurd size
        QByteArray("p\0\xff\xff\xff\xff\xff\xff\x01", 9), // a size of too many bytes
    };
    for (const auto& content : cases)
        EXPECT_FALSE(unpackCompressedFile(content)) << content.toHex().toStdString();
}

TEST(ReadOnlyMemoryBlob, ReadsItsFileWhenAsked)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("asset");
    const std::string error = "I/O error on file '" + path.toStdString() + "': ";
    EXPECT_EQ(thrownText([&] { TReadOnlyMemoryBlob blob(path); }), error + "File does not exist");

    QFile file(path);
    file.open(QIODevice::WriteOnly);
    file.write(container(3, deflated(Text), Text.size()));
    file.close();
    const TReadOnlyMemoryBlob plain(path);
    const TLZMACompressedReadOnlyMemoryBlob packed(path);
    EXPECT_EQ(plain.data().size(), file.size());
    EXPECT_EQ(packed.data(), Text);

    file.open(QIODevice::WriteOnly);
    file.write("not packed");
    file.close();
    EXPECT_EQ(packed.data(), "not packed");

    file.remove();
    EXPECT_EQ(thrownText([&] { packed.data(); }), error + "Could not open file.");
    EXPECT_EQ(TReadOnlyMemoryBlob(QByteArray("bytes")).data(), "bytes");
}
