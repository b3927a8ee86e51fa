#include "chat/chatchannelidentifier.h"

namespace velmo::chat {

bool TChatChannelIdentifierBase::operator==(const TChatChannelIdentifierBase& other) const
{
    if (identifierType() != other.identifierType())
        return false;

    switch (identifierType()) {
    case EChatChannelIdentifierType::ChannelId:
        return static_cast<const TChannelIDChatChannelIdentifier&>(*this).channelId ==
                   static_cast<const TChannelIDChatChannelIdentifier&>(other).channelId &&
               displayName() == other.displayName();
    case EChatChannelIdentifierType::MessageTo:
    case EChatChannelIdentifierType::OwnPrivateChannelToOpen:
        return displayName() == other.displayName();
    default:
        return true;
    }
}

QString THelpChannelIdentifier::displayName() const
{
    return qtTrId("chat_channel_name_help");
}

QString TLocalChatChannelIdentifier::displayName() const
{
    return qtTrId("chat_channel_name_local_chat");
}

QString TServerLogChannelIdentifier::displayName() const
{
    return qtTrId("chat_channel_name_server_log");
}

QString TNpcChatChannelIdentifier::displayName() const
{
    return qtTrId("chat_channel_name_npcs");
}

QString TLootChannelIdentifier::displayName() const
{
    return qtTrId("chat_channel_name_loot");
}

QString TCharacterTrackingChannelIdentifier::displayName() const
{
    return qtTrId("chat_channel_name_character_tracking");
}

TChatChannelIdentifierPointer makeLocalChatChannelIdentifier()
{
    return std::make_shared<TLocalChatChannelIdentifier>();
}

TChatChannelIdentifierPointer makeServerLogChannelIdentifier()
{
    return std::make_shared<TServerLogChannelIdentifier>();
}

TChatChannelIdentifierPointer makeNpcChatChannelIdentifier()
{
    return std::make_shared<TNpcChatChannelIdentifier>();
}

TChatChannelIdentifierPointer makeLootChannelIdentifier()
{
    return std::make_shared<TLootChannelIdentifier>();
}

TChatChannelIdentifierPointer makeCharacterTrackingChannelIdentifier()
{
    return std::make_shared<TCharacterTrackingChannelIdentifier>();
}

TChatChannelIdentifierPointer makeHelpChannelIdentifier()
{
    return std::make_shared<THelpChannelIdentifier>();
}

}
