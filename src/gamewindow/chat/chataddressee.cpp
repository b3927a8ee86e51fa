#include "gamewindow/chat/chataddressee.h"

#include <algorithm>

namespace velmo::gamewindow {

using chat::EChatChannelIdentifierType;
using chat::TChatChannelIdentifierPointer;

TChatAddressee::EAudience TChatAddressee::audienceOf(const chat::TChatChannelIdentifierBase& identifier)
{
    switch (identifier.identifierType()) {
    case EChatChannelIdentifierType::MessageTo:
    case EChatChannelIdentifierType::Npc:
        return EAudience::One;
    case EChatChannelIdentifierType::ChannelId:
        return *channelIdOf(identifier) > chat::LastPublicChannelId ? EAudience::Group : EAudience::Everybody;
    default:
        return EAudience::Everybody;
    }
}

void TChatAddressee::write(const TChatChannelIdentifierPointer& here)
{
    if (!channel)
        channel = here;
    // Nobody else hears what is written to villagers, but it is no secret.
    if (channel && channel->identifierType() != EChatChannelIdentifierType::Npc)
        audience = std::min(audience, audienceOf(*channel));
}

void TChatAddressee::goTo(const TChatChannelIdentifierPointer& newChannel)
{
    wasHeldBack = false;
    if (channel && newChannel && audienceOf(*newChannel) <= audience)
        channel = newChannel;
}

bool TChatAddressee::mayBeSentTo(const TChatChannelIdentifierPointer& here)
{
    const bool isMeant = !channel || audience == EAudience::Everybody || (here && *channel == *here);
    return isMeant || std::exchange(wasHeldBack, true);
}

}
