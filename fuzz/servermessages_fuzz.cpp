#include "network/gameservernetworkpacketrawdataprocessor.h"
#include "network/gameservernetworkpacketsequenceflowprocessor.h"
#include "network/gameserverpacketcodec.h"
#include "network/protocolmessagequeue.h"
#include "network/unencryptedrawmessagestream.h"
#include "protocol/protobufservermessagetranslator.h"
#include "protocol/protocolservermessageprocessor.h"
#include "protocol/protocolserverpacketprocessor.h"
#include "shared/crypto/xteahelper.h"
#include "shared/files/compressionhelper.h"

#include <QCoreApplication>

using namespace velmo::network;
using namespace velmo::protocol;

namespace {

void silence(QtMsgType, const QMessageLogContext&, const QString&) {}

/// Hears what a game server can say to the client, from the frames on its connection to the queue of messages.
class TReceivingEnd {
public:
    TReceivingEnd()
    {
        xteaHelper->setKey("any sixteen byte");
        QObject::connect(&flow, &TGameserverNetworkPacketSequenceFlowProcessor::packetForwarded,
                         [this](TGameserverNetworkPacket packet) {
                             try {
                                 rawDataProcessor->transformIncoming(packet);
                             } catch (const std::exception&) {
                                 return;
                             }
                             packetProcessor.processPacket(packet);
                         });
        QObject::connect(queue.get(), &TProtocolMessageQueue::receivedMessage, &flow,
                         &TGameserverNetworkPacketSequenceFlowProcessor::handleAnyMessage);
    }

    /// Each input must find the same state, or a crash could not be repeated.
    void reset()
    {
        translator->setCurrentPosition({10, 8, 7});
        rawDataProcessor.emplace(xteaHelper, std::make_shared<velmo::shared::TCompressionHelper>());
    }

    /// Enciphered packets come as the server would send them, so that the search gets through to the messages; those of
    /// an odd length come as they are, which no cipher could have made.
    void receiveFrames(const QByteArray& bytes, bool isEnciphered)
    {
        flow.onConnectionsUsedChanged(EConnectionsUsed::Both);
        TUnencryptedRawMessageStream socket;
        socket.append(bytes);
        try {
            while (auto packet = TGameserverPacketCodec::takePacket(socket)) {
                packet->connectionType = EConnectionType(packet->payload.size() % 2);
                if (isEnciphered) {
                    packet->cipherKind = ECipherKind::Enciphered;
                    if (packet->payload.size() % 2 == 0)
                        packet->payload = xteaHelper->encrypt(packet->payload);
                }
                flow.handlePacket(*packet);
            }
        } catch (const std::runtime_error&) {
        }
        flow.onConnectionsUsedChanged(EConnectionsUsed::None);
    }

    void receiveMessages(const QByteArray& payload)
    {
        packetProcessor.processPacket(TGameserverNetworkPacket(payload));
    }

private:
    std::shared_ptr<TProtocolMessageQueue> queue = std::make_shared<TProtocolMessageQueue>();
    std::shared_ptr<TUnencryptedRawMessageStream> stream = std::make_shared<TUnencryptedRawMessageStream>();
    std::shared_ptr<TProtobufServerMessageTranslator> translator = std::make_shared<TProtobufServerMessageTranslator>(
        std::make_shared<TProtocolReader>(
            std::make_shared<velmo::shared::TIODeviceReader>(stream, QDataStream::LittleEndian)),
        TProtobufServerMessageTranslator::TObjectTypeIds{1}, TProtobufServerMessageTranslator::TObjectTypeIds{2},
        TProtobufServerMessageTranslator::TObjectTypeIds{3});
    TProtocolServerPacketProcessor packetProcessor{
        stream, std::make_shared<TProtocolServerMessageProcessor>(translator, queue, true)};
    TGameserverNetworkPacketSequenceFlowProcessor flow;
    std::shared_ptr<velmo::shared::TXteaHelper> xteaHelper =
        std::make_shared<velmo::shared::TXteaHelper>(QDataStream::LittleEndian);
    std::optional<TGameserverNetworkPacketRawDataProcessor> rawDataProcessor;
};

}

extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv)
{
    qInstallMessageHandler(silence);
    // Timers need it.
    static QCoreApplication application(*argc, *argv);
    return 0;
}

/// The first byte chooses where the others come in.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    if (size == 0)
        return 0;
    const QByteArray bytes(reinterpret_cast<const char*>(data + 1), int(size - 1));
    static TReceivingEnd end;
    end.reset();
    if (data[0] % 4 < 2)
        end.receiveFrames(bytes, data[0] % 4 == 1);
    else
        end.receiveMessages(bytes);
    return 0;
}
