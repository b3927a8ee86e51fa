#pragma once

#include "chat/chatchannelidentifier.h"
#include "shared/text/texts.h"

#include <QElapsedTimer>

namespace velmo::gamewindow {

/// Those for whom the line in the chat's field is meant: the fewest among whom the player has written a part of it. Who
/// goes to another channel means that one, unless more people would hear him there.
class TChatAddressee {
public:
    /// The player has typed while he was in the channel.
    void write(const chat::TChatChannelIdentifierPointer& here);
    /// He has gone to the channel, or has asked for it.
    void goTo(const chat::TChatChannelIdentifierPointer& newChannel);

    /// False where others than those meant would hear the line, and true when the player sends it there once more, with
    /// time to read why.
    bool mayBeSentTo(const chat::TChatChannelIdentifierPointer& here);
    /// Empty when nobody is meant.
    QString name() const { return channel ? shared::shownName(channel->displayName()) : QString(); }

private:
    enum class EAudience { One, Group, Everybody };
    static EAudience audienceOf(const chat::TChatChannelIdentifierPointer& identifier);

    chat::TChatChannelIdentifierPointer channel;
    QElapsedTimer sinceHeldBack;
};

}
