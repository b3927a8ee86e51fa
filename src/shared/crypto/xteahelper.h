#pragma once

#include <memory>
#include <QByteArray>
#include <QDataStream>

namespace velmo::shared {

/// Enciphers and deciphers whole packets with XTEA, each block of 8 bytes on its own. The byte order is that
/// of the 32-bit words in keys and data.
class TXteaHelper {
public:
    explicit TXteaHelper(QDataStream::ByteOrder byteOrder);
    ~TXteaHelper();

    /// Throws std::invalid_argument unless the key has 16 bytes. Until the first call a random key is in force.
    void setKey(const QByteArray& key);

    /// The words of the key in big-endian order, whatever the helper's own.
    QByteArray key() const;

    /// Fills the last block with random bytes.
    QByteArray encrypt(const QByteArray& data);

    /// Throws std::invalid_argument unless the data consists of whole blocks. The filling stays in the result.
    QByteArray decrypt(const QByteArray& data);

private:
    struct TCiphers;
    const QDataStream::ByteOrder byteOrder;
    std::unique_ptr<TCiphers> ciphers;
};

/// Swaps the bytes of all 32-bit words when the orders differ. Take care that the data consists of whole words.
QByteArray convertWordByteOrder(QDataStream::ByteOrder source, QDataStream::ByteOrder target, const QByteArray& data);

}
