#include "protocol/fieldreaders.h"
#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/buddies.pb.h"
#include "velmoprotobuf/protocol/friends.pb.h"
#include "velmoprotobuf/protocol/highscores.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readBuddyData(TTranslator& in, GameserverMessageBuddyData& message)
{
    BuddyInfo* buddy = message.mutable_buddy();
    buddy->set_buddy_id(in.readUInt32());
    buddy->set_name(in.readString());
    buddy->set_description(in.readString());
    buddy->set_icon(in.readUInt32());
    buddy->set_notify_login(in.readBool());
    buddy->set_status(in.readUInt8());
    for (int count = in.readUInt8(); count > 0; --count)
        buddy->add_group_ids(in.readUInt8());
}

void readBuddyStatusChange(TTranslator& in, GameserverMessageBuddyStatusChange& message)
{
    message.mutable_buddy()->set_buddy_id(in.readUInt32());
    message.mutable_buddy()->set_status(in.readUInt8());
}

void readBuddyGroupData(TTranslator& in, GameserverMessageBuddyGroupData& message)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        BuddyGroupInfo* group = message.add_groups();
        group->set_group_id(in.readUInt8());
        group->set_group_name(in.readString());
        group->set_group_flag(in.readBool());
    }
    message.set_value_2(in.readUInt8());
}

void readHighscoreEntry(TTranslator& in, HighscoreEntry* entry)
{
    entry->set_rank(in.readUInt32());
    entry->set_name(in.readString());
    entry->set_loyalty_title(in.readString());
    readVocation(in, entry);
    entry->set_world(in.readString());
    entry->set_level(in.readUInt16());
    entry->set_is_own_character(in.readBool());
    entry->set_points(in.readUInt64());
}

void readHighscores(TTranslator& in, GameserverMessageHighscores& message)
{
    message.set_result(in.readUInt8());
    if (message.result() != 0)
        return;

    for (int count = in.readUInt8(); count > 0; --count)
        message.add_worlds(in.readString());
    message.set_selected_world(in.readString());
    for (int count = in.readUInt8(); count > 0; --count)
        message.add_world_types(in.readUInt8());
    message.set_world_protection(in.readInt8());
    for (int count = in.readUInt8(); count > 0; --count) {
        HighscoreVocationFilterInfo* vocation = message.add_vocations();
        vocation->set_vocation_id(in.readInt32());
        vocation->set_vocation_name(in.readString());
    }
    message.set_selected_vocation(in.readInt32());
    for (int count = in.readUInt8(); count > 0; --count) {
        HighscoreCategoryInfo* category = message.add_categories();
        category->set_category_id(in.readUInt8());
        category->set_category_name(in.readString());
    }
    message.set_selected_category(in.readUInt8());
    message.set_page(in.readUInt16());
    message.set_page_count(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count)
        readHighscoreEntry(in, message.add_entries());
    message.set_selected_index(in.readInt8());
    message.set_show_loyalty_title(in.readBool());
    message.set_value_type(in.readUInt8());
    message.set_data_time(in.readUInt32());
}

void readFriendDataError(TTranslator& in, FriendDataError* error)
{
    constexpr int ErrorWithText = 1;

    error->set_error_code(in.readUInt8());
    if (error->error_code() == ErrorWithText)
        error->set_error_text(in.readString());
}

// What is told of a character on every list that shows its looks.
void readProfile(TTranslator& in, FriendCharacterData* character)
{
    character->set_title(in.readString());
    character->set_world(in.readString());
    character->set_profession(in.readString());
    character->set_level(in.readUInt16());
}

void readFriend(TTranslator& in, FriendListEntry* entry)
{
    FriendCharacterData* character = entry->mutable_character();
    character->set_is_main_character(true);
    character->set_account_id(in.readUInt32());
    character->set_character_id(in.readUInt32());
    character->set_name(in.readString());
    character->set_is_tournament_winner(in.readBool());
    readProfile(in, character);
    in.readOutfit(character->mutable_outfit());
    entry->set_friend_group(in.readUInt8());
    entry->set_date(in.readUInt32());
}

void readInvite(TTranslator& in, FriendInviteListEntry* entry)
{
    entry->set_direction_flag(in.readBool());
    FriendCharacterData* character = entry->mutable_character();
    character->set_is_main_character(true);
    character->set_account_id(in.readUInt32());
    character->set_name(in.readString());
    character->set_is_tournament_winner(in.readBool());
    character->set_title(in.readString());
    entry->set_main_character_name(in.readString());
    entry->set_invite_date(in.readUInt32());
}

void readBlacklisted(TTranslator& in, FriendBlacklistEntry* entry)
{
    FriendCharacterData* character = entry->mutable_character();
    character->set_is_main_character(true);
    character->set_account_id(in.readUInt32());
    character->set_name(in.readString());
    entry->set_blacklist_date(in.readUInt32());
}

void readAccountInfo(TTranslator& in, FriendAccountSearchResults* results)
{
    results->set_is_online(in.readBool());
    results->set_last_game_login(in.readUInt32());
    results->set_is_premium(in.readBool());
    results->set_loyalty_title(in.readString());
    for (int count = in.readUInt8(); count > 0; --count) {
        FriendAccountSearchBadgeInfo* badge = results->add_account_badges();
        badge->set_badge_id(in.readUInt32());
        badge->set_badge_name(in.readString());
    }
}

void readAccountSearch(TTranslator& in, FriendAccountSearchResults* results)
{
    results->set_account_id(in.readUInt32());
    results->set_is_friend_or_invited(in.readBool());
    results->set_is_on_blacklist(in.readBool());
    results->set_show_account_info(in.readBool());
    if (results->show_account_info())
        readAccountInfo(in, results);

    // Sent once for all characters of the account.
    const bool isTournamentWinner = in.readBool();
    for (int count = in.readUInt8(); count > 0; --count) {
        FriendCharacterData* character = results->add_characters();
        character->set_character_id(in.readUInt32());
        character->set_name(in.readString());
        character->set_is_main_character(in.readBool());
        character->set_is_tournament_winner(isTournamentWinner);
        readProfile(in, character);
        character->set_is_online(in.readBool());
        in.readOutfit(character->mutable_outfit());
    }
}

void readBadge(TTranslator& in, FriendBadgeEntry* badge)
{
    badge->set_badge_id(in.readUInt32());
    badge->set_badge_name(in.readString());
    badge->set_badge_text(in.readString());
    badge->set_first_flag(in.readBool());
    badge->set_second_flag(in.readBool());
}

void readSetting(TTranslator& in, FriendSettingsEntry* setting)
{
    setting->set_setting(in.readUInt8());
    setting->set_first_flag(in.readBool());
    setting->set_second_flag(in.readBool());
    setting->set_third_flag(in.readBool());
}

void readFriendSystemData(TTranslator& in, GameserverMessageFriendSystemData& message)
{
    enum { Error = 0, Friends = 2, Invites = 3, Blacklist = 4, AccountSearch = 5, Badges = 6, Settings = 8 };

    message.set_kind(in.readUInt8());
    switch (message.kind()) {
    case Error:
        readFriendDataError(in, message.mutable_error());
        break;
    case Friends:
        for (int count = in.readUInt16(); count > 0; --count)
            readFriend(in, message.add_friends());
        break;
    case Invites:
        for (int count = in.readUInt16(); count > 0; --count)
            readInvite(in, message.add_invites());
        break;
    case Blacklist:
        for (int count = in.readUInt16(); count > 0; --count)
            readBlacklisted(in, message.add_blacklist());
        break;
    case AccountSearch:
        readAccountSearch(in, message.mutable_account_search());
        break;
    case Badges:
        for (int count = in.readUInt8(); count > 0; --count)
            readBadge(in, message.add_badges());
        break;
    case Settings:
        for (int count = in.readUInt8(); count > 0; --count)
            readSetting(in, message.add_settings());
        break;
    }
}

const TServerMessageReader readers[] = {
    reads<readBuddyData>,        reads<readBuddyGroupData>, reads<readBuddyStatusChange>,
    reads<readFriendSystemData>, reads<readHighscores>,
};

}

TServerMessageReaders socialMessageReaders()
{
    return readers;
}

}
