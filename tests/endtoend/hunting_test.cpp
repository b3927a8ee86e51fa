#include "analysers/itemtrackingstorage.h"
#include "analysers/partyhuntstorage.h"
#include "cyclopedia/itempricestorage.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "shared/numbers.h"
#include "world/subjects/belongings.h"
#include "world/subjects/fight.h"
#include "world/subjects/inhabitants.h"

#include <QClipboard>
#include <QElapsedTimer>
#include <QGuiApplication>
#include <QQuickItem>

using namespace localworld;
using velmo::cyclopedia::TPartyMemberData;

namespace {

/// What the world has told Aldric's client of his hunt.
struct TSent {
    int dealt = 0;
    int taken = 0;
    int healed = 0;
    int kills = 0;
    /// Left by those killed, whoever takes it.
    int droppedGold = 0;
    int gold = 0;
    /// What the gold and the things are worth.
    int loot = 0;
    int supplies = 0;
};

class Hunting : public Play {
protected:
    Hunting()
    {
        world().hurt.push_back([this](const TBlow& blow) {
            sent.dealt += blow.attacker == &aldric() ? blow.damage : 0;
            sent.taken += &blow.victim == &aldric() ? blow.damage : 0;
        });
        world().healed.push_back(
            [this](TCreature& creature, int points) { sent.healed += &creature == &aldric() ? points : 0; });
        world().killed.push_back([this](const TKill& kill) {
            sent.kills += kill.killer == &aldric();
            sent.droppedGold += countByType(kill.loot)[goldCoin().id];
        });
        world().looted.push_back([this](TPlayer&, const TObjectType& type, int pieces) {
            const bool isGold = type.name == "gold coin";
            sent.gold += isGold ? pieces : 0;
            sent.loot += pieces * (isGold ? 1 : valueOf(type));
        });
        world().usedUp.push_back([this](TPlayer&, const TObjectType& type) { sent.supplies += valueOf(type); });
    }

    const TObjectType& goldCoin() { return world().scenery.type("gold coin"); }

    /// On the market.
    int valueOf(const TObjectType& type)
    {
        const TThing* const goods = world().scenery.rules.findOrNull("goods", type.name);
        return goods ? goods->value("price").toInt() : 0;
    }

    void openAnalysers() const
    {
        for (const char* side : {"rightSidebarManager", "leftSidebarManager", "leftSidebarManager"})
            client->click(client->find("add", client->find(side)));
        click("controlButton11");
        for (const char* analyser : {"huntingSession", "lootAnalyser", "wasteAnalyser", "impactAnalyser",
                                     "damageInputAnalyser", "progressAnalyser", "lootTracker", "partyHuntAnalyser"})
            click(analyser + QString("Button"));
    }

    /// In the longest of its forms.
    static QString valueOf(const QQuickItem* row, const char* property = "value")
    {
        return row->property(property).toString().section(QChar(0x9c), 0, 0);
    }
    bool shows(const QString& row, int number, const char* property = "value") const
    {
        return waitFor(
            [&] { return valueOf(client->find(row), property) == velmo::shared::formatNumberWithSeparators(number); });
    }

    /// One rat after the other, with blows of many kinds and some healing.
    void huntForTenSeconds()
    {
        constexpr const char* Elements[] = {"force", "fire", "ice", "earth"};
        // Found before: both numbers belong to one moment.
        const QQuickItem* const cut = client->find("huntExperiencePerHour");
        const QQuickItem* const rounded = client->find("experiencePerHour");
        const auto numberIn = [](const QQuickItem* row) { return valueOf(row).remove(',').toInt(); };
        QElapsedTimer hunt;
        hunt.start();
        // A busy computer needs longer for the rats that the test counts on.
        for (int round = 0; hunt.elapsed() < 10'000 || round < 5; ++round) {
            TCreature& rat = spawn(world(), "Giant Rat", aldric().position + QPoint(1, 0));
            hurt(world(), aldric(), 3 + round % 5, &rat, TElement::named(Elements[round % 4]));
            hurt(world(), rat, 1 + round % 7, &aldric(), TElement::named(Elements[(round + 1) % 4]));
            hurt(world(), rat, rat.health, &aldric());
            heal(world(), aldric(), 4);
            client->waitForFrames(20);
            EXPECT_NEAR(numberIn(cut), numberIn(rounded), 1);
        }
    }

    /// Both sides get hurt, and the rat leaves nothing but gold, which Aldric takes.
    void huntARat()
    {
        const TPosition field = aldric().position + QPoint(0, -1);
        TCreature& rat = spawn(world(), "Giant Rat", field);
        hurt(world(), aldric(), 17, &rat, TElement::named("fire"));
        hurt(world(), aldric(), 5, &rat);
        hurt(world(), rat, 3, &aldric(), TElement::named("ice"));
        hurt(world(), rat, rat.health, &aldric());
        const TObjectPointer corpse = world().fields[field].find("dead giant rat");
        corpse->content.clear();
        corpse->put(TObject::make(world().scenery.type("gold coin"), 37));
        waitUntilShown(field);
        client->click(client->pointOf(field), Qt::RightButton);
        EXPECT_TRUE(waitFor([&] { return corpse->content.empty(); }));
    }

    TSent sent;
};

}

TEST_F(Hunting, AnalysersShowWhatTheWorldHasSent)
{
    restartClient({1900, 1050});
    enterWorld();
    const qint64 experience = aldric().experience;
    TPlayer& tilda = *world().character("Tilda");
    aldric().party.leader = tilda.party.leader = &aldric();
    openAnalysers();
    const auto tracking = client->session().getItemTrackingStorage();
    ASSERT_TRUE(tracking->addTrackedItem(quint16(goldCoin().id), false));
    huntForTenSeconds();
    huntARat();
    const TObjectPointer potion = TObject::make(world().scenery.type("health potion"));
    give(world(), aldric(), potion);
    useUp(world(), aldric(), *potion);
    heal(world(), aldric(), 9);

    EXPECT_GT(sent.kills, 3);
    EXPECT_EQ(sent.gold, 37);
    EXPECT_TRUE(shows("huntDamage", sent.dealt));
    EXPECT_TRUE(shows("damage", sent.dealt, "sumText"));
    EXPECT_TRUE(shows("healing", sent.healed, "sumText"));
    EXPECT_TRUE(shows("damageTaken", sent.taken));
    EXPECT_TRUE(shows("lootValue", sent.loot));
    EXPECT_TRUE(shows("experienceGain", int(aldric().experience - experience)));
    EXPECT_TRUE(waitFor([&] { return client->find("things")->property("count").toInt() == 1; }));
    client->findText(QString("%1x Giant Rat").arg(sent.kills));
    const int usedValue = int(client->session().getItemPriceStorage()->getWasteValue(quint16(potion->type->id)));
    EXPECT_TRUE(shows("wasteValue", usedValue)) << "what the villagers ask for it";
    EXPECT_GT(sent.droppedGold, 0);
    EXPECT_TRUE(waitFor([&] { return int(tracking->getTrackedItems().front().dropCount) == sent.droppedGold; }));
    client->findText(QString("%1 dropped").arg(sent.droppedGold), client->find("trackedLoot"));
    client->find("member Tilda");
    EXPECT_TRUE(waitFor([&] {
        const auto members = client->session().getPartyHuntStorage()->getMembers();
        const auto member = std::ranges::find(members, "Aldric", &TPartyMemberData::name);
        return member != members.end() && int(member->gain) == sent.loot && int(member->waste) == sent.supplies &&
               int(member->damage) == sent.dealt && int(member->healing) == sent.healed;
    }));
    client->picture("analysers");
    const auto party = client->session().getPartyHuntStorage();
    EXPECT_TRUE(party->isPlayerInParty());
    EXPECT_TRUE(client->shows("leaderShield"));
    aldric().party = tilda.party = {};
    EXPECT_TRUE(waitFor([&] { return !party->isPlayerInParty(); }));
    EXPECT_TRUE(client->shows("leaderShield")) << "he has led this hunt";

    click("huntingSessionMenuButton");
    client->clickText("Copy all numbers");
    // A quick computer deals more than a thousand.
    const QString copied = QGuiApplication::clipboard()->text().remove(',');
    EXPECT_TRUE(copied.contains(QString("Damage %1").arg(sent.dealt))) << copied.toStdString();

    click("huntingSessionMenuButton");
    client->clickText("Reset all analysers");
    for (const char* row : {"huntDamage", "damageTaken", "lootValue", "experienceGain"})
        EXPECT_TRUE(shows(row, 0)) << row;

    EXPECT_TRUE(tracking->removeTrackedItem(quint16(goldCoin().id)));
    EXPECT_TRUE(waitFor([&] { return client->find("trackedLoot")->property("count") == 0; }));
}
