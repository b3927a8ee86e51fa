#include "livingworld/peer.h"
#include "world/subjects/death.h"
#include "world/subjects/fight.h"
#include "world/subjects/inhabitants.h"

using namespace localworld;

TEST_F(LivingWorld, SubjectsHearOfBlowsAndDeathsAndChangeThem)
{
    aldric.goTo(meadow());
    TCreature& cobra = spawn(world, "Cobra", aldric.player.position + QPoint(1, 0));
    world.damageFactors.push_back([](const TBlow& blow) { return blow.attacker ? 2 : 1; });
    world.experienceFactors.push_back([](const TPlayer&, const TCreature&) { return 3; });
    world.lootFactors.push_back([](const TPlayer&, const TCreature&) { return 0; });
    std::vector<int> blows;
    world.hurt.push_back([&](const TBlow& blow) { blows.push_back(blow.damage); });
    QStringList killed;
    world.killed.push_back([&](const TKill& kill) {
        EXPECT_EQ(kill.killer, &aldric.player);
        EXPECT_TRUE(kill.loot.empty());
        killed += kill.victim.name;
    });

    const qint64 experience = aldric.player.experience;
    hurt(world, cobra, 10);
    hurt(world, cobra, 30, &aldric.player);
    hurt(world, cobra, 30, &aldric.player);
    EXPECT_EQ(blows, (std::vector{10, 60, 25})) << "no more than the cobra had left";
    EXPECT_EQ(killed, QStringList("Cobra"));
    EXPECT_EQ(aldric.player.experience, experience + 3 * cobra.number("experience"));
}

TEST_F(LivingWorld, SubjectsHearWhereAPlayerStands)
{
    std::vector<TPosition> visited;
    world.visited.push_back([&](TWorld&, TPlayer& player) { visited.push_back(player.position); });
    const TPosition field = meadow();
    aldric.goTo(field);
    const TPeer brenna(world, "Brenna");
    EXPECT_EQ(visited, (std::vector{field, brenna.player.position}));
}

TEST_F(LivingWorld, SubjectsKeepARecordForEachPlayerAndEachAccount)
{
    struct TNote {
        int count = 1;
    };
    struct TNickname {
        explicit TNickname(const TPlayer& player) : text(player.name.left(2)) {}
        QString text;
    };
    TPlayer& brenna = *world.character("Brenna");
    TPlayer& tilda = *world.character("Tilda");
    aldric.player.record<TNote>().count = 5;
    aldric.player.account->record<TNote>().count = 7;
    EXPECT_EQ(aldric.player.record<TNote>().count, 5);
    EXPECT_EQ(aldric.player.record<TNickname>().text, "Al");
    EXPECT_EQ(brenna.record<TNote>().count, 1);
    EXPECT_EQ(brenna.account->record<TNote>().count, 7);
    EXPECT_EQ(tilda.account->record<TNote>().count, 1);
}

TEST(Accounts, AreTheSameInBothWorlds)
{
    const auto accounts = std::make_shared<TAccounts>();
    TWorld emberlake(1, accounts), silverfen(1, accounts);
    EXPECT_EQ(emberlake.character("Aldric")->account, silverfen.character("Dagny")->account);
    EXPECT_EQ(emberlake.character("Tilda")->account, silverfen.character("Tilda")->account);
    EXPECT_EQ(emberlake.character("Aldric")->account->mainCharacter(), "Aldric");
}
