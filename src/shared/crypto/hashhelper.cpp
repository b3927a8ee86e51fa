#include "shared/crypto/hashhelper.h"

#include <cryptopp/sha.h>

namespace velmo::shared {

namespace {
template <typename Hash>
QByteArray digest(const QByteArray& data)
{
    QByteArray result(Hash::DIGESTSIZE, Qt::Uninitialized);
    Hash().CalculateDigest(reinterpret_cast<CryptoPP::byte*>(result.data()),
                           reinterpret_cast<const CryptoPP::byte*>(data.constData()), data.size());
    return result;
}
}

QByteArray THashHelper::sha256(const QByteArray& data) const
{
    return digest<CryptoPP::SHA256>(data);
}

QByteArray THashHelper::sha1(const QByteArray& data) const
{
    return digest<CryptoPP::SHA1>(data);
}

bool THashHelper::matchesSha256(const QByteArray& expected, const QByteArray& data) const
{
    return sha256(data) == expected;
}

}
