#include "authentication/authenticationandencryptioninfo.h"

#include "shared/crypto/xteahelper.h"

#include <cryptopp/osrng.h>
#include <cryptopp/secblock.h>

namespace velmo::authentication {

struct TAuthenticationAndEncryptionInfo::TKey {
    /// Wiped when it is released.
    CryptoPP::SecByteBlock bytes{16};
    CryptoPP::AutoSeededRandomPool randomPool;
};

TAuthenticationAndEncryptionInfo::TAuthenticationAndEncryptionInfo()
    : key(std::make_unique<TKey>()), helper(std::make_shared<shared::TXteaHelper>(QDataStream::LittleEndian))
{
}

TAuthenticationAndEncryptionInfo::~TAuthenticationAndEncryptionInfo() = default;

void TAuthenticationAndEncryptionInfo::generateXteaKey()
{
    key->randomPool.GenerateBlock(key->bytes, key->bytes.size());
    helper->setKey(xteaKey());
}

QByteArray TAuthenticationAndEncryptionInfo::xteaKey() const
{
    return {reinterpret_cast<const char*>(key->bytes.data()), int(key->bytes.size())};
}

}
