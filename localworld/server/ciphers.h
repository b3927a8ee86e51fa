#pragma once

#include <array>
#include <memory>
#include <QByteArray>

namespace localworld {

/// The private half of the game server's key.
class TServerKey {
public:
    /// Throws std::runtime_error for a file that holds no RSA key.
    explicit TServerKey(const QString& pemFile);
    ~TServerKey();

    /// Opens the block of a login; the result has the length of the key.
    QByteArray open(const QByteArray& block) const;

private:
    struct TKey;
    std::unique_ptr<TKey> key;
};

/// XTEA as the protocol uses it: blocks on their own, little-endian words.
class TXtea {
public:
    explicit TXtea(const QByteArray& key);

    /// Fills the last block with zeros.
    QByteArray encipher(QByteArray data) const;
    QByteArray decipher(QByteArray data) const;

private:
    std::array<quint32, 4> key;
};

}
