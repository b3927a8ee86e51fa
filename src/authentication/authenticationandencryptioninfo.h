#pragma once

#include <memory>
#include <QString>

namespace velmo::shared {
class TXteaHelper;
}

namespace velmo::authentication {

/// What a session tells its game server about the login, and the key that enciphers the session's packets.
class TAuthenticationAndEncryptionInfo {
public:
    TAuthenticationAndEncryptionInfo();
    ~TAuthenticationAndEncryptionInfo();

    /// A new key for the next full login; the helper uses it from now on.
    void generateXteaKey();
    /// 16 bytes; of no use before the first generateXteaKey.
    QByteArray xteaKey() const;
    /// Stays the same object.
    const std::shared_ptr<shared::TXteaHelper>& xteaHelper() const { return helper; }

    QString characterName;
    QString sessionKey;
    /// 40 upper-case hexadecimal digits. Stands for the session key in the second connection's login.
    QString sessionKeyDigest;
    /// What the server wants to hear on the second connection.
    QString secondaryLoginText;
    qint32 catalogVersion = 0;
    /// Every challenge from now on is answered with a secondary login.
    bool secondaryLoginPending = false;

private:
    struct TKey;
    std::unique_ptr<TKey> key;
    std::shared_ptr<shared::TXteaHelper> helper;
};

}
