#include "authentication/gameserverloginprocesscontroller.h"

#include "authentication/authenticationandencryptioninfo.h"
#include "network/gameserverdualconnection.h"
#include "shared/crypto/hashhelper.h"

#include <QDebug>

namespace velmo::authentication {

using network::TGameserverDualConnection;

namespace {

QUrl urlOf(const QString& address, int port)
{
    return QStringLiteral("tcp://%1:%2").arg(address, QString::number(port));
}

}

TGameserverLoginProcessController::TGameserverLoginProcessController(
    std::shared_ptr<TGameserverDualConnection> connection, std::shared_ptr<TAuthenticationAndEncryptionInfo> info,
    std::shared_ptr<shared::THashHelper> hashHelper)
    : dualConnection(std::move(connection)), info(std::move(info)), hashHelper(std::move(hashHelper))
{
    connect(dualConnection.get(), &TGameserverDualConnection::connected, this,
            &TGameserverLoginProcessController::onGameserverTCPConnectionConnected);
    connect(dualConnection.get(), &TGameserverDualConnection::secondaryConnected, this,
            &TGameserverLoginProcessController::onGameserverTCPConnectionSecondaryConnected);
    connect(dualConnection.get(), &TGameserverDualConnection::error, this,
            &TGameserverLoginProcessController::connectionError);
    connect(dualConnection.get(), &TGameserverDualConnection::disconnected, this,
            &TGameserverLoginProcessController::onGameserverTCPConnectionDisconnected);
}

void TGameserverLoginProcessController::connectToGameserver(const TGameserverLoginRequestData& data)
{
    const TCharacterLoginData& character = data.character;
    const QUrl protectedUrl = urlOf(character.protectedAddress, character.protectedPort);
    const QUrl unprotectedUrl = urlOf(character.unprotectedAddress, character.unprotectedPort);
    requestData = data;
    qInfo() << "Request connection to gameserver " << protectedUrl << " (unprotected: " << unprotectedUrl << ")"
            << " requested (Charakter" << character.characterName << ")";

    info->characterName = character.characterName;
    info->sessionKey = data.credentials.sessionKey;
    info->sessionKeyDigest = hashHelper->sha1(info->sessionKey.toLatin1()).toHex().toUpper();
    info->catalogVersion = data.catalogVersion;

    // A world with one address for both counts as protected.
    const auto urls = std::make_shared<network::TDualConnectionUrlInfo>();
    (*urls)[unprotectedUrl].isProtected = false;
    (*urls)[protectedUrl].isProtected = true;
    dualConnection->setConnectionUrls(urls, character.worldName);
}

void TGameserverLoginProcessController::onGameserverTCPConnectionConnected(const QUrl& url)
{
    qInfo() << "Connected to gameserver " << url << requestData.character.worldName;
    emit connected();
}

void TGameserverLoginProcessController::onGameserverTCPConnectionSecondaryConnected(const QUrl& url)
{
    qInfo() << "Backup connection to gameserver " << url << requestData.character.worldName << "established";
}

void TGameserverLoginProcessController::onGameserverTCPConnectionDisconnected()
{
    qInfo() << "Disconnected from gameserver";
    emit disconnected();
}

}
