#pragma once

#include "friends/friendsstorage.h"
#include "network/messagequeuefwd.h"

namespace velmo::friends {

/// Fills the storages of the friend system, and sends what the player wants to know or change there.
class TFriendsProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TFriendsProtocolMessageHandler(std::shared_ptr<TFriendsStorage> storage) : storage(std::move(storage)) {}

    void receiveFrom(const network::TProtocolMessageQueue& queue);
    void sendTo(const network::TProtocolMessageQueue& queue) const;

    // These four ask for new lists.
    void requestFriendList();
    void requestInvites();
    void requestBadges();
    void requestSettings();

    void inviteAccount(quint32 accountID);
    void acceptInvite(quint32 accountID, EFriendGroup group);
    void declineInvite(quint32 accountID);
    void cancelInvite(quint32 accountID);
    void addToBlacklist(quint32 accountID);
    void removeFromBlacklist(quint32 accountID);
    void removeFriend(quint32 accountID);
    void changeFriendGroup(quint32 accountID, EFriendGroup group);
    void searchAccount(const QString& characterName);
    void setBadgeVisibility(quint32 badgeID, bool isVisible);
    /// 0 for none.
    void setCharacterTitle(quint8 titleID);
    void setFriendGroupSettings(const TVisibilitySetting& setting);

    void handleFriendSystemDataMessage(const protobuf::protocol::GameserverMessageFriendSystemData& message);

signals:
    void sendFriendSystemAction(const velmo::protobuf::protocol::GameclientMessageFriendSystemAction& message);
    /// After every error.
    void errorReceived();
    void cannotUseFriendSystemError();
    void genericFriendSystemError(const QString& ErrorMessage);
    void newFriendInviteReceived();
    void newFriendshipReceived();

private:
    void handleError(int type, const QString& text);

    const std::shared_ptr<TFriendsStorage> storage;
};

}
