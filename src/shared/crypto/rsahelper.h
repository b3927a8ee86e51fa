#pragma once

#include <memory>
#include <QByteArray>

namespace velmo::shared {

/// The bare RSA public-key function with the exponent 65537, as the game server's login expects it. It applies
/// no padding scheme, so don't use it for anything else.
class TRsaHelper {
public:
    TRsaHelper();
    ~TRsaHelper();

    /// Takes the modulus as big-endian bytes. Throws std::runtime_error when it can't be one.
    void setPublicKey(const QByteArray& modulus);

    /// Appends random bytes up to the length of the modulus and returns as many. Begin the data with a zero
    /// byte, which keeps its number below the modulus.
    QByteArray encrypt(const QByteArray& data);

private:
    struct TKey;
    std::unique_ptr<TKey> key;
};

}
