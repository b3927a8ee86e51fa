#include "chat/chatchannelstorage.h"
#include "chat/clientchatentryfactory.h"
#include "chat/whiteblacklist.h"
#include "config/clientoptions.h"
#include "manualclock.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::chat;

namespace {

QString textsOf(const std::shared_ptr<TChatChannel>& channel)
{
    QStringList texts;
    for (TChatEntryID id = channel->firstId(); id < channel->afterLastId(); ++id)
        texts.append(channel->entryAt(id).text);
    return texts.join(' ');
}

class ChatChannelStorage : public testing::Test {
protected:
    ChatChannelStorage() { storage.openDefaultChannels(); }

    TChatChannelStorage storage{5, std::make_shared<TClientChatEntryFactory>(std::make_shared<TManualClock>())};
    const QDateTime now;
    const QColor color = Qt::white;
};

}

TEST_F(ChatChannelStorage, IdsOutliveDroppedLinesAndMarkersDoNot)
{
    for (const char* text : {"{job}", "{job}?", "c", "d", "e"})
        storage.addNpcText(now, color, text, "Hadrik");
    const auto channel = storage.findChannel(makeNpcChatChannelIdentifier());
    storage.addKeywordTutorialMarker(3, "job");
    EXPECT_EQ(channel->tutorialMarker()->entryId, 1u);

    std::vector<std::pair<int, int>> ranges;
    QObject::connect(channel.get(), &TChatChannel::idRangeChanged,
                     [&](int from, int to) { ranges.emplace_back(from, to); });
    storage.addNpcText(now, color, "f", "Hadrik");
    EXPECT_TRUE(channel->tutorialMarker());
    storage.addNpcText(now, color, "g", "Hadrik");
    EXPECT_FALSE(channel->tutorialMarker());
    EXPECT_EQ(textsOf(channel), "c d e f g");

    storage.clearAllChannels();
    storage.addNpcText(now, color, "h", "Hadrik");
    EXPECT_EQ(ranges, (decltype(ranges){{1, 6}, {2, 7}, {7, 7}, {7, 8}}));
    EXPECT_THROW(channel->entryAt(6), std::out_of_range);
}

TEST_F(ChatChannelStorage, LinesFindAnotherPlaceWhileTheirChannelIsNotOpen)
{
    const auto addAll = [&] {
        storage.addLootText(now, color, "loot");
        storage.addPrivateMessage(now, color, "Brenna", "private", {"Brenna", 8});
        storage.addChannelTextOrServerLog(now, color, 3, "notice");
        storage.addChannelStatement(now, color, 3, "talk", {"Brenna", 8});
    };
    addAll();
    const auto loot = storage.openChannel(makeLootChannelIdentifier());
    const auto conversation = storage.openChannel(std::make_shared<TMessageToChatChannelIdentifier>("Brenna"));
    storage.openServerChannel(3, "World", false, {}, now);
    addAll();
    conversation->setServerLogSubscription(true);
    storage.addServerLogText(now, color, "log");

    EXPECT_EQ(textsOf(storage.getServerLogChannel()), "loot notice log");
    EXPECT_EQ(textsOf(storage.getLocalChatChannel()), "private");
    EXPECT_EQ(textsOf(loot), "loot");
    EXPECT_EQ(textsOf(conversation), "private log");
    EXPECT_EQ(textsOf(storage.findOpenChannelById(3)), "notice talk");
}

TEST_F(ChatChannelStorage, OfTheFirstLinesOnlyTheListOfThosePresentIsNews)
{
    const QSignalSpy news(&storage, &TChatChannelStorage::entryAddedToChatChannel);
    storage.openServerChannel(HelpChannelId, "Help", false, {"Brenna"}, now);
    EXPECT_EQ(storage.findOpenChannelById(HelpChannelId)->entryCount(), 2);
    EXPECT_EQ(news.size(), 1);
}

TEST_F(ChatChannelStorage, AClosedChannelKeepsItsLinesAndTakesNoMore)
{
    storage.openServerChannel(12, "Mine", true, {}, now);
    const auto channel = storage.findOpenChannelById(12);
    EXPECT_EQ(storage.ownPrivateChannelIdentifier()->channelId, 12);
    storage.closeServerChannel(12);
    storage.closeServerChannel(12);
    storage.addChannelText(now, color, 12, "late");
    EXPECT_EQ(channel->entryCount(), 1);
    EXPECT_EQ(storage.ownPrivateChannelIdentifier(), nullptr) << "nobody can be invited to it";

    QSignalSpy opened(&storage, &TChatChannelStorage::newChatChannelOpened);
    storage.openServerChannel(12, "Mine", true, {}, now);
    EXPECT_EQ(storage.findOpenChannelById(12), channel);
    EXPECT_EQ(opened.count(), 0);

    for (const auto& identifier : storage.channelIdentifiers())
        storage.removeChannel(identifier);
    EXPECT_EQ(storage.channelCount(), 2);
}

TEST(WhiteBlacklist, TheWhiteListWinsAndTheSwitchesRule)
{
    TWhiteBlacklist list(nullptr);
    QSignalSpy filtered(&list, &TWhiteBlacklist::messageFiltered);
    list.setEntries({{"Both"}}, {{"both"}, {"Pest"}});
    list.setIgnoreYelling(true);

    EXPECT_TRUE(list.isMessageFromNameFiltered("PEST"));
    EXPECT_FALSE(list.isMessageFromNameFiltered("Pes"));
    EXPECT_FALSE(list.isMessageFromNameFiltered("Both"));
    EXPECT_TRUE(list.isYellFromNameFiltered("Anybody"));
    EXPECT_FALSE(list.isYellFromNameFiltered("Both"));
    EXPECT_FALSE(list.isPrivateMessageFromNameFiltered("Anybody"));
    list.setWhitelistActive(false);
    EXPECT_TRUE(list.isMessageFromNameFiltered("Both"));
    list.setBlacklistActive(false);
    EXPECT_FALSE(list.isMessageFromNameFiltered("Pest") || list.isYellFromNameFiltered("Pest"));
    EXPECT_EQ(filtered.count(), 3);
}

TEST(WhiteBlacklist, OnlyPermanentNamesComeBack)
{
    const auto options = std::make_shared<velmo::config::TClientOptions>();
    TWhiteBlacklist list(options);
    list.addBlacklistEntry("zed", false);
    list.addBlacklistEntry("ZED", true);
    list.addBlacklistEntry("Moth", false);
    list.addBlacklistEntry("ann", true);
    list.addWhitelistEntry("Brenna", true);

    const TWhiteBlacklist next(options);
    EXPECT_EQ(next.blacklistEntries(), (TWhiteBlacklist::TEntries{{"ann", true}, {"ZED", true}}));
    EXPECT_TRUE(next.isWhitelisted("brenna"));
}

TEST(WhiteBlacklist, FollowsOptionsThatAreLoaded)
{
    const auto options = std::make_shared<velmo::config::TClientOptions>();
    TWhiteBlacklist list(options);
    list.addBlacklistEntry("Ann", true);
    list.addBlacklistEntry("Moth", false);
    options->setWhiteBlacklistOptions({{"Zed"}, {"Brenna"}});
    EXPECT_EQ(list.blacklistEntries(), (TWhiteBlacklist::TEntries{{"Moth", false}, {"Zed", true}}));
    list.addBlacklistEntry("Pest", true);
    EXPECT_EQ(options->whiteBlacklistOptions().blacklist, QStringList({"Pest", "Zed"}));
}
