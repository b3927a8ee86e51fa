#include "gamewindow/chat/chataddressee.h"

#include <QGuiApplication>
#include <QStyleHints>

namespace velmo::gamewindow {

using chat::EChatChannelIdentifierType;
using chat::TChatChannelIdentifierPointer;

TChatAddressee::EAudience TChatAddressee::audienceOf(const TChatChannelIdentifierPointer& identifier)
{
    switch (identifier ? identifier->identifierType() : EChatChannelIdentifierType::Local) {
    case EChatChannelIdentifierType::MessageTo:
        return EAudience::One;
    case EChatChannelIdentifierType::ChannelId:
        return *channelIdOf(*identifier) > chat::LastPublicChannelId ? EAudience::Group : EAudience::Everybody;
    default:
        return EAudience::Everybody;
    }
}

void TChatAddressee::write(const TChatChannelIdentifierPointer& here)
{
    if (!channel || audienceOf(here) < audienceOf(channel))
        channel = here;
}

void TChatAddressee::goTo(const TChatChannelIdentifierPointer& newChannel)
{
    sinceHeldBack.invalidate();
    if (channel && audienceOf(newChannel) == audienceOf(channel))
        channel = newChannel;
}

bool TChatAddressee::mayBeSentTo(const TChatChannelIdentifierPointer& here)
{
    if (!channel || audienceOf(here) < audienceOf(channel) || (here && *here == *channel))
        return true;
    const bool isConfirmed =
        sinceHeldBack.isValid() && sinceHeldBack.hasExpired(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    sinceHeldBack.start();
    return isConfirmed;
}

}
