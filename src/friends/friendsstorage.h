#pragma once

#include "appearances/outfitconfiguration.h"
#include "friends/accountbadge.h"

#include <memory>
#include <QObject>
#include <vector>

/// What the friend system knows of accounts. Points in time are seconds since 1970.
namespace velmo::friends {

/// NoFriend stands for everybody who is no friend of the player's.
enum class EFriendGroup { NoFriend, Contact, Friend, CloseFriend };

struct TAccountCharacterListEntry {
    bool isMainCharacter = false;
    quint32 accountID = 0;
    quint32 characterID = 0;
    QString characterName;
    bool isTournamentWinner = false;
    QString characterTitle;
    QString world;
    QString profession;
    quint16 level = 0;
    quint16 outfitID = 0;
    appearances::TOutfitConfiguration outfit;
    bool isOnline = false;

    bool operator==(const TAccountCharacterListEntry&) const = default;
};

/// A friend, as his main character.
struct TFriendEntry : TAccountCharacterListEntry {
    EFriendGroup friendGroup = EFriendGroup::NoFriend;

    quint32 identifier() const { return accountID; }
    bool operator==(const TFriendEntry&) const = default;
};

struct TInviteListEntry {
    /// The other account.
    quint32 accountID = 0;
    /// Its main character.
    QString characterName;
    bool isTournamentWinner = false;
    QString title;
    QString inviterName;
    quint32 inviteDate = 0;

    auto identifier() const { return std::tie(accountID, inviterName); }
    bool operator==(const TInviteListEntry&) const = default;
};

struct TBlacklistEntry {
    quint32 accountID = 0;
    QString characterName;
    quint32 blacklistDate = 0;

    quint32 identifier() const { return accountID; }
    bool operator==(const TBlacklistEntry&) const = default;
};

/// What the members of a group may see of the player's account.
struct TVisibilitySetting {
    EFriendGroup settingType = EFriendGroup::NoFriend;
    bool showCharacterInfo = false;
    bool showAccountInfo = false;
    bool allowInspect = false;
};

struct TAccountSearchResult {
    bool isOnline = false;
    bool isPremium = false;
    bool isFriendOrInvited = false;
    bool isOnBlacklist = false;
    /// Its owner tells whether it is online and premium, its last login, its title and its badges.
    bool showAccountInfo = false;
    bool hasMainCharacter = false;
    quint32 accountID = 0;
    quint32 lastGameLogin = 0;
    QString loyaltyTitle = {};
    std::vector<TAccountBadge> badges = {};
    /// The main character comes first.
    std::vector<TAccountCharacterListEntry> characters = {};
};

class TFriendsFriendListStorage : public QObject {
    Q_OBJECT

public:
    const std::vector<TFriendEntry>& getFriends() const { return friendList; }
    void setFriends(std::vector<TFriendEntry> friends);
    /// Null for somebody who is no friend.
    const TFriendEntry* findFriend(quint32 accountID) const;
    // The player doesn't wait for the server to see his own changes.
    void changeGroup(quint32 accountID, EFriendGroup group);
    void removeFriend(quint32 accountID);

signals:
    void friendListChanged();

private:
    std::vector<TFriendEntry> friendList;
};

class TFriendsInviteStorage : public QObject {
    Q_OBJECT

public:
    using TInvites = std::vector<TInviteListEntry>;

    const TInvites& getSentInvites() const { return sentInvites; }
    const TInvites& getReceivedInvites() const { return receivedInvites; }
    void setInvites(TInvites sent, TInvites received);
    const std::vector<TBlacklistEntry>& getBlacklist() const { return blacklist; }
    void setBlacklist(std::vector<TBlacklistEntry> accounts);

signals:
    void inviteListChanged();
    void blacklistChanged();

private:
    TInvites sentInvites;
    TInvites receivedInvites;
    std::vector<TBlacklistEntry> blacklist;
};

class TFriendsAccountSearchStorage : public QObject {
    Q_OBJECT

public:
    const TAccountSearchResult& getResult() const { return result; }
    void setResult(TAccountSearchResult newResult);

signals:
    void receivedAccountSearchResults();
    void receivedNoResultsFound();

private:
    TAccountSearchResult result;
};

/// The player's friends, invitations, badges and settings in the friend system, and the account that he has searched.
class TFriendsStorage : public QObject {
    Q_OBJECT

public:
    const std::shared_ptr<TFriendsInviteStorage> invites = std::make_shared<TFriendsInviteStorage>();
    const std::shared_ptr<TFriendsAccountSearchStorage> accountSearch =
        std::make_shared<TFriendsAccountSearchStorage>();
    const std::shared_ptr<TFriendsFriendListStorage> friendList = std::make_shared<TFriendsFriendListStorage>();

    const std::vector<TAccountBadge>& getAccountBadges() const { return badges; }
    void setAccountBadges(std::vector<TAccountBadge> newBadges);
    bool areVisibilitySettingsKnown() const { return visibilitySettingsKnown; }
    /// All flags are off until the server has told them.
    std::vector<TVisibilitySetting> getVisibilitySettings() const;
    void setVisibilitySettings(std::vector<TVisibilitySetting> newSettings);

signals:
    void accountBadgesChanged();
    void visibilitySettingsChanged();

private:
    std::vector<TAccountBadge> badges;
    std::vector<TVisibilitySetting> visibilitySettings;
    bool visibilitySettingsKnown = false;
};

}
