#include "protocol/protocolclientmessageprocessor.h"

#include "network/unencryptedrawmessagestream.h"
#include "protocol/protobufclientmessagetranslator.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using network::ECipherKind;
using network::ERouting;
using network::TGameserverNetworkPacket;

namespace {

ERouting routingOf(const GameclientMessage& message)
{
    if (message.type() != GameclientMessageConnectionPingBack::kExtensionFieldNumber)
        return ERouting::All;
    switch (network::EConnectionType(
        message.GetExtension(GameclientMessageConnectionPingBack::extension).target_connection())) {
    case network::EConnectionType::Protected:
        return ERouting::Protected;
    case network::EConnectionType::Unprotected:
        return ERouting::Unprotected;
    }
    return ERouting::Unset;
}

bool isLogin(const GameclientMessage& message)
{
    return message.type() == GameclientMessageLogin::kExtensionFieldNumber ||
           message.type() == GameclientMessageSecondaryLogin::kExtensionFieldNumber;
}

}

TProtocolClientMessageProcessor::TProtocolClientMessageProcessor(
    std::shared_ptr<TProtobufClientMessageTranslator> translator,
    std::shared_ptr<network::TUnencryptedRawMessageStream> stream)
    : translator(std::move(translator)), stream(std::move(stream))
{
}

TGameserverNetworkPacket
TProtocolClientMessageProcessor::processMessage(const std::shared_ptr<GameclientMessage>& message)
{
    const auto takeBytes = [this] {
        stream->seek(0);
        const QByteArray bytes = stream->readAllData();
        stream->discardReadData();
        return bytes;
    };
    try {
        translator->translateMessage(*message);
    } catch (...) {
        takeBytes();
        throw;
    }

    TGameserverNetworkPacket packet(takeBytes());
    if (isLogin(*message)) {
        packet.cipherKind = ECipherKind::Login;
    } else {
        packet.cipherKind = ECipherKind::Enciphered;
        packet.routing = routingOf(*message);
    }
    return packet;
}

}
