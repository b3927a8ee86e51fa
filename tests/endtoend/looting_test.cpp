#include "container/containertypes.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactions.h"
#include "quickloot/quicklootblackwhiteliststorage.h"
#include "quickloot/quicklootstorage.h"
#include "world/subjects/death.h"
#include "world/subjects/inhabitants.h"

#include <QQuickItem>

using namespace localworld;
using velmo::appearances::EObjectCategory;

namespace {

class Looting : public Play {
protected:
    quint16 idOf(const char* name) { return quint16(world().scenery.type(name).id); }
    const velmo::quickloot::TQuickLootStorage& settings() const { return *client->session().getQuickLootStorage(); }
    velmo::quickloot::TQuickLootBlackWhitelistStorage& lootList() const
    {
        return *client->session().getQuickLootBlackWhitelistStorage();
    }

    QQuickItem* backpack() const
    {
        return client->find("inventorySlot" + QString::number(int(velmo::container::EInventorySlot::Back)));
    }
    /// In an open container.
    QQuickItem* slotWith(const char* name)
    {
        QQuickItem* found = nullptr;
        const std::function<void(QQuickItem*)> search = [&](QQuickItem* item) {
            if (item->objectName().startsWith("slot") && item->property("objectAppearanceInstanceTypeId") == idOf(name))
                found = item;
            std::ranges::for_each(item->childItems(), search);
        };
        EXPECT_TRUE(waitFor([&] {
            // By then it has its place.
            client->waitForFrames();
            found = nullptr;
            search(client->window->contentItem());
            return found;
        }));
        return found;
    }

    void chooseFromMenu(const QQuickItem* slot, const QString& entry) const
    {
        client->click(slot, Qt::RightButton, Qt::ControlModifier);
        client->clickText(entry);
    }
    void openDialog() const
    {
        chooseFromMenu(backpack(), "Manage Loot Containers");
        client->find("categoryListView");
    }
    void click(const char* objectName, const char* category) const
    {
        client->click(client->find(objectName, client->find(category)));
    }

    /// Returns the corpse, which holds gold and a sword.
    TObjectPointer killARat()
    {
        const TPosition field = aldric().position + QPoint(0, -1);
        kill(world(), spawn(world(), "Giant Rat", field), &aldric());
        const TObjectPointer corpse = world().fields[field].find("dead giant rat");
        corpse->put(TObject::make(world().scenery.type("sword")));
        waitUntilShown(field);
        return corpse;
    }
};

}

TEST_F(Looting, ARatsGoldGoesIntoItsBagAndWhatIsListedStaysBehind)
{
    enterWorld();
    client->click(backpack(), Qt::RightButton);
    slotWith("bag");
    lootList().addObjectType(idOf("sword"));

    openDialog();
    click("selectContainer", "Gold");
    client->click(client->pointOf(aldric().position));
    client->findText("another container that you carry");
    client->press(Qt::Key_Return);
    click("selectContainer", "Gold");
    client->click(slotWith("bag"));
    ASSERT_TRUE(waitFor([&] { return settings().lootContainers().contains(EObjectCategory::Gold); }));
    click("lootContainer", "Gold");
    client->picture("loot-containers");
    client->clickText("Close");

    const TObjectPointer corpse = killARat();
    client->click(client->pointOf(*corpse->field), Qt::RightButton);
    ASSERT_TRUE(waitFor([&] { return corpse->content.size() == 1; }));
    EXPECT_EQ(corpse->content[0]->type->name, "sword");
    const auto carried = aldric().carried();
    const auto bag = std::ranges::find(carried, "bag", [](const auto& object) { return object->type->name; });
    EXPECT_EQ((*bag)->content[0]->type->name, "gold coin");

    chooseFromMenu(slotWith("mana potion"), "Add to loot exceptions");
    restartClient();
    enterWorld();
    EXPECT_EQ(lootList().getActiveList(), (std::set{idOf("sword"), idOf("mana potion")}));
}

TEST_F(Looting, TheDialogWorksByKeyboard)
{
    enterWorld();
    constexpr quint16 UnknownType = 65000;
    for (const quint16 type : {idOf("apple"), idOf("sword"), idOf("club"), idOf("meat"), UnknownType})
        lootList().addObjectType(type);
    const auto listed = [&] { return client->find("itemsListView")->property("count").toInt(); };
    const auto tab = [&](int times) {
        while (times-- > 0)
            client->press(Qt::Key_Tab);
    };
    openDialog();
    EXPECT_EQ(listed(), 4);

    client->typeAhead("go");
    tab(1);
    client->press(Qt::Key_Space);
    EXPECT_FALSE(client->shows("categoryListView"));
    client->press(Qt::Key_Escape);
    client->find("categoryListView");
    EXPECT_TRUE(settings().lootContainers().empty());
    client->press(Qt::Key_Space);
    client->click(backpack());
    ASSERT_TRUE(waitFor([&] { return settings().lootContainers().contains(EObjectCategory::Gold); }));
    client->find("categoryListView");
    client->press(Qt::Key_Delete);
    ASSERT_TRUE(waitFor([&] { return settings().lootContainers().empty(); }));

    tab(1);
    client->press(Qt::Key_Space);
    ASSERT_TRUE(waitFor([&] { return !settings().useMainBackpackAsFallback(); }));
    tab(1);
    client->press(Qt::Key_Right);
    EXPECT_EQ(listed(), 0);
    client->press(Qt::Key_Left);
    tab(1);
    client->type("a");
    client->press(Qt::Key_Return);
    EXPECT_EQ(listed(), 2);
    tab(1);
    client->press(Qt::Key_End);
    client->picture("loot-list");
    client->press(Qt::Key_Delete);
    EXPECT_FALSE(lootList().containsObjectType(idOf("meat")));
    client->press(Qt::Key_Delete);
    EXPECT_FALSE(lootList().containsObjectType(idOf("apple")));

    tab(2);
    client->press(Qt::Key_Space);
    client->findText("Remove everything");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(lootList().getActiveList().empty());
    EXPECT_FALSE(client->findText("Clear List")->isEnabled());
    EXPECT_TRUE(waitFor([this] { return client->find("itemsListView")->hasActiveFocus(); }));
    client->press(Qt::Key_Escape);
    EXPECT_FALSE(client->shows("categoryListView"));
}

TEST_F(Looting, AFreeAccountChoosesOnlyTheFirstAndTheLastContainer)
{
    using namespace velmo::input;
    client->signIn("free@velmo.example");
    client->play("Pia");
    client->session().getGameActionRouter()->handleGameAction(
        makeGameAction<TGameActionSimple>(EGameActionType::OpenManageLootContainerAtEnd));
    client->findText("Get Premium");
    const auto canChoose = [&](const char* category) {
        const QQuickItem* row = client->find(category);
        return row->findChild<QQuickItem*>("selectContainer")->isVisible();
    };
    EXPECT_FALSE(canChoose("Quivers"));
    EXPECT_TRUE(canChoose("Taken from the Stash"));
    client->picture("loot-containers-free");
    client->press(Qt::Key_Home);
    EXPECT_FALSE(canChoose("Gold"));
    EXPECT_TRUE(canChoose("All Other Loot"));
}
