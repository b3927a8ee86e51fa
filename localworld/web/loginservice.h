#pragma once

#include "accounts/accounts.h"

#include <functional>
#include <map>
#include <QJsonArray>
#include <QJsonObject>

namespace localworld {

/// Checks the credentials of an account and hands out session keys, about which the game worlds ask it in turn.
class TLoginService {
public:
    struct TWorldAddress {
        QString name;
        quint16 protectedPort = 0;
        quint16 unprotectedPort = 0;
        bool hasOptionalPvp = false;
    };

    /// The worlds share them.
    std::shared_ptr<TAccounts> accounts = std::make_shared<TAccounts>();
    std::vector<TWorldAddress> worlds;
    /// The members of a character's entry that only its world knows, such as level and vocation.
    std::function<QJsonObject(const TAccount::TCharacter&)> describeCharacter;

    QJsonObject answer(const QJsonObject& request);

    /// Clients tell how far a newcomer has come. Who has finished the tutorial won't see it again.
    void noteTutorialProgress(const QJsonObject& report);

    /// Null unless the key is that of a login whose account has the character on this world.
    const TAccount* accountThatMayPlay(const QString& sessionKey, const QString& characterName,
                                       const QString& worldName) const;

private:
    TAccount* accountOf(const QString& sessionKey) const;
    QJsonObject logIn(const TAccount& account, const QJsonObject& request);
    QJsonObject sendEMailCode(const TAccount& account);
    QJsonObject openSession(const TAccount& account);
    QJsonArray characterEntries(const TAccount& account) const;
    QJsonArray worldEntries() const;

    /// The email addresses, by session key.
    std::map<QString, QString> sessions;
    /// Since the last login, by email address.
    std::map<QString, int> codeRequests;
};

}
