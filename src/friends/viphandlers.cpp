#include "friends/viphandlers.h"

#include "friends/vipstorage.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/buddies.pb.h"

namespace velmo::creatures {

using namespace protobuf::protocol;

namespace {

EVipState toVipState(int status)
{
    if (status < int(EVipState::Offline) || status > int(EVipState::ExerciseWeaponTraining))
        throw std::runtime_error(QStringLiteral("EBuddyStatus %1 couldn't be converted").arg(status).toStdString());
    return EVipState(status);
}

}

void TVipProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using T = TVipProtocolMessageHandler;
    receive(queue, this, &T::handleBuddyData, &T::handleBuddyStatusChange, &T::handleBuddyGroupData);
}

void TVipProtocolMessageHandler::handleBuddyData(const GameserverMessageBuddyData& message)
{
    const BuddyInfo& buddy = message.buddy();
    vipStorage->setVipData({.id = buddy.buddy_id(),
                            .name = QString::fromStdString(buddy.name()),
                            .description = QString::fromStdString(buddy.description()),
                            .icon = quint8(buddy.icon()),
                            .notifyOnLogin = buddy.notify_login(),
                            .state = toVipState(buddy.status()),
                            .groupIds = {buddy.group_ids().begin(), buddy.group_ids().end()}});
}

void TVipProtocolMessageHandler::handleBuddyStatusChange(const GameserverMessageBuddyStatusChange& message)
{
    vipStorage->setVipState(message.buddy().buddy_id(), toVipState(message.buddy().status()));
}

void TVipProtocolMessageHandler::handleBuddyGroupData(const GameserverMessageBuddyGroupData& message)
{
    std::vector<TVipGroupData> groups;
    for (const BuddyGroupInfo& group : message.groups())
        groups.push_back({quint8(group.group_id()), QString::fromStdString(group.group_name()), group.group_flag()});
    vipStorage->setVipGroups(groups, int(message.value_2()));
}

void TVipGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using T = TVipGameActionHandler;
    send(this, queue, &T::sendAddBuddy, &T::sendRemoveBuddy, &T::sendEditBuddy, &T::sendBuddyGroup);
}

void TVipGameActionHandler::handleGameAction(std::shared_ptr<input::IGameAction> action)
{
    using namespace input;
    using T = TVipGameActionHandler;
    act(action, this, &T::addVip, &T::removeVip, &T::updateVip, &T::addGroup, &T::removeGroup, &T::renameGroup);
}

void TVipGameActionHandler::addVip(const input::TGameActionAddNewVip& action)
{
    GameclientMessageAddBuddy message;
    message.set_name(action.name.toStdString());
    emit sendAddBuddy(message);
}

void TVipGameActionHandler::removeVip(const input::TGameActionRemoveVip& action)
{
    const TVipData vip = vipStorage->getVipDataByName(action.name);
    if (vip.isEmpty())
        return;
    vipStorage->removeVip(vip.id);

    GameclientMessageRemoveBuddy message;
    message.set_buddy_id(vip.id);
    emit sendRemoveBuddy(message);
}

void TVipGameActionHandler::updateVip(const input::TGameActionRequestVipDataUpdate& action)
{
    TVipData vip = action;
    // The character may have come or gone while the player was editing.
    if (const TVipData stored = vipStorage->getVipData(vip.id); !stored.isEmpty())
        vip.state = stored.state;
    vipStorage->setVipData(vip);

    GameclientMessageEditBuddy message;
    BuddyInfo& buddy = *message.mutable_buddy();
    buddy.set_buddy_id(vip.id);
    buddy.set_description(vip.description.toStdString());
    buddy.set_icon(vip.icon);
    buddy.set_notify_login(vip.notifyOnLogin);
    for (const quint8 groupId : vip.groupIds)
        buddy.add_group_ids(groupId);
    emit sendEditBuddy(message);
}

void TVipGameActionHandler::addGroup(const input::TGameActionAddNewVipGroup& action)
{
    GameclientMessageBuddyGroup message;
    message.mutable_add()->set_name(action.groupName.toStdString());
    emit sendBuddyGroup(message);
}

void TVipGameActionHandler::removeGroup(const input::TGameActionRemoveVipGroup& action)
{
    GameclientMessageBuddyGroup message;
    message.mutable_remove()->set_group_id(vipStorage->getVipGroupByName(action.groupName).groupId);
    emit sendBuddyGroup(message);
}

void TVipGameActionHandler::renameGroup(const input::TGameActionRequestVipGroupUpdate& action)
{
    GameclientMessageBuddyGroup message;
    message.mutable_edit()->set_group_id(action.groupId);
    message.mutable_edit()->set_name(action.groupName.toStdString());
    emit sendBuddyGroup(message);
}

}
