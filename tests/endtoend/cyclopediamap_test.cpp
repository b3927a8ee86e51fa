#include "endtoend/play.h"
#include "gamewindow/panels/buttonbarcontroller.h"

#include <QQuickItem>

namespace {

class CyclopediaMap : public Play {
protected:
    void openAt(const char* tab)
    {
        enterWorld();
        click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::CYCLOPEDIA_DIALOG));
        click(QString("tab ") + tab);
        client->waitForFrames();
    }
    bool reads(const char* objectName, const QString& text) const
    {
        return waitFor([&] { return client->find(objectName)->property("text").toString().contains(text); });
    }
};

}

// These two don't get to their end yet.
TEST_F(CyclopediaMap, DISABLED_TellsWhatThereIsToFind)
{
    openAt("map");
    client->clickText("Northern Wood");
    EXPECT_TRUE(reads("subAreaName", "Northern Wood"));
    click("startExploring");
    client->clickText("Yes");
    client->find("viewpoints");
    client->picture("cyclopedia-map");
}

TEST_F(CyclopediaMap, DISABLED_LetsAPlayerBidOnAHouse)
{
    openAt("houses");
    aldric().bankBalance = 50'000;
    click("house Old Farmhouse");
    EXPECT_TRUE(reads("houseName", "Old Farmhouse"));
    click("bidLimit");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("7000");
    click("bid");
    client->clickText("Yes");
    client->clickText("Ok");
    EXPECT_TRUE(reads("ownLimit", "7,000"));
    client->picture("cyclopedia-houses");
}
