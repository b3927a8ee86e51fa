#include "client/clientcontrollers.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/gameprotocolmessagehandler.h"
#include "game/igamesession.h"
#include "gamewindow/inspect/inspectdialogcontrollers.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "world/subjects/walking.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QQuickItem>

using namespace localworld;
using velmo::game::EInspectionListWindow;
using velmo::game::TInspectObjectData;

namespace {

class Inspection : public Play {
protected:
    auto& objectDialog() const { return *client->controllers().inspectObjectDialog; }
    auto& playerDialog() const { return *client->controllers().inspectPlayerDialog; }

    void choose(QPoint point, const QString& entry) const
    {
        client->click(point, Qt::RightButton, Qt::ControlModifier);
        client->clickText(entry);
    }

    QString copy() const
    {
        client->click(client->find("copy"));
        return QGuiApplication::clipboard()->text();
    }

    static TInspectObjectData thing(const QString& name, int slot = 0)
    {
        TInspectObjectData object;
        object.name = name;
        object.inventorySlot = slot;
        return object;
    }
};

}

TEST_F(Inspection, OfObjectsOnTheMapAndInAShop)
{
    const TObjectPointer horn = TObject::make(world().scenery.type("horn"));
    world().lay(horn, aldric().position + QPoint(0, 1));
    enterWorld();
    choose(client->pointOf(*horn->field), "Inspect");
    client->findText("You are inspecting");
    client->picture("inspect-object");
    EXPECT_TRUE(copy().contains("inspecting a horn.\nDescription: "));
    client->press(Qt::Key_Escape);
    EXPECT_FALSE(objectDialog().isShown());

    teleport(world(), aldric(), world().creature("Hadrik")->position);
    for (const char* words : {"hi", "trade"}) {
        client->type(words);
        client->press(Qt::Key_Return);
    }
    client->click(client->findText("Battle Axe", client->find("goods")), Qt::RightButton);
    client->clickText("Inspect");
    EXPECT_TRUE(copy().contains("battle axe", Qt::CaseInsensitive));
    client->press(Qt::Key_Return);
    EXPECT_FALSE(objectDialog().isShown());
}

TEST_F(Inspection, ShowsOnlyTheAnswerThatWasAskedFor)
{
    using namespace velmo::input;
    enterWorld();
    std::vector objects = {thing("a blade"), thing("a pebble")};
    objects[0].details = {{"Edge", "%1 of 100%"}, {"Weight", "41 oz"}};
    objects[0].imbuementIds = {1, 2, 0};
    const auto answer = [&](EInspectionListWindow window) {
        emit client->session().getGameProtocolMessageHandler()->inspectObjectDataReceived(objects, window);
        return objectDialog().isShown();
    };
    const auto ask = [&] {
        objectDialog().handleGameAction(
            makeGameAction<TGameActionInspectObject>(std::make_shared<TLocationInventoryGameActionContext>(1)));
    };
    // The test answers.
    world().on(EFromClient::InspectObject, [](TRequest&) {});
    EXPECT_FALSE(answer(EInspectionListWindow::InspectObjectDialog));
    ask();
    EXPECT_FALSE(answer(EInspectionListWindow::Cyclopedia));
    ASSERT_TRUE(answer(EInspectionListWindow::InspectObjectDialog));

    client->picture("inspect-objects");
    EXPECT_EQ(copy(), "You are inspecting a blade.\nEdge: %1 of 100%\nWeight: 41 oz\nYou are inspecting a pebble.\n");
    const auto table = [&](int index) {
        return objectDialog().getInspectObjectList()[index]->property("objectInformation").toString();
    };
    EXPECT_TRUE(table(0).contains(R"(<td style="padding-top:0px">%1 of 100%</td>)"));
    EXPECT_TRUE(table(0).contains(R"(padding-right:5px; padding-top:5px">Weight:</td>)"));
    EXPECT_EQ(table(1), R"(<table width="100%"></table>)");

    objectDialog().showDialog(std::vector(8, objects[0]));
    client->picture("inspect-many");
    client->press(Qt::Key_Escape);
    EXPECT_FALSE(answer(EInspectionListWindow::InspectObjectDialog));

    ask();
    objects = {thing("a pebble")};
    EXPECT_TRUE(answer(EInspectionListWindow::InspectObjectDialog));
    objects = {thing("a stone")};
    EXPECT_TRUE(answer(EInspectionListWindow::InspectObjectDialog));
    EXPECT_EQ(copy(), "You are inspecting a pebble.\n") << "nobody has asked for another";
    ask();
    client->press(Qt::Key_Escape);
    EXPECT_FALSE(answer(EInspectionListWindow::InspectObjectDialog)) << "closed before the answer";
}

TEST_F(Inspection, OfTheOwnCharacterWorksByKeysAndClicks)
{
    enterWorld();
    choose(client->pointOf(aldric().position), "Inspect Aldric");
    client->findText("You are inspecting Aldric.");
    client->picture("inspect-player");
    const auto worn = [&](ESlot slot) { return aldric().equipment.at(slot)->shownName(); };
    client->press(Qt::Key_Down);
    EXPECT_TRUE(copy().contains(worn(ESlot::Head)));
    EXPECT_LT(client->find("inspectedSlot6")->x(), client->find("inspectedSlot5")->x()) << "as in the inventory";
    client->click(client->find("inspectedSlot8"));
    client->picture("inspect-player-item");
    EXPECT_TRUE(copy().contains(worn(ESlot::Feet)));
    client->click(client->find("characterInfo"));
    EXPECT_FALSE(playerDialog().isShown());
}

TEST_F(Inspection, OfAPlayerBearsOddLists)
{
    enterWorld();
    playerDialog().showDialog({thing("a cap", 1), thing("a stray", 12), thing("a hat", 1), thing("a sword", 6)});
    QStringList names;
    for (const QObject* entry : playerDialog().getInspectObjectList())
        names += entry->objectName();
    EXPECT_EQ(names.join(','), "a hat,,,,,a sword,,,,,");
    client->findText("You are inspecting a hat.");
    client->press(Qt::Key_Right);
    client->findText("You are inspecting a sword.");
    EXPECT_FALSE(client->shows("characterInfo"));

    playerDialog().showDialog({});
    client->findText("Nothing to be seen.");
    playerDialog().close();
    emit client->session().getGameProtocolMessageHandler()->requestOpenInspectPlayerDialog({thing("a cap", 1)});
    EXPECT_TRUE(playerDialog().isShown()) << "each answer opens it";
    playerDialog().setGameSession(nullptr);
    EXPECT_FALSE(playerDialog().isShown());
}
