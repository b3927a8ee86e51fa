#pragma once

#include "network/messagequeuefwd.h"
#include "shared/operatingsystem.h"

#include <memory>
#include <QObject>

namespace velmo::authentication {

class TAuthenticationAndEncryptionInfo;

/// Answers the game server's login challenges, and tells what becomes of the login.
class TLoginProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TLoginProtocolMessageHandler(std::shared_ptr<TAuthenticationAndEncryptionInfo> info,
                                          shared::EOperatingSystem operatingSystem = shared::currentOperatingSystem());

    bool isLoggedIn() const { return loggedIn; }

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    /// Looks for challenges; their connection stands in the message's meta data.
    void handleReceivedMessage(const std::shared_ptr<velmo::protobuf::protocol::GameserverMessage>& message);
    void handleLoginErrorMessage(const velmo::protobuf::protocol::GameserverMessageLoginError& message);
    void handleLoginWaitMessage(const velmo::protobuf::protocol::GameserverMessageLoginWait& message);
    void handleLoginAdviceMessage(const velmo::protobuf::protocol::GameserverMessageLoginAdvice& message);
    void handleLoginSuccessMessage(const velmo::protobuf::protocol::GameserverMessageLoginSuccess& message);
    void handleReadyForSecondaryConnectionMessage(
        const velmo::protobuf::protocol::GameserverMessageReadyForSecondaryConnection& message);

signals:
    void sendLoginMessage(const velmo::protobuf::protocol::GameclientMessageLogin& message);
    void sendSecondaryLoginMessage(const velmo::protobuf::protocol::GameclientMessageSecondaryLogin& message);
    void gameLoginChallengeMessage();
    void gameLoginErrorMessage(const QString& ErrorMessage);
    void gameLoginWaitMessage(const QString& WaitMessage, qint64 WaitSecondsUntilNextTry);
    void gameLoginAdviceMessage(const QString& AdviceMessage);
    void gameReadyForSecondaryConnection();

private:
    void handleLoginChallengeMessage(const protobuf::protocol::GameserverMessageLoginChallenge& challenge,
                                     int connection);
    void answerWithSecondaryLogin(int connection);

    std::shared_ptr<TAuthenticationAndEncryptionInfo> info;
    const int clientPlatform;
    bool loggedIn = false;
};

}
