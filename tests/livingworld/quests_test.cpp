#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/clientconnection.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/clienttrade.pb.h"
#include "velmoprotobuf/protocol/quests.pb.h"
#include "velmoprotobuf/protocol/servereffects.pb.h"
#include "velmoprotobuf/protocol/servernotices.pb.h"
#include "velmoprotobuf/protocol/serverplayer.pb.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"
#include "world/marks.h"
#include "world/subjects/belongings.h"
#include "world/subjects/death.h"
#include "world/subjects/fight.h"
#include "world/subjects/honours.h"
#include "world/subjects/hunting.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/newcomers.h"
#include "world/subjects/questbook.h"
#include "world/subjects/quests.h"

using namespace localworld;
using testing::HasSubstr;
using testing::Not;

namespace {

void killAll(TPeer& peer, const QString& race, int count, const QString& districtName)
{
    const TMapDistrict& district =
        *std::ranges::find(peer.world.scenery.map.districts(), districtName, &TMapDistrict::name);
    const QPoint place = district.middles.empty() ? district.cellar.center() : district.middles.front();
    for (; count > 0; --count) {
        TCreature& victim =
            spawn(peer.world, race, {place.x(), place.y(), std::max(district.floor, TLocalMap::GroundFloor)});
        kill(peer.world, victim, &peer.player);
    }
    peer.read();
}

/// Does what the step wants. If the player lacks the price, he is given it first.
void play(TPeer& peer, const TQuestGoal& goal)
{
    TWorld& world = peer.world;
    for (const TPortion& price : world.scenery.portions(goal.price)) {
        if (!peer.carried(price.type->name))
            give(world, peer.player, *price.type, price.amount);
    }
    if (!goal.person.isEmpty()) {
        peer.goTo(world.creature(goal.person)->position);
        peer.say("bye");
        peer.say("hi " + goal.person.toStdString());
        peer.say(goal.answers.begin()->first.toStdString(), ETextMode::SpeechToNpc);
    }
    if (!goal.killed.isEmpty())
        killAll(peer, goal.killed.front(), goal.count, goal.district);
    for (const TCreature* creature : world.creatures()) {
        if (goal.visited.contains(creature->name))
            peer.goTo(creature->position);
    }
    if (!goal.place)
        return;
    peer.goTo(*goal.place);
    for (int i = 0; i < goal.count; ++i) {
        if (const TObjectPointer there = world.fields[*goal.place].find(goal.tool))
            peer.use(there);
        else if (const TObjectPointer tool = peer.carried(goal.tool))
            tool->type->thing->has("multiuse") ? peer.useOn(tool, *goal.place) : peer.use(tool);
    }
}

std::string tracked(TPeer& peer)
{
    const auto message = peer.last<GameserverMessageTrackQuestflags>();
    std::string lines;
    for (const QuestflagInfo& step : message.questflags())
        lines += step.quest_line_name() + '/' + step.quest_line_part() + ": " + step.description() + '\n';
    return lines;
}

}

TEST(Quests, NameOnlyWhatThereIs)
{
    const TScenery& scenery = TScenery::instance();
    for (const TQuest& quest : allQuests()) {
        for (const TQuestStep& step : quest.steps) {
            SCOPED_TRACE(step.name.toStdString());
            const TQuestGoal& goal = step.goal;
            EXPECT_NO_THROW(scenery.portions(step.reward));
            EXPECT_NO_THROW(scenery.portions(goal.price));
            EXPECT_TRUE(goal.person.isEmpty() || scenery.rules.findOrNull("person", goal.person));
            EXPECT_TRUE(goal.tool.isEmpty() || scenery.findType(goal.tool));
            for (const QString& race : goal.killed)
                EXPECT_TRUE(scenery.rules.findOrNull("monster", race)) << race.toStdString();
            EXPECT_EQ(std::ranges::count(scenery.map.districts(), goal.district, &TMapDistrict::name),
                      !goal.killed.isEmpty());
        }
    }
}

TEST(Quests, HaveInstructionsThatFitTheTracker)
{
    constexpr int FourLines = 90;
    for (const TQuest& quest : allQuests()) {
        for (const TQuestStep& step : quest.steps)
            EXPECT_LE(step.instruction.size(), FourLines) << step.instruction.toStdString();
    }
}

TEST(Quests, HaveInstructionsThatNameNobodyWhoReadsThemOut)
{
    for (const TQuest& quest : allQuests()) {
        QStringList persons;
        for (const TQuestStep& step : quest.steps) {
            SCOPED_TRACE(step.instruction.toStdString());
            persons += step.goal.person;
            for (const QString& person : persons) {
                const bool onlyWaitsForWord = person == step.goal.person && step.goal.price.isEmpty();
                EXPECT_TRUE(onlyWaitsForWord || person.isEmpty() || !step.instruction.contains(person))
                    << "he would speak of himself like a stranger";
            }
        }
    }
}

TEST_F(LivingWorld, AQuestIsPlayedFromItsFirstWordToItsReward)
{
    TPeer stranger(world, "Somebody");
    const TCreature& brunhild = *world.creature("Brunhild");
    EXPECT_EQ(speechMark(stranger.player, brunhild), ESpeechMark::HasQuest);
    stranger.goTo(brunhild.position);
    stranger.say("hi");
    stranger.say("work", ETextMode::SpeechToNpc);
    EXPECT_THAT(stranger.texts(), AllOf(HasSubstr("matter of the {rats}"), HasSubstr("Ask me about {rats}.")));

    stranger.say("rats", ETextMode::SpeechToNpc);
    EXPECT_EQ(stranger.count("leather cap"), 1);
    stranger.say("rats", ETextMode::SpeechToNpc);
    EXPECT_THAT(
        stranger.texts(),
        HasSubstr("We aren't done yet. Kill giant rats below the inn, the red roof north of the pier: 0 of 5."));
    EXPECT_EQ(speechMark(stranger.player, brunhild), ESpeechMark::Trader);
    stranger.send<GameclientMessageGetQuestLog>();
    ASSERT_EQ(stranger.last<GameserverMessageQuestLog>().quest_lines_size(), 1);
    GameclientMessageGetQuestLine question;
    question.set_quest_id(2);
    stranger.send(question);
    EXPECT_EQ(stranger.last<GameserverMessageQuestLine>().quest_flags_size(), 2);

    killAll(stranger, "Giant Rat", 4, "Under the Village");
    killAll(stranger, "Giant Rat", 1, "Lake Velm");
    EXPECT_THAT(tracked(stranger), HasSubstr("4 of 5")) << "the rats on the pier are none of Brunhild's";
    EXPECT_THAT(stranger.texts(), HasSubstr("That one doesn't count."));
    killAll(stranger, "Giant Rat", 2, "Under the Village");
    EXPECT_THAT(tracked(stranger), HasSubstr("Rats in the Cellar/3. Good news"));
    EXPECT_EQ(speechMark(stranger.player, brunhild), ESpeechMark::WaitsForPlayer);

    const qint64 gold = cashOf(world, stranger.player);
    stranger.say("rats", ETextMode::SpeechToNpc);
    EXPECT_GE(cashOf(world, stranger.player), gold + 60);
    EXPECT_THAT(tracked(stranger), HasSubstr("Greet Wenna")) << "who has work for him";
    stranger.send<GameclientMessageGetQuestLog>();
    EXPECT_TRUE(stranger.last<GameserverMessageQuestLog>().quest_lines(0).completed());
    constexpr int RatCatcher = 5;
    EXPECT_TRUE(honoursOf(world, stranger.player).titles.contains(RatCatcher));
}

TEST_F(LivingWorld, SheepAreCountedWhoeverWalksUpToWhom)
{
    TPeer dagny(world, "Dagny");
    dagny.goTo(world.creature("Wenna")->position);
    TCreature& waiting = spawn(world, "Sheep", dagny.player.position);
    dagny.say("hi");
    EXPECT_THAT(dagny.texts(), AllOf(HasSubstr("my {sheep}?"), Not(HasSubstr("the matter of"))));
    dagny.say("sheep", ETextMode::SpeechToNpc);
    EXPECT_THAT(tracked(dagny), HasSubstr("1 of 6")) << "it stands there already";
    world.lift(waiting);

    dagny.goTo(meadow());
    TCreature& shy = spawn(world, "Sheep", dagny.player.position + QPoint(3, 0));
    TCreature& curious = spawn(world, "Sheep", dagny.player.position + QPoint(-3, 0));
    dagny.forget();
    dagny.goTo(shy.position + QPoint(-1, 0));
    EXPECT_THAT(tracked(dagny), HasSubstr("2 of 6"));
    EXPECT_THAT(dagny.texts(), HasSubstr("2 of 6")) << "the tracker may be closed";
    world.move(curious, dagny.player.position + QPoint(-1, 0));
    EXPECT_THAT(tracked(dagny), HasSubstr("3 of 6"));
    EXPECT_FALSE(nearestUncounted(world, dagny.player)->position.isNear(dagny.player.position));
    world.move(curious, dagny.player.position + QPoint(-1, 1));
    EXPECT_THAT(tracked(dagny), HasSubstr("3 of 6"));
}

TEST_F(LivingWorld, TheSixthSheepKeepsItsSecretUntilAllAreCounted)
{
    TPeer dagny(world, "Dagny");
    dagny.goTo(world.creature("Wenna")->position);
    dagny.say("hi");
    dagny.say("work", ETextMode::SpeechToNpc);
    EXPECT_THAT(dagny.texts(), HasSubstr("Ask me about {sheep}."));

    const TCreature& sheep = *world.creature("The Sixth Sheep");
    dagny.goTo(sheep.position + QPoint(1, 0));
    dagny.forget();
    dagny.sendAbout<GameclientMessageGreet>(sheep);
    dagny.say("wolf", ETextMode::SpeechToNpc);
    dagny.goTo(meadow());
    EXPECT_THAT(dagny.texts(), AllOf(HasSubstr("Baa."), Not(HasSubstr("Ask me")), Not(HasSubstr("Fare well"))));
}

TEST_F(LivingWorld, NobodySpeaksOfHimselfLikeAStranger)
{
    TPeer newt(world, "Newt");
    const auto ask = [&](const char* word) {
        newt.forget();
        newt.say(word, ETextMode::SpeechToNpc);
        return newt.texts();
    };
    play(newt, allQuests()[0].steps[0].goal);
    EXPECT_THAT(ask("work"), HasSubstr("We aren't done yet. Kill giant rats")) << "Brunhild knows where she stands";

    for (const size_t step : {0, 1, 2})
        play(newt, allQuests()[1].steps[step].goal);
    newt.goTo(world.creature("Wenna")->position);
    EXPECT_THAT(ask("hi"), AllOf(HasSubstr("my {sheep}?"), Not(HasSubstr("the matter of"))));
    EXPECT_THAT(ask("work"), HasSubstr("Ask me about {sheep}."));
    EXPECT_THAT(ask("sheep"), HasSubstr("So which is it, {six} or {wolf}?"));
}

TEST_F(LivingWorld, WhoIsTooWeakForAQuestOnlyHearsOfIt)
{
    TPeer newt(world, "Newt");
    for (const TQuest& quest : allQuests()) {
        for (const TQuestStep& step : quest.steps) {
            if (quest.level == 1)
                play(newt, step.goal);
        }
    }
    EXPECT_EQ(tracked(newt), "");
    newt.say("work", ETextMode::SpeechToNpc);
    EXPECT_THAT(newt.texts(), HasSubstr("Hadrik's forge is cold."));

    newt.player.setLevel(1);
    newt.say("work", ETextMode::SpeechToNpc);
    EXPECT_THAT(newt.texts(), AllOf(HasSubstr("Ask again when you have grown."), Not(HasSubstr("you have made it"))));
    finishAllQuests(newt.player);
    newt.say("work", ETextMode::SpeechToNpc);
    EXPECT_THAT(newt.texts(), HasSubstr("you have made it"));
}

TEST_F(LivingWorld, WhoHasWorkWaitsWhereThePlayerClickedHer)
{
    world.isStill = false;
    TPeer dagny(world, "Dagny");
    const TCreature& wenna = *world.creature("Wenna");
    dagny.goTo(wenna.position + QPoint(3, 0));
    const TPosition place = wenna.position;
    dagny.wait(60'000);
    EXPECT_EQ(wenna.position, place);
}

TEST_F(LivingWorld, EveryQuestCanBePlayedToItsEnd)
{
    TPeer stranger(world, "Somebody");
    stranger.player.setLevel(1);
    std::vector<TQuest> quests = allQuests();
    std::ranges::stable_sort(quests, {}, &TQuest::predecessor);
    for (const TQuest& quest : quests) {
        for (const TQuestStep& step : quest.steps) {
            SCOPED_TRACE(step.name.toStdString());
            play(stranger, step.goal);
            GameclientMessageGetQuestLine question;
            question.set_quest_id(quint32(quest.id));
            stranger.send(question);
            const int known = stranger.last<GameserverMessageQuestLine>().quest_flags_size();
            const int finished = int(&step - quest.steps.data()) + 1;
            ASSERT_EQ(known, std::min(finished + 1, int(quest.steps.size()))) << stranger.texts();
        }
        EXPECT_TRUE(hasFinishedQuest(stranger.player, quest.id)) << quest.name.toStdString() << stranger.texts();
        for (const TPortion& reward : world.scenery.portions(quest.steps.back().reward))
            EXPECT_TRUE(stranger.carried(reward.type->name)) << reward.type->name.toStdString();
        EXPECT_EQ(tracked(stranger).empty(), &quest == &quests.back()) << "somebody else has work";
        stranger.forget();
    }
}

TEST_F(LivingWorld, AStepMayCostSomething)
{
    const TCreature& hadrik = *world.creature("Hadrik");
    aldric.goTo(hadrik.position);
    aldric.say("hi");
    aldric.say("forge", ETextMode::SpeechToNpc);
    EXPECT_TRUE(world.creature("Goblin Chieftain")) << "he comes with his step";
    killAll(aldric, "Goblin Chieftain", 1, "Sootgullet's Pantry");
    const TObjectPointer flint = aldric.carried("flint and steel");
    ASSERT_TRUE(flint);
    world.take(*flint);
    aldric.say("forge", ETextMode::SpeechToNpc);
    EXPECT_EQ(aldric.count("ember blade"), 0);
    give(world, aldric.player, flint);
    aldric.say("forge", ETextMode::SpeechToNpc);
    EXPECT_EQ(aldric.count("ember blade"), 1);
    EXPECT_EQ(aldric.count("flint and steel"), 0);
}

TEST_F(LivingWorld, TheTrackerFollowsTheWishesOfTheClient)
{
    EXPECT_THAT(tracked(aldric), HasSubstr("A Cold Forge/1. Cold hands"));
    aldric.send<GameclientMessageTrackQuestflags>();
    EXPECT_THAT(tracked(aldric), HasSubstr("A Cold Forge")) << "a new client remembers nothing, and takes nothing away";
    aldric.send<GameclientMessageTrackQuestflags>();
    EXPECT_EQ(tracked(aldric), "");
    GameclientMessageTrackQuestflags wish;
    wish.add_quest_ids(403);
    wish.add_quest_ids(9999);
    wish.add_quest_ids(301);
    aldric.send(wish);
    EXPECT_THAT(tracked(aldric), HasSubstr("A Cold Forge/1. Cold hands")) << "the present step for a later one";
    EXPECT_EQ(aldric.last<GameserverMessageTrackQuestflags>().questflags_size(), 1);

    kill(world, aldric.player);
    aldric.send<GameclientMessageEnterWorld>();
    aldric.send<GameclientMessageTrackQuestflags>();
    EXPECT_EQ(tracked(aldric), "") << "the client doesn't tell its wish anew after a death";
}

TEST_F(LivingWorld, NobodyBeginsAQuestThatIsFarTooHard)
{
    TPeer newt(world, "Newt");
    const auto ask = [&](const char* person, const char* word) {
        newt.goTo(world.creature(person)->position);
        newt.say("hi");
        newt.say(word, ETextMode::SpeechToNpc);
    };
    EXPECT_FALSE(newt.player.errands.contains("Father Aldous"));
    ask("Father Aldous", "whispers");
    EXPECT_THAT(newt.texts(), HasSubstr("What whispers?"));
    newt.send<GameclientMessageGetQuestLog>();
    EXPECT_EQ(newt.last<GameserverMessageQuestLog>().quest_lines_size(), 1) << "the rats";

    // A daring one keeps nobody from what is meant for him.
    newt.player.setLevel(5);
    ask("Old Tam", "ferry");
    EXPECT_THAT(newt.texts(), HasSubstr("Level 15 would do."));
    ask("Brunhild", "rats");
    killAll(newt, "Giant Rat", 5, "Under the Village");
    ask("Brunhild", "rats");
    EXPECT_THAT(tracked(newt), HasSubstr("Greet Wenna"));
}

TEST_F(LivingWorld, FatherAldousGivesOneVocation)
{
    TPeer newt(world, "Somebody");
    const TCreature& aldous = *world.creature("Father Aldous");
    newt.player.vocation = EVocation::None;
    newt.player.setLevel(3);
    newt.goTo(aldous.position);
    newt.say("hi");
    newt.say("druid", ETextMode::SpeechToNpc);
    EXPECT_EQ(newt.player.vocation, EVocation::None);
    newt.player.setLevel(4);
    newt.wait(TWorld::Beat);
    EXPECT_EQ(newt.player.errands["Father Aldous"].word, "vocation");
    newt.say("knight", ETextMode::SpeechToNpc);
    newt.say("hi");
    newt.say("yes", ETextMode::SpeechToNpc);
    EXPECT_EQ(newt.player.vocation, EVocation::None) << "he was asked too long ago";
    newt.say("knight", ETextMode::SpeechToNpc);
    newt.say("druid", ETextMode::SpeechToNpc);
    newt.say("yes", ETextMode::SpeechToNpc);
    newt.say("knight", ETextMode::SpeechToNpc);
    newt.say("yes", ETextMode::SpeechToNpc);
    EXPECT_EQ(newt.player.vocation, EVocation::Druid);
    EXPECT_EQ(newt.last<GameserverMessageSwitchPreset>().preset(), quint32(EVocation::Druid));
}

TEST_F(LivingWorld, NewcomersAreShownTheWay)
{
    world.isLively = true;
    TPeer wick(world, "Wick");
    const TCreature& brunhild = *world.creature("Brunhild");
    const auto hint = [&] { return EHint(wick.last<GameserverMessageTutorialHint>().hint_id()); };
    const auto arrows = [&] {
        wick.forget();
        wick.wait(3000);
        return wick.all<GameserverMessageGraphicalEffects>().size();
    };
    EXPECT_EQ(hint(), EHint::Welcome);
    wick.wait(3000);
    EXPECT_THAT(wick.texts(), HasSubstr("Over here, Wick!"));
    EXPECT_EQ(arrows(), 1) << "over Brunhild";
    EXPECT_TRUE(wick.last<GameserverMessageShowGameNews>().news_flag()) << "they open only with a click";

    wick.goTo(brunhild.position);
    wick.say("hi");
    wick.say("rats", ETextMode::SpeechToNpc);
    wick.goTo(currentStep(wick.player)->way.front());
    EXPECT_EQ(arrows(), 1) << "on the stairs to the cellar";

    wick.goTo(world.creature("Wenna")->position);
    wick.say("hi");
    wick.say("sheep", ETextMode::SpeechToNpc);
    EXPECT_THAT(currentStep(wick.player)->instruction.toStdString(), HasSubstr("sheep")) << "what he took up last";

    killAll(wick, "Giant Rat", 5, "Under the Village");
    EXPECT_EQ(currentStep(wick.player)->goal.person, "Brunhild");
    wick.goTo(brunhild.position);
    wick.forget();
    wick.say("hi");
    wick.say("rats", ETextMode::SpeechToNpc);
    EXPECT_TRUE(wick.all<GameserverMessageTutorialHint>().empty()) << "over what she says";
    wick.wait(10'000);
    EXPECT_EQ(hint(), EHint::Controls);
}

TEST_F(LivingWorld, NewcomersAreHelpedOnce)
{
    world.isLively = true;
    TPeer wick(world, "Wick");
    wick.wait(60'000);
    EXPECT_THAT(wick.texts(), HasSubstr("The one with the soup."));

    const TPosition home = wick.player.position;
    const TPosition wood = TPosition::of(world.scenery.map.temple()) + QPoint(6, -9);
    wick.goTo(wood);
    EXPECT_THAT(wick.texts(), HasSubstr("Not that way."));
    wick.goTo(home);
    wick.forget();
    wick.goTo(wood);
    EXPECT_THAT(wick.texts(), Not(HasSubstr("Not that way.")));

    wick.goTo(home.below());
    hurt(world, wick.player, wick.player.health * 2 / 3);
    EXPECT_THAT(wick.texts(), HasSubstr("Eat something!"));
    kill(world, wick.player);
    wick.send<GameclientMessageEnterWorld>();
    wick.wait(3000);
    EXPECT_THAT(wick.texts(), HasSubstr("Everybody does that once."));
}

TEST_F(LivingWorld, SergeantGatleyTakesTokens)
{
    int& tokens = aldric.player.account->record<TPreyPurse>().tokens;
    tokens = 25;
    aldric.goTo(world.creature("Sergeant Gatley")->position);
    aldric.say("hi");
    aldric.say("tokens", ETextMode::SpeechToNpc);
    const auto offer = aldric.last<GameserverMessageNPCOffer>();
    EXPECT_EQ(offer.currency_name(), "Task Tokens");
    EXPECT_EQ(offer.offers(0).buy_price(), 10);

    const qint64 gold = cashOf(world, aldric.player);
    GameclientMessageBuyObject purchase;
    purchase.mutable_object()->set_type_id(offer.offers(0).object().type_id());
    for (int i = 0; i < 3; ++i) {
        purchase.set_amount(1);
        aldric.send(purchase);
    }
    EXPECT_EQ(aldric.count("green backpack"), 2);
    EXPECT_EQ(tokens, 5);
    EXPECT_EQ(cashOf(world, aldric.player), gold);
}
