#pragma once

#include "news/newsdata.h"

#include <optional>
#include <QObject>

namespace velmo::news {

/// The news that the client knows. They outlive games, and the client: what comes from the cache counts as read.
class TNewsStorage : public QObject {
    Q_OBJECT

public:
    void applyNewsDataFromDisk(const TNewsData& data);
    void applyNewsDataFromServer(const TNewsData& data);
    TNewsData snapshot() const;

    /// By ascending id.
    const std::map<TNewsEntryID, TNewsEntry>& getEntries() const { return entries; }
    std::vector<TNewsEntry> entriesOfCategoryInRange(ENewsCategory category, int first, int count) const;
    /// Of several returner's news the one that fits the player's reward comes first.
    std::optional<TNewsEntry> findEntryOfType(ENewsType type) const;
    int categoryCount(ENewsCategory category) const;
    /// That of the latest news, of unread ones if there are any.
    ENewsCategory categoryOfNewestUnreadOrNewestEntry() const;

    void markRead(TNewsEntryID id);
    /// Also what is known by now counts as read when it comes again.
    void markAllRead();
    /// Whether the player knows the entry that the service has sent: not if it has been published anew.
    bool isKnownAsRead(const TNewsEntry& entry) const;

    quint32 getEditMark() const { return editMark; }
    bool isReturner() const { return returner; }
    bool showsRewardNews() const { return rewardNews; }
    /// As the login web service tells them. A change drops the entries.
    void setPlayerFlags(bool isReturner, bool showRewardNews);
    /// The game server's own number, which nothing reads.
    void setLoginValue(quint32 value) { loginValue = value; }

signals:
    void contentsChanged();
    /// What was fetched, or is on its way, is for another kind of player.
    void playerFlagsChanged();

private:
    /// Drops the entries of a category of which there is another number now. Whether there were any.
    bool setCategoryCount(ENewsCategory category, int count);

    quint32 editMark = 0;
    bool hasDataFromDisk = false;
    bool returner = false;
    bool rewardNews = false;
    TNewsEntryID newestReadEntry = 0;
    std::map<TNewsEntryID, TNewsEntry> entries;
    std::map<ENewsCategory, int> categoryCounts;
    /// Also of entries that have been dropped.
    std::map<TNewsEntryID, QDateTime> publishDates;
    quint32 loginValue = 0;
};

}
