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

std::optional<quint16> channelIdOf(const TChatChannelIdentifierBase& identifier)
{
    if (identifier.identifierType() != EChatChannelIdentifierType::ChannelId)
        return std::nullopt;
    return static_cast<const TChannelIDChatChannelIdentifier&>(identifier).channelId;
}

EServerChannelKind serverChannelKindOf(const TChatChannelIdentifierBase& identifier)
{
    using enum EServerChannelKind;
    constexpr struct {
        quint16 first, last;
        EServerChannelKind kind;
    } Ranges[] = {
        {5, 6, Advertising},  {HelpChannelId, HelpChannelId, Help}, {10, 9999, Private}, {10000, 19999, Guild},
        {20000, 29999, Team},
    };

    const std::optional<quint16> id = channelIdOf(identifier);
    for (const auto& range : Ranges) {
        if (id && *id >= range.first && *id <= range.last)
            return range.kind;
    }
    return Other;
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
