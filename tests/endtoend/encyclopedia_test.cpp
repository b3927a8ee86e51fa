#include "endtoend/play.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "server/messagetypes.h"
#include "world/subjects/death.h"
#include "world/subjects/inhabitants.h"

#include <QQuickItem>

using namespace localworld;

namespace {

class Encyclopedia : public Play {
protected:
    void openAt(const char* tab)
    {
        click("controlButton" + QString::number(CyclopediaButton));
        click(QString("tab ") + tab);
    }
    QString textOf(const char* objectName) const { return client->find(objectName)->property("text").toString(); }
    bool reads(const char* objectName, const QString& text) const
    {
        return waitFor([&] { return textOf(objectName) == text; });
    }

    static constexpr int CyclopediaButton = velmo::gamewindow::TButtonBarController::CYCLOPEDIA_DIALOG;
};

}

TEST_F(Encyclopedia, AKilledCreatureIsFoundInTheBestiaryAndItsLootAmongTheThings)
{
    enterWorld();
    TCreature& cobra = spawn(world(), "Cobra", aldric().position + QPoint(1, 0));
    kill(world(), cobra, &aldric());
    openAt("monsterinfo");
    EXPECT_TRUE(reads("bestiaryTitle", "Cobra")) << "the button leads to what is new";
    client->picture("bestiary-creature-new");
    click("trackCreature");
    EXPECT_TRUE(waitFor([&] { return client->find("trackCreature")->property("checked").toBool(); }));

    click("toClasses");
    ASSERT_TRUE(client->find("race Cobra")->isEnabled()) << "one kill makes it known";
    client->picture("bestiary-races");
    click("toClasses");
    client->find("class Reptile");
    client->picture("bestiary-classes");
    click("searchCreatures");
    client->type("wolf");
    click("race Wolf");
    EXPECT_TRUE(reads("bestiaryTitle", "Wolf"));
    client->picture("bestiary-creature");

    click("loot wolf paw");
    EXPECT_TRUE(reads("itemName", "Wolf Paw"));
    client->findText("Mirelle", client->find("buyers"));
    client->picture("cyclopedia-items");
    click("back");
    EXPECT_TRUE(reads("bestiaryTitle", "Wolf"));
    click("close");
    EXPECT_TRUE(waitFor([&] { return !client->shows("bestiaryTitle"); }));
}

TEST_F(Encyclopedia, ACharmIsUnlockedAssignedAndTakenBack)
{
    enterWorld();
    openAt("monsterbonusinfo");
    client->clickText("Cinder");
    client->picture("charms-locked");
    click("charmAct");
    client->clickText("Yes");
    client->findText("Choose a Creature");
    client->clickText("Goblin");
    client->picture("charms");
    click("charmAct");
    client->clickText("Yes");
    client->findText("carries this charm");
    client->picture("charms-assigned");
    const qint64 gold = aldric().bankBalance;
    click("charmAct");
    client->clickText("Yes");
    client->findText("Choose a Creature");
    EXPECT_LE(aldric().bankBalance, gold);
}

TEST_F(Encyclopedia, TheTrackerCountsWhileThePlayerFights)
{
    enterWorld();
    openAt("monsterinfo");
    click("class Mammal");
    click("race Bear");
    click("trackCreature");
    click("openTracker");
    click("close");
    client->findText("6 / 12", client->find("bestiaryTracker"));
    kill(world(), spawn(world(), "Bear", aldric().position + QPoint(1, 0)), &aldric());
    client->findText("7 / 12", client->find("bestiaryTracker"));
    client->picture("bestiary-tracker");
    click("tracked Bear");
    EXPECT_TRUE(reads("bestiaryTitle", "Bear"));
}

TEST_F(Encyclopedia, NothingOfTheOldCharacterStays)
{
    enterWorld();
    openAt("monsterinfo");
    click("class Mammal");
    click("race Wolf");
    client->findText("Wolf");
    kill(world(), aldric());
    EXPECT_TRUE(waitFor([&] { return !client->shows("bestiaryTitle"); })) << "the dialog closes with his death";
}
