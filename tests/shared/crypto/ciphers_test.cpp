#include "shared/crypto/hashhelper.h"
#include "shared/crypto/rsahelper.h"
#include "shared/crypto/xteahelper.h"
#include "shared/thrown.h"

#include <cryptopp/osrng.h>
#include <cryptopp/rsa.h>
#include <gtest/gtest.h>

using namespace velmo::shared;

namespace {
const QByteArray Key = QByteArray::fromHex("000102030405060708090a0b0c0d0e0f");

QByteArray swapWords(const QByteArray& data)
{
    return convertWordByteOrder(QDataStream::BigEndian, QDataStream::LittleEndian, data);
}
}

TEST(XteaHelper, EnciphersAsPublished)
{
    TXteaHelper xtea(QDataStream::BigEndian);
    xtea.setKey(Key);
    EXPECT_EQ(xtea.encrypt("ABCDEFGHABCDEFGH").toHex(), "497df3d072612cb5497df3d072612cb5");

    TXteaHelper littleEndian(QDataStream::LittleEndian);
    littleEndian.setKey(swapWords(Key));
    EXPECT_EQ(littleEndian.key(), Key);
    EXPECT_EQ(littleEndian.encrypt(swapWords("ABCDEFGH")), swapWords(QByteArray::fromHex("497df3d072612cb5")));
}

TEST(XteaHelper, FillsTheLastBlock)
{
    TXteaHelper xtea(QDataStream::LittleEndian);
    xtea.setKey(Key);
    const QByteArray plain = xtea.decrypt(xtea.encrypt("12345"));
    EXPECT_EQ(plain.size(), 8);
    EXPECT_TRUE(plain.startsWith("12345"));
    EXPECT_EQ(xtea.encrypt(""), "");

    EXPECT_EQ(thrownText([&] { xtea.setKey(Key.left(15)); }), "XTEA Keylength is invalid");
    EXPECT_EQ(thrownText([&] { xtea.decrypt(QByteArray(12, 'x')); }), "Wrong size of data to decrypt");
}

TEST(RsaHelper, EnciphersForTheOwnerOfThePrivateKey)
{
    CryptoPP::AutoSeededRandomPool random;
    CryptoPP::InvertibleRSAFunction privateKey;
    privateKey.Initialize(random, 1024, 65537);
    QByteArray modulus(128, '\0');
    privateKey.GetModulus().Encode(reinterpret_cast<CryptoPP::byte*>(modulus.data()), modulus.size());

    TRsaHelper rsa;
    rsa.setPublicKey(modulus);
    for (const int size : {100, 128}) {
        const QByteArray block = '\0' + QByteArray(size - 1, 'x');
        const QByteArray cipher = rsa.encrypt(block);
        ASSERT_EQ(cipher.size(), 128);
        const CryptoPP::Integer number(reinterpret_cast<const CryptoPP::byte*>(cipher.data()), cipher.size());
        QByteArray plain(128, '\0');
        privateKey.CalculateInverse(random, number)
            .Encode(reinterpret_cast<CryptoPP::byte*>(plain.data()), plain.size());
        EXPECT_TRUE(plain.startsWith(block));
    }

    EXPECT_EQ(thrownText([&] { rsa.setPublicKey(QByteArray(128, '\0')); }), "Rsa public key validation failed");
}

TEST(HashHelper, DigestsAsPublished)
{
    const THashHelper hash;
    const QByteArray sha256 = QByteArray::fromHex("ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    EXPECT_EQ(hash.sha256("abc"), sha256);
    EXPECT_EQ(hash.sha1("abc").toHex(), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_TRUE(hash.matchesSha256(sha256, "abc"));
    EXPECT_FALSE(hash.matchesSha256(sha256, "abd"));
    EXPECT_FALSE(hash.matchesSha256("", "abc"));
}
