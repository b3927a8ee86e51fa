#pragma once

#include "chat/chatchannelidentifier.h"
#include "chat/chatentry.h"

#include <deque>
#include <QObject>

namespace velmo::chat {

/// The keyword in a line that a tutorial points at.
struct TKeywordGuiTutorialMarkerInfo {
    int markerId = 0;
    QString keyword;
    TChatEntryID entryId = 0;
};

/// One tab's worth of chat: the newest lines of a channel and how it is shown. Views address lines by their id, which
/// stays the same while older ones are dropped. TChatChannelStorage makes the channels and fills them.
class TChatChannel : public QObject {
    Q_OBJECT

public:
    TChatChannel(unsigned maxEntries, TChatChannelIdentifierPointer identifier);

    const TChatChannelIdentifierPointer& getIdentifier() const { return identifier; }

    /// Drops the oldest entry of a full channel.
    void addEntry(const TChatEntry& entry);
    void removeOldestEntry();
    void clearEntries();

    /// Throws std::out_of_range unless firstId() <= id < afterLastId().
    const TChatEntry& entryAt(TChatEntryID id) const { return entries.at(id - oldestId); }
    int entryCount() const { return int(entries.size()); }
    TChatEntryID firstId() const { return oldestId; }
    TChatEntryID afterLastId() const { return oldestId + entryCount(); }

    /// By the server; the lines stay readable.
    bool isClosed() const { return closed; }
    void setClosed(bool isClosed);

    /// Whether the lines of the server log come here, too.
    bool isSubscribedToServerLog() const;
    void setServerLogSubscription(bool subscribed);

    /// Whether the player may invite to it and exclude from it.
    bool isOwnChannel() const { return ownChannel; }
    void setOwnChannel(bool own) { ownChannel = own; }

    bool isShownInSecondaryView() const { return shownInSecondaryView; }
    void setShownInSecondaryView(bool shown) { shownInSecondaryView = shown; }

    /// Marks the newest line that offers the keyword. False when the channel has no marker afterwards.
    bool addKeywordTutorialMarker(int markerId, const QString& keyword);
    void removeTutorialMarker();
    const std::optional<TKeywordGuiTutorialMarkerInfo>& tutorialMarker() const { return marker; }

signals:
    void idRangeChanged(velmo::chat::TChatEntryID firstId, velmo::chat::TChatEntryID afterLastId);
    void serverLogSubscriptionChanged();
    void isClosedChanged();
    void chatEntryAdded(velmo::chat::TChatChannelIdentifierPointer identifier);
    void tutorialMarkerChanged();

private:
    void dropOldest(int count);

    const unsigned maxEntries;
    const TChatChannelIdentifierPointer identifier;
    std::deque<TChatEntry> entries;
    TChatEntryID oldestId = 0;
    bool closed = false;
    bool serverLogSubscription;
    bool ownChannel = false;
    bool shownInSecondaryView = false;
    std::optional<TKeywordGuiTutorialMarkerInfo> marker;
};

}
