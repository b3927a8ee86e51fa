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
    case EChatChannelIdentifierType::Local:
        return EAudience::Everybody;
    default:
        // The player only reads there, and what he writes is said aloud.
        return EAudience::Unseen;
    }
}

void TChatAddressee::write(const TChatChannelIdentifierPointer& here)
{
    if (!channel)
        channel = here;
    if (!channel)
        return;
    // Nobody else hears what is written to villagers, but it is no secret.
    const bool isForNpcs = channel->identifierType() == EChatChannelIdentifierType::Npc;
    audience = std::min(audience, isForNpcs ? EAudience::Everybody : audienceOf(*channel));
}

void TChatAddressee::goTo(const TChatChannelIdentifierPointer& newChannel)
{
    if (channel && newChannel && audienceOf(*newChannel) <= audience)
        channel = newChannel;
}

bool TChatAddressee::isIn(const TChatChannelIdentifierPointer& here) const
{
    const auto isAloud = [](const auto& identifier) {
        return identifier->identifierType() == EChatChannelIdentifierType::Local ||
               audienceOf(*identifier) == EAudience::Unseen;
    };
    return !channel || (here && (*channel == *here || (isAloud(channel) && isAloud(here))));
}

}
