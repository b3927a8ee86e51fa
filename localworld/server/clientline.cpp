#include "server/clientline.h"

#include "network/gameserverpacketcodec.h"

namespace localworld {

using velmo::network::TGameserverNetworkPacket;
using velmo::network::TGameserverPacketCodec;

TClientLine::TClientLine(QTcpSocket* socket, TLineFaults& faults) : socket(socket), faults(faults)
{
    socket->setParent(nullptr);
    socket->setSocketOption(QAbstractSocket::LowDelayOption, 1);
    connect(socket, &QTcpSocket::readyRead, this, &TClientLine::read);
    connect(socket, &QTcpSocket::disconnected, this, &TClientLine::closed);
    clock.start();
    timer.setSingleShot(true);
    timer.setTimerType(Qt::PreciseTimer);
    connect(&timer, &QTimer::timeout, this, &TClientLine::writeDuePieces);
}

void TClientLine::read()
{
    if (!isWorldNamed) {
        if (!socket->canReadLine())
            return;
        isWorldNamed = true;
        emit worldNamed(socket->readLine().chopped(1));
    }
    while (const auto packet = TGameserverPacketCodec::takePacket(*socket))
        emit packetReceived(*packet);
}

void TClientLine::send(const TGameserverNetworkPacket& packet)
{
    if (faults.dropNext > 0) {
        --faults.dropNext;
        return;
    }
    QByteArray frame = TGameserverPacketCodec::encode(packet);
    if (faults.damageNext > 0) {
        --faults.damageNext;
        frame.back() = char(~frame.back());
    }

    const int size = faults.pieceSize > 0 ? faults.pieceSize : frame.size();
    for (int start = 0; start < frame.size(); start += size)
        pieces.push_back({frame.mid(start, size), clock.elapsed() + faults.delay});
    if (!timer.isActive())
        writeDuePieces();
}

void TClientLine::closeWhenSent()
{
    isClosing = true;
    if (pieces.empty())
        close();
}

void TClientLine::writeDuePieces()
{
    // What came in last may be answered after the client has gone.
    if (!socket->isOpen())
        pieces.clear();
    while (!faults.isHeld && !pieces.empty() && pieces.front().due <= clock.elapsed()) {
        socket->write(pieces.front().bytes);
        socket->flush();
        pieces.pop_front();
        // The next piece of a cut packet leaves later, so that the client can read this one alone.
        if (faults.pieceSize > 0)
            break;
    }
    constexpr qint64 LookAgain = 10;
    if (!pieces.empty())
        timer.start(int(std::max(faults.isHeld ? LookAgain : 0, pieces.front().due - clock.elapsed())));
    else if (isClosing)
        close();
}

}
