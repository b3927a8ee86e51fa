#include "server/clientlink.h"

#include "server/bytes.h"
#include "server/messagetypes.h"

#include <QCryptographicHash>
#include <zlib.h>

namespace localworld {

using namespace velmo::network;

/// Raw deflate. In sync mode the stream goes on from packet to packet and the last four bytes of each piece, which
/// are always the same, don't travel.
struct TClientLink::TDeflater {
    TDeflater() { deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, -MAX_WBITS, MAX_MEM_LEVEL, Z_DEFAULT_STRATEGY); }
    ~TDeflater() { deflateEnd(&stream); }

    QByteArray deflate(QByteArray data, ECompression compression)
    {
        QByteArray result(int(deflateBound(&stream, uLong(data.size()))) + 16, 0);
        stream.next_in = reinterpret_cast<Bytef*>(data.data());
        stream.avail_in = uInt(data.size());
        stream.next_out = reinterpret_cast<Bytef*>(result.data());
        stream.avail_out = uInt(result.size());
        ::deflate(&stream, compression == ECompression::Finish ? Z_FINISH : Z_SYNC_FLUSH);
        result.chop(int(stream.avail_out));
        if (compression == ECompression::Finish)
            deflateReset(&stream);
        else
            result.chop(4);
        return result;
    }

    z_stream stream{};
};

TClientLink::TClientLink(const TLogin& login)
    : login(login), xtea(login.xteaKey), deflater(std::make_unique<TDeflater>())
{
}

TClientLink::~TClientLink() = default;

void TClientLink::removeLine(TClientLine* line)
{
    lines.erase(line);
    if (lines.empty()) {
        acceptsGap = true;
        waiting.clear();
        emit lost();
    } else if (hasLostMessage()) {
        close();
    }
}

void TClientLink::receive(TClientLine* line, const TGameserverNetworkPacket& packet)
{
    checkProtocol(packet.payload.size() % 8 == 0, "not enciphered");
    const QByteArray received = TByteReader(xtea.decipher(packet.payload)).string();
    checkProtocol(!received.isEmpty(), "empty message");
    const auto type = EFromClient(received.at(0));
    if (packet.sequenceNumber == 0) {
        checkProtocol(type == EFromClient::ConnectionPingBack, "message without a number");
        emit connectionPingAnswered();
        return;
    }
    lines[line] = packet.sequenceNumber;
    if (packet.sequenceNumber <= lastReceived)
        return;
    if (std::exchange(acceptsGap, false))
        lastReceived = packet.sequenceNumber - 1;
    waiting.emplace(packet.sequenceNumber, received);
    handleInOrder();
    checkProtocol(!hasLostMessage(), "message lost");
}

void TClientLink::handleInOrder()
{
    while (!waiting.empty() && waiting.begin()->first == lastReceived + 1) {
        const auto next = waiting.extract(waiting.begin());
        lastReceived = next.key();
        if (EFromClient(next.mapped().at(0)) == EFromClient::Ping)
            send(message(EToClient::PingBack));
        emit messageReceived(next.mapped());
    }
}

bool TClientLink::hasLostMessage() const
{
    return !waiting.empty() && std::ranges::all_of(lines, [&](const auto& line) { return line.second > lastReceived; });
}

void TClientLink::send(const QByteArray& messages, ECompression compression)
{
    TGameserverNetworkPacket packet;
    packet.payload = compression == ECompression::None ? messages : deflater->deflate(messages, compression);
    packet.payload = xtea.encipher(TByteWriter().string(packet.payload));
    packet.compression = compression;
    packet.sequenceNumber = ++lastSent;
    for (const auto& [line, last] : lines)
        line->send(packet);
}

void TClientLink::offerSecondConnection(const QByteArray& text)
{
    secondConnectionText = text;
    send(message(EToClient::ReadyForSecondaryConnection).string(text));
}

bool TClientLink::expectsSecondConnection(const QByteArray& token, const QByteArray& text) const
{
    return !text.isEmpty() && text == secondConnectionText &&
           token == QCryptographicHash::hash(login.sessionKey, QCryptographicHash::Sha1).toHex().toUpper();
}

void TClientLink::close()
{
    secondConnectionText.clear();
    for (const auto& [line, last] : lines)
        line->closeWhenSent();
}

}
