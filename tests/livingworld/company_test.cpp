#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/analyser.pb.h"
#include "velmoprotobuf/protocol/buddies.pb.h"
#include "velmoprotobuf/protocol/charactertrade.pb.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/clientplayer.pb.h"
#include "velmoprotobuf/protocol/clienttrade.pb.h"
#include "velmoprotobuf/protocol/dialogs.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"
#include "velmoprotobuf/protocol/servercreatures.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"
#include "velmoprotobuf/protocol/tournaments.pb.h"
#include "world/marks.h"
#include "world/subjects/belongings.h"
#include "world/subjects/coins.h"
#include "world/subjects/condition.h"
#include "world/subjects/death.h"
#include "world/subjects/entering.h"
#include "world/subjects/fight.h"
#include "world/subjects/purchases.h"
#include "world/subjects/walking.h"

#include <QRegularExpression>

using namespace localworld;
using testing::HasSubstr;
using testing::Not;

namespace {

template <typename TMessage>
TMessage order(const QString& ware, int amount)
{
    TMessage message;
    message.mutable_object()->set_type_id(quint32(TScenery::instance().type(ware).id));
    message.set_amount(quint32(amount));
    return message;
}

void offer(TPeer& peer, const QString& name, const TPlayer& partner)
{
    auto message = peer.about<GameclientMessageTradeObject>(peer.carried(name));
    message.set_player_id(partner.id);
    peer.send(message);
}

EPartyMark markOf(TPeer& viewer, const TPlayer& other)
{
    EPartyMark mark = EPartyMark::None;
    for (const auto& message : viewer.all<GameserverMessageCreatureParty>()) {
        if (message.creature().creature_id() == other.id)
            mark = EPartyMark(message.creature().party_flag());
    }
    return mark;
}

}

TEST_F(LivingWorld, LettersAreSoldInSightOfTheMailbox)
{
    const TPosition mailbox = *onMap("mailbox")->field;
    aldric.goTo(mailbox + QPoint(-3, 0));
    EXPECT_TRUE(walkTowards(world, aldric.player, mailbox)) << "past nobody";
    for (const char* word : {"hi", "trade"})
        aldric.say(word);
    for (const char* thing : {"letter", "parcel", "label"}) {
        const int before = aldric.count(thing);
        aldric.send(order<GameclientMessageBuyObject>(thing, 1));
        EXPECT_EQ(aldric.count(thing), before + 1) << thing;
    }
}

TEST_F(LivingWorld, EveryTraderTradesAndNobodyGainsByGoingFromOneToAnother)
{
    // The market asks and pays about the same.
    std::map<std::string, quint32> lowestToPay, highestToGet;
    for (const TThing& goods : world.scenery.rules.all("goods"))
        lowestToPay[goods.name.toStdString()] = highestToGet[goods.name.toStdString()] = goods.value("price").toUInt();
    for (const TThing& person : world.scenery.rules.all("person")) {
        if (!person.has("trades"))
            continue;
        aldric.goTo(world.creature(person.name)->position);
        aldric.say("hi " + person.name.toStdString());
        aldric.say("trade", ETextMode::SpeechToNpc);
        const auto shop = aldric.last<GameserverMessageNPCOffer>();
        EXPECT_EQ(shop.npc_name(), person.name.toStdString());
        EXPECT_GT(shop.offers_size(), 0) << shop.npc_name();
        for (const NPCOffer& ware : shop.offers()) {
            if (ware.buy_price() > 0 && !person.has("tokens"))
                lowestToPay[ware.name()] = std::min(lowestToPay[ware.name()], ware.buy_price());
            highestToGet[ware.name()] = std::max(highestToGet[ware.name()], ware.sell_price());
        }
    }
    for (const auto& [ware, price] : lowestToPay)
        EXPECT_LE(highestToGet[ware], price) << ware;
}

TEST_F(LivingWorld, ASmithTalksBuysAndSells)
{
    aldric.goTo(world.creature("Hadrik")->position);
    aldric.say("Hi!");
    aldric.say("craft", ETextMode::SpeechToNpc);
    aldric.say("trade", ETextMode::SpeechToNpc);
    EXPECT_THAT(aldric.texts(),
                AllOf(HasSubstr("Hadrik: Mind the sparks, Aldric."), HasSubstr("Hadrik: I make blades")));
    EXPECT_GT(aldric.last<GameserverMessageNPCOffer>().offers_size(), 10);

    const qint64 cash = cashOf(world, aldric.player);
    aldric.send(order<GameclientMessageBuyObject>("mace", 2));
    EXPECT_EQ(aldric.count("mace"), 2);
    EXPECT_EQ(cashOf(world, aldric.player), cash - 168);
    aldric.send(order<GameclientMessageBuyObject>("mace", 100));
    EXPECT_EQ(aldric.count("mace"), 2) << "too heavy";
    aldric.send(order<GameclientMessageSellObject>("mace", 5));
    EXPECT_EQ(cashOf(world, aldric.player), cash - 126);

    const qint64 wealth = cashOf(world, aldric.player) + aldric.player.bankBalance;
    auto bagged = order<GameclientMessageBuyObject>("morning star", 4);
    bagged.set_with_backpacks(true);
    aldric.send(bagged);
    EXPECT_EQ(aldric.count("backpack"), 2);
    EXPECT_EQ(aldric.player.bankBalance, wealth - 4 * 360 - 20) << "the bank pays the rest";
    EXPECT_THAT(aldric.texts(), HasSubstr("for 1,460 gold"));

    auto spare = order<GameclientMessageSellObject>("sword", 1);
    spare.set_ignore_equipped(true);
    aldric.send(spare);
    EXPECT_EQ(aldric.count("sword"), 1);

    while (give(world, aldric.player, world.scenery.type("letter"), 1))
        continue;
    aldric.forget();
    aldric.send(order<GameclientMessageBuyObject>("mace", 1));
    EXPECT_THAT(aldric.texts(), HasSubstr("Look at your feet: you can't carry more.\nYou buy 1 x mace for 84 gold."));

    aldric.goTo(meadow());
    EXPECT_EQ(aldric.all<GameserverMessageCloseNPCTrade>().size(), 1u);
}

TEST_F(LivingWorld, AClickOnWhoListensIsAnsweredAgainButNoHeldKey)
{
    aldric.goTo(meadow());
    world.move(*world.creature("Hadrik"), aldric.player.position + QPoint(0, -1));
    const auto answers = [&](int pause) {
        aldric.wait(pause);
        aldric.forget();
        aldric.send<GameclientMessageGoNorth>();
        return aldric.texts().find("Hadrik:") != std::string::npos;
    };
    EXPECT_TRUE(answers(0));
    EXPECT_FALSE(answers(500));
    EXPECT_TRUE(answers(3000));
    aldric.say("trade", ETextMode::SpeechToNpc);
    EXPECT_FALSE(answers(3000)) << "it would close the shop";
}

TEST_F(LivingWorld, AGreetingWakesOnlyWhomItIsMeantFor)
{
    const TPosition smithy = world.creature("Hadrik")->position;
    world.move(aldric.player, smithy + QPoint(0, 4));
    aldric.say("hi");
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("Hadrik:")));
    aldric.say("hi hadrik");
    EXPECT_THAT(aldric.texts(), HasSubstr("Hadrik:"));

    aldric.goTo(world.creature("Brunhild")->position);
    aldric.forget();
    aldric.say("hi");
    EXPECT_THAT(aldric.texts(), HasSubstr("Brunhild:")) << "though another still listens";

    aldric.say("bye", ETextMode::SpeechToNpc);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("Nobody")));
    aldric.say("trade", ETextMode::SpeechToNpc);
    EXPECT_THAT(aldric.texts(), HasSubstr("Nobody is listening."));
    aldric.forget();
    aldric.say("hi", ETextMode::SpeechToNpc);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("Nobody")));
}

TEST_F(LivingWorld, AClickOnAPersonLeadsToHimAndGreetsHim)
{
    // The client names the uppermost thing beneath him.
    const auto click = [&](const TCreature& person) {
        const TField& field = world.fields[person.position];
        aldric.use(field.objects[size_t(field.fixedCount() - 1)]);
    };
    TCreature& brunhild = *world.creature("Brunhild");
    click(brunhild);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("Brunhild:"))) << "first he walks";
    world.move(brunhild, freeFieldNear(world, brunhild.position + QPoint(0, 2)));
    aldric.wait(10'000);
    EXPECT_THAT(aldric.texts(), HasSubstr("Brunhild:")) << "though she has strolled on";

    aldric.goTo(brunhild.position + QPoint(0, -1));
    world.move(brunhild, aldric.player.position + QPoint(1, 0));
    aldric.say("bye", ETextMode::SpeechToNpc);
    aldric.forget();
    for (int step = 0; step < 2; ++step)
        aldric.send<GameclientMessageGoEast>();
    EXPECT_EQ(aldric.texts(), "Brunhild: Sit down, Aldric! There is food to {trade}, and {news} for free.\n")
        << "once, for the keyboard repeats its steps";

    // What can be used comes first.
    aldric.goTo(brunhild.position);
    aldric.use(lay("bread", brunhild.position));
    EXPECT_THAT(aldric.texts(), HasSubstr("Nom nom."));
}

TEST_F(LivingWorld, EverybodyAroundTheSquareIsReachedByAClick)
{
    constexpr int AsFarAsOneSees = 7;
    const TPosition square = TPosition::of(world.scenery.map.start());
    for (const TCreature* person : world.creatures()) {
        if (person->kind != ECreatureKind::Person || !person->position.isNear(square, AsFarAsOneSees))
            continue;
        aldric.goTo(square);
        aldric.forget();
        aldric.sendAbout<GameclientMessageGreet>(*person);
        aldric.wait(10'000);
        EXPECT_THAT(aldric.texts(), HasSubstr(person->name.toStdString() + ": "));
    }
}

TEST_F(LivingWorld, ALongAnswerStaysOverTheMapUntilItIsRead)
{
    TPeer stranger(world, "Somebody");
    stranger.goTo(world.creature("Brunhild")->position);
    stranger.say("hi");
    stranger.forget();
    stranger.say("rats", ETextMode::SpeechToNpc);
    qint64 length = 0, shown = 0;
    for (const auto& part : stranger.all<GameserverMessageTalk>()) {
        length += qint64(part.text().size());
        // As clients do.
        shown += 4000 + qint64(part.text().size()) * 4000 / 256;
    }
    constexpr int ReadInAMinute = 130 * 6;
    EXPECT_GE(shown, length * 60'000 / ReadInAMinute);
    EXPECT_GT(length, 250);
}

TEST_F(LivingWorld, EverybodyKnowsTheWordsThatHeOffers)
{
    static const QRegularExpression Offered(R"(\{(\w+)\})");
    TPeer stranger(world, "Somebody");
    for (const TCreature* person : world.creatures()) {
        if (person->kind != ECreatureKind::Person)
            continue;
        std::set<QString> heard{"bye"};
        std::vector<QString> wanted{"hi"};
        stranger.goTo(person->position);
        stranger.say("bye", ETextMode::SpeechToNpc);
        while (!wanted.empty()) {
            const QString word = wanted.back();
            wanted.pop_back();
            stranger.forget();
            stranger.say((word == "hi" ? "hi " + person->name : word).toStdString(), ETextMode::SpeechToNpc);
            const QString reply = QString::fromStdString(stranger.texts());
            EXPECT_TRUE(reply.contains(person->name + ": ") && !reply.contains("Ask me about my"))
                << person->name.toStdString() << ", " << word.toStdString() << ": " << reply.toStdString();
            for (auto words = Offered.globalMatch(reply); words.hasNext();) {
                const QString next = words.next().captured(1);
                if (heard.insert(next).second)
                    wanted.push_back(next);
            }
        }
    }
}

TEST_F(LivingWorld, PlayersTradeOnlyWhatTheyHaveSeen)
{
    TPeer brenna(world, "Brenna");
    offer(aldric, "bread", brenna.player);
    offer(brenna, "apple", aldric.player);
    EXPECT_EQ(aldric.last<GameserverMessageCounterOffer>().trader_name(), "Brenna");
    brenna.send<GameclientMessageAcceptTrade>();
    aldric.use(aldric.carried("bread"));
    EXPECT_EQ(brenna.all<GameserverMessageCloseTrade>().size(), 1u) << "a bite is missing";

    offer(aldric, "bread", brenna.player);
    offer(brenna, "apple", aldric.player);
    aldric.send<GameclientMessageAcceptTrade>();
    EXPECT_EQ(aldric.count("apple"), 0);
    brenna.send<GameclientMessageAcceptTrade>();
    EXPECT_EQ(aldric.count("apple"), 10);
    EXPECT_EQ(brenna.count("bread"), 7);
}

TEST_F(LivingWorld, TheCompanionChatsTradesAndJoins)
{
    const TPlayer& tilda = *world.character("Tilda");
    aldric.goTo(tilda.position);
    GameclientMessageTalk talk;
    talk.set_mode(int(ETextMode::PrivateMessageSent));
    talk.set_receiver("tilda");
    talk.set_text("hey");
    aldric.send(talk);
    offer(aldric, "rope", tilda);
    aldric.sendAbout<GameclientMessageInviteToParty>(tilda);
    aldric.wait(2000);
    EXPECT_EQ(QString::fromStdString(aldric.texts()).count("Tilda accepts the trade."), 1);
    aldric.send<GameclientMessageAcceptTrade>();
    EXPECT_THAT(aldric.texts(), HasSubstr("Tilda: Hello, Aldric!"));
    EXPECT_EQ(aldric.count("white pearl"), 1);
    EXPECT_EQ(markOf(aldric, tilda), EPartyMark::Member);
}

TEST_F(LivingWorld, WordsReachOnlyThoseTheyAreMeantFor)
{
    TPeer brenna(world, "Brenna");
    brenna.goTo(aldric.player.position + QPoint(-3, 0));
    aldric.say("a secret", ETextMode::Whisper);
    aldric.say("aloud");
    EXPECT_THAT(brenna.texts(), AllOf(HasSubstr("Aldric: aloud"), Not(HasSubstr("secret"))));

    aldric.send<GameclientMessageOpenChannel>();
    GameclientMessageJoinChannel join;
    join.set_channel_id(aldric.last<GameserverMessageOpenOwnChannel>().channel_id());
    brenna.send(join);
    EXPECT_TRUE(brenna.all<GameserverMessageOpenChannel>().empty());
    GameclientMessageInviteToChannel invite;
    invite.set_name("Brenna");
    aldric.send(invite);
    brenna.send<GameclientMessageGetChannels>();
    EXPECT_EQ(brenna.last<GameserverMessageChannels>().channels_size(), 5);
    brenna.send(join);
    GameclientMessageTalk talk;
    talk.set_mode(int(ETextMode::ChannelStatement));
    talk.set_channel_id(join.channel_id());
    talk.set_text("among us");
    brenna.send(talk);
    EXPECT_EQ(aldric.last<GameserverMessageTalk>().channel_id(), join.channel_id());

    aldric.send<GameclientMessageQuitGame>();
    EXPECT_EQ(brenna.all<GameserverMessageCloseChannel>().size(), 1u);
    EXPECT_EQ(brenna.last<GameserverMessageBuddyStatusChange>().buddy().buddy_id(), aldric.player.id);
    EXPECT_EQ(brenna.last<GameserverMessageBuddyStatusChange>().buddy().status(), 0);
}

TEST_F(LivingWorld, WhoIsOnlineGetsPrivateMessagesAlsoWhileHeLiesDead)
{
    TPeer brenna(world, "Brenna");
    const auto isHeard = [&] {
        brenna.forget();
        GameclientMessageTalk talk;
        talk.set_mode(int(ETextMode::PrivateMessageSent));
        talk.set_receiver("Brenna");
        talk.set_text("Get up!");
        aldric.send(talk);
        return QString::fromStdString(brenna.texts()).contains("Get up!");
    };
    kill(world, brenna.player);
    EXPECT_TRUE(isHeard());
    brenna.send<GameclientMessageQuitGame>();
    logOut(world, brenna.player);
    EXPECT_FALSE(isHeard());
    EXPECT_THAT(aldric.texts(), HasSubstr("Brenna is not in the world"));
}

TEST_F(LivingWorld, ChannelsAreJoinedAtTheDoorAndKeptUntilTheLogout)
{
    GameclientMessageTalk talk;
    talk.set_mode(int(ETextMode::ChannelStatement));
    talk.set_channel_id(quint32(world.scenery.rules.all("channel").front().id));
    talk.set_text("still here");
    const auto isHeard = [&](TPeer& speaker) {
        speaker.forget();
        speaker.send(talk);
        return speaker.all<GameserverMessageTalk>().size() == 1;
    };
    kill(world, aldric.player);
    GameclientMessageJoinChannel join;
    join.set_channel_id(talk.channel_id());
    aldric.send(join);
    aldric.send<GameclientMessageEnterWorld>();
    EXPECT_TRUE(isHeard(aldric));
    kill(world, aldric.player);
    aldric.send<GameclientMessageEnterWorld>();
    EXPECT_TRUE(isHeard(aldric));

    kill(world, aldric.player);
    aldric.send<GameclientMessageQuitGame>();
    TPeer again(world, "Aldric");
    EXPECT_FALSE(isHeard(again));
}

TEST_F(LivingWorld, TheTournamentsCharactersHaveTheirOwnFaces)
{
    std::vector<TAccount::TCharacter>& ofAccount = aldric.player.account->characters;
    std::swap(ofAccount[0], ofAccount[1]); // Brenna becomes the main character.
    aldric.send<GameclientMessageTournamentInformation>();
    const auto characters = aldric.last<GameserverMessageTournamentInformation>().characters();
    EXPECT_EQ(characters.regular_character().name(), "Aldric the Late");
    EXPECT_EQ(int(characters.regular_character().outfit().look_type()), aldric.player.outfit.look);
    EXPECT_EQ(int(characters.restricted_character().outfit().look_type()), world.character("Brenna")->outfit.look);
}

TEST(LivingWorlds, TellOfTheSameTournament)
{
    constexpr int UntilItRuns = 9 * 60 * 1000, PageOfCharacter = 1;
    const auto accounts = std::make_shared<TAccounts>();
    TWorld emberlake(1, accounts), silverfen(2, accounts);
    for (TWorld* world : {&emberlake, &silverfen}) {
        world->isStill = true;
        world->advance(UntilItRuns);
    }
    TPeer fenna(emberlake, "Fenna"), dagny(silverfen, "Dagny");
    fenna.send<GameclientMessageTournamentTicketAction>();
    const auto board = [](TPeer& peer) {
        peer.wait(2 * 60 * 1000);
        GameclientMessageTournamentLeaderboard request;
        request.set_kind(PageOfCharacter);
        request.set_character_name("Fenna the Late");
        peer.send(request);
        return peer.last<GameserverMessageTournamentLeaderboard>().SerializeAsString();
    };
    const std::string ofEmberlake = board(fenna);
    EXPECT_THAT(ofEmberlake, HasSubstr("Fenna the Late"));
    EXPECT_EQ(board(dagny), ofEmberlake);
}

TEST_F(LivingWorld, ATicketEndsWithItsTournamentAndPays)
{
    constexpr int Round = 20 * 60 * 1000;
    TAccount& account = *aldric.player.account;
    const int tournamentCoins = account.record<TPurse>().tournamentCoins;
    account.record<TPurchases>().pieces[RestrictedTicket] = 1;
    aldric.wait(Round - 1000);
    EXPECT_EQ(account.record<TPurse>().tournamentCoins, tournamentCoins) << "it isn't over yet";
    aldric.wait(2000);
    const int won = account.record<TPurse>().tournamentCoins - tournamentCoins;
    EXPECT_GT(won, 0);
    EXPECT_THAT(aldric.texts(), HasSubstr("you have won " + std::to_string(won) + " tournament coins"));
    EXPECT_EQ(account.record<TPurchases>().count(RestrictedTicket), 0) << "he may buy the next one";
    aldric.wait(Round);
    EXPECT_EQ(account.record<TPurse>().tournamentCoins, tournamentCoins + won);
}

void buyTicketInStore(TPeer& buyer, int vocation)
{
    constexpr int Offer = 1601, Ticket = 11;
    GameclientMessageBuyStoreOffer purchase;
    purchase.set_offer_id(Offer);
    purchase.set_product_kind(Ticket);
    purchase.set_third_text("There");
    purchase.set_second_option(vocation);
    purchase.set_fourth_text("Pier");
    buyer.send(purchase);
}

TEST_F(LivingWorld, TheTournamentKnowsATicketFromTheStore)
{
    constexpr int RestrictedTicketOwned = 3, Druid = 4;
    aldric.player.account->record<TPurse>().tournamentCoins = 100;
    aldric.forget();
    buyTicketInStore(aldric, Druid);
    const auto parts = aldric.all<GameserverMessageTournamentInformation>();
    ASSERT_EQ(parts.size(), 2u) << "at once";
    EXPECT_EQ(parts[0].purchase_data().ticket_purchase_state(), RestrictedTicketOwned);
    const auto& chosen = parts[1].ticket_configuration().current();
    EXPECT_EQ(chosen.region() + ", " + chosen.starting_location(), "There, Pier");
    EXPECT_EQ(chosen.vocation(), Druid);
}

TEST_F(LivingWorld, TheStoreSellsNoSecondTicket)
{
    constexpr int Registration = 9 * 60 * 1000, Druid = 4;
    int& coins = aldric.player.account->record<TPurse>().tournamentCoins;
    coins = 100;
    aldric.wait(Registration);
    aldric.send<GameclientMessageTournamentTicketAction>();
    buyTicketInStore(aldric, Druid);
    EXPECT_EQ(coins, 100);
}

TEST_F(LivingWorld, TheTournamentLimitsOnlyWhoHasATicket)
{
    constexpr int Minute = 60, Day = 24 * 60 * Minute, Running = 11 * Minute;
    world.hostsTournament = true;
    const auto secondsAfter = [&](int minutes) {
        aldric.wait(minutes * Minute * 1000);
        return int(aldric.last<GameserverMessagePlayerDataTournament>().total_remaining_seconds());
    };
    EXPECT_EQ(secondsAfter(1), Day);
    EXPECT_EQ(int(aldric.last<GameserverMessagePlayerDataTournament>().daily_remaining_seconds()), Day);
    aldric.player.account->record<TPurchases>().pieces[RestrictedTicket] = 1;
    EXPECT_EQ(secondsAfter(6), 0) << "it hasn't begun";
    EXPECT_EQ(secondsAfter(5), Running - 3 * Minute);
    EXPECT_EQ(secondsAfter(10), Day) << "it is over";
}

TEST_F(LivingWorld, ATrackedCharacterAndTheRanksAreToldTogether)
{
    enum ETopic { OwnCharacter, OwnRank };
    world.hostsTournament = true;
    const auto subscribe = [&](ETopic topic, bool wanted) {
        GameclientMessageSubscribeToUpdates message;
        message.set_topic(topic);
        message.set_subscribe(wanted);
        aldric.send(message);
    };
    const auto countBoards = [&] {
        aldric.forget();
        aldric.wait(60'000);
        return aldric.all<GameserverMessageTournamentLeaderboard>().size();
    };
    subscribe(OwnRank, true);
    subscribe(OwnCharacter, true);
    EXPECT_THAT(aldric.texts(), HasSubstr("Aldric the Late has "));
    EXPECT_EQ(countBoards(), 4u);
    EXPECT_THAT(aldric.texts(), HasSubstr("Aldric the Late has "));
    subscribe(OwnCharacter, false);
    EXPECT_EQ(countBoards(), 4u);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("Aldric the Late has ")));
    TPeer(world, "Brenna").send<GameclientMessageQuitGame>();
    EXPECT_EQ(countBoards(), 4u) << "another character of the account has left";
    subscribe(OwnRank, false);
    EXPECT_EQ(countBoards(), 0u);
}

TEST_F(LivingWorld, APartyOutlivesItsLeader)
{
    TPeer brenna(world, "Brenna");
    TPeer corvin(world, "Corvin");
    for (TPeer* guest : {&brenna, &corvin}) {
        aldric.sendAbout<GameclientMessageInviteToParty>(guest->player);
        EXPECT_EQ(markOf(*guest, aldric.player), EPartyMark::Host);
        EXPECT_EQ(markOf(aldric, guest->player), EPartyMark::Guest);
        guest->sendAbout<GameclientMessageJoinParty>(aldric.player);
    }
    EXPECT_EQ(markOf(corvin, aldric.player), EPartyMark::Leader);
    aldric.send<GameclientMessageQuitGame>();
    EXPECT_EQ(markOf(corvin, aldric.player), EPartyMark::None);
    EXPECT_EQ(markOf(corvin, brenna.player), EPartyMark::Leader);
    corvin.send<GameclientMessageLeaveParty>();
    EXPECT_EQ(markOf(brenna, brenna.player), EPartyMark::None);

    brenna.sendAbout<GameclientMessageInviteToParty>(corvin.player);
    corvin.sendAbout<GameclientMessageJoinParty>(brenna.player);
    EXPECT_EQ(markOf(corvin, brenna.player), EPartyMark::Leader);
    kill(world, corvin.player);
    EXPECT_EQ(markOf(corvin, brenna.player), EPartyMark::None) << "also for who lies dead";
}

TEST_F(LivingWorld, APartyHuntsOnUnderAnotherLeader)
{
    enum { MarketPrices, LeadersPrices, ChangePrices = 1 };
    TPeer brenna(world, "Brenna");
    TPeer corvin(world, "Corvin");
    TPeer fenna(world, "Fenna");
    const auto huntOf = [](TPeer& member) {
        member.wait(1000);
        return member.last<GameserverMessagePartyHuntAnalyser>();
    };
    for (TPeer* guest : {&brenna, &corvin}) {
        aldric.sendAbout<GameclientMessageInviteToParty>(guest->player);
        guest->sendAbout<GameclientMessageJoinParty>(aldric.player);
    }
    GameclientMessagePartyHuntAnalyser prices;
    prices.set_action(ChangePrices);
    prices.set_value(LeadersPrices);
    aldric.send(prices);
    corvin.player.health -= 9;
    heal(world, corvin.player, 9);
    EXPECT_EQ(huntOf(brenna).loot_type(), LeadersPrices);
    aldric.wait(60'000);

    aldric.sendAbout<GameclientMessagePassLeadership>(brenna.player);
    brenna.sendAbout<GameclientMessagePassLeadership>(corvin.player);
    aldric.send<GameclientMessageLeaveParty>();
    aldric.sendAbout<GameclientMessageInviteToParty>(fenna.player);
    const auto hunt = huntOf(brenna);
    EXPECT_EQ(hunt.party_leader_id(), corvin.player.id);
    EXPECT_GE(hunt.session_seconds(), 60u);
    EXPECT_EQ(hunt.loot_type(), MarketPrices) << "nobody knows the new leader's";
    const auto healing = testing::Property(&PartyMemberStats::healing, 9u);
    EXPECT_THAT(hunt.members(), testing::Contains(healing));
    EXPECT_THAT(huntOf(aldric).members(), testing::Not(testing::Contains(healing))) << "he leads another party now";
}

TEST_F(LivingWorld, APartySharesItsExperienceWithWhoIsNear)
{
    TPeer brenna(world, "Brenna");
    aldric.player.party = {.leader = &aldric.player, .invited = {}, .sharesExperience = true};
    brenna.player.party.leader = &aldric.player;
    const auto earned = [&](int distance) {
        brenna.goTo(aldric.player.position + QPoint(0, distance));
        const qint64 before = brenna.player.experience;
        earnExperience(world, aldric.player, 100);
        return brenna.player.experience - before;
    };
    EXPECT_EQ(earned(20), 50);
    EXPECT_EQ(earned(40), 0);
}

TEST_F(LivingWorld, WhoWantsSomethingOfAFriendIsToldWhatLeadsToIt)
{
    TPeer brenna(world, "Brenna");
    const auto answer = [&]<typename TMessage>(TMessage message) {
        brenna.forget();
        message.set_creature_id(aldric.player.id);
        brenna.send(message);
        return brenna.texts();
    };
    brenna.player.tactics.sparesPlayers = true;
    EXPECT_THAT(answer(GameclientMessageAttack()), HasSubstr("For the menu, right-click Aldric in the battle list"));
    aldric.sendAbout<GameclientMessageInviteToParty>(brenna.player);
    EXPECT_THAT(brenna.texts(), HasSubstr("To join, right-click Aldric in the battle list"));
    answer(GameclientMessageJoinParty());
    EXPECT_THAT(aldric.texts(), HasSubstr("Brenna has joined the party."));
    GameclientMessageShareExperience sharing;
    sharing.set_active(true);
    aldric.send(sharing);
    EXPECT_THAT(brenna.texts(), HasSubstr("The party shares its experience now."));

    EXPECT_THAT(answer(GameclientMessageJoinAggression()), HasSubstr("Aldric fights no other player."));
    aldric.player.target = world.character("Tilda");
    EXPECT_THAT(answer(GameclientMessageJoinAggression()), HasSubstr("To help, attack Tilda, too."));
    aldric.player.target = nullptr;

    EXPECT_THAT(answer(GameclientMessageFollow()), Not(HasSubstr("out of sight")));
    brenna.goTo(aldric.player.position + QPoint(0, 20));
    EXPECT_THAT(answer(GameclientMessageFollow()), HasSubstr("Aldric is out of sight."));
}

TEST_F(LivingWorld, OthersSeeANewOutfitAndInspectItWithLeave)
{
    TPeer brenna(world, "Brenna");
    aldric.send<GameclientMessageGetOutfit>();
    const auto choice = aldric.last<GameserverMessageOutfit>();
    GameclientMessageSetOutfit dress;
    dress.mutable_outfit()->set_look_type(choice.outfits(3).look_type());
    dress.mutable_mount_data()->set_mount_id(choice.mounts(0).look_type());
    aldric.send(dress);
    GameclientMessageMount mount;
    mount.set_mounted(true);
    aldric.send(mount);
    const CreatureData seen = brenna.last<GameserverMessageCreatureOutfit>().creature();
    EXPECT_EQ(seen.outfit().look_type(), choice.outfits(3).look_type());
    EXPECT_EQ(seen.mount_outfit().look_type(), choice.mounts(0).look_type());

    enum { Allow = 3, Inspect = 4 };
    const auto ask = [](TPeer& peer, int kind, const TPeer& other) {
        GameclientMessageInspectPlayer message;
        message.set_kind(kind);
        message.set_player_id(other.player.id);
        peer.send(message);
    };
    ask(brenna, Inspect, aldric);
    EXPECT_TRUE(brenna.all<GameserverMessageInspectionList>().empty());
    ask(aldric, Allow, brenna);
    ask(brenna, Inspect, aldric);
    EXPECT_EQ(brenna.last<GameserverMessageInspectionList>().entries().rbegin()->name(), "Aldric");
}

TEST_F(LivingWorld, KeepsVipGroupsAndSearchOptions)
{
    GameclientMessageBuddyGroup group;
    group.mutable_add()->set_name("Anglers");
    aldric.send(group);
    EXPECT_EQ(aldric.last<GameserverMessageBuddyGroupData>().groups(2).group_name(), "Anglers");

    TPeer brenna(world, "Brenna");
    GameclientMessageUpdateExivaOptions options;
    options.mutable_options()->set_fifth_flag(true);
    options.mutable_options()->add_first_names("Corvin");
    brenna.send(options);
    EXPECT_EQ(brenna.last<GameserverMessageUpdateExivaOptions>().options().first_names_size(), 1);
    aldric.say("exiva \"Brenna");
    EXPECT_THAT(aldric.texts(), HasSubstr("doesn't want to be found"));
    TPeer corvin(world, "Corvin");
    corvin.say("exiva \"Brenna");
    EXPECT_THAT(corvin.texts(), HasSubstr("steps away"));
}

TEST_F(LivingWorld, ChecksTheAuctionOfACharacter)
{
    enum { AskConditions, AskHighlights, Check };
    constexpr int OptionalPvp = 1;
    GameclientMessageCharacterTradeConfigurationAction action;
    world.hasOptionalPvp = true;
    for (const int kind : {AskHighlights, AskConditions}) {
        action.set_action(kind);
        aldric.send(action);
    }
    EXPECT_EQ(aldric.all<GameserverMessageCharacterTradeConfiguration>().size(), 4u);
    EXPECT_EQ(aldric.last<GameserverMessageCharacterTradeConfiguration>().base_data().world_pvp_type(), OptionalPvp);
    action.set_action(Check);
    action.mutable_request()->set_first_value(1);
    action.mutable_request()->set_second_value(
        aldric.last<GameserverMessageCharacterTradeConfiguration>().base_data().value_8());
    aldric.send(action);
    EXPECT_THAT(aldric.last<GameserverMessageCharacterTradeConfiguration>().summary().summary_lines(),
                ElementsAre(HasSubstr("first bid")));
}

TEST_F(LivingWorld, TakesTheFeeForTheAuctionOfACharacter)
{
    constexpr int Confirm = 3, Week = 7 * 24 * 60 * 60;
    GameclientMessageCharacterTradeConfigurationAction action;
    action.set_action(Confirm);
    action.mutable_request()->set_first_value(100);
    action.mutable_request()->set_second_value(quint32(world.date()) + Week);
    TAccount& account = *aldric.player.account;
    const int coins = account.coins, transferableCoins = account.transferableCoins;
    aldric.send(action);
    EXPECT_EQ(account.coins, coins - 15);
    EXPECT_EQ(account.transferableCoins, transferableCoins - 15);
    EXPECT_EQ(account.record<TPurse>().history.front().amount, -15);

    account.transferableCoins = 14;
    aldric.send(action);
    EXPECT_EQ(account.transferableCoins, 14);
    EXPECT_THAT(aldric.last<GameserverMessageCharacterTradeConfiguration>().summary().summary_lines(),
                ElementsAre(HasSubstr("The fee takes 15 coins")));
}
