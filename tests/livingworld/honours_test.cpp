#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"
#include "velmoprotobuf/protocol/friends.pb.h"
#include "world/subjects/bestiary.h"
#include "world/subjects/death.h"
#include "world/subjects/honours.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/quests.h"

using namespace localworld;
using testing::HasSubstr;
using testing::Not;

namespace {

int numberOf(TWorld& world, const char* kind, const char* name)
{
    return world.scenery.rules.find(kind, name).id;
}

}

TEST_F(LivingWorld, HonoursComeAtOnceWithAMessage)
{
    constexpr int Second = 1000;
    const auto hasTitle = [&](const char* title) {
        return honoursOf(world, aldric.player).titles.contains(numberOf(world, "title", title));
    };
    TPeer brenna(world, "Brenna");
    aldric.wait(Second);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("You have earned"))) << "what he has had for long is no news";
    const int pointsBefore = achievementPoints(world, aldric.player);

    finishAllQuests(aldric.player);
    for (int fall = 0; fall < 5; ++fall)
        noteDeed(aldric.player, "fall");
    noteDeed(brenna.player, "fall without a rope");
    kill(world, spawn(world, "Behemoth", aldric.player.position + QPoint(1, 0)), &aldric.player);
    aldric.wait(Second);
    for (const char* title : {"Sheep Counter", "Still Lost", "Strongest Arm"}) {
        EXPECT_TRUE(hasTitle(title)) << title;
        EXPECT_THAT(aldric.texts(), HasSubstr(std::string("You have earned the title \"") + title));
    }
    EXPECT_THAT(aldric.texts(), HasSubstr("Achievement: Counts to Six. You can count to six."));
    EXPECT_THAT(brenna.texts(), HasSubstr("Achievement: Rope? What Rope? You have jumped"));
    EXPECT_GT(achievementPoints(world, aldric.player), pointsBefore);
    aldric.forget();
    aldric.wait(Second);
    EXPECT_THAT(aldric.texts(), Not(HasSubstr("You have earned")));
}

TEST_F(LivingWorld, TheRichestKeepsHisTitleAsLongAsHeIsIt)
{
    constexpr int Second = 1000, WearTitle = 14;
    const auto choose = [&](const char* title) {
        GameclientMessageFriendSystemAction message;
        message.set_action(WearTitle);
        message.set_byte_value(quint32(numberOf(world, "title", title)));
        aldric.send(message);
    };
    const auto shownWith = [&](qint64 gold) {
        aldric.player.bankBalance = gold;
        aldric.wait(Second);
        return wornTitle(world, aldric.player);
    };
    EXPECT_EQ(shownWith(0), "Lake Angler");
    choose("Richest Purse");
    choose("Weatherproof");
    EXPECT_EQ(shownWith(0), "") << "he has chosen it beforehand";
    EXPECT_EQ(shownWith(10'000'000), "Richest Purse") << "the other one is for ever, so he must earn it first";
    EXPECT_EQ(shownWith(0), "");
    EXPECT_EQ(shownWith(10'000'000), "Richest Purse");
}

TEST_F(LivingWorld, WhatIsOnlyThereForItsAchievementIsUsedWithoutAWord)
{
    constexpr int Second = 1000;
    aldric.wait(Second);
    for (const auto& [thing, achievement] : {std::pair("well", "Wet Feet"), {"bed", "The Wrong Bed"}}) {
        const TObjectPointer object = onMap(thing);
        aldric.goTo(*object->field + QPoint(1, 0));
        aldric.forget();
        aldric.use(object);
        aldric.wait(Second);
        EXPECT_THAT(aldric.texts(), HasSubstr(achievement));
        EXPECT_THAT(aldric.texts(), Not(HasSubstr("You can't use that."))) << thing;
    }
}

TEST_F(LivingWorld, ADragonIsSeenWhereTheMapShowsIt)
{
    constexpr int TenSeconds = 10'000;
    aldric.goTo(meadow());
    TCreature& dragon = spawn(world, "Dragon", meadow());
    for (const auto& [distance, isSeen] : {std::pair(QPoint(0, -6), false), {{7, -5}, true}}) {
        world.move(dragon, aldric.player.position + distance);
        aldric.wait(TenSeconds);
        EXPECT_EQ(honoursOf(world, aldric.player).achievements.contains(numberOf(world, "secret", "A Long Look")),
                  isSeen);
    }
}

/// A line that nobody has and nothing gives would only look like something to reach.
TEST_F(LivingWorld, EachHonourCanBeEarned)
{
    for (const char* kind : {"found", "secret", "title"}) {
        for (const TThing& honour : world.scenery.rules.all(kind)) {
            const QStringList ways = {"did", "quest", "knows", "explores", "rewards", "streak", "houses", "richest"};
            EXPECT_TRUE(std::ranges::any_of(ways, [&](const QString& way) { return honour.value(way) != ""; }))
                << honour.name.toStdString();
        }
    }
    EXPECT_EQ(world.scenery.rules.all("found").size(), world.scenery.things.all("achievement").size());
}

TEST_F(LivingWorld, WhoKnowsCreaturesCompletelyHasTheirCharmPoints)
{
    TPeer dagny(world, "Dagny");
    EXPECT_GT(charmPointsOf(dagny.player), 0);
}
