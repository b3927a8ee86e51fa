#include "shared/crypto/rsahelper.h"

#include <cryptopp/osrng.h>
#include <cryptopp/rsa.h>
#include <stdexcept>

namespace velmo::shared {

using CryptoPP::byte;
using CryptoPP::Integer;

namespace {
constexpr long PublicExponent = 65537;
constexpr unsigned MostThoroughValidation = 3;

Integer toInteger(const QByteArray& bytes)
{
    return {reinterpret_cast<const byte*>(bytes.constData()), std::size_t(bytes.size())};
}
}

struct TRsaHelper::TKey {
    CryptoPP::RSAFunction function;
    CryptoPP::AutoSeededRandomPool random;
};

TRsaHelper::TRsaHelper() : key(std::make_unique<TKey>()) {}

TRsaHelper::~TRsaHelper() = default;

void TRsaHelper::setPublicKey(const QByteArray& modulus)
{
    key->function.Initialize(toInteger(modulus), PublicExponent);
    if (!key->function.Validate(key->random, MostThoroughValidation))
        throw std::runtime_error("Rsa public key validation failed");
}

QByteArray TRsaHelper::encrypt(const QByteArray& data)
{
    const int length = int(key->function.GetModulus().ByteCount());
    QByteArray block = data;
    while (block.size() < length)
        block.append(char(key->random.GenerateByte()));

    QByteArray result(length, '\0');
    key->function.ApplyFunction(toInteger(block)).Encode(reinterpret_cast<byte*>(result.data()), length);
    return result;
}

}
