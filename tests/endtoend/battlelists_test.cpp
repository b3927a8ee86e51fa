#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "world/subjects/death.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/walking.h"

#include <QQuickItem>

using namespace localworld;

namespace {

class BattleLists : public Play {
protected:
    quint32 markedCreature() const { return client->session().getCreatureStorage()->getHoveredCreatureId(); }

    QQuickItem* entry(const QString& name, const char* list = "battleList") const
    {
        return client->findText(name, client->find(list))->parentItem();
    }
    bool hasRing(const QString& name, const char* color) const
    {
        return waitFor([&] { return entry(name)->property("frameColorsOuterToInner").toStringList().contains(color); });
    }
    void click(const char* button, const char* list = "battleList") const
    {
        client->click(client->find(button, client->find(list)));
    }
    void choose(const QString& menuEntry, const char* list = "battleList") const
    {
        click("battleListMenu", list);
        client->clickText(menuEntry);
    }
    void enlarge(const char* name, int pixels) const
    {
        const QQuickItem* list = client->find(name);
        client->waitForFrames();
        const QPoint foot = list->mapToScene({80, list->height() - 2}).toPoint();
        client->drag(foot, foot + QPoint(0, pixels));
    }
};

}

TEST_F(BattleLists, APlayerAttacksFollowsAndCyclesThroughTargets)
{
    // In the meadows there are no villagers to come between the two, and no orcs once these are dead.
    aldric().position = aldric().position + QPoint(26, 50);
    for (TCreature* creature : world().creatures()) {
        if (creature->kind == ECreatureKind::Monster && creature->position.isNear(aldric().position, 10)) {
            creature->isVisitor = true;
            kill(world(), *creature);
        }
    }
    enterWorld();
    // Both out of his sword's reach, so that they live however long this takes.
    TCreature& wolf = spawn(world(), "Wolf", aldric().position + QPoint(-3, 1));
    TCreature& goblin = spawn(world(), "Goblin", aldric().position + QPoint(0, 2));
    enlarge("battleList", 150);
    click("showFilters");
    click("filter npc");
    choose("Name, A to Z");
    EXPECT_TRUE(waitFor([&] { return entry("Goblin")->y() < entry("Wolf")->y(); }));

    client->click(entry("Wolf"));
    EXPECT_TRUE(waitFor([&] { return aldric().target == &wolf; }));
    EXPECT_TRUE(hasRing("Wolf", "#ff8080")) << "attacked and under the mouse";
    client->picture("battle-list");

    click("filter players");
    client->click(client->find("chatModeButton"));
    client->press(Qt::Key_Space);
    EXPECT_TRUE(waitFor([&] { return aldric().target == &goblin; }));
    EXPECT_TRUE(hasRing("Goblin", "#ff0000"));

    client->click(entry("Wolf"), Qt::RightButton);
    client->hover(TRunningClient::middleOf(client->findText("Follow")));
    client->picture("battle-list-entry-menu");
    EXPECT_EQ(markedCreature(), wolf.id);
    client->clickText("Follow");
    client->hover({1, 1});
    EXPECT_TRUE(hasRing("Wolf", "#00ff00"));

    // The mouse rests while the list changes under it.
    const QPoint firstRow = TRunningClient::middleOf(entry("Goblin"));
    client->hover(firstRow);
    EXPECT_TRUE(waitFor([&] { return markedCreature() == goblin.id; }));
    kill(world(), goblin);
    EXPECT_TRUE(waitFor([&] { return markedCreature() != goblin.id && markedCreature() != 0; }));
    const QString next = client->session().getCreatureStorage()->getCreature(markedCreature())->getName();
    EXPECT_EQ(TRunningClient::middleOf(entry(next)), firstRow);
    client->press(Qt::Key_B, Qt::ControlModifier);
    EXPECT_TRUE(waitFor([&] { return !client->shows("battleList") && markedCreature() == 0; }));
}

TEST_F(BattleLists, ThePartyAndASecondListComeBackAfterARestart)
{
    restartClient({1280, 1000});
    enterWorld();
    enlarge("battleList", 100);
    click("showFilters");
    click("filter npc");
    client->click(entry("Tilda"), Qt::RightButton);
    client->clickText("Invite Tilda to the party");
    client->click(client->find("controlButton2"));
    EXPECT_TRUE(waitFor([&] { return entry("Tilda", "partyList")->property("showsMana").toBool(); }));

    click("openSecondary");
    for (const char* typed : {"A & <b>", ""}) {
        choose("Rename", "secondaryBattleList");
        client->findText(qtTrId("battlelist_rename_text"));
        client->type(typed);
        client->press(Qt::Key_Return);
        EXPECT_TRUE(waitFor([&] { return client->find("secondaryBattleList")->property("caption") == "A & <b>"; }));
    }
    click("battleListMenu", "secondaryBattleList");
    client->picture("battle-lists");
    client->clickText("Make this the main list");
    client->findText("A & <b>", client->find("battleList"));
    const qreal height = client->find("secondaryBattleList")->height();

    client->logOut();
    restartClient({1280, 1000});
    enterWorld();
    client->findText("A & <b>", client->find("battleList"));
    client->find("partyList");
    EXPECT_TRUE(waitFor([&] { return client->find("secondaryBattleList")->height() == height; }));
}
