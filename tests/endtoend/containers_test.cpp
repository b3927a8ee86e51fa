#include "client/clientcontrollers.h"
#include "client/gameclient.h"
#include "container/containerstorage.h"
#include "container/containertypes.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "gamewindow/sidebar/sidebarmanager.h"
#include "input/gameactions.h"
#include "world/subjects/belongings.h"
#include "world/subjects/characters.h"
#include "world/subjects/containers.h"
#include "world/subjects/death.h"

#include <QQuickItem>
#include <ranges>

using namespace velmo::container::EInventorySlot;
using localworld::TObject;
using localworld::TObjectPointer;

namespace {

/// In the classic control scheme, where a right click opens and uses.
class Containers : public Play {
protected:
    Containers() { enterWorld(); }

    localworld::TPlayer& player() { return *world().character("Aldric"); }
    int idOf(const char* name) { return world().scenery.type(name).id; }
    static int typeIn(const QQuickItem* slot) { return slot->property("objectAppearanceInstanceTypeId").toInt(); }

    QQuickItem* worn(int slot) const { return client->find("inventorySlot" + QString::number(slot)); }
    QQuickItem* container(int id) const { return client->find("container" + QString::number(id)); }
    QQuickItem* slot(int id, int index) const { return client->find("slot" + QString::number(index), container(id)); }

    /// The first slot that shows such an object.
    QQuickItem* slotWith(int id, const char* name)
    {
        const auto content = contentOf(world(), player().client.containers.at(id));
        const int type = idOf(name);
        const auto found = std::ranges::find(content, type, [](const auto& object) { return object->type->id; });
        QQuickItem* item = slot(id, int(found - content.begin()));
        EXPECT_TRUE(waitFor([&] { return typeIn(item) == type; })) << name;
        return item;
    }

    void openBackpack() const
    {
        ASSERT_TRUE(waitFor([&] { return typeIn(worn(Back)) != 0; }));
        client->click(worn(Back), Qt::RightButton);
        container(0);
        client->waitForFrames();
    }

    void openBagBesideIt()
    {
        client->click(slotWith(0, "bag"), Qt::RightButton, Qt::ControlModifier);
        client->clickText("Open in new window");
        container(1);
        client->waitForFrames();
    }

    void drag(const QQuickItem* from, const QQuickItem* to, Qt::KeyboardModifiers modifiers = {}) const
    {
        client->drag(client->middleOf(from), client->middleOf(to), modifiers);
    }
    static QPoint at(const QQuickItem* item, int x, int y) { return item->mapToScene(QPointF(x, y)).toPoint(); }
};

}

TEST_F(Containers, ABagInTheBackpackOpensInItsPlaceAndLeadsBack)
{
    openBackpack();
    client->click(slotWith(0, "bag"), Qt::RightButton);
    client->findText("Bag", container(0));
    client->click(client->find("levelUp", container(0)));
    client->findText("Backpack", container(0));

    client->click(client->find("close", container(0)));
    EXPECT_TRUE(waitFor([&] { return player().client.containers.empty() && !client->shows("container0"); }));
}

TEST_F(Containers, TheBackpackStandsWhereItStoodAfterADeath)
{
    openBackpack();
    click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::SKILLS_WIDGET));
    client->find("skillsWidget");
    client->waitForFrames();
    const QPointF place = container(0)->mapToScene({});
    kill(world(), player());
    client->findText("That Went Badly");
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return player().isInWorld && client->isInGame() && client->shows("container0"); }));
    EXPECT_TRUE(waitFor([&] { return container(0)->mapToScene({}) == place; }));
}

TEST_F(Containers, StacksAreMovedWholeSinglyOrByAmount)
{
    openBackpack();
    openBagBesideIt();
    const auto showsInBag = [&](const char* amount) {
        return waitFor([&] { return slot(1, 0)->property("slotText") == amount; });
    };

    drag(slotWith(0, "gold coin"), slot(1, 0));
    client->findText("of 87");
    client->waitForFrames();
    client->type("25");
    client->picture("containers-amount");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(showsInBag("25"));

    drag(slotWith(0, "gold coin"), slot(1, 0), Qt::ShiftModifier);
    EXPECT_TRUE(showsInBag("26"));
    drag(slotWith(0, "gold coin"), slot(1, 0), Qt::ControlModifier);
    EXPECT_TRUE(showsInBag("87"));
    client->picture("containers");
}

TEST_F(Containers, EquipmentIsTakenOffAndPutOn)
{
    openBackpack();
    drag(worn(Head), worn(Back));
    ASSERT_TRUE(waitFor([&] { return typeIn(worn(Head)) == 0; }));
    drag(slotWith(0, "iron helmet"), worn(Head));
    EXPECT_TRUE(waitFor([&] { return typeIn(worn(Head)) == idOf("iron helmet"); }));

    client->click(client->find("defensive"));
    client->click(client->find("expertMode"));
    client->click(client->find("redfist"));
    EXPECT_TRUE(waitFor([&] { return player().tactics.pvpMode == 3; }));
    EXPECT_EQ(player().tactics.stance, localworld::EStance::Defensive);
    client->picture("inventory-expert");
}

TEST_F(Containers, PagesAreTurned)
{
    const auto chest = TObject::makeCompartment(world().scenery.type("chest"), "sea chest");
    const int pageSize = chest->capacity();
    chest->put(TObject::make(world().scenery.type("horn")));
    for (int i = 0; i < pageSize; ++i)
        chest->put(TObject::make(world().scenery.type("dagger")));
    player().worn(localworld::ESlot(Back))->put(chest);

    openBackpack();
    client->click(slotWith(0, "chest"), Qt::RightButton);
    client->findText("Page 1 of 2");
    client->picture("containers-pages");
    client->click(client->find("nextPage", container(0)));
    client->findText("Page 2 of 2");
    ASSERT_TRUE(waitFor([&] { return typeIn(slot(0, 0)) == idOf("horn"); }));

    drag(slot(0, 0), worn(Back));
    client->findText("Page 1 of 1");
}

TEST_F(Containers, TheLayoutComesBackForItsCharacter)
{
    openBackpack();
    openBagBesideIt();
    client->click(client->find("add", client->find("leftSidebarManager")));
    client->waitForFrames();
    client->drag(at(container(1), 80, 8), {80, 30});
    client->drag(at(container(0), 80, 8), {80, 500});
    ASSERT_TRUE(waitFor([&] { return at(container(0), 0, 0) == QPoint(0, int(container(1)->height())); }));
    const int before = int(container(1)->height());
    client->drag(at(container(1), 80, before - 2), at(container(1), 80, before - 22));
    client->waitForFrames();
    client->click(client->find("fold", container(0)));
    client->click(client->find("minimizeInventory"));
    client->picture("containers-layout");

    client->logOut();
    client->play("Brenna");
    EXPECT_FALSE(client->controllers().sidebars->canCloseLeftSidebar());
    EXPECT_FALSE(client->shows("container0"));
    worn(Head);

    client->logOut();
    restartClient();
    enterWorld();
    client->findText("Bag", container(1));
    EXPECT_TRUE(waitFor([&] { return at(container(1), 0, 0) == QPoint(0, 0); }));
    EXPECT_TRUE(waitFor([&] { return at(container(0), 0, 0) == QPoint(0, before - 20); }));
    EXPECT_FALSE(container(0)->property("maximized").toBool());
    EXPECT_FALSE(client->shows("inventorySlot1"));
    client->click(client->find("minimizeInventory"));
    worn(Head);
}

TEST_F(Containers, WhatChangesInTheLastMomentIsKept)
{
    openBackpack();
    QQuickItem* const backpack = container(0);
    const int height = backpack->property("maximizedContentHeight").toInt() + 20;
    // No event in between, so that nothing has the time to settle.
    backpack->setProperty("maximizedContentHeight", height);
    QMetaObject::invokeMethod(backpack, "manuallyResizing");
    client->controllers().sidebars->openAdditionalSidebar("left");
    client->client().prepareClose();

    restartClient();
    enterWorld();
    EXPECT_EQ(container(0)->property("maximizedContentHeight"), height);
    EXPECT_TRUE(client->controllers().sidebars->canCloseLeftSidebar());
}

TEST_F(Containers, AFullSidebarShowsWhatOpensAndLooksTheSameAfterTheNextLogin)
{
    using velmo::gamewindow::TButtonBarController;
    client->resize({1280, 1200});
    openBackpack();
    for (const int button : {TButtonBarController::SKILLS_WIDGET, TButtonBarController::ANALYTICS_WIDGET})
        click("controlButton" + QString::number(button));
    client->waitForFrames();
    client->click(client->find("progressAnalyserButton"));
    const QQuickItem* const opened = client->find("experiencePerHour");
    client->waitForFrames();
    const QQuickItem* const pane = container(0)->parentItem();
    EXPECT_TRUE(pane->contains(opened->mapToItem(pane, {})));

    const auto places = [&] {
        std::map<qreal, qreal> heights;
        for (const QQuickItem* item : container(0)->parentItem()->childItems())
            if (item->property("identifier").isValid())
                heights[item->y()] = item->height();
        return heights;
    };
    client->hover({300, 300});
    client->waitForFrames();
    client->picture("full-sidebar");
    const auto before = places();
    EXPECT_GT(before.size(), 3);
    client->logOut();
    client->play("Aldric");
    container(0);
    EXPECT_TRUE(waitFor([&] { return places() == before; }));
}

TEST_F(Containers, ObjectsAreDraggedOntoTheActionBar)
{
    openBackpack();
    const auto button = [&](const char* name) { return client->find(name, client->find("actionBar1")); };
    const auto objectOn = [&](const char* name) {
        return button(name)->childItems().first()->property("button").value<QObject*>()->property("objectID");
    };

    openBagBesideIt();
    drag(slotWith(1, "rope"), button("slot5"));
    client->findText("Assign Object to Button 1.05");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(waitFor([&] { return objectOn("slot5") == idOf("rope"); }));

    // With Alt there is no question.
    drag(worn(Head), button("slot6"), Qt::AltModifier);
    ASSERT_TRUE(waitFor([&] { return objectOn("slot6") == idOf("iron helmet"); }));
    client->click(button("slot6"));
    EXPECT_TRUE(waitFor([&] { return typeIn(worn(Head)) == 0; }));
}
