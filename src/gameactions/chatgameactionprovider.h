#pragma once

#include "chat/chatchannelidentifier.h"
#include "chat/chatentry.h"
#include "input/gameactionlists.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::input {
class TGenericChatGameActionProvider;
}

namespace velmo::chat {

class TChatChannel;
class TChatChannelStorage;

/// A line of the chat that was clicked, and what surrounds it.
struct TClickedChatLine {
    TChatEntry entry;
    /// The whole line, as it is shown.
    QString plainText;
    QString selectedText;
    QString ownName;
    bool inHelpChannel = false;
    bool inSecondaryView = false;
};

/// Tells what can be done with a tab of the chat and with a line in it. The chat window arranges that as menus.
class TChatGameActionProvider {
public:
    TChatGameActionProvider(std::shared_ptr<TChatChannelStorage> channels,
                            std::shared_ptr<input::TGenericChatGameActionProvider> genericChatProvider,
                            std::shared_ptr<config::TClientOptions> clientOptions);

    void setCanReportBugs(bool can) { canReportBugs = can; }

    /// Without an identifier: to show any of the channels in the secondary view.
    input::TGameActionList channelContextMenuActions(const TChatChannelIdentifierPointer& identifier) const;
    input::TGameActionList chatLineContextMenuActions(const TClickedChatLine& line) const;

private:
    void addChoiceOfChannels(input::TGameActionList& actions) const;
    void addMemberActions(input::TGameActionList& actions, const TChatChannel& channel) const;
    void addSpeakerActions(input::TGameActionList& actions, const TClickedChatLine& line) const;

    const std::shared_ptr<TChatChannelStorage> channels;
    const std::shared_ptr<input::TGenericChatGameActionProvider> genericChatProvider;
    const std::shared_ptr<config::TClientOptions> clientOptions;
    bool canReportBugs = false;
};

}
