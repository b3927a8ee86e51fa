#include "chat/chatchannelstorage.h"

#include "chat/clientchatentryfactory.h"
#include "shared/text/textcolors.h"

namespace velmo::chat {

namespace {

using TChannelPointer = TChatChannelStorage::TChannelPointer;

TChatEntry textEntry(const QDateTime& time, const QColor& color, const QString& text)
{
    return {.time = time, .text = text, .color = color};
}

TChatEntry speakerEntry(const QDateTime& time, const QColor& color, const QString& text, const QString& speaker)
{
    return {.type = EChatEntryType::SpeakerText, .time = time, .text = text, .speaker = speaker, .color = color};
}

TChatEntry statement(const QDateTime& time, const QColor& color, const QString& text, const TChatSpeaker& speaker)
{
    return {.type = EChatEntryType::PlayerStatement,
            .time = time,
            .text = text,
            .statementId = speaker.statementId,
            .speaker = speaker.name,
            .speakerLevel = speaker.level,
            .traded = speaker.traded,
            .color = color};
}

void addEntryIfOpen(const TChannelPointer& channel, const TChatEntry& entry)
{
    if (channel)
        channel->addEntry(entry);
}

template <typename Predicate>
TChannelPointer findIn(const std::vector<TChannelPointer>& channels, Predicate matches)
{
    const auto found =
        std::ranges::find_if(channels, [&](const TChannelPointer& channel) { return matches(*channel); });
    return found == channels.end() ? nullptr : *found;
}

}

TChatChannelStorage::TChatChannelStorage(unsigned maxBacklogLength,
                                         std::shared_ptr<TClientChatEntryFactory> entryFactory)
    : maxBacklogLength(maxBacklogLength), entryFactory(std::move(entryFactory))
{
}

void TChatChannelStorage::openDefaultChannels()
{
    openChannel(makeLocalChatChannelIdentifier());
    openChannel(makeServerLogChannelIdentifier());
}

TChannelPointer TChatChannelStorage::openChannel(const TChatChannelIdentifierPointer& identifier)
{
    if (const auto channel = findChannel(identifier)) {
        channel->setClosed(false);
        emit chatChannelReopend(identifier);
        return channel;
    }

    const auto channel = std::make_shared<TChatChannel>(maxBacklogLength, identifier);
    const EServerChannelKind kind = serverChannelKindOf(*identifier);
    if (kind == EServerChannelKind::Help)
        channel->addEntry(entryFactory->makeHelpChannelIntroductionEntry());
    else if (kind == EServerChannelKind::Advertising)
        channel->addEntry(entryFactory->makeAdvertisingChannelIntroductionEntry());

    channels.push_back(channel);
    connect(channel.get(), &TChatChannel::chatEntryAdded, this, &TChatChannelStorage::entryAddedToChatChannel);
    emit newChatChannelOpened(identifier);
    return channel;
}

void TChatChannelStorage::openServerChannel(quint16 channelId, const QString& name, bool own,
                                            const QStringList& participants, const QDateTime& time)
{
    const auto channel = openChannel(std::make_shared<TChannelIDChatChannelIdentifier>(channelId, name));
    channel->setOwnChannel(own);
    if (!participants.isEmpty())
        channel->addEntry(
            textEntry(time, shared::NoticeColor, qtTrId("chat_channel_participants").arg(participants.join(", "))));
}

void TChatChannelStorage::openPrivateMessageChannel(const QString& partnerName)
{
    openChannel(std::make_shared<TMessageToChatChannelIdentifier>(partnerName));
}

void TChatChannelStorage::closeServerChannel(quint16 channelId)
{
    const auto channel = findOpenChannelById(channelId);
    if (!channel)
        return;
    const bool isOfTeam = serverChannelKindOf(*channel->getIdentifier()) == EServerChannelKind::Team;
    channel->addEntry(isOfTeam ? entryFactory->makeTeamFinderChannelClosedEntry()
                               : entryFactory->makeChannelClosedEntry());
    channel->setClosed(true);
}

void TChatChannelStorage::removeChannel(const TChatChannelIdentifierPointer& identifier)
{
    const auto channel = findChannel(identifier);
    if (!channel || identifier->isDefaultChannel())
        return;
    emit chatChannelRemoved(channel->getIdentifier());
    std::erase(channels, channel);
}

void TChatChannelStorage::clearAllChannels()
{
    for (const auto& channel : std::vector(channels))
        channel->clearEntries();
}

TChatChannelIdentifierList TChatChannelStorage::channelIdentifiers() const
{
    TChatChannelIdentifierList identifiers;
    for (const auto& channel : channels)
        identifiers.push_back(channel->getIdentifier());
    return identifiers;
}

TChannelPointer TChatChannelStorage::findChannel(const TChatChannelIdentifierPointer& identifier) const
{
    return findIn(channels,
                  [&](const TChatChannel& channel) { return identifier && *channel.getIdentifier() == *identifier; });
}

TChannelPointer TChatChannelStorage::findChannel(EChatChannelIdentifierType type) const
{
    return findIn(channels,
                  [&](const TChatChannel& channel) { return channel.getIdentifier()->identifierType() == type; });
}

TChannelPointer TChatChannelStorage::findOpenChannelById(quint16 channelId) const
{
    return findIn(channels, [&](const TChatChannel& channel) {
        return !channel.isClosed() && channelIdOf(*channel.getIdentifier()) == channelId;
    });
}

std::shared_ptr<TChannelIDChatChannelIdentifier> TChatChannelStorage::ownPrivateChannelIdentifier() const
{
    const auto own = findIn(channels, [](const TChatChannel& channel) {
        return !channel.isClosed() && channel.isOwnChannel() &&
               serverChannelKindOf(*channel.getIdentifier()) == EServerChannelKind::Private;
    });
    return own ? std::static_pointer_cast<TChannelIDChatChannelIdentifier>(own->getIdentifier()) : nullptr;
}

void TChatChannelStorage::addEntryToServerLogSubscribers(const TChatEntry& entry)
{
    for (const auto& channel : std::vector(channels)) {
        if (channel->isSubscribedToServerLog())
            channel->addEntry(entry);
    }
}

void TChatChannelStorage::addServerLogText(const QDateTime& time, const QColor& color, const QString& text)
{
    addEntryToServerLogSubscribers(textEntry(time, color, text));
}

void TChatChannelStorage::addServerLogStatement(const QDateTime& time, const QColor& color, const QString& text,
                                                const TChatSpeaker& speaker)
{
    addEntryToServerLogSubscribers(statement(time, color, text, speaker));
}

void TChatChannelStorage::addLootText(const QDateTime& time, const QColor& color, const QString& text)
{
    addEntryOrLog(getLootChannel(),
                  {.type = EChatEntryType::ColorMarkupText, .time = time, .text = text, .color = color});
}

void TChatChannelStorage::addChannelTextOrServerLog(const QDateTime& time, const QColor& color, quint16 channelId,
                                                    const QString& text)
{
    addEntryOrLog(findOpenChannelById(channelId), textEntry(time, color, text));
}

void TChatChannelStorage::addCharacterTrackingText(const QDateTime& time, const QColor& color, const QString& text)
{
    addEntryIfOpen(getCharacterTrackingChannel(), textEntry(time, color, text));
}

void TChatChannelStorage::addChannelText(const QDateTime& time, const QColor& color, quint16 channelId,
                                         const QString& text)
{
    addEntryIfOpen(findOpenChannelById(channelId), textEntry(time, color, text));
}

void TChatChannelStorage::addChannelStatement(const QDateTime& time, const QColor& color, quint16 channelId,
                                              const QString& text, const TChatSpeaker& speaker)
{
    addEntryIfOpen(findOpenChannelById(channelId), statement(time, color, text, speaker));
}

void TChatChannelStorage::addNpcText(const QDateTime& time, const QColor& color, const QString& text,
                                     const QString& speaker)
{
    openChannel(makeNpcChatChannelIdentifier())->addEntry(speakerEntry(time, color, text, speaker));
}

void TChatChannelStorage::addNpcStatement(const QDateTime& time, const QColor& color, const QString& text,
                                          const TChatSpeaker& speaker)
{
    openChannel(makeNpcChatChannelIdentifier())->addEntry(statement(time, color, text, speaker));
}

void TChatChannelStorage::addLocalChatStatement(const QDateTime& time, const QColor& color, const QString& text,
                                                const TChatSpeaker& speaker)
{
    addEntryIfOpen(getLocalChatChannel(), speaker.level == 0 ? speakerEntry(time, color, text, speaker.name)
                                                             : statement(time, color, text, speaker));
}

void TChatChannelStorage::addPrivateMessage(const QDateTime& time, const QColor& color, const QString& partnerName,
                                            const QString& text, const TChatSpeaker& speaker)
{
    const auto conversation = findChannel(std::make_shared<TMessageToChatChannelIdentifier>(partnerName));
    addEntryIfOpen(conversation ? conversation : getLocalChatChannel(), statement(time, color, text, speaker));
}

void TChatChannelStorage::addKeywordTutorialMarker(int markerId, const QString& keyword)
{
    if (const auto channel = findChannel(EChatChannelIdentifierType::Npc))
        channel->addKeywordTutorialMarker(markerId, keyword);
}

void TChatChannelStorage::removeAllTutorialMarkers()
{
    for (const auto& channel : std::vector(channels))
        channel->removeTutorialMarker();
}

void TChatChannelStorage::addEntryOrLog(const TChannelPointer& channel, const TChatEntry& entry)
{
    if (channel)
        channel->addEntry(entry);
    else
        addEntryToServerLogSubscribers(entry);
}

}
