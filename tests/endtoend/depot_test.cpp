#include "appearances/appearancesmanager.h"
#include "config/clientoptions.h"
#include "container/depotsearchdetailliststorage.h"
#include "creatures/creature.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "world/subjects/belongings.h"
#include "world/subjects/walking.h"

#include <QPointer>
#include <QQuickItem>

using namespace localworld;

namespace {

class Depot : public Play {
protected:
    /// At the west wall of the depot, with a chest to the north and the stash to the south.
    Depot()
    {
        constexpr int Reach = 30;
        for (int x = -Reach; x < Reach; ++x) {
            for (int y = -Reach; y < Reach; ++y) {
                if (const TPosition field = aldric().position + QPoint(x, y);
                    world().fields[field].find("supply stash"))
                    stash = field;
            }
        }
        aldric().position = stash + QPoint(0, -1);
    }

    int idOf(const char* name) { return world().scenery.type(name).id; }
    int carried(const char* name) { return countByType(aldric().carried())[idOf(name)]; }
    QVariant valueOf(const char* objectName, const char* property) const
    {
        return client->find(objectName)->property(property);
    }
    [[nodiscard]] bool waitUntil(const char* objectName, const char* property, const QVariant& value) const
    {
        return waitFor([&] { return valueOf(objectName, property) == value; });
    }

    void use(const TPosition& field) const { client->click(client->pointOf(field), Qt::RightButton); }

    void answerAmount(const QString& amount) const
    {
        client->findText("Choose how many");
        client->type(amount);
        client->press(Qt::Key_Return);
    }

    void openSearch() const
    {
        use(stash + QPoint(0, -2));
        click("depotSearchButton");
        ASSERT_TRUE(waitUntil("nameFilter", "activeFocus", true));
    }

    /// By keyboard alone.
    void searchFor(const QString& name) const
    {
        client->type(name);
        client->press(Qt::Key_Return);
        for (int stops = 0; stops < 10 && !client->find("typeList")->hasActiveFocus(); ++stops)
            client->press(Qt::Key_Tab);
        client->press(Qt::Key_Down);
        client->picture("depot-search");
        client->press(Qt::Key_Return);
        client->find("location0");
    }

    TPosition stash;
};

}

TEST_F(Depot, APileIsStowedAndPartOfItWithdrawnByKeyboard)
{
    const TPosition floor = aldric().position + QPoint(1, 0);
    world().lay(TObject::make(world().scenery.type("wolf paw"), 20), floor);
    enterWorld();
    client->drag(client->pointOf(floor), client->pointOf(stash));
    answerAmount("15");
    ASSERT_TRUE(waitFor([&] { return aldric().stash[idOf("wolf paw")] == 95; }));

    use(stash);
    EXPECT_TRUE(waitUntil("stashContent", "count", 5));
    client->findText("Free slots: 495");
    EXPECT_EQ(valueOf("stashContent", "columns"), 15);
    client->picture("stash");
    client->type("WOLF");
    client->press(Qt::Key_Down);
    EXPECT_EQ(valueOf("stashContent", "count"), 1);
    client->press(Qt::Key_Return);
    answerAmount("7");
    EXPECT_TRUE(waitFor([&] { return carried("wolf paw") == 7; }));
    EXPECT_TRUE(waitUntil("stashed0", "slotTooltip", "88x wolf paw"));

    client->press(Qt::Key_Escape);
    EXPECT_TRUE(waitFor([&] { return !client->shows("stashContent"); }));
    EXPECT_TRUE(client->session().getStashStorage()->getObjectCounts().empty());
}

TEST_F(Depot, TheStashsFiltersFollowWhatIsInIt)
{
    enterWorld();
    use(stash);
    ASSERT_TRUE(waitUntil("stashContent", "count", 5));
    client->find("stashCategory")->forceActiveFocus();
    for (int entry = 0; entry < 3; ++entry)
        client->press(Qt::Key_Down);
    EXPECT_EQ(valueOf("stashCategory", "currentText"), "Show Food");
    EXPECT_EQ(valueOf("stashed0", "slotTooltip"), "60x bread");

    const auto storage = client->session().getStashStorage();
    const auto change = [&](const char* gone) {
        auto counts = storage->getObjectCounts();
        counts.erase(idOf(gone));
        constexpr quint16 NewerThanTheAssets = 65000;
        counts[NewerThanTheAssets] = 3;
        storage->setObjectCounts(counts);
    };
    change("arrow");
    EXPECT_EQ(valueOf("stashCategory", "currentText"), "Show Food") << "though it has moved up";
    change("bread");
    EXPECT_EQ(valueOf("stashCategory", "currentIndex"), 0);
    EXPECT_EQ(valueOf("stashContent", "count"), 3);

    client->press(Qt::Key_Tab);
    client->press(Qt::Key_Down);
    EXPECT_EQ(valueOf("stashTrader", "currentText"), "Bought by Arwick") << "who buys nothing in this world";
    client->findText("Nothing here fits the search.");
    client->press(Qt::Key_End);
    EXPECT_EQ(valueOf("stashTrader", "currentText"), "Bought by Sedge")
        << "who buys many creature products, like Mirelle";
    EXPECT_EQ(valueOf("stashContent", "count"), 1);
    EXPECT_EQ(valueOf("stashed0", "slotTooltip"), "80x wolf paw");

    storage->setRemainingDepotStashSlots(storage->Unlimited);
    EXPECT_FALSE(client->showsText("Free slots"));
}

TEST_F(Depot, AStashThatChangesIsSeenFromTheTop)
{
    enterWorld();
    use(stash);
    QQuickItem* const grid = client->find("stashContent");
    const auto storage = client->session().getStashStorage();
    velmo::container::TObjectCounts counts;
    for (const auto& type : client->session().getAppearancesManager()->marketAppearanceTypes())
        counts[type.id] = 7;
    storage->setObjectCounts(counts);
    client->waitForFrames();
    QMetaObject::invokeMethod(grid, "scrollBy", Q_ARG(QVariant, 60));
    client->waitForFrames();
    const auto scrolled = [&] { return grid->property("view").value<QQuickItem*>()->property("contentY").toReal(); };
    ASSERT_EQ(scrolled(), 60);

    const QPointer<QQuickItem> slot = client->find("stashed40");
    const int shown = slot->property("slotID").toInt();
    counts[quint16(shown)] = 8;
    storage->setObjectCounts(counts);
    client->waitForFrames();
    ASSERT_TRUE(slot) << "no slot is made anew";
    EXPECT_TRUE(slot->property("slotTooltip").toString().startsWith("8x "));
    EXPECT_EQ(scrolled(), 0);
}

TEST_F(Depot, WhatIsStoredIsFoundAndTakenOut)
{
    const TPosition floor = aldric().position + QPoint(1, 0);
    world().lay(TObject::make(world().scenery.type("health potion")), floor);
    enterWorld();
    use(stash + QPoint(0, -2));
    QQuickItem* locker = client->find("depotSearchButton");
    while (!locker->property("widgetController").isValid())
        locker = locker->parentItem();
    client->drag(client->pointOf(floor), TRunningClient::middleOf(client->find("slot0", locker)));
    click("depotSearchButton");
    ASSERT_TRUE(waitUntil("nameFilter", "activeFocus", true));

    searchFor("health potion");
    EXPECT_TRUE(waitUntil("locationCount0", "text", "41"));
    EXPECT_EQ(valueOf("locationCount1", "text"), "1") << "a row";
    EXPECT_EQ(valueOf("locationCount2", "text"), "5");
    client->picture("depot-found");

    const int before = carried("health potion");
    click("location2");
    EXPECT_TRUE(waitUntil("found0", "slotText", "5"));
    click("retrieveFound");
    EXPECT_TRUE(waitUntil("locationCount2", "text", "0"));
    click("location1");
    client->picture("depot-found-stash");
    EXPECT_EQ(valueOf("retrieveFromStash", "text"), "Retrieve Objects");
    click("retrieveFromStash");
    answerAmount("2");
    EXPECT_TRUE(waitUntil("foundInStash", "slotTooltip", "348x health potion"));
    EXPECT_EQ(carried("health potion"), before + 7);

    click("location0");
    const QPoint hip = TRunningClient::middleOf(client->find("inventorySlot10"));
    client->drag(TRunningClient::middleOf(client->find("found0")), hip);
    answerAmount("11");
    EXPECT_TRUE(waitUntil("locationCount0", "text", "30"));

    click("location1");
    client->drag(hip, TRunningClient::middleOf(client->find("foundInStash")));
    answerAmount("10");
    EXPECT_TRUE(waitUntil("foundInStash", "slotTooltip", "358x health potion"));
}

TEST_F(Depot, EachResultOpensTheSearchAndGivesItTheKeyboard)
{
    enterWorld();
    openSearch();
    const auto answer = [this] { aldric().send(message(EToClient::DepotSearchResult).u16(0)); };
    client->press(Qt::Key_Escape);
    ASSERT_TRUE(waitUntil("nameFilter", "activeFocus", false));
    answer();
    EXPECT_TRUE(waitUntil("nameFilter", "activeFocus", true));

    QQuickItem* search = client->find("nameFilter");
    while (!search->property("widgetController").isValid())
        search = search->parentItem();
    client->click(client->find("close", search));
    ASSERT_TRUE(waitFor([&] { return !client->shows("nameFilter"); }));
    answer();
    EXPECT_TRUE(waitUntil("nameFilter", "activeFocus", true));
}

TEST_F(Depot, AFoundContainerIsNeitherRetrievedNorOpenedInPlace)
{
    enterWorld();
    openSearch();
    searchFor("parcel");
    EXPECT_FALSE(client->find("retrieveFound")->isEnabled());
    client->click(client->find("found0"), Qt::RightButton, Qt::ControlModifier);
    EXPECT_TRUE(client->findText("Open in new window"));
    client->picture("depot-found-menu");
    client->press(Qt::Key_Escape);

    client->session().getDepotSearchDetailListStorage()->clearDetailList();
    EXPECT_TRUE(waitUntil("nameFilter", "activeFocus", true));
}

TEST_F(Depot, ACategoryIsChosenFromAListThatReachesOutOfTheWidget)
{
    enterWorld();
    openSearch();
    QQuickItem* search = client->find("categoryBox");
    while (!search->property("widgetController").isValid())
        search = search->parentItem();
    search->setProperty("maximizedContentHeight", search->property("minContentHeight"));
    client->waitForFrames();

    click("categoryBox");
    const QQuickItem* const farEntry = client->findText("Headgear");
    ASSERT_FALSE(search->contains(search->mapFromScene(TRunningClient::middleOf(farEntry))));
    client->click(farEntry);
    EXPECT_TRUE(waitUntil("categoryBox", "currentText", "Headgear"));

    client->press(Qt::Key_Up);
    EXPECT_EQ(valueOf("categoryBox", "currentText"), "Gold");
    EXPECT_TRUE(waitUntil("typeList", "count", 3)) << "coins, which the market has among the valuables";
}

TEST_F(Depot, TheSearchHoldsTheKeyboardOnlyWhileItIsUsed)
{
    enterWorld();
    openSearch();
    for (int stop = 0; stop < 24; ++stop) {
        client->press(stop < 12 ? Qt::Key_Tab : Qt::Key_Backtab);
        const QQuickItem* item = client->window->activeFocusItem();
        while (item && !item->property("widgetController").isValid())
            item = item->parentItem();
        ASSERT_TRUE(item) << "Tab has left the form at stop " << stop;
    }
    client->press(Qt::Key_Escape);
    client->type("so many drawers");
    client->press(Qt::Key_Return);
    client->findText(": so many drawers");
    EXPECT_EQ(valueOf("nameFilter", "text"), "");

    click("nameFilter");
    client->type("rope");
    client->press(Qt::Key_Escape);
    EXPECT_EQ(valueOf("nameFilter", "activeFocus"), false) << "also while something is sought";
    EXPECT_EQ(valueOf("nameFilter", "text"), "rope");
    click("nameFilter");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->press(Qt::Key_Delete);
    client->click(client->find("nameFilter"), Qt::RightButton);
    client->findText("Select");
    client->press(Qt::Key_Escape);
    client->waitForFrames();
    client->type("axe");
    EXPECT_EQ(valueOf("nameFilter", "text"), "axe") << "the field's menu leaves the keyboard where it is";
    ASSERT_TRUE(waitFor([&] { return valueOf("typeList", "count").toInt() > 0; }));
    client->press(Qt::Key_Down);
    EXPECT_EQ(valueOf("typeList", "currentIndex"), 0);
    EXPECT_EQ(valueOf("typeList", "activeFocus"), true);

    constexpr int Classic = 1, SmartClick = 3;
    const QPoint firstRow = client->find("typeList")->mapToScene({60, 10}).toPoint();
    client->options->setIntOption(velmo::config::ControlSchemeIndex, SmartClick);
    client->waitForFrames();
    client->click(firstRow, Qt::RightButton, Qt::ShiftModifier);
    EXPECT_EQ(valueOf("typeList", "activeFocus"), true) << "that click does nothing";
    client->options->setIntOption(velmo::config::ControlSchemeIndex, Classic);
    client->waitForFrames();
    client->click(firstRow, Qt::LeftButton, Qt::ControlModifier);
    client->findText("Add to loot exceptions");
    client->press(Qt::Key_Escape);
    EXPECT_EQ(valueOf("typeList", "activeFocus"), false) << "its menu has taken the keyboard";

    use(stash);
    EXPECT_TRUE(waitUntil("stashSearch", "activeFocus", true));
    client->press(Qt::Key_Escape);
    EXPECT_EQ(valueOf("nameFilter", "activeFocus"), false);

    click("nameFilter");
    client->click(client->pointOf(stash + QPoint(3, -1)));
    // A key leads on from where the client has him, which follows the server.
    const auto player = client->session().getPlayerCreature().lock();
    EXPECT_TRUE(waitFor([&] { return TPosition::of(player->getPosition()) == stash + QPoint(3, -1); }));
    client->press(Qt::Key_Left);
    EXPECT_TRUE(waitFor([&] { return aldric().position == stash + QPoint(2, -1); }));

    click("nameFilter");
    teleport(world(), aldric(), world().creature("Hadrik")->position);
    ASSERT_TRUE(waitFor([&] { return !client->shows("nameFilter"); }));
    client->type("moved");
    client->press(Qt::Key_Return);
    client->findText(": moved");
}
