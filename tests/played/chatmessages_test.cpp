#include "chat/chatchannelstorage.h"
#include "chat/chatprotocolmessagehandler.h"
#include "chat/textstorage.h"
#include "chat/whiteblacklist.h"
#include "config/clientoptions.h"
#include "cyclopedia/itempricestorage.h"
#include "game/gameactionrouter.h"
#include "input/gameactions.h"
#include "played/chatmessages.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"

#include <gmock/gmock.h>

using namespace chatmessages;
using namespace velmo;
using namespace velmo::chat;
using enum EChatmessageMode;

namespace {

class ChatMessages : public testing::Test {
protected:
    ChatMessages()
    {
        game.enterWorld();
        game.session->setWhiteBlacklist(ignoreList);
        game.serverSends(openChannel(WorldChannel, "World"));
    }

    /// The places that show something after the messages.
    std::string placesReachedBy(const QByteArray& messages)
    {
        channels->clearAllChannels();
        for (int i = 0; i < 3; ++i)
            texts->clearOldestMessage();
        texts->updateTexts(game.clock->milliseconds + 60'000);
        game.serverSends(messages);

        QStringList places;
        for (const auto& identifier : channels->channelIdentifiers()) {
            if (channels->findChannel(identifier)->entryCount() > 0)
                places.append(identifier->displayName());
        }
        const char* screenPlaces[] = {"status", "middle", "beneath", "private"};
        for (int place = 0; place < std::ssize(screenPlaces); ++place) {
            if (texts->screenMessage(EScreenMessage(place)).visible)
                places.append(screenPlaces[place]);
        }
        const auto& npcs = texts->npcSpeechBubbles();
        if (!texts->speechBubbles().empty() || (!npcs.empty() && npcs[0].current.visible))
            places.append("bubble");
        return places.join(", ").toStdString();
    }

    TPlayedGame game;
    std::shared_ptr<TChatChannelStorage> channels = game.session->getChatChannelStorage();
    std::shared_ptr<TTextStorage> texts = game.session->getTextStorage();
    std::shared_ptr<TWhiteBlacklist> ignoreList = std::make_shared<TWhiteBlacklist>(nullptr);
};

}

TEST_F(ChatMessages, GoWhereTheirModeAndTheOptionsSay)
{
    using namespace config;
    const struct {
        QByteArray bytes;
        const char* places;
        EClientOption option;
        const char* placesWithoutOption;
    } cases[] = {
        {talk(Say, "Brenna", "text"), "Local Chat, bubble", GameWindowShowMessages, "Local Chat"},
        {talk(Spell, "Brenna", "text"), "Local Chat, bubble", GameWindowShowOthersSpells, "Local Chat"},
        {talk(Spell, "Brenna", "text"), "Local Chat, bubble", GameWindowShowOwnSpells, "Local Chat, bubble"},
        {talk(Potion, "Brenna", "text"), "bubble", GameWindowShowPotionMessages, ""},
        {talk(PrivateMessageReceived, "Brenna", "text"), "Local Chat, private", GameWindowShowPrivateMessages,
         "Local Chat"},
        {talk(ChannelStatement, "Brenna", "text"), "World", GameWindowShowMessages, "World"},
        {talk(Broadcast, "Brenna", "text"), "Server Log, beneath", GameWindowShowMessages, "Server Log"},
        {talk(NpcSpeechBegin, "Hadrik", "text"), "NPCs, bubble", GameWindowShowMessages, "NPCs"},
        {message(Status, "text"), "Server Log, status", ConsoleShowStatusMessagesOwn, "status"},
        {message(Refusal, "text"), "status", GameWindowShowMessages, ""},
        {message(Event, "text"), "Server Log, beneath", ConsoleShowEventMessages, "beneath"},
        {message(HotkeyUsage, "text"), "Server Log, middle", GameWindowShowHotkeyUsageMessages, "Server Log"},
        {message(BoostedCreature, "text"), "Server Log, beneath", GameWindowShowBoostedCreatureMessages, "Server Log"},
        {message(OfflineTraining, "text"), "Server Log, beneath", GameWindowShowOfflineTrainingMessages, "Server Log"},
        {message(Store, "text"), "Server Log, beneath", GameWindowShowStoreMessages, "Server Log"},
        {message(Loot, "{7|a coin}"), "Server Log, middle", ConsoleShowInfoMessages, "middle"},
        {message(Loot, "{7|a coin}"), "Server Log, middle", GameWindowShowLootMessages, "Server Log"},
        {damage(5, 0), "Server Log", ConsoleShowStatusMessagesOwn, ""},
        {damage(5, 0, DamageOfOthers), "Server Log", ConsoleShowStatusMessagesOfOthers, ""},
        {joinChannel(WorldChannel, "Brenna"), "World", ConsoleShowJoinLeaveMessages, ""},
        {message(MarketMessage, "text"), "", GameWindowShowMessages, ""},
        {message(EChatmessageMode(99), "text"), "", GameWindowShowMessages, ""},
    };
    for (const auto& c : cases)
        game.options->setBoolOption(c.option, true);
    for (const auto& c : cases) {
        EXPECT_EQ(placesReachedBy(c.bytes), c.places) << &c - cases;
        game.options->setBoolOption(c.option, false);
        EXPECT_EQ(placesReachedBy(c.bytes), c.placesWithoutOption) << &c - cases;
        game.options->setBoolOption(c.option, true);
    }
}

TEST_F(ChatMessages, OfIgnoredPlayersAreDropped)
{
    const auto channelNotice = [](const QByteArray& text) {
        return message(EToClient::Text).u8(int(ChannelInvitation)).u16(77).string(text);
    };
    game.session->getGameActionRouter()->handleGameAction(input::makeGameAction<input::TGameActionIgnoreName>("pest"));
    EXPECT_TRUE(channels->getServerLogChannel()->entryAt(0).text.contains("pest"));
    ignoreList->setIgnoreYelling(true);

    EXPECT_EQ(placesReachedBy(talk(Say, "Pest", "text") + talk(Yell, "Brenna", "text")), "");
    EXPECT_EQ(placesReachedBy(talk(Yell, "Ritter", "text")), "Local Chat, bubble") << "the player himself";
    EXPECT_EQ(placesReachedBy(channelNotice("Pest invites you to his channel.")), "");
    EXPECT_EQ(placesReachedBy(channelNotice("You have been excluded from the channel Pest's Channel.")), "");
    EXPECT_EQ(placesReachedBy(channelNotice("Brenna invites you to her channel.")), "Server Log");
    EXPECT_EQ(placesReachedBy(talk(Broadcast, "Pest", "text")), "Server Log, beneath");

    ignoreList->setGameSession(game.session);
    ignoreList->setAllowVips(true);
    game.serverSends(message(EToClient::BuddyData).u32(5).string("Brenna").string("").u32(0).u8(0).u8(1).u8(0));
    EXPECT_EQ(placesReachedBy(talk(Yell, "Brenna", "text")), "Local Chat, bubble");
    EXPECT_EQ(texts->speechBubbles().at(0).displayText(), "Brenna, loudly:\nTEXT");
    ignoreList->setGameSession(nullptr);
}

TEST_F(ChatMessages, OfLootAreColouredByValueAndBringNoOtherMarkup)
{
    const auto prices = std::make_shared<cyclopedia::TItemPriceStorage>(game.session->getAppearancesManager(), nullptr);
    prices->setMarketWorld("Mirefall");
    prices->setMarketPrices({{60000, 2000}});
    TChatProtocolMessageHandler handler(nullptr, texts, channels, prices, game.clock, game.options);
    velmo::protobuf::protocol::GameserverMessageMessage loot;
    loot.set_mode(int(Loot));
    loot.set_text("<img>: {60000|a coin}");

    game.options->setIntOption(config::ColorizeLootStyle, 1);
    handler.handleMessageMessage(loot);
    EXPECT_EQ(texts->screenMessage(EScreenMessage::Middle).text, "&lt;img&gt;: <font color=\"#00f000\">a coin</font>");
    EXPECT_EQ(channels->getServerLogChannel()->entryAt(0).text, "<img>: {#00f000|a coin}");

    game.options->setIntOption(config::ColorizeLootStyle, 0);
    handler.handleMessageMessage(loot);
    EXPECT_EQ(texts->screenMessage(EScreenMessage::Middle).text, "&lt;img&gt;: a coin");
}
