#include "friends/friendsprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"
#include "velmoprotobuf/protocol/friends.pb.h"

namespace velmo::friends {

using namespace protobuf::protocol;

namespace {

// What the protocol's numbers mean.
enum EDataType {
    Error,
    NewInviteReceived,
    Friends,
    Invites,
    Blacklist,
    SearchResults,
    Badges,
    NewFriendship,
    Settings
};
enum EErrorType { CannotUseFriendSystem, GenericError, NoSearchResults };
enum EAction {
    RequestFriendList,
    RequestInviteList,
    RequestBlacklist,
    InviteAccount,
    AcceptInvite,
    DeclineInvite,
    CancelInvite,
    AddToBlacklist,
    RemoveFromBlacklist,
    RemoveFriend,
    ChangeFriendGroup,
    SearchAccount,
    RequestBadges,
    SetBadgeVisibility,
    SetCharacterTitle,
    RequestSettings,
    SetFriendGroupSettings
};

GameclientMessageFriendSystemAction request(EAction action)
{
    GameclientMessageFriendSystemAction message;
    message.set_action(action);
    return message;
}

GameclientMessageFriendSystemAction requestAbout(quint32 accountID, EAction action)
{
    auto message = request(action);
    message.set_character_id(accountID);
    return message;
}

QString text(const std::string& utf8)
{
    return QString::fromStdString(utf8);
}

TAccountCharacterListEntry read(const FriendCharacterData& message)
{
    return {.isMainCharacter = message.is_main_character(),
            .accountID = message.account_id(),
            .characterID = message.character_id(),
            .characterName = text(message.name()),
            .isTournamentWinner = message.is_tournament_winner(),
            .characterTitle = text(message.title()),
            .world = text(message.world()),
            .profession = text(message.profession()),
            .level = quint16(message.level()),
            .outfitID = quint16(message.outfit().look_type()),
            .outfit = appearances::makeOutfitConfiguration(message.outfit())};
}

std::vector<TFriendEntry> readFriends(const GameserverMessageFriendSystemData& message)
{
    std::vector<TFriendEntry> friends;
    for (const FriendListEntry& entry : message.friends())
        friends.push_back(
            {read(entry.character()), protocol::FriendSettings.toClient<EFriendGroup>(entry.friend_group())});
    return friends;
}

TAccountSearchResult read(const FriendAccountSearchResults& message)
{
    TAccountSearchResult result{.isFriendOrInvited = message.is_friend_or_invited(),
                                .isOnBlacklist = message.is_on_blacklist(),
                                .showAccountInfo = message.show_account_info(),
                                .accountID = message.account_id()};
    if (result.showAccountInfo) {
        result.isOnline = message.is_online();
        result.isPremium = message.is_premium();
        result.lastGameLogin = message.last_game_login();
        result.loyaltyTitle = text(message.loyalty_title());
        for (const FriendAccountSearchBadgeInfo& badge : message.account_badges())
            result.badges.push_back({badge.badge_id(), text(badge.badge_name()), {}, true, true});
    }
    for (const FriendCharacterData& character : message.characters()) {
        TAccountCharacterListEntry& entry = result.characters.emplace_back(read(character));
        entry.accountID = 0;
        entry.isOnline = character.is_online();
    }
    return result;
}

}

void TFriendsProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TFriendsProtocolMessageHandler::handleFriendSystemDataMessage);
}

void TFriendsProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TFriendsProtocolMessageHandler::sendFriendSystemAction);
}

void TFriendsProtocolMessageHandler::handleFriendSystemDataMessage(const GameserverMessageFriendSystemData& message)
{
    switch (message.kind()) {
    case Error:
        return handleError(message.error().error_code(), text(message.error().error_text()));
    case NewInviteReceived:
        return newFriendInviteReceived();
    case NewFriendship:
        return newFriendshipReceived();
    case Friends:
        return storage->friendList->setFriends(readFriends(message));
    case Invites: {
        TFriendsInviteStorage::TInvites sent;
        TFriendsInviteStorage::TInvites received;
        for (const FriendInviteListEntry& invite : message.invites()) {
            const TAccountCharacterListEntry other = read(invite.character());
            (invite.direction_flag() ? sent : received)
                .push_back({other.accountID, other.characterName, other.isTournamentWinner, other.characterTitle,
                            text(invite.main_character_name()), invite.invite_date()});
        }
        return storage->invites->setInvites(std::move(sent), std::move(received));
    }
    case Blacklist: {
        std::vector<TBlacklistEntry> accounts;
        for (const FriendBlacklistEntry& entry : message.blacklist())
            accounts.push_back(
                {entry.character().account_id(), text(entry.character().name()), entry.blacklist_date()});
        return storage->invites->setBlacklist(std::move(accounts));
    }
    case SearchResults:
        return storage->accountSearch->setResult(read(message.account_search()));
    case Badges: {
        std::vector<TAccountBadge> badges;
        for (const FriendBadgeEntry& badge : message.badges())
            badges.push_back({badge.badge_id(), text(badge.badge_name()), text(badge.badge_text()), badge.first_flag(),
                              badge.second_flag()});
        return storage->setAccountBadges(std::move(badges));
    }
    case Settings: {
        std::vector<TVisibilitySetting> settings;
        for (const FriendSettingsEntry& entry : message.settings())
            settings.push_back({protocol::FriendSettings.toClient<EFriendGroup>(entry.setting()), entry.first_flag(),
                                entry.second_flag(), entry.third_flag()});
        return storage->setVisibilitySettings(std::move(settings));
    }
    }
}

void TFriendsProtocolMessageHandler::handleError(int type, const QString& text)
{
    if (type == CannotUseFriendSystem) {
        emit cannotUseFriendSystemError();
    } else if (type == GenericError) {
        emit genericFriendSystemError(text);
    } else if (type == NoSearchResults) {
        storage->accountSearch->setResult({});
        emit storage->accountSearch->receivedNoResultsFound();
    }
    emit errorReceived();
}

void TFriendsProtocolMessageHandler::requestFriendList()
{
    emit sendFriendSystemAction(request(RequestFriendList));
}

void TFriendsProtocolMessageHandler::requestInvites()
{
    emit sendFriendSystemAction(request(RequestInviteList));
    emit sendFriendSystemAction(request(RequestBlacklist));
}

void TFriendsProtocolMessageHandler::requestBadges()
{
    emit sendFriendSystemAction(request(RequestBadges));
}

void TFriendsProtocolMessageHandler::requestSettings()
{
    emit sendFriendSystemAction(request(RequestSettings));
}

void TFriendsProtocolMessageHandler::inviteAccount(quint32 accountID)
{
    emit sendFriendSystemAction(requestAbout(accountID, InviteAccount));
}

void TFriendsProtocolMessageHandler::acceptInvite(quint32 accountID, EFriendGroup group)
{
    auto message = requestAbout(accountID, AcceptInvite);
    message.set_value(protocol::FriendSettings.toProtocol(group));
    emit sendFriendSystemAction(message);
}

void TFriendsProtocolMessageHandler::declineInvite(quint32 accountID)
{
    emit sendFriendSystemAction(requestAbout(accountID, DeclineInvite));
}

void TFriendsProtocolMessageHandler::cancelInvite(quint32 accountID)
{
    emit sendFriendSystemAction(requestAbout(accountID, CancelInvite));
}

void TFriendsProtocolMessageHandler::addToBlacklist(quint32 accountID)
{
    emit sendFriendSystemAction(requestAbout(accountID, AddToBlacklist));
}

void TFriendsProtocolMessageHandler::removeFromBlacklist(quint32 accountID)
{
    emit sendFriendSystemAction(requestAbout(accountID, RemoveFromBlacklist));
}

void TFriendsProtocolMessageHandler::removeFriend(quint32 accountID)
{
    emit sendFriendSystemAction(requestAbout(accountID, RemoveFriend));
}

void TFriendsProtocolMessageHandler::changeFriendGroup(quint32 accountID, EFriendGroup group)
{
    auto message = requestAbout(accountID, ChangeFriendGroup);
    message.set_value(protocol::FriendSettings.toProtocol(group));
    emit sendFriendSystemAction(message);
}

void TFriendsProtocolMessageHandler::searchAccount(const QString& characterName)
{
    auto message = request(SearchAccount);
    message.set_name(characterName.toStdString());
    emit sendFriendSystemAction(message);
}

void TFriendsProtocolMessageHandler::setBadgeVisibility(quint32 badgeID, bool isVisible)
{
    auto message = request(SetBadgeVisibility);
    message.set_group_id(badgeID);
    message.set_group_flag(isVisible);
    emit sendFriendSystemAction(message);
}

void TFriendsProtocolMessageHandler::setCharacterTitle(quint8 titleID)
{
    auto message = request(SetCharacterTitle);
    message.set_byte_value(titleID);
    emit sendFriendSystemAction(message);
}

void TFriendsProtocolMessageHandler::setFriendGroupSettings(const TVisibilitySetting& setting)
{
    auto message = request(SetFriendGroupSettings);
    FriendSettingsEntry& settings = *message.mutable_settings();
    settings.set_setting(protocol::FriendSettings.toProtocol(setting.settingType));
    settings.set_first_flag(setting.showCharacterInfo);
    settings.set_second_flag(setting.showAccountInfo);
    settings.set_third_flag(setting.allowInspect);
    emit sendFriendSystemAction(message);
}

}
