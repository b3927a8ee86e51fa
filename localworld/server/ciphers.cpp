#include "server/ciphers.h"

#include <cryptopp/osrng.h>
#include <cryptopp/rsa.h>
#include <QFile>
#include <QtEndian>
#include <stdexcept>

namespace localworld {

struct TServerKey::TKey {
    CryptoPP::RSA::PrivateKey rsa;
};

TServerKey::TServerKey(const QString& pemFile) : key(std::make_unique<TKey>())
{
    QFile file(pemFile);
    file.open(QIODevice::ReadOnly);
    QByteArray base64;
    while (!file.atEnd()) {
        const QByteArray line = file.readLine();
        if (!line.startsWith("-----"))
            base64 += line.trimmed();
    }
    const QByteArray der = QByteArray::fromBase64(base64);
    try {
        CryptoPP::ArraySource source(reinterpret_cast<const CryptoPP::byte*>(der.data()), size_t(der.size()), true);
        key->rsa.BERDecodePrivateKey(source, false, 0);
    } catch (const CryptoPP::Exception&) {
        throw std::runtime_error("no RSA key in " + pemFile.toStdString());
    }
}

TServerKey::~TServerKey() = default;

QByteArray TServerKey::open(const QByteArray& block) const
{
    CryptoPP::AutoSeededRandomPool random;
    const CryptoPP::Integer cipher(reinterpret_cast<const CryptoPP::byte*>(block.data()), size_t(block.size()));
    const CryptoPP::Integer plain = key->rsa.CalculateInverse(random, cipher);
    QByteArray result(int(key->rsa.GetModulus().ByteCount()), 0);
    plain.Encode(reinterpret_cast<CryptoPP::byte*>(result.data()), size_t(result.size()));
    return result;
}

namespace {

constexpr int BlockSize = 8;
constexpr int Rounds = 32;
constexpr quint32 Delta = 0x9E3779B9;

quint32 mix(quint32 word)
{
    return ((word << 4) ^ (word >> 5)) + word;
}

}

TXtea::TXtea(const QByteArray& keyBytes)
{
    for (size_t i = 0; i < key.size(); ++i)
        key[i] = qFromLittleEndian<quint32>(keyBytes.constData() + i * sizeof(quint32));
}

QByteArray TXtea::encipher(QByteArray data) const
{
    while (data.size() % BlockSize != 0)
        data.append('\0');
    for (char* block = data.data(); block < data.data() + data.size(); block += BlockSize) {
        auto left = qFromLittleEndian<quint32>(block);
        auto right = qFromLittleEndian<quint32>(block + 4);
        quint32 sum = 0;
        for (int round = 0; round < Rounds; ++round) {
            left += mix(right) ^ (sum + key[sum & 3]);
            sum += Delta;
            right += mix(left) ^ (sum + key[(sum >> 11) & 3]);
        }
        qToLittleEndian(left, block);
        qToLittleEndian(right, block + 4);
    }
    return data;
}

QByteArray TXtea::decipher(QByteArray data) const
{
    for (char* block = data.data(); block + BlockSize <= data.data() + data.size(); block += BlockSize) {
        auto left = qFromLittleEndian<quint32>(block);
        auto right = qFromLittleEndian<quint32>(block + 4);
        quint32 sum = Delta * Rounds;
        for (int round = 0; round < Rounds; ++round) {
            right -= mix(left) ^ (sum + key[(sum >> 11) & 3]);
            sum -= Delta;
            left -= mix(right) ^ (sum + key[sum & 3]);
        }
        qToLittleEndian(left, block);
        qToLittleEndian(right, block + 4);
    }
    return data;
}

}
