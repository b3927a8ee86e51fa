#include "chat/chatchannel.h"

namespace velmo::chat {

TChatChannel::TChatChannel(unsigned maxEntries, TChatChannelIdentifierPointer identifier)
    : maxEntries(std::max(maxEntries, 1u))
    , identifier(std::move(identifier))
    , serverLogSubscription(this->identifier->identifierType() == EChatChannelIdentifierType::ServerLog)
{
}

void TChatChannel::addEntry(const TChatEntry& entry)
{
    entries.push_back(entry);
    if (entries.size() > maxEntries)
        dropOldest(1);
    else
        emit idRangeChanged(firstId(), afterLastId());
    emit chatEntryAdded(identifier);
}

void TChatChannel::removeOldestEntry()
{
    if (!entries.empty())
        dropOldest(1);
}

void TChatChannel::clearEntries()
{
    dropOldest(entryCount());
}

void TChatChannel::setClosed(bool isClosed)
{
    if (std::exchange(closed, isClosed) != isClosed)
        emit isClosedChanged();
}

bool TChatChannel::isSubscribedToServerLog() const
{
    return serverLogSubscription || identifier->identifierType() == EChatChannelIdentifierType::ServerLog;
}

void TChatChannel::setServerLogSubscription(bool subscribed)
{
    if (std::exchange(serverLogSubscription, subscribed) != subscribed)
        emit serverLogSubscriptionChanged();
}

bool TChatChannel::addKeywordTutorialMarker(int markerId, const QString& keyword)
{
    const QString pattern = chatKeywordBegin + keyword + chatKeywordEnd;
    for (TChatEntryID id = firstId(); id < afterLastId(); ++id) {
        if (entryAt(id).text.contains(pattern))
            marker = {markerId, keyword, id};
    }
    if (marker)
        emit tutorialMarkerChanged();
    return marker.has_value();
}

void TChatChannel::removeTutorialMarker()
{
    marker.reset();
    emit tutorialMarkerChanged();
}

void TChatChannel::dropOldest(int count)
{
    entries.erase(entries.begin(), entries.begin() + count);
    oldestId += count;
    emit idRangeChanged(firstId(), afterLastId());
    if (marker && marker->entryId < oldestId)
        removeTutorialMarker();
}

}
