#include "friends/friendsprotocolmessagehandler.h"
#include "velmoprotobuf/protocol/friends.pb.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo::friends;
using namespace velmo::protobuf::protocol;
using testing::ElementsAre;

namespace {

class FriendMessages : public testing::Test {
protected:
    void receive(int kind, GameserverMessageFriendSystemData message = {})
    {
        message.set_kind(kind);
        handler.handleFriendSystemDataMessage(message);
    }

    std::shared_ptr<TFriendsStorage> storage = std::make_shared<TFriendsStorage>();
    TFriendsProtocolMessageHandler handler{storage};
};

}

TEST_F(FriendMessages, AFoundAccountBeginsWithItsMainCharacterAndHidesWhatItsOwnerHides)
{
    GameserverMessageFriendSystemData message;
    auto& result = *message.mutable_account_search();
    result.set_account_id(5);
    result.set_is_premium(true);
    result.add_account_badges()->set_badge_id(1);
    for (const char* name : {"A", "B", "C"}) {
        auto* const character = result.add_characters();
        character->set_name(name);
        character->set_is_main_character(*name == 'B');
        character->set_level(70000);
    }
    receive(5, message);

    const TAccountSearchResult& found = storage->accountSearch->getResult();
    EXPECT_EQ(found.accountID, 5u);
    EXPECT_FALSE(found.isPremium);
    EXPECT_TRUE(found.badges.empty());
    EXPECT_TRUE(found.hasMainCharacter);
    EXPECT_EQ(found.characters.front().characterName, "B");
    EXPECT_EQ(found.characters.front().level, 4464);
}

TEST_F(FriendMessages, ASearchWithoutResultForgetsTheLastOne)
{
    GameserverMessageFriendSystemData found;
    found.mutable_account_search()->set_account_id(5);
    receive(5, found);

    QSignalSpy nothing(storage->accountSearch.get(), &TFriendsAccountSearchStorage::receivedNoResultsFound);
    QSignalSpy errors(&handler, &TFriendsProtocolMessageHandler::errorReceived);
    GameserverMessageFriendSystemData error;
    error.mutable_error()->set_error_code(2);
    receive(0, error);
    EXPECT_EQ(storage->accountSearch->getResult().accountID, 0u);
    EXPECT_EQ(nothing.count(), 1);
    EXPECT_EQ(errors.count(), 1);
}

TEST_F(FriendMessages, InvitationsGoBothWays)
{
    GameserverMessageFriendSystemData message;
    for (const bool isSent : {true, false, true})
        message.add_invites()->set_direction_flag(isSent);
    QSignalSpy changed(storage->invites.get(), &TFriendsInviteStorage::inviteListChanged);
    receive(3, message);
    EXPECT_EQ(storage->invites->getSentInvites().size(), 2u);
    EXPECT_EQ(storage->invites->getReceivedInvites().size(), 1u);
    EXPECT_EQ(changed.count(), 1);
}

TEST_F(FriendMessages, NobodySeesAnythingUntilTheServerSaysSo)
{
    std::vector<EFriendGroup> groups;
    for (const TVisibilitySetting& setting : storage->getVisibilitySettings())
        groups.push_back(setting.settingType);
    using enum EFriendGroup;
    EXPECT_THAT(groups, ElementsAre(NoFriend, Contact, Friend, CloseFriend));

    GameserverMessageFriendSystemData message;
    message.add_settings()->set_setting(2);
    receive(8, message);
    EXPECT_EQ(storage->getVisibilitySettings().size(), 1u);
    message.mutable_settings(0)->set_setting(4);
    EXPECT_THROW(receive(8, message), std::runtime_error);
}
