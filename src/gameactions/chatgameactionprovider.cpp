#include "gameactions/chatgameactionprovider.h"

#include "chat/chatchannelstorage.h"
#include "config/clientoptions.h"
#include "gameactions/genericchatgameactionprovider.h"
#include "input/gameactions.h"

namespace velmo::chat {

using namespace input;
using namespace EGameActionType;

TChatGameActionProvider::TChatGameActionProvider(std::shared_ptr<TChatChannelStorage> channels,
                                                 std::shared_ptr<TGenericChatGameActionProvider> genericChatProvider,
                                                 std::shared_ptr<config::TClientOptions> clientOptions)
    : channels(std::move(channels))
    , genericChatProvider(std::move(genericChatProvider))
    , clientOptions(std::move(clientOptions))
{
}

TGameActionList
TChatGameActionProvider::channelContextMenuActions(const TChatChannelIdentifierPointer& identifier) const
{
    TGameActionList actions;
    addGameAction<TGameActionContextMenu>(actions);
    if (!identifier) {
        addChoiceOfChannels(actions);
        return actions;
    }

    const auto add = [&](int type) { addGameAction<TGameActionChatChannel>(actions, type, identifier); };
    const auto channel = channels->findChannel(identifier);
    const bool isSecondary = channel && channel->isShownInSecondaryView();
    add(ClearChatChannel);
    addGameAction<TGameActionVisibleChatChannel>(actions, SaveVisibleChatChannel, isSecondary, identifier);
    if (!identifier->isDefaultChannel())
        add(CloseChatChannel);
    if (!channel)
        return actions;

    if (!identifier->isDefaultChannel())
        add(channel->isSubscribedToServerLog() ? HideServerMessagesInChatChannel : ShowServerMessagesInChatChannel);
    addMemberActions(actions, *channel);
    add(isSecondary ? HideAsSecondaryChat : ShowAsSecondaryChat);
    return actions;
}

TGameActionList TChatGameActionProvider::chatLineContextMenuActions(const TClickedChatLine& line) const
{
    const TChatEntry& entry = line.entry;
    TGameActionList actions;
    addGameAction<TGameActionContextMenu>(actions);
    addGameAction<TGameActionVisibleChatChannel>(actions, SelectAllTextInVisibleChatChannel, line.inSecondaryView);
    addGameAction<TGameActionCopyChatEntryToClipboard>(actions, line.plainText);
    if (entry.type == EChatEntryType::SpeakerText || entry.type == EChatEntryType::PlayerStatement)
        addGameAction<TGameActionCopyCreatureNameToClipboard>(actions, entry.speaker);
    if (!line.selectedText.isEmpty())
        addGameAction<TGameActionCopyTextToClipboard>(actions, line.selectedText);
    if (canReportBugs && (entry.type == EChatEntryType::Text || entry.type == EChatEntryType::SpeakerText))
        addGameAction<TGameActionReportTypo>(actions, entry.speaker, entry.text);
    if (entry.type == EChatEntryType::PlayerStatement)
        addSpeakerActions(actions, line);
    return actions;
}

void TChatGameActionProvider::addChoiceOfChannels(TGameActionList& actions) const
{
    TChatChannelIdentifierList identifiers = channels->channelIdentifiers();
    std::ranges::sort(identifiers, std::less(), &TChatChannelIdentifierBase::displayName);
    for (const auto& identifier : identifiers)
        addGameAction<TGameActionChatChannel>(actions, SelectAsSecondaryChat, identifier);
}

void TChatGameActionProvider::addMemberActions(TGameActionList& actions, const TChatChannel& channel) const
{
    const EServerChannelKind kind = serverChannelKindOf(*channel.getIdentifier());
    if (channel.isOwnChannel()) {
        for (const int type : {InviteToVisibleChatChannel, ExcludeFromVisibleChatChannel})
            addGameAction<TGameActionVisibleChatChannel>(actions, type, channel.isShownInSecondaryView(),
                                                         channel.getIdentifier());
        if (kind == EServerChannelKind::Guild)
            addGameAction<TGameActionGetGuildMessage>(actions);
    }
    if (kind == EServerChannelKind::Guild || kind == EServerChannelKind::Team) {
        const bool areShown = clientOptions->getBoolOption(config::ConsoleShowJoinLeaveMessages);
        addGameAction<TGameActionSimple>(actions, areShown ? HideJoinLeaveMessages : ShowJoinLeaveMessages);
    }
}

void TChatGameActionProvider::addSpeakerActions(TGameActionList& actions, const TClickedChatLine& line) const
{
    const TChatEntry& entry = line.entry;
    if (entry.speaker != line.ownName) {
        genericChatProvider->addPlayerNameGameActions(actions, entry.speaker);
        addGameAction<TGameActionReportStatement>(actions, entry.speaker, entry.statementId, entry.text);
        if (line.inHelpChannel)
            addGameAction<TGameActionThankYou>(actions, entry.statementId);
    }
    if (entry.traded)
        addGameAction<TGameActionRecentlyTraded>(actions, entry.speaker);
}

}
