#include "network/gameservernetworkpacketrawdataprocessor.h"

#include "network/gameserverpacketcodec.h"
#include "shared/crypto/xteahelper.h"
#include "shared/files/compressionhelper.h"

#include <QtEndian>

namespace velmo::network {

namespace {

constexpr int LengthBytes = 2;
constexpr int CipherBlock = 8;

}

TGameserverNetworkPacketRawDataProcessor::TGameserverNetworkPacketRawDataProcessor(
    std::shared_ptr<shared::TXteaHelper> xteaHelper, std::shared_ptr<shared::TCompressionHelper> compressionHelper)
    : xteaHelper(std::move(xteaHelper)), compressionHelper(std::move(compressionHelper))
{
}

void TGameserverNetworkPacketRawDataProcessor::transformIncoming(TGameserverNetworkPacket& packet)
{
    QByteArray& payload = packet.payload;
    if (packet.cipherKind == ECipherKind::Enciphered)
        payload = xteaHelper->decrypt(payload);

    if (payload.size() < LengthBytes)
        throw std::runtime_error("packet without an inner length");
    const int length = qFromLittleEndian<quint16>(payload.constData());
    if (length > payload.size() - LengthBytes)
        throw std::runtime_error("packet shorter than its inner length");
    payload = payload.mid(LengthBytes, length);

    if (packet.compression != ECompression::None)
        inflate(packet);
}

void TGameserverNetworkPacketRawDataProcessor::inflate(TGameserverNetworkPacket& packet)
{
    if (packet.compression > ECompression::Sync)
        throw std::runtime_error("packet with an unknown compression");
    if (!compressionHelper->isInitialized())
        compressionHelper->initialize(packet.compression == ECompression::Finish);
    packet.payload = compressionHelper->decompress(packet.payload);
    if (compressionHelper->lastResult() != 0)
        throw std::runtime_error("packet could not be inflated");
}

void TGameserverNetworkPacketRawDataProcessor::transformOutgoing(TGameserverNetworkPacket& packet)
{
    if (packet.cipherKind != ECipherKind::Enciphered)
        return;

    constexpr int LargestSize = TGameserverPacketCodec::MaximumPayloadSize / CipherBlock * CipherBlock - LengthBytes;
    if (packet.payload.size() > LargestSize)
        throw std::length_error("message too long for a packet");

    QByteArray data(LengthBytes, Qt::Uninitialized);
    qToLittleEndian(quint16(packet.payload.size()), data.data());
    packet.payload = xteaHelper->encrypt(data + packet.payload);
}

}
