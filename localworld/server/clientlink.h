#pragma once

#include "server/ciphers.h"
#include "server/clientline.h"

#include <map>

namespace localworld {

/// What a client has told in its login.
struct TLogin {
    QByteArray worldName;
    quint16 clientType = 0;
    quint16 protocolVersion = 0;
    quint32 clientVersion = 0;
    QByteArray clientVersionText;
    quint16 assetVersion = 0;
    quint8 connection = 0;
    QByteArray xteaKey;
    QByteArray sessionKey;
    QByteArray characterName;
};

/// A client from its login on: its cipher, the numbers of its packets and the one or two lines that they travel on.
class TClientLink : public QObject {
    Q_OBJECT

public:
    using ECompression = velmo::network::ECompression;

    explicit TClientLink(const TLogin& login);
    ~TClientLink() override;

    const TLogin login;

    /// The server owns the line, and removes it before it goes.
    void addLine(TClientLine* line) { lines[line] = 0; }
    void removeLine(TClientLine* line);

    /// Throws std::runtime_error when the client breaks the protocol.
    void receive(TClientLine* line, const velmo::network::TGameserverNetworkPacket& packet);
    /// One packet with any number of messages, on every line.
    void send(const QByteArray& messages, ECompression compression = ECompression::None);

    /// Lets the client open a second connection, which must show this text.
    void offerSecondConnection(const QByteArray& text);
    bool expectsSecondConnection(const QByteArray& token, const QByteArray& text) const;

    /// After what has been sent.
    void close();

signals:
    /// Type byte and fields. What the client sends on both connections comes once.
    void messageReceived(const QByteArray& message);
    /// Came in on one connection only, for that connection.
    void connectionPingAnswered();
    /// Its last line has closed.
    void lost();

private:
    struct TDeflater;

    void handleInOrder();
    /// No line can bring what is missing before those that wait.
    bool hasLostMessage() const;

    /// With the number of the last message of each.
    std::map<TClientLine*, quint32> lines;
    /// They came before others that a slower line still brings.
    std::map<quint32, QByteArray> waiting;
    const TXtea xtea;
    const std::unique_ptr<TDeflater> deflater;
    QByteArray secondConnectionText;
    quint32 lastSent = 0;
    quint32 lastReceived = 0;
    /// At first, since the count of a client that logs in again goes on; and after the last line has closed, which
    /// takes along what was on its way.
    bool acceptsGap = true;
};

}
