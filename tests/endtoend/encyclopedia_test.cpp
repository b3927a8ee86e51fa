#include "creatures/creaturestorage.h"
#include "cyclopedia/monsterbonuseffectstorage.h"
#include "cyclopedia/monsterracestorage.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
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

TEST_F(Encyclopedia, AKilledCreatureLeadsToItsLootAndToWhoBuysThat)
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
    ASSERT_TRUE(waitFor([&] { return client->find("race Cobra")->isEnabled(); })) << "one kill makes it known";
    client->picture("bestiary-races");
    click("toClasses");
    client->find("class Reptile");
    client->picture("bestiary-classes");
    click("searchCreatures");
    client->type("wolf");
    click("race Wolf");
    EXPECT_TRUE(reads("bestiaryTitle", "Wolf"));
    client->findText("Takes 110% from fire (weak)");
    client->picture("bestiary-creature");

    click("loot wolf paw");
    EXPECT_TRUE(reads("itemName", "Wolf Paw"));
    client->findText("Mirelle", client->find("buyers"));
    client->picture("cyclopedia-items");

    click("tab map");
    click("showPeople");
    click("zoomIn");
    click("zoomIn");
    constexpr int PixelsPerField = 16;
    const QPoint wayToBuyer = world().creature("Mirelle")->position - aldric().position;
    const QQuickItem* const map = client->find("worldMap");
    const QPoint buyer = TRunningClient::middleOf(map) + PixelsPerField * wayToBuyer;
    client->hover(buyer);
    const auto* const tab = map->parentItem()->property("controller").value<QObject*>();
    EXPECT_TRUE(waitFor([&] { return tab->property("currentTooltip") == "Mirelle"; }));
    client->picture("cyclopedia-buyer-on-map");
    client->hover(buyer + QPoint(0, 4 * PixelsPerField));
    EXPECT_TRUE(waitFor([&] { return tab->property("currentTooltip") != "Mirelle"; }));

    click("back");
    EXPECT_TRUE(reads("itemName", "Wolf Paw"));
    click("back");
    EXPECT_TRUE(reads("bestiaryTitle", "Wolf"));
    click("close");
    EXPECT_TRUE(waitFor([&] { return !client->shows("bestiaryTitle"); }));
}

TEST_F(Encyclopedia, TheKeyboardLeadsToACreatureAndBack)
{
    enterWorld();
    openAt("monsterinfo");
    const auto pressAt = [&](const char* focused, Qt::Key key) {
        ASSERT_TRUE(waitFor([&] { return client->find(focused)->hasActiveFocus(); })) << focused;
        client->press(key);
    };
    client->type("chick");
    client->find("race Chicken");
    pressAt("searchCreatures", Qt::Key_Down);
    pressAt("race Chicken", Qt::Key_Return);
    pressAt("toClasses", Qt::Key_Return);
    EXPECT_TRUE(reads("bestiaryTitle", "Bird"));
    EXPECT_EQ(textOf("searchCreatures"), "") << "the search is over";
    pressAt("race Chicken", Qt::Key_Return);
    EXPECT_TRUE(reads("bestiaryTitle", "Chicken"));
}

TEST_F(Encyclopedia, AnyTextOfTheServerFitsIn)
{
    using namespace velmo::cyclopedia;
    const QString markup = "<h1>Free</h1> <img src=\"http://127.0.0.1/\"> %1";
    const QString endless = QString("word").repeated(1250);

    enterWorld();
    openAt("monsterinfo");
    click("class Bird");
    click("race Chicken");
    ASSERT_TRUE(reads("bestiaryTitle", "Chicken"));
    TMonsterRaceStorage& races = *client->session().getMonsterRaceStorage();
    races.setMonsterClassificationSummary({{markup, 70'000, 70'000}, {endless, 0, 0}});
    client->waitForFrames();
    client->picture("bestiary-any-classes");

    const TMonsterBonusEffect charm{.id = 255, .name = endless, .description = endless, .removalCost = 4'000'000'000};
    TMonsterRace race{.id = races.getMonsterRaces().front().id,
                      .classification = endless,
                      .name = markup,
                      .unlockState = TMonsterRace::FullyUnlocked};
    race.totalKills = 4'000'000'000;
    race.details1 = TMonsterRaceDetails1{.difficulty = 5, .loot = std::vector<TMonsterLoot>(100, {.name = endless})};
    race.details2 = TMonsterRaceDetails2{.hitpoints = 4'000'000'000, .experience = 4'000'000'000};
    race.details3 = TMonsterRaceDetails3{{{0, -30'000}, {1, 30'000}}, std::vector<QString>(30, endless)};
    race.details4 = TMonsterRaceDetails4{.isBonusEffectAssigned = true, .bonusEffect = charm};
    races.setMonsterRaceDetails(race);
    client->waitForFrames();
    client->picture("bestiary-any-creature");
    const auto endOf = [&](const char* objectName) {
        const QQuickItem* const item = client->find(objectName);
        return item->mapToScene({item->width(), item->height()});
    };
    EXPECT_LT(endOf("toClasses").x(), endOf("close").x());
    EXPECT_LT(endOf("locations").y(), client->find("close")->mapToScene({}).y());

    click("tab monsterbonusinfo");
    client->findText("Deep Cut");
    client->session().getMonsterBonusEffectStorage()->updateBonusEffects(
        {charm, {.id = 0, .name = markup, .description = markup, .unlockCost = 65'000}});
    client->waitForFrames();
    client->picture("charms-any-text");
}

TEST_F(Encyclopedia, ACharmIsUnlockedAssignedAndTakenBack)
{
    enterWorld();
    local.server().holdAnswers();
    openAt("monsterbonusinfo");
    EXPECT_TRUE(reads("remainingAssignments", ""));
    local.server().releaseAnswers();
    client->clickText("Cinder");
    EXPECT_TRUE(reads("remainingAssignments", "You can assign 3 more charms."));
    client->findText("Goblin");
    client->picture("charms-locked");
    client->press(Qt::Key_Return);
    client->findText("Yes");
    client->press(Qt::Key_Return);
    client->findText("Choose a Creature");
    client->clickText("Goblin");
    client->picture("charms");
    click("charmAct");
    client->findText("Do you want to assign");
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
    EXPECT_TRUE(waitFor([&] {
        const QQuickItem* const bear = client->find("picture", client->find("tracked Bear"));
        return bear->mapRectToScene(bear->property("completeBoundingRect").toRect()).width() > 30;
    })) << "it fills its frame";
    kill(world(), spawn(world(), "Bear", aldric().position + QPoint(1, 0)), &aldric());
    client->findText("7 / 12", client->find("bestiaryTracker"));
    client->picture("bestiary-tracker");
    click("tracked Bear");
    EXPECT_TRUE(reads("bestiaryTitle", "Bear"));
}

TEST_F(Encyclopedia, TheWayBackLeadsThroughAllTabsInOrder)
{
    enterWorld();
    client->resize({1920, 1080});
    openAt("iteminfo");
    client->type("frost blade");
    client->clickText("Frost Blade");
    EXPECT_TRUE(reads("itemName", "Frost Blade"));
    client->picture("large-window-items");
    click("tab monsterinfo");
    click("class Bird");
    click("race Chicken");
    EXPECT_TRUE(reads("bestiaryTitle", "Chicken"));
    client->picture("large-window-bestiary");
    click("tab monsterbonusinfo");
    client->clickText("Hoarfrost");
    EXPECT_TRUE(reads("charmName", "Hoarfrost"));
    client->picture("large-window-charms");
    click("tab map");
    client->find("worldMap");
    client->picture("large-window-map");
    click("tab houses");
    client->find("refreshHouses");
    client->picture("large-window-houses");
    click("tab characterinfo");
    click("category charinfo_recentdeaths");
    client->findText("by a goose");
    client->picture("large-window-character");

    click("back");
    client->find("refreshHouses");
    click("back");
    client->find("worldMap");
    click("back");
    EXPECT_TRUE(reads("charmName", "Hoarfrost"));
    click("back");
    EXPECT_TRUE(reads("bestiaryTitle", "Chicken"));
    click("back");
    EXPECT_TRUE(reads("itemName", "Frost Blade"));
    EXPECT_FALSE(client->find("back")->isEnabled());
}

TEST_F(Encyclopedia, NothingOfTheOldCharacterStays)
{
    enterWorld();
    openAt("monsterinfo");
    click("class Mammal");
    click("race Wolf");
    EXPECT_TRUE(reads("bestiaryTitle", "Wolf"));
    click("tab characterinfo");
    client->findText("Aldric");
    local.server().goDown();
    client->findText("The connection to the world was lost");
    EXPECT_FALSE(client->shows("characterCategories"));

    ASSERT_TRUE(local.server().comeBack());
    client->press(Qt::Key_Return);
    client->play("Brenna");
    openAt("characterinfo");
    client->findText("Brenna");
    EXPECT_FALSE(client->showsText("Aldric"));
    client->clickText("Bestiary");
    EXPECT_TRUE(reads("bestiaryTitle", "All Classes"));
    kill(world(), *world().character("Brenna"));
    EXPECT_TRUE(waitFor([&] { return !client->shows("bestiaryTitle"); })) << "the dialog closes with her death";
}
