#pragma once

#include <QMetaType>
#include <QString>

namespace velmo::authentication {

/// What the player has entered to log in, and what the login service gave for it. Password, token, code and session key
/// are never written to disk.
struct TLoginCredentials {
    QString email;
    QString password;
    /// Of the second factor; empty when there is none.
    QString token;
    /// From the e-mail that the login service sends to an unknown computer.
    QString emailCode;
    bool stayLoggedIn = false;
    /// Of the last successful login.
    QString sessionKey;
};

/// A chosen character and the two addresses of its world.
struct TCharacterLoginData {
    QString characterName;
    QString unprotectedAddress;
    QString protectedAddress;
    int unprotectedPort = 0;
    int protectedPort = 0;
    QString worldName;
    bool isTutorialCharacter = false;
    bool isMale = false;
};

/// Everything that logs a character in on its game server.
struct TGameserverLoginRequestData {
    TLoginCredentials credentials;
    TCharacterLoginData character;
    /// Of the assets that are loaded.
    qint32 catalogVersion = 0;
};

}

Q_DECLARE_METATYPE(velmo::authentication::TCharacterLoginData)
