#include "shared/crypto/xteahelper.h"

#include <cryptopp/modes.h>
#include <cryptopp/osrng.h>
#include <cryptopp/tea.h>
#include <QtEndian>
#include <stdexcept>

namespace velmo::shared {

using CryptoPP::byte;

struct TXteaHelper::TCiphers {
    using Cipher = CryptoPP::ECB_Mode<CryptoPP::XTEA>;

    TCiphers() : key(CryptoPP::XTEA::DEFAULT_KEYLENGTH)
    {
        random.GenerateBlock(key, key.size());
        applyKey();
    }

    void applyKey()
    {
        encryptor.SetKey(key, key.size());
        decryptor.SetKey(key, key.size());
    }

    CryptoPP::AutoSeededRandomPool random;
    /// Wipes itself.
    CryptoPP::SecByteBlock key;
    Cipher::Encryption encryptor;
    Cipher::Decryption decryptor;
};

namespace {
/// The cipher itself takes big-endian words.
QByteArray processWords(CryptoPP::StreamTransformation& cipher, QDataStream::ByteOrder byteOrder,
                        const QByteArray& data)
{
    QByteArray words = convertWordByteOrder(byteOrder, QDataStream::BigEndian, data);
    auto* bytes = reinterpret_cast<byte*>(words.data());
    cipher.ProcessData(bytes, bytes, words.size());
    return convertWordByteOrder(QDataStream::BigEndian, byteOrder, words);
}
}

TXteaHelper::TXteaHelper(QDataStream::ByteOrder byteOrder) : byteOrder(byteOrder), ciphers(std::make_unique<TCiphers>())
{
}

TXteaHelper::~TXteaHelper() = default;

void TXteaHelper::setKey(const QByteArray& key)
{
    if (std::size_t(key.size()) != ciphers->key.size())
        throw std::invalid_argument("XTEA Keylength is invalid");

    const QByteArray words = convertWordByteOrder(byteOrder, QDataStream::BigEndian, key);
    std::copy(words.begin(), words.end(), ciphers->key.begin());
    ciphers->applyKey();
}

QByteArray TXteaHelper::key() const
{
    return {reinterpret_cast<const char*>(ciphers->key.data()), int(ciphers->key.size())};
}

QByteArray TXteaHelper::encrypt(const QByteArray& data)
{
    QByteArray blocks = data;
    while (blocks.size() % CryptoPP::XTEA::BLOCKSIZE != 0)
        blocks.append(char(ciphers->random.GenerateByte()));
    return processWords(ciphers->encryptor, byteOrder, blocks);
}

QByteArray TXteaHelper::decrypt(const QByteArray& data)
{
    if (data.size() % CryptoPP::XTEA::BLOCKSIZE != 0)
        throw std::invalid_argument("Wrong size of data to decrypt");
    return processWords(ciphers->decryptor, byteOrder, data);
}

QByteArray convertWordByteOrder(QDataStream::ByteOrder source, QDataStream::ByteOrder target, const QByteArray& data)
{
    if (source == target)
        return data;

    const int wordSize = sizeof(quint32);
    const int wholeWords = data.size() / wordSize;
    QByteArray converted((data.size() + wordSize - 1) / wordSize * wordSize, '\0');
    qbswap<wordSize>(data.constData(), wholeWords, converted.data());
    return converted;
}

}
