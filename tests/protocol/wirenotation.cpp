#include "protocol/wirenotation.h"

#include "protocol/protobufclientmessagetranslator.h"
#include "shared/crypto/rsahelper.h"
#include "shared/thrown.h"
#include "velmoprotobuf/protocol/envelope.pb.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/wire_format_lite.h>
#include <QBuffer>
#include <stdexcept>

namespace velmo::protocol {

namespace {

using google::protobuf::internal::WireFormatLite;

std::string readQuoted(const char*& text)
{
    const char* const start = ++text;
    text = std::strchr(start, '\'');
    return {start, std::size_t(text++ - start)};
}

void skipSpaces(const char*& text)
{
    while (*text == ' ' || *text == '\n')
        ++text;
}

// Reads up to the end of the text or of the record.
std::string serialiseFields(const char*& text)
{
    std::string result;
    google::protobuf::io::StringOutputStream stream(&result);
    google::protobuf::io::CodedOutputStream out(&stream);
    const auto writeBytes = [&](int field, const std::string& bytes) {
        WireFormatLite::WriteBytes(field, bytes, &out);
    };

    for (skipSpaces(text); *text != '\0' && *text != '}'; skipSpaces(text)) {
        char* end = nullptr;
        const int field = int(std::strtol(text, &end, 10));
        if (end == text || *end != ':')
            throw std::invalid_argument(std::string("field without a number: ") + text);
        text = end + 1;
        if (*text == '\'') {
            writeBytes(field, readQuoted(text));
        } else if (*text == '{') {
            writeBytes(field, serialiseFields(++text));
            ++text;
        } else {
            const double value = std::strtod(text, &end);
            const std::string number(text, std::size_t(end - text));
            if (*end == 'f')
                WireFormatLite::WriteFloat(field, float(value), &out), ++end;
            else if (number.find('.') != std::string::npos)
                WireFormatLite::WriteDouble(field, value, &out);
            else
                WireFormatLite::WriteUInt64(field, number[0] == '-' ? quint64(std::stoll(number)) : std::stoull(number),
                                            &out);
            text = end;
        }
    }
    out.Trim();
    return result;
}

std::shared_ptr<QBuffer> makeBuffer(const QByteArray& bytes = {})
{
    auto buffer = std::make_shared<QBuffer>();
    buffer->setData(bytes);
    buffer->open(QIODevice::ReadWrite);
    return buffer;
}

// For readable failures.
std::string hex(const QByteArray& bytes)
{
    return bytes.toHex(' ').toStdString();
}

std::string envelope(int type, const std::string& fields)
{
    const std::string number = std::to_string(type);
    return serialised(("1:" + number + " " + number + ":{" + fields + "}").c_str());
}

}

QByteArray gameBytes(const char* text)
{
    QByteArray bytes;
    for (skipSpaces(text); *text != '\0'; skipSpaces(text)) {
        if (*text == '\'') {
            const std::string characters = readQuoted(text);
            bytes.append(char(characters.size() & 0xFF)).append(char(characters.size() >> 8));
            bytes.append(characters.data(), int(characters.size()));
        } else {
            bytes.append(QByteArray::fromHex(QByteArray(text, 2)));
            text += 2;
        }
    }
    return bytes;
}

std::string serialised(const char* fields)
{
    return serialiseFields(fields);
}

TProtobufServerMessageTranslator makeServerMessageTranslator(const char* bytes)
{
    return {std::make_shared<TProtocolReader>(
                std::make_shared<shared::TIODeviceReader>(makeBuffer(gameBytes(bytes)), QDataStream::LittleEndian)),
            {CumulativeType, CumulativeLiquidType},
            {LiquidType, CumulativeLiquidType},
            {ContainerType}};
}

void expectServerMessages(std::initializer_list<TServerMessageCase> cases)
{
    for (const TServerMessageCase& c : cases) {
        SCOPED_TRACE(c.bytes);
        auto translator = makeServerMessageTranslator(c.bytes);
        std::string message;
        EXPECT_NO_THROW(message = translator.translateMessage()->SerializeAsString());
        EXPECT_EQ(hex(QByteArray::fromStdString(message)),
                  hex(QByteArray::fromStdString(envelope(quint8(gameBytes(c.bytes)[0]), c.fields))));
        EXPECT_THROW(translator.readUInt8(), std::runtime_error) << "not all bytes were read";
    }
}

std::string errorOfServerMessage(const char* bytes)
{
    return thrownText([bytes] { makeServerMessageTranslator(bytes).translateMessage(); });
}

void expectClientMessages(std::initializer_list<TClientMessageCase> cases)
{
    for (const TClientMessageCase& c : cases) {
        SCOPED_TRACE(c.bytes);
        protobuf::protocol::GameclientMessage message;
        ASSERT_TRUE(message.ParseFromString(envelope(c.type, c.fields)));
        const auto buffer = makeBuffer();
        const auto writer = std::make_shared<TProtocolWriter>(
            std::make_shared<shared::TIODeviceWriter>(buffer, QDataStream::LittleEndian));
        TProtobufClientMessageTranslator translator(writer, std::make_shared<shared::TRsaHelper>(),
                                                    std::make_shared<TProtobufObjectPositionHelper>());
        translator.translateMessage(message);
        EXPECT_EQ(hex(buffer->data()), hex(gameBytes(c.bytes)));
    }
}

}
