#include "shared/files/compressedfile.h"

#include <lzma.h>
#include <zlib.h>

namespace velmo::shared {

namespace {
constexpr char Marker = 'p';
/// Larger than any asset; keeps a damaged file from taking all memory.
constexpr quint32 MaximumUnpackedSize = 256 * 1024 * 1024;

/// Returns how many bytes it wrote into the output, nothing when it failed.
using Decoder = std::optional<qint64> (*)(const QByteArray& packed, QByteArray& output);

std::optional<qint64> copyStored(const QByteArray& packed, QByteArray& output)
{
    if (packed.size() > output.size())
        return std::nullopt;
    std::copy(packed.begin(), packed.end(), output.begin());
    return packed.size();
}

std::optional<qint64> runLzma(lzma_stream& stream, const char* packed, int size, QByteArray& output)
{
    stream.next_in = reinterpret_cast<const uint8_t*>(packed);
    stream.avail_in = size;
    stream.next_out = reinterpret_cast<uint8_t*>(output.data());
    stream.avail_out = output.size();
    const lzma_ret code = lzma_code(&stream, LZMA_FINISH);
    const auto written = qint64(stream.total_out);
    lzma_end(&stream);
    return code == LZMA_STREAM_END ? std::optional(written) : std::nullopt;
}

std::optional<qint64> decodeLzip(const QByteArray& packed, QByteArray& output)
{
    lzma_stream stream = LZMA_STREAM_INIT;
    if (lzma_lzip_decoder(&stream, MaximumUnpackedSize * 2ull, 0) != LZMA_OK)
        return std::nullopt;
    return runLzma(stream, packed.constData(), packed.size(), output);
}

std::optional<qint64> decodeLzmaAlone(const QByteArray& packed, QByteArray& output)
{
    constexpr int PropertiesSize = 5;
    constexpr int HeaderSize = PropertiesSize + 8; // the size that follows may be unset: the container knows it
    if (packed.size() < HeaderSize)
        return std::nullopt;

    lzma_filter filters[] = {{LZMA_FILTER_LZMA1EXT, nullptr}, {LZMA_VLI_UNKNOWN, nullptr}};
    const auto* properties = reinterpret_cast<const uint8_t*>(packed.constData());
    if (lzma_properties_decode(&filters[0], nullptr, properties, PropertiesSize) != LZMA_OK)
        return std::nullopt;

    // Nothing can refer further back than the output is long.
    auto* options = static_cast<lzma_options_lzma*>(filters[0].options);
    options->dict_size = std::clamp<uint32_t>(options->dict_size, LZMA_DICT_SIZE_MIN,
                                              std::max<uint32_t>(output.size(), LZMA_DICT_SIZE_MIN));
    // The data has no checksum, but a decoder that knows where it must end is in a wrong state there after damage.
    options->ext_flags = LZMA_LZMA1EXT_ALLOW_EOPM;
    lzma_set_ext_size(*options, uint64_t(output.size()));
    lzma_stream stream = LZMA_STREAM_INIT;
    const lzma_ret code = lzma_raw_decoder(&stream, filters);
    free(options);
    if (code != LZMA_OK)
        return std::nullopt;
    return runLzma(stream, packed.constData() + HeaderSize, packed.size() - HeaderSize, output);
}

Decoder decoderOf(quint8 codec)
{
    enum { Stored = 0, Deflate = 3, Lzip = 4, Lzma = 5, LzmaToo = 10 };

    switch (codec) {
    case Stored:
        return copyStored;
    case Deflate:
        return inflateRaw;
    case Lzip:
        return decodeLzip;
    case Lzma:
    case LzmaToo:
        return decodeLzmaAlone;
    default:
        return nullptr;
    }
}

/// Takes a number of 7 bits a byte off the front, the lowest bits first.
std::optional<quint32> takeNumber(const QByteArray& content, int& position)
{
    quint32 number = 0;
    for (int shift = 0; shift < 35 && position < content.size(); shift += 7) {
        const auto byte = quint8(content.at(position++));
        number |= quint32(byte & 0x7f) << shift;
        if (byte < 0x80)
            return number;
    }
    return std::nullopt;
}
}

std::optional<qint64> inflateRaw(const QByteArray& packed, QByteArray& output)
{
    z_stream stream = {};
    if (inflateInit2(&stream, -MAX_WBITS) != Z_OK)
        return std::nullopt;
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(packed.constData()));
    stream.avail_in = uInt(packed.size());
    stream.next_out = reinterpret_cast<Bytef*>(output.data());
    stream.avail_out = uInt(output.size());
    const int code = inflate(&stream, Z_FINISH);
    inflateEnd(&stream);
    return code == Z_STREAM_END ? std::optional<qint64>(stream.total_out) : std::nullopt;
}

std::optional<QByteArray> unpackCompressedFile(const QByteArray& content)
{
    int position = 0;
    while (position < content.size() && content.at(position) == '\0')
        ++position;
    if (content.size() - position < 2 || content.at(position) != Marker)
        return std::nullopt;

    const Decoder decode = decoderOf(quint8(content.at(position + 1)));
    position += 2;
    const auto unpackedSize = takeNumber(content, position);
    const auto packedSize = takeNumber(content, position);
    if (!decode || !unpackedSize || !packedSize || *unpackedSize > MaximumUnpackedSize ||
        *packedSize > quint32(content.size() - position))
        return std::nullopt;

    QByteArray output(int(*unpackedSize), Qt::Uninitialized);
    const auto written = decode(QByteArray::fromRawData(content.constData() + position, int(*packedSize)), output);
    if (!written)
        return std::nullopt;
    output.truncate(int(*written));
    return output;
}

}
