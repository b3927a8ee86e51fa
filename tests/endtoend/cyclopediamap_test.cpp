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

TEST_F(CyclopediaMap, TellsWhatThereIsToFindAndTakesGold)
{
    openAt("map");
    client->waitForFrames(30);
    client->picture("cyclopedia-map");
    client->clickText("Northern Wood");
    client->waitForFrames(10);
    client->picture("cyclopedia-map-wood");
    click("startExploring");
    EXPECT_TRUE(reads("viewpoints", "3"));
    client->picture("cyclopedia-map-exploring");
}

TEST_F(CyclopediaMap, LetsAPlayerBidOnAHouse)
{
    aldric().bankBalance = 50'000;
    openAt("houses");
    client->waitForFrames(30);
    client->picture("cyclopedia-houses");
    click("house Western Cottage");
    client->waitForFrames(30);
    client->picture("cyclopedia-houses-auction");
    EXPECT_TRUE(reads("houseName", "Western Cottage"));
    click("bidLimit");
    client->type("5000");
    click("bid");
    client->waitForFrames(10);
    client->picture("cyclopedia-houses-bid");
}
