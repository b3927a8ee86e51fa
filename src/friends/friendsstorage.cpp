#include "friends/friendsstorage.h"

#include <algorithm>

namespace velmo::friends {

void TFriendsFriendListStorage::setFriends(std::vector<TFriendEntry> friends)
{
    friendList = std::move(friends);
    emit friendListChanged();
}

const TFriendEntry* TFriendsFriendListStorage::findFriend(quint32 accountID) const
{
    const auto found = std::ranges::find(friendList, accountID, &TFriendEntry::accountID);
    return found == friendList.end() ? nullptr : &*found;
}

void TFriendsFriendListStorage::changeGroup(quint32 accountID, EFriendGroup group)
{
    for (TFriendEntry& entry : friendList)
        if (entry.accountID == accountID)
            entry.friendGroup = group;
    emit friendListChanged();
}

void TFriendsFriendListStorage::removeFriend(quint32 accountID)
{
    const auto found = std::ranges::find(friendList, accountID, &TFriendEntry::accountID);
    if (found != friendList.end())
        friendList.erase(found);
    emit friendListChanged();
}

void TFriendsInviteStorage::setInvites(TInvites sent, TInvites received)
{
    sentInvites = std::move(sent);
    receivedInvites = std::move(received);
    emit inviteListChanged();
}

void TFriendsInviteStorage::setBlacklist(std::vector<TBlacklistEntry> accounts)
{
    blacklist = std::move(accounts);
    emit blacklistChanged();
}

void TFriendsAccountSearchStorage::setResult(TAccountSearchResult newResult)
{
    result = std::move(newResult);
    std::ranges::stable_partition(result.characters, &TAccountCharacterListEntry::isMainCharacter);
    result.hasMainCharacter = !result.characters.empty() && result.characters.front().isMainCharacter;
    emit receivedAccountSearchResults();
}

void TFriendsStorage::setAccountBadges(std::vector<TAccountBadge> newBadges)
{
    badges = std::move(newBadges);
    emit accountBadgesChanged();
}

std::vector<TVisibilitySetting> TFriendsStorage::getVisibilitySettings() const
{
    using enum EFriendGroup;
    return visibilitySettings.empty() ? std::vector<TVisibilitySetting>{{NoFriend}, {Contact}, {Friend}, {CloseFriend}}
                                      : visibilitySettings;
}

void TFriendsStorage::setVisibilitySettings(std::vector<TVisibilitySetting> newSettings)
{
    visibilitySettings = std::move(newSettings);
    visibilitySettingsKnown = true;
    emit visibilitySettingsChanged();
}

}
