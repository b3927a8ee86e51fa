#pragma once

#include "input/gameactionlists.h"

namespace velmo::chat {
class TChatChannelStorage;
class TWhiteBlacklist;
}
namespace velmo::creatures {
class TVipStorage;
}

namespace velmo::input {

/// Tells what can be done with another player by his name alone.
class TGenericChatGameActionProvider {
public:
    TGenericChatGameActionProvider(std::shared_ptr<chat::TChatChannelStorage> channels,
                                   std::shared_ptr<creatures::TVipStorage> vips)
        : channels(std::move(channels)), vips(std::move(vips))
    {
    }

    /// Without one, ignoring isn't offered.
    void setIgnoreList(std::shared_ptr<chat::TWhiteBlacklist> list) { ignoreList = std::move(list); }

    void addPlayerNameGameActions(TGameActionList& actions, const QString& name) const;

private:
    const std::shared_ptr<chat::TChatChannelStorage> channels;
    const std::shared_ptr<creatures::TVipStorage> vips;
    std::shared_ptr<chat::TWhiteBlacklist> ignoreList;
};

}
