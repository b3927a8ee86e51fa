#include "authentication/loginprotocolmessagehandler.h"

#include "authentication/authenticationandencryptioninfo.h"
#include "network/messageconnections.h"
#include "shared/text/texts.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/serverconnection.pb.h"

#include <QRegularExpression>

namespace velmo::authentication {

using namespace protobuf::protocol;

namespace {

/// Not the client's version: it is one ahead.
constexpr quint32 ProtocolVersion = 1261;

int platformOf(shared::EOperatingSystem operatingSystem)
{
    constexpr int Windows = 5, MacOS = 6, Linux = 7;
    switch (operatingSystem) {
    case shared::EOperatingSystem::MacOS:
        return MacOS;
    case shared::EOperatingSystem::Linux:
        return Linux;
    default:
        return Windows;
    }
}

/// 1260 for "12.60".
quint32 numericClientVersion()
{
    static const QRegularExpression noDigits(QStringLiteral("\\D+"));
    return QString(shared::ClientVersion).remove(noDigits).left(4).toUInt();
}

}

TLoginProtocolMessageHandler::TLoginProtocolMessageHandler(std::shared_ptr<TAuthenticationAndEncryptionInfo> info,
                                                           shared::EOperatingSystem operatingSystem)
    : info(std::move(info)), clientPlatform(platformOf(operatingSystem))
{
}

void TLoginProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TLoginProtocolMessageHandler;
    receive(queue, this, &T::handleReceivedMessage, &T::handleLoginErrorMessage, &T::handleLoginWaitMessage,
            &T::handleLoginAdviceMessage, &T::handleLoginSuccessMessage, &T::handleReadyForSecondaryConnectionMessage);
}

void TLoginProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TLoginProtocolMessageHandler;
    send(this, queue, &T::sendLoginMessage, &T::sendSecondaryLoginMessage);
}

void TLoginProtocolMessageHandler::handleReceivedMessage(const std::shared_ptr<GameserverMessage>& message)
{
    if (message->HasExtension(GameserverMessageLoginChallenge::extension)) {
        handleLoginChallengeMessage(message->GetExtension(GameserverMessageLoginChallenge::extension),
                                    message->meta_data().source());
    }
}

void TLoginProtocolMessageHandler::handleLoginChallengeMessage(const GameserverMessageLoginChallenge& challenge,
                                                               int connection)
{
    if (info->secondaryLoginPending) {
        answerWithSecondaryLogin(connection);
        return;
    }

    loggedIn = false;
    info->generateXteaKey();
    GameclientMessageLogin login;
    login.set_client_type(protocol::ClientTypes.toProtocol(clientPlatform));
    login.set_protocol_version(ProtocolVersion);
    login.set_client_version(numericClientVersion());
    login.set_client_version_text(shared::fullClientVersion().toStdString());
    login.set_session_parameter(quint32(info->catalogVersion));
    login.set_login_mode(connection);

    LoginRSAEncryptedBlock* block = login.mutable_encrypted_block();
    block->set_character_name(info->characterName.toStdString());
    block->set_session_key(info->sessionKey.toStdString());
    block->set_challenge_timestamp(challenge.challenge_time());
    block->set_challenge_random(challenge.challenge_random());
    block->set_xtea_key(info->xteaKey().toStdString());

    emit gameLoginChallengeMessage();
    emit sendLoginMessage(login);
}

void TLoginProtocolMessageHandler::answerWithSecondaryLogin(int connection)
{
    GameclientMessageSecondaryLogin login;
    login.set_login_mode(connection);
    login.mutable_encrypted_block()->set_session_token(info->sessionKeyDigest.toStdString());
    login.mutable_encrypted_block()->set_session_name(info->secondaryLoginText.toStdString());
    emit sendSecondaryLoginMessage(login);
}

void TLoginProtocolMessageHandler::handleLoginErrorMessage(const GameserverMessageLoginError& message)
{
    emit gameLoginErrorMessage(QString::fromStdString(message.text()));
}

void TLoginProtocolMessageHandler::handleLoginWaitMessage(const GameserverMessageLoginWait& message)
{
    emit gameLoginWaitMessage(QString::fromStdString(message.text()), message.wait_time());
}

void TLoginProtocolMessageHandler::handleLoginAdviceMessage(const GameserverMessageLoginAdvice& message)
{
    emit gameLoginAdviceMessage(QString::fromStdString(message.text()));
}

void TLoginProtocolMessageHandler::handleLoginSuccessMessage(const GameserverMessageLoginSuccess&)
{
    loggedIn = true;
}

void TLoginProtocolMessageHandler::handleReadyForSecondaryConnectionMessage(
    const GameserverMessageReadyForSecondaryConnection& message)
{
    info->secondaryLoginPending = true;
    info->secondaryLoginText = QString::fromStdString(message.secondary_login_text());
    emit gameReadyForSecondaryConnection();
}

}
