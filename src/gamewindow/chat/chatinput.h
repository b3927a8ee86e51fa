#pragma once

#include "chat/chatchannelidentifier.h"
#include "input/gameaction.h"
#include "shared/chatmessagemode.h"

#include <QStringList>

namespace velmo::gamewindow {

/// What the player has written or sent, to be called up again with the arrow keys.
class TChatInputHistory {
public:
    explicit TChatInputHistory(int capacity) : capacity(std::max(capacity, 1)) {}

    /// Keeps neither an empty line nor the same one twice in a row.
    void add(const QString& line);
    void clear();

    // What the player has written himself, older() keeps as the newest line, and newer() hands back.

    /// Stays at the oldest line.
    QString older(const QString& written);
    /// Empty beyond the newest line.
    QString newer(const QString& written);

private:
    const int capacity;
    /// The newest first.
    QStringList lines;
    /// -1 for none.
    int shown = -1;
};

/// All that decides what becomes of a typed line, besides the line itself.
struct TChatInputContext {
    /// Where plain text goes; empty for the local chat.
    chat::TChatChannelIdentifierPointer channel;
    chat::ESpeechVolume volume = chat::ESpeechVolume::Say;
    std::optional<quint16> ownPrivateChannelId;
    QString ownName;
    quint16 ownLevel = 0;
};

struct TChatInputResult {
    /// Empty when there is nothing to do.
    std::shared_ptr<input::IGameAction> action;
    /// What the input line shows next: after a private message its address, for the next one, unless the tab has it.
    QString nextLine = {};
};

/// Reads a line of the chat:
///
///     #s #w #y text    says, whispers or yells it, whatever the channel
///     #b text          to everybody
///     #c text          as an announcement in the channel
///     #i #x name       invites to the player's own channel, or excludes from it
///     *name* text      privately
///     @name@ text      as a private announcement
TChatInputResult interpretChatInput(const QString& line, const TChatInputContext& context);

/// False for a line that is empty or has only the address of a private message, as such a message leaves it behind.
bool hasWords(const QString& line);

}
