#include "protocol/clientmessagewriters.h"
#include "velmoprotobuf/protocol/buddies.pb.h"
#include "velmoprotobuf/protocol/friends.pb.h"
#include "velmoprotobuf/protocol/highscores.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

void writeAddBuddy(TProtobufClientMessageTranslator& out, const GameclientMessageAddBuddy& message)
{
    out.writeString(message.name());
}

void writeRemoveBuddy(TProtobufClientMessageTranslator& out, const GameclientMessageRemoveBuddy& message)
{
    out.writeUInt32(message.buddy_id());
}

void writeEditBuddy(TProtobufClientMessageTranslator& out, const GameclientMessageEditBuddy& message)
{
    const BuddyInfo& buddy = message.buddy();
    out.writeUInt32(buddy.buddy_id());
    out.writeString(buddy.description());
    // Icons count to 255, although the server reads 32 bits.
    out.writeUInt32(quint8(buddy.icon()));
    out.writeBool(buddy.notify_login());
    out.writeList<quint8>(buddy.group_ids(), [&](quint32 groupId) { out.writeUInt8(groupId); });
}

void writeBuddyGroup(TProtobufClientMessageTranslator& out, const GameclientMessageBuddyGroup& message)
{
    enum { Add = 1, Edit = 2, Remove = 3 };

    if (message.has_add()) {
        out.writeUInt8(Add);
        out.writeString(message.add().name());
    } else if (message.has_edit()) {
        out.writeUInt8(Edit);
        out.writeUInt8(message.edit().group_id());
        out.writeString(message.edit().name());
    } else if (message.has_remove()) {
        out.writeUInt8(Remove);
        out.writeUInt8(message.remove().group_id());
    }
}

void writeFriendSystemAction(TProtobufClientMessageTranslator& out, const GameclientMessageFriendSystemAction& message)
{
    enum {
        InviteAccount = 3,
        AcceptInvite = 4,
        DeclineInvite = 5,
        CancelInvite = 6,
        AddToBlacklist = 7,
        RemoveFromBlacklist = 8,
        RemoveFriend = 9,
        ChangeFriendGroup = 10,
        SearchAccount = 11,
        SetBadgeVisibility = 13,
        SetCharacterTitle = 14,
        SetFriendGroupSettings = 16,
    };

    out.writeUInt8(message.action());
    switch (message.action()) {
    case InviteAccount:
    case DeclineInvite:
    case CancelInvite:
    case AddToBlacklist:
    case RemoveFromBlacklist:
    case RemoveFriend:
        out.writeUInt32(message.character_id());
        break;
    case AcceptInvite:
    case ChangeFriendGroup:
        out.writeUInt32(message.character_id());
        out.writeUInt8(message.value());
        break;
    case SearchAccount:
        out.writeString(message.name());
        break;
    case SetBadgeVisibility:
        out.writeUInt32(message.group_id());
        out.writeBool(message.group_flag());
        break;
    case SetCharacterTitle:
        out.writeUInt8(message.byte_value());
        break;
    case SetFriendGroupSettings:
        out.writeUInt8(message.settings().setting());
        out.writeBool(message.settings().first_flag());
        out.writeBool(message.settings().second_flag());
        out.writeBool(message.settings().third_flag());
        break;
    }
}

void writeHighscores(TProtobufClientMessageTranslator& out, const GameclientMessageHighscores& message)
{
    constexpr int NumberedPage = 0;

    out.writeUInt8(message.request_type());
    out.writeUInt8(message.category());
    out.writeUInt32(message.vocation());
    out.writeString(message.world());
    out.writeList<quint8>(message.world_types(), [&](int worldType) { out.writeUInt8(worldType); });
    out.writeUInt8(message.world_protection());
    if (message.request_type() == NumberedPage)
        out.writeUInt16(message.page());
    out.writeUInt8(message.page_size());
}

const TClientMessageWriter writers[] = {
    writes<writeAddBuddy>,   writes<writeRemoveBuddy>,        writes<writeEditBuddy>,
    writes<writeBuddyGroup>, writes<writeFriendSystemAction>, writes<writeHighscores>,
};

}

TClientMessageWriters socialMessageWriters()
{
    return writers;
}

}
