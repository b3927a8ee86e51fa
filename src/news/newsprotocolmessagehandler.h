#pragma once

#include "network/messagequeuefwd.h"
#include "news/newsstorage.h"

#include <memory>

namespace velmo::news {

/// What the game server has to say about news: that there are some, or which kind to show. It hears which are opened.
class TNewsProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    /// Without one, all news are unknown.
    void setNewsStorage(std::shared_ptr<TNewsStorage> newStorage) { storage = std::move(newStorage); }
    void markGameNewsAsRead(TNewsEntryID id, bool selectedActively);

    void handleLoginSuccessMessage(const protobuf::protocol::GameserverMessageLoginSuccess& message);
    void handleShowGameNewsMessage(const protobuf::protocol::GameserverMessageShowGameNews& message);

signals:
    void sendMarkGameNewsAsRead(const velmo::protobuf::protocol::GameclientMessageMarkGameNewsAsRead& message);
    /// After a mere notification the button glows, and nothing opens.
    void showGameNewsMessage(velmo::news::ENewsType NewsType, bool NotificationOnly);

private:
    std::shared_ptr<TNewsStorage> storage;
};

}
