#pragma once

#include "network/gameservernetworkpacket.h"

#include <deque>
#include <memory>
#include <QElapsedTimer>
#include <QTcpSocket>
#include <QTimer>

namespace localworld {

/// What befalls the packets that the server sends on a line.
struct TLineFaults {
    /// In milliseconds.
    int delay = 0;
    /// Nothing leaves.
    bool isHeld = false;
    /// Sends so many bytes at a time; 0 for whole packets.
    int pieceSize = 0;
    /// So many of the next packets never leave.
    int dropNext = 0;
    /// So many of the next packets have their last byte changed.
    int damageNext = 0;
};

/// One connection of a client, from the line of text at its start on.
class TClientLine : public QObject {
    Q_OBJECT

public:
    /// Takes the socket; the faults stay with the server.
    TClientLine(QTcpSocket* socket, TLineFaults& faults);
    ~TClientLine() override { socket->disconnect(this); }

    void send(const velmo::network::TGameserverNetworkPacket& packet);
    void close() { socket->disconnectFromHost(); }
    /// Lets the packets leave first that the faults hold back.
    void closeWhenSent();

signals:
    void worldNamed(const QByteArray& name);
    void packetReceived(const velmo::network::TGameserverNetworkPacket& packet);
    void closed();

private:
    struct TPiece {
        QByteArray bytes;
        qint64 due;
    };

    void read();
    void writeDuePieces();

    std::unique_ptr<QTcpSocket> socket;
    TLineFaults& faults;
    bool isWorldNamed = false;
    bool isClosing = false;
    std::deque<TPiece> pieces;
    QElapsedTimer clock;
    QTimer timer;
};

}
