#pragma once

#include "chat/chatchannelidentifier.h"
#include "shared/text/texts.h"

namespace velmo::gamewindow {

/// Those for whom the line in the chat's field is meant. Who begins it in one channel and goes to another means the
/// new one, unless it was written for one person or a group and more people would hear it there.
class TChatAddressee {
public:
    /// The player has typed while he was in the channel.
    void write(const chat::TChatChannelIdentifierPointer& here);
    /// He has gone to the channel, or has asked for it.
    void goTo(const chat::TChatChannelIdentifierPointer& newChannel);

    /// False where others than those meant would hear the line, and true when the player sends it there once more.
    bool mayBeSentTo(const chat::TChatChannelIdentifierPointer& here);
    /// Empty when nobody is meant.
    QString name() const { return channel ? shared::shownName(channel->displayName()) : QString(); }

private:
    enum class EAudience { One, Group, Everybody };
    static EAudience audienceOf(const chat::TChatChannelIdentifierBase& identifier);

    chat::TChatChannelIdentifierPointer channel;
    /// The widest that may hear what stands in the field.
    EAudience audience = EAudience::Everybody;
    bool wasHeldBack = false;
};

}
