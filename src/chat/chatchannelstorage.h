#pragma once

#include "chat/chatchannel.h"

namespace velmo::chat {

class TClientChatEntryFactory;

/// Who said a line; the members are those of TChatEntry.
struct TChatSpeaker {
    QString name;
    quint16 level = 0;
    bool traded = false;
    qint32 statementId = 0;
};

/// The channels of one game session, in the order in which they were opened. It knows where each kind of line belongs,
/// and where it goes while that channel isn't open.
class TChatChannelStorage : public QObject {
    Q_OBJECT

public:
    using TChannelPointer = std::shared_ptr<TChatChannel>;

    TChatChannelStorage(unsigned maxBacklogLength, std::shared_ptr<TClientChatEntryFactory> entryFactory);

    /// Local chat and server log, which stay to the end.
    void openDefaultChannels();
    /// A closed channel opens again with its lines.
    TChannelPointer openChannel(const TChatChannelIdentifierPointer& identifier);
    void openServerChannel(quint16 channelId, const QString& name, bool own, const QStringList& participants,
                           const QDateTime& time);
    void openPrivateMessageChannel(const QString& partnerName);
    /// The channel stays, to be read.
    void closeServerChannel(quint16 channelId);
    void removeChannel(const TChatChannelIdentifierPointer& identifier);
    void clearAllChannels();

    int channelCount() const { return int(channels.size()); }
    TChatChannelIdentifierList channelIdentifiers() const;

    // Empty when there is no such channel.
    TChannelPointer findChannel(const TChatChannelIdentifierPointer& identifier) const;
    TChannelPointer findOpenChannelById(quint16 channelId) const;
    TChannelPointer getLocalChatChannel() const { return findChannel(EChatChannelIdentifierType::Local); }
    TChannelPointer getServerLogChannel() const { return findChannel(EChatChannelIdentifierType::ServerLog); }
    TChannelPointer getLootChannel() const { return findChannel(EChatChannelIdentifierType::Loot); }
    TChannelPointer getCharacterTrackingChannel() const
    {
        return findChannel(EChatChannelIdentifierType::CharacterTracking);
    }
    std::shared_ptr<TChannelIDChatChannelIdentifier> ownPrivateChannelIdentifier() const;

    // To every channel that shows the server log.
    void addEntryToServerLogSubscribers(const TChatEntry& entry);
    void addServerLogText(const QDateTime& time, const QColor& color, const QString& text);
    void addServerLogStatement(const QDateTime& time, const QColor& color, const QString& text,
                               const TChatSpeaker& speaker);

    // To the server log while their channel isn't open. Loot keeps its colour markup.
    void addLootText(const QDateTime& time, const QColor& color, const QString& text);
    void addChannelTextOrServerLog(const QDateTime& time, const QColor& color, quint16 channelId, const QString& text);

    // Dropped while their channel isn't open.
    void addCharacterTrackingText(const QDateTime& time, const QColor& color, const QString& text);
    void addChannelText(const QDateTime& time, const QColor& color, quint16 channelId, const QString& text);
    void addChannelStatement(const QDateTime& time, const QColor& color, quint16 channelId, const QString& text,
                             const TChatSpeaker& speaker);

    // These open the NPC channel: what an NPC says, and what the player says to one.
    void addNpcText(const QDateTime& time, const QColor& color, const QString& text, const QString& speaker);
    void addNpcStatement(const QDateTime& time, const QColor& color, const QString& text, const TChatSpeaker& speaker);

    /// A speaker without a level is no player.
    void addLocalChatStatement(const QDateTime& time, const QColor& color, const QString& text,
                               const TChatSpeaker& speaker);
    /// To the local chat while the conversation has no channel.
    void addPrivateMessage(const QDateTime& time, const QColor& color, const QString& partnerName, const QString& text,
                           const TChatSpeaker& speaker);

    /// In the NPC channel.
    void addKeywordTutorialMarker(int markerId, const QString& keyword);
    void removeAllTutorialMarkers();

signals:
    void newChatChannelOpened(velmo::chat::TChatChannelIdentifierPointer identifier);
    /// Asked for while it was there already, closed or not.
    void chatChannelReopend(velmo::chat::TChatChannelIdentifierPointer identifier);
    /// The channel can still be found.
    void chatChannelRemoved(velmo::chat::TChatChannelIdentifierPointer identifier);
    void entryAddedToChatChannel(velmo::chat::TChatChannelIdentifierPointer identifier);

private:
    TChannelPointer findChannel(EChatChannelIdentifierType type) const;
    void addEntryOrLog(const TChannelPointer& channel, const TChatEntry& entry);

    const unsigned maxBacklogLength;
    const std::shared_ptr<TClientChatEntryFactory> entryFactory;
    std::vector<TChannelPointer> channels;
};

}
