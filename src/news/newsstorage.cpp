#include "news/newsstorage.h"

#include <algorithm>

namespace velmo::news {

void TNewsStorage::applyNewsDataFromDisk(const TNewsData& data)
{
    const bool contradictsCounts = std::ranges::any_of(data.categoryCounts, [&](const auto& count) {
        const int known = categoryCount(count.first);
        return known != 0 && known != count.second;
    });
    const bool isForAnotherPlayer =
        hasDataFromDisk && (returner != data.isReturner || rewardNews != data.showRewardNews);
    if (contradictsCounts || editMark > data.maxEditDate || isForAnotherPlayer)
        return;

    returner = data.isReturner;
    rewardNews = data.showRewardNews;
    hasDataFromDisk = true;
    editMark = data.maxEditDate;
    newestReadEntry = std::max(newestReadEntry, data.idOfNewestReadEntry);
    bool hasChanged = false;
    for (const auto& [category, count] : data.categoryCounts)
        hasChanged |= setCategoryCount(category, count);
    for (const TNewsEntry& entry : data.news) {
        const auto [stored, isNew] = entries.try_emplace(entry.id, entry);
        if (isNew)
            publishDates[entry.id] = entry.displayFrom;
        hasChanged |= !std::exchange(stored->second.isRead, true);
    }
    if (hasChanged)
        emit contentsChanged();
}

void TNewsStorage::applyNewsDataFromServer(const TNewsData& data)
{
    bool hasChanged = std::exchange(editMark, data.maxEditDate) != data.maxEditDate;
    if (hasChanged) {
        entries.clear();
        categoryCounts.clear();
    }
    for (const auto& [category, count] : data.categoryCounts)
        hasChanged |= setCategoryCount(category, count);
    for (const TNewsEntry& entry : data.news) {
        hasChanged |= !entries.insert_or_assign(entry.id, entry).second;
        publishDates[entry.id] = entry.displayFrom;
    }
    if (hasChanged)
        emit contentsChanged();
}

TNewsData TNewsStorage::snapshot() const
{
    TNewsData data{.maxEditDate = editMark,
                   .idOfNewestReadEntry = newestReadEntry,
                   .isReturner = returner,
                   .showRewardNews = rewardNews,
                   .categoryCounts = categoryCounts};
    for (const auto& [id, entry] : entries)
        data.news.push_back(entry);
    return data;
}

std::vector<TNewsEntry> TNewsStorage::entriesOfCategoryInRange(ENewsCategory category, int first, int count) const
{
    std::vector<TNewsEntry> found;
    for (const auto& [id, entry] : entries) {
        if (entry.category == category && entry.index >= first && entry.index < first + count)
            found.push_back(entry);
    }
    return found;
}

std::optional<TNewsEntry> TNewsStorage::findEntryOfType(ENewsType type) const
{
    std::optional<TNewsEntry> other;
    for (const auto& [id, entry] : entries) {
        if (entry.type != type)
            continue;
        if (type != ENewsType::Returner || (entry.campaignId != 0) == rewardNews)
            return entry;
        other = entry;
    }
    return other;
}

int TNewsStorage::categoryCount(ENewsCategory category) const
{
    const auto count = categoryCounts.find(category);
    return count == categoryCounts.end() ? 0 : count->second;
}

ENewsCategory TNewsStorage::categoryOfNewestUnreadOrNewestEntry() const
{
    TNewsEntry newest, newestUnread;
    newest.category = newestUnread.category = ENewsCategory::GameContents;
    bool hasUnread = false;
    for (const auto& [id, entry] : entries) {
        hasUnread |= !entry.isRead;
        if (entry.displayFrom > newest.displayFrom)
            newest = entry;
        if (!entry.isRead && entry.displayFrom > newestUnread.displayFrom)
            newestUnread = entry;
    }
    return hasUnread ? newestUnread.category : newest.category;
}

void TNewsStorage::markRead(TNewsEntryID id)
{
    const auto entry = entries.find(id);
    if (entry != entries.end() && !std::exchange(entry->second.isRead, true))
        emit contentsChanged();
}

void TNewsStorage::markAllRead()
{
    bool hasChanged = false;
    for (auto& [id, entry] : entries)
        hasChanged |= !std::exchange(entry.isRead, true);
    if (!entries.empty())
        newestReadEntry = std::max(newestReadEntry, entries.rbegin()->first);
    if (hasChanged)
        emit contentsChanged();
}

bool TNewsStorage::isKnownAsRead(const TNewsEntry& entry) const
{
    const auto date = publishDates.find(entry.id);
    return entry.id <= newestReadEntry && date != publishDates.end() && date->second == entry.displayFrom;
}

void TNewsStorage::setPlayerFlags(bool isReturner, bool showRewardNews)
{
    if (returner == isReturner && rewardNews == showRewardNews)
        return;
    returner = isReturner;
    rewardNews = showRewardNews;
    entries.clear();
    categoryCounts.clear();
    emit playerFlagsChanged();
    emit contentsChanged();
}

bool TNewsStorage::setCategoryCount(ENewsCategory category, int count)
{
    if (categoryCount(category) == count)
        return false;
    categoryCounts[category] = count;
    return std::erase_if(entries, [&](const auto& entry) { return entry.second.category == category; }) > 0;
}

}
