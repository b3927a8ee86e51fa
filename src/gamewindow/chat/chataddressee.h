#pragma once

#include "chat/chatchannelidentifier.h"
#include "shared/text/texts.h"

namespace velmo::gamewindow {

/// Those for whom the line in the chat's field is meant. Who begins it in one channel and goes to another means the
/// new one, unless more people would hear there what he has written.
class TChatAddressee {
public:
    /// The player has typed while he was in the channel.
    void write(const chat::TChatChannelIdentifierPointer& here);
    /// He has gone to the channel, or has asked for it.
    void goTo(const chat::TChatChannelIdentifierPointer& newChannel);
    /// Nothing stands in the field any more.
    void clear() { *this = {}; }

    /// False where others than those meant would hear the line.
    bool isIn(const chat::TChatChannelIdentifierPointer& here) const;
    /// Empty when nobody is meant.
    QString name() const { return channel ? shared::shownName(channel->displayName()) : QString(); }

private:
    enum class EAudience { One, Group, Everybody, Unseen };
    static EAudience audienceOf(const chat::TChatChannelIdentifierBase& identifier);

    chat::TChatChannelIdentifierPointer channel;
    /// The widest that may hear what stands in the field.
    EAudience audience = EAudience::Unseen;
};

}
