#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"

#include <QBuffer>

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

constexpr int ClientTypeWithCredentials = 4;

// Fills the block that only the server can read. It begins with a zero byte, which keeps it smaller than the key.
template <typename TWrite>
void writeEnciphered(TProtobufClientMessageTranslator& out, TWrite write)
{
    const auto buffer = std::make_shared<QBuffer>();
    buffer->open(QIODevice::WriteOnly);
    shared::TIODeviceWriter block(buffer, QDataStream::LittleEndian);
    block.writeUInt8(0);
    write(block);
    out.writeEnciphered(buffer->data());
}

void writeLogin(TProtobufClientMessageTranslator& out, const GameclientMessageLogin& message)
{
    out.writeUInt16(message.client_type());
    out.writeUInt16(message.protocol_version());
    out.writeUInt32(message.client_version());
    out.writeString(message.client_version_text());
    out.writeUInt16(message.session_parameter());
    out.writeUInt8(message.login_mode());

    writeEnciphered(out, [&](shared::TIODeviceWriter& block) {
        const LoginRSAEncryptedBlock& login = message.encrypted_block();
        const auto writeString = [&](const std::string& text) { block.writeString(QString::fromStdString(text)); };

        block.writeBytes(QByteArray::fromStdString(login.xtea_key()));
        block.writeUInt8(0);
        if (message.client_type() == ClientTypeWithCredentials) {
            writeString(login.first_credential());
            writeString(login.character_name());
            writeString(login.second_credential());
            writeString({});
        } else {
            writeString(login.session_key());
            writeString(login.character_name());
        }
        block.writeUInt32(login.challenge_timestamp());
        block.writeUInt8(login.challenge_random());
    });
}

void writeSecondaryLogin(TProtobufClientMessageTranslator& out, const GameclientMessageSecondaryLogin& message)
{
    out.writeUInt8(message.login_mode());
    writeEnciphered(out, [&](shared::TIODeviceWriter& block) {
        block.writeString(QString::fromStdString(message.encrypted_block().session_token()));
        block.writeString(QString::fromStdString(message.encrypted_block().session_name()));
    });
}

const TClientMessageWriter writers[] = {
    writes<writeLogin>,
    writes<writeSecondaryLogin>,
    isTypeOnly<GameclientMessageEnterWorld>,
    isTypeOnly<GameclientMessageQuitGame>,
    isTypeOnly<GameclientMessageConnectionPingBack>,
    isTypeOnly<GameclientMessagePing>,
    isTypeOnly<GameclientMessagePingBack>,
};

}

TClientMessageWriters connectionMessageWriters()
{
    return writers;
}

}
