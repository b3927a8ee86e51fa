#include "cyclopedia/characterinfostorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "eventually.h"
#include "friends/friendsprotocolmessagehandler.h"
#include "played/playedgame.h"
#include "world/worldserver.h"

#include <gtest/gtest.h>
#include <QTest>

using namespace velmo;
using friends::EFriendGroup;
using ECategory = cyclopedia::ECharacterInfoDataType;

namespace {

class KnownCharacters : public testing::Test {
protected:
    KnownCharacters()
    {
        server.world.isStill = true;
        server.listen(network::EConnectionType::Protected);
        server.listen(network::EConnectionType::Unprotected);
        game.playIn(server, "Aldric");
    }

    localworld::TWorldServer server;
    TPlayedGame game;
};

}

TEST_F(KnownCharacters, HaveAllTheirPages)
{
    const auto pages = game.session->getCharacterInfoStorage();
    const auto handler = game.session->getCyclopediaProtocolMessageHandler();
    const quint32 edda = server.world.character("Edda Lindqvist")->id;
    for (const quint32 character : {0u, edda}) {
        pages->clear();
        for (int category = 0; category <= int(ECategory::Titles); ++category) {
            if (ECategory(category) == ECategory::AccountInformation)
                continue;
            handler->requestCharacterInfoPage(character, ECategory(category), 23, 1);
            EXPECT_TRUE(eventually([&] { return pages->hasCategoryData(ECategory(category)); })) << category;
        }
        EXPECT_EQ(pages->getBaseInformation()->name, character == 0 ? "Aldric" : "Edda Lindqvist");
    }
    EXPECT_TRUE(pages->getAccountInformation()->canShowAccountInfos);

    handler->requestCharacterInfoPage(0, ECategory::RecentDeaths, 23, 2);
    EXPECT_TRUE(eventually([&] { return pages->getRecentDeaths()->currentPage == 2; }));
    EXPECT_EQ(pages->getRecentDeaths()->entries.size(), 2u);
}

TEST_F(KnownCharacters, AreNotTakenForTheOneWhoWasLookedAtBefore)
{
    const auto pages = game.session->getCharacterInfoStorage();
    const auto handler = game.session->getCyclopediaProtocolMessageHandler();
    QStringList names;
    QObject::connect(pages.get(), &cyclopedia::TCharacterInfoStorage::infoUpdated, [&](ECategory category) {
        if (category == ECategory::BaseInformation)
            names += pages->getBaseInformation()->name;
    });
    for (const quint32 character : {server.world.character("Edda Lindqvist")->id, 0u}) {
        handler->requestCharacterInfo(character, ECategory::BaseInformation);
        handler->requestCharacterInfoPage(character, ECategory::Titles, 23, 1);
    }
    EXPECT_TRUE(eventually([&] { return pages->hasCategoryData(ECategory::Titles); }));
    EXPECT_EQ(names.join(','), "Aldric");
}

TEST_F(KnownCharacters, BecomeFriends)
{
    const auto storage = game.session->getFriendsStorage();
    const auto handler = game.session->getFriendsProtocolMessageHandler();
    handler->searchAccount("lune harrow");
    ASSERT_TRUE(eventually([&] { return storage->accountSearch->getResult().accountID != 0; }));
    const quint32 lune = storage->accountSearch->getResult().accountID;

    handler->inviteAccount(lune);
    ASSERT_TRUE(eventually([&] { return storage->accountSearch->getResult().isFriendOrInvited; }));
    server.world.advance(61'000);
    ASSERT_TRUE(eventually([&] { return storage->friendList->findFriend(lune) != nullptr; }));

    handler->changeFriendGroup(lune, EFriendGroup::CloseFriend);
    EXPECT_TRUE(
        eventually([&] { return storage->friendList->findFriend(lune)->friendGroup == EFriendGroup::CloseFriend; }));
    handler->removeFriend(lune);
    EXPECT_TRUE(eventually([&] { return storage->friendList->findFriend(lune) == nullptr; }));
}

TEST_F(KnownCharacters, WearTheTitleThatTheyChoose)
{
    const auto pages = game.session->getCharacterInfoStorage();
    game.session->getFriendsProtocolMessageHandler()->setCharacterTitle(1);
    EXPECT_TRUE(eventually([&] { return pages->getTitles() && pages->getTitles()->currentTitleId == 1; }));
    EXPECT_EQ(pages->getBaseInformation()->title, "Beast Hunter");
}
