#pragma once

#include "authentication/gameserverloginrequestdata.h"

#include <memory>
#include <QObject>

class QUrl;

namespace velmo::shared {
class THashHelper;
}

namespace velmo::network {
class TGameserverDualConnection;
}

namespace velmo::authentication {

class TAuthenticationAndEncryptionInfo;

/// Starts the connection of a session to the world of the chosen character. The login itself is the business of
/// TLoginProtocolMessageHandler.
class TGameserverLoginProcessController : public QObject {
    Q_OBJECT

public:
    TGameserverLoginProcessController(std::shared_ptr<network::TGameserverDualConnection> dualConnection,
                                      std::shared_ptr<TAuthenticationAndEncryptionInfo> info,
                                      std::shared_ptr<shared::THashHelper> hashHelper);

    /// Once for each session.
    void connectToGameserver(const TGameserverLoginRequestData& requestData);

public slots:
    void onGameserverTCPConnectionConnected(const QUrl& url);
    void onGameserverTCPConnectionSecondaryConnected(const QUrl& url);
    void onGameserverTCPConnectionDisconnected();

signals:
    void connected();
    void disconnected();
    void connectionError(const QString& SocketErrorDescription);

private:
    std::shared_ptr<network::TGameserverDualConnection> dualConnection;
    TGameserverLoginRequestData requestData;
    std::shared_ptr<TAuthenticationAndEncryptionInfo> info;
    std::shared_ptr<shared::THashHelper> hashHelper;
};

}
