#pragma once

#include "input/gameactions.h"
#include "network/messagequeuefwd.h"

#include <QObject>

namespace velmo::creatures {

class TVipStorage;
struct TVipData;

/// Fills the VIP list from the server's messages. An unknown status throws std::runtime_error and changes nothing.
class TVipProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    explicit TVipProtocolMessageHandler(std::shared_ptr<TVipStorage> vipStorage) : vipStorage(std::move(vipStorage)) {}

    void receiveFrom(const network::TProtocolMessageQueue& queue);

    void handleBuddyData(const protobuf::protocol::GameserverMessageBuddyData& message);
    void handleBuddyStatusChange(const protobuf::protocol::GameserverMessageBuddyStatusChange& message);
    void handleBuddyGroupData(const protobuf::protocol::GameserverMessageBuddyGroupData& message);

private:
    const std::shared_ptr<TVipStorage> vipStorage;
};

/// Tells the server what the player does to the VIP list. Edits and removals of VIPs show at once, since the server
/// doesn't answer them; new VIPs and all changes of groups come back from it.
class TVipGameActionHandler : public QObject {
    Q_OBJECT

public:
    explicit TVipGameActionHandler(std::shared_ptr<TVipStorage> vipStorage) : vipStorage(std::move(vipStorage)) {}

    void sendTo(const network::TProtocolMessageQueue& queue) const;

public slots:
    void handleGameAction(std::shared_ptr<velmo::input::IGameAction> action);

signals:
    void sendAddBuddy(const velmo::protobuf::protocol::GameclientMessageAddBuddy& message);
    void sendRemoveBuddy(const velmo::protobuf::protocol::GameclientMessageRemoveBuddy& message);
    void sendEditBuddy(const velmo::protobuf::protocol::GameclientMessageEditBuddy& message);
    void sendBuddyGroup(const velmo::protobuf::protocol::GameclientMessageBuddyGroup& message);

private:
    void addVip(const input::TGameActionAddNewVip& action);
    void removeVip(const input::TGameActionRemoveVip& action);
    void updateVip(const input::TGameActionRequestVipDataUpdate& action);
    void addGroup(const input::TGameActionAddNewVipGroup& action);
    void removeGroup(const input::TGameActionRemoveVipGroup& action);
    void renameGroup(const input::TGameActionRequestVipGroupUpdate& action);

    const std::shared_ptr<TVipStorage> vipStorage;
};

}
