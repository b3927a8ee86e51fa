#include "cyclopedia/housesstorage.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "server/messagetypes.h"
#include "world/subjects/entering.h"

#include <QQuickItem>

namespace {

constexpr quint32 FishermansHut = 5;
/// It ends too early for a slow player. Then the hut is put up again.
constexpr qint64 FirstAuction = 2 * 60 * 1000;
constexpr qint64 NextAuction = 15 * 60 * 1000;

class CyclopediaMap : public Play {
protected:
    void open(const char* tab) const
    {
        click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::CYCLOPEDIA_DIALOG));
        click(QString("tab ") + tab);
        client->waitForFrames();
    }
    /// What a text, or the value of a row, says.
    bool reads(const char* objectName, const QString& words) const
    {
        return waitFor([&] {
            const QQuickItem* const item = client->find(objectName);
            return (item->property("text").toString() + item->property("value").toString()).contains(words);
        });
    }
    /// From 0 to 255, of a part of what the map shows now.
    int brightnessOf(QRect part) const
    {
        const QQuickItem* const map = client->find("worldMap");
        const QImage picture = client->picture("cyclopedia-map-light");
        const QRect seen = part.translated(map->mapToScene({}).toPoint());
        return qGray(picture.copy(seen).scaled(1, 1, Qt::IgnoreAspectRatio, Qt::SmoothTransformation).pixel(0, 0));
    }
    /// Whether it darkens that part, and lets it be as before when it is off again.
    bool isDarkenedBy(const std::function<void(bool isOn)>& shade, QRect part) const
    {
        // The map's files may still be on their way.
        return waitFor([&] {
            const int plain = brightnessOf(part);
            shade(true);
            const int dark = brightnessOf(part);
            shade(false);
            return dark < plain * 3 / 4 && brightnessOf(part) == plain;
        });
    }
    enum EHouseAction { Bid = 1, HandOver = 3, Keep = 5 };
    /// For another player, who has no client here.
    static localworld::TByteWriter aboutTheHut(EHouseAction action)
    {
        using namespace localworld;
        return TByteWriter().u8(EFromClient::CyclopediaHouseAction).u8(action).u32(FishermansHut);
    }
    /// Says yes to the question, and reads the answer away.
    void confirm(const char* button, const QString& answer) const
    {
        click(button);
        confirm(answer);
    }
    void confirm(const QString& answer) const
    {
        client->clickText("Yes");
        client->findText(answer);
        client->clickText("Ok");
    }
};

}

TEST_F(CyclopediaMap, TellsWhatThereIsToFind)
{
    enterWorld();
    open("map");
    const auto placeOfWood = [&] { return client->middleOf(client->findText("Northern Wood")); };
    const QPoint start = placeOfWood();
    client->drag(start, start + QPoint(60, 80));
    EXPECT_TRUE(waitFor([&] { return placeOfWood().y() > start.y() + 40; })) << "names mustn't hold the map";
    for (const char* view : {"showMap", "showLandscape"}) {
        click(view);
        EXPECT_TRUE(waitFor([&] { return client->find(view)->property("checked").toBool(); })) << view;
    }
    const auto showsMarks = [&] { return client->find("marker3")->property("buttonShouldBeChecked").toBool(); };
    const bool before = showsMarks();
    click("marker3");
    EXPECT_TRUE(waitFor([&] { return showsMarks() != before; }));

    client->clickText("Northern Wood");
    EXPECT_TRUE(reads("subAreaName", "Northern Wood"));
    client->click(client->findText("Unknown Creature", client->find("creatures")));
    EXPECT_TRUE(reads("bestiaryTitle", "Unknown Creature"));
    click("back");
    click("startExploring");
    client->clickText("Yes");
    EXPECT_TRUE(reads("viewpoints", "3 / 7"));
    client->picture("cyclopedia-map");
    click("startExploring");
    client->clickText("Yes");
    EXPECT_TRUE(reads("viewpoints", "0 / 7"));

    click("tab houses");
    click("tab map");
    client->clickText("Farmlands");
    EXPECT_TRUE(reads("subAreaName", "Farmlands")) << "the map must answer after a look at another tab";

    aldric().bankBalance = 50'000;
    for (int step = 0; step < 5; ++step)
        click("zoomOut");
    client->click(client->findText("The Heights", client->find("worldMap")));
    EXPECT_TRUE(reads("areaName", "The Heights"));
    client->click(client->findText(qtTrId("donation_textbox_text"), client->find("donation")));
    client->type("1200");
    click("donate");
    client->clickText("Yes");
    EXPECT_TRUE(reads("donations", "1,200 /"));
    client->picture("cyclopedia-map-area");

    // What one character has chosen is not for the next.
    local.server().goDown();
    client->findText("The connection to the world was lost");
    EXPECT_FALSE(client->shows("areaName"));
    ASSERT_TRUE(local.server().comeBack());
    client->press(Qt::Key_Return);
    client->play("Dagny");
    open("map");
    EXPECT_FALSE(client->shows("selectionPanel"));
}

TEST_F(CyclopediaMap, OpensAroundThePlayer)
{
    const auto placeOfWood = [&] {
        client->waitForFrames();
        return client->middleOf(client->findText("Northern Wood", client->find("worldMap")));
    };
    enterWorld();
    open("map");
    const QPoint first = placeOfWood();
    click("zoomOut");
    client->drag(placeOfWood(), placeOfWood() + QPoint(60, 80));
    const QPoint left = placeOfWood();
    ASSERT_NE(left, first);

    click("tab houses");
    click("back");
    EXPECT_EQ(placeOfWood(), left) << "the way back leads to what was seen";
    client->press(Qt::Key_Escape);
    open("map");
    EXPECT_EQ(placeOfWood(), first);
    client->drag(first, first + QPoint(60, 80));
    click("tab houses");
    click("tab map");
    EXPECT_EQ(placeOfWood(), first);
}

TEST_F(CyclopediaMap, DarkensWhatIsUnseenAndWhatLiesBelow)
{
    enterWorld();
    open("map");
    const QSize size = client->find("worldMap")->size().toSize();
    const QRect everything({}, size);

    EXPECT_FALSE(client->find("levelSeparator")->isEnabled()) << "nothing lies below the ground";
    client->click(client->middleOf(client->find("mapFloors")) - QPoint(0, 8));
    ASSERT_TRUE(waitFor([&] { return client->find("levelSeparator")->isEnabled(); }));
    EXPECT_TRUE(isDarkenedBy(
        [this](bool isOn) {
            const QQuickItem* const slider = client->find("levelSeparator");
            client->click(slider->mapToScene({isOn ? slider->width() / 2 : 2, slider->height() / 2}).toPoint());
        },
        everything));

    for (int step = 0; step < 5; ++step)
        click("zoomOut");
    for (const QPoint corner : {QPoint(4, 4), QPoint(size.width() - 8, size.height() - 8)}) {
        const QRect sea(corner, QSize(4, 4));
        EXPECT_TRUE(isDarkenedBy([this](bool) { click("showUnexplored"); }, sea)) << corner.x();
    }
}

TEST_F(CyclopediaMap, LetsAPlayerGetAHouseAndLeaveItAgain)
{
    enterWorld();
    aldric().bankBalance = 50'000;
    world().advance(FirstAuction);
    open("houses");
    click("house Fisherman's Hut");
    EXPECT_TRUE(reads("houseName", "Fisherman's Hut"));
    click("bidLimit");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("7000");
    client->press(Qt::Key_Return);
    confirm("highest bid");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("1");
    client->press(Qt::Key_Return);
    confirm("Your bid is too low.");
    EXPECT_TRUE(reads("ownLimit", "7,000"));
    client->picture("cyclopedia-houses");

    const auto looksBeaten = [this] { return client->find("ownLimit")->property("valueStyle") == "ModifierNegative"; };
    EXPECT_FALSE(looksBeaten());
    localworld::TPlayer& tilda = *world().character("Tilda");
    tilda.bankBalance = 50'000;
    world().receive(tilda, aboutTheHut(Bid).u64(6000));
    EXPECT_TRUE(waitFor(looksBeaten)) << "until his next bid";

    world().advance(NextAuction);
    // Each day until then lasts a minute.
    const auto chooseLateDate = [this] { client->find("actionDate")->setProperty("currentIndex", 20); };
    chooseLateDate();
    confirm("moveOut", "given notice");
    confirm("cancelMoveOut", "You stay");
    client->picture("cyclopedia-houses-own");
    chooseLateDate();
    click("newOwner");
    client->type("Pip");
    confirm("transfer", "offered the house");
    client->picture("cyclopedia-houses-transfer");
    confirm("cancelTransfer", "called off");
    client->find("moveOut");
}

TEST_F(CyclopediaMap, ALateAnswerMovesNoHouseUnderTheMouse)
{
    enterWorld();
    open("houses");
    const auto isAsking = [&] { return client->showsText(qtTrId("updating")); };
    EXPECT_TRUE(waitFor([&] { return !isAsking(); }));
    QQuickItem* const list = client->find("houseList");
    auto* const rows = list->property("view").value<QQuickItem*>();
    constexpr int LessThanTheHouses = 80, Somewhere = 60;
    list->setHeight(LessThanTheHouses);
    client->waitForFrames();

    local.server().holdAnswers();
    click("refreshHouses");
    EXPECT_TRUE(waitFor(isAsking));
    rows->setProperty("contentY", Somewhere);
    local.server().releaseAnswers();
    EXPECT_TRUE(waitFor([&] { return !isAsking(); }));
    client->waitForFrames();
    EXPECT_EQ(rows->property("contentY"), Somewhere);

    click("sortOrder");
    client->clickText("Sorted by rent");
    EXPECT_TRUE(waitFor([&] { return rows->property("contentY") == 0; })) << "another order is read from its first";
}

TEST_F(CyclopediaMap, LetsAPlayerAcceptOrRefuseAHouse)
{
    constexpr int TenDays = 10 * 24 * 60 * 60;

    enterWorld();
    aldric().bankBalance = 50'000;
    localworld::TPlayer& tilda = *world().character("Tilda");
    tilda.bankBalance = 50'000;
    world().advance(FirstAuction);
    world().receive(tilda, aboutTheHut(Bid).u64(7000));
    world().advance(NextAuction);
    world().receive(tilda, aboutTheHut(HandOver).u32(quint32(world().date()) + TenDays).text("Aldric").u64(3000));

    open("houses");
    click("town");
    client->clickText("My Houses");
    client->findText("Offered to You");
    client->picture("cyclopedia-houses-offered");

    click("acceptTransfer");
    client->findText("for 3,000 gold");
    world().receive(tilda, aboutTheHut(Keep));
    world().receive(tilda, aboutTheHut(HandOver).u32(quint32(world().date()) + TenDays).text("Aldric").u64(4000));
    ASSERT_TRUE(waitFor([&] {
        const auto house = client->session().getHousesStorage()->getHouseInformation(FishermansHut);
        return house.transfer && house.transfer->price == 4000;
    }));
    client->clickText("Yes");
    // That would have been for 4,000, unread.
    client->findText("4,000");
    confirm("acceptTransfer", "as good as yours");
    confirm("rejectTransfer", "refused the house");
    EXPECT_TRUE(waitFor([&] { return !client->shows("rejectTransfer"); })) << "it is no business of his any more";
}
