#include "client/gameclient.h"
#include "creatures/creature.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "minimap/minimapmarkerstorage.h"
#include "minimap/minimapservices.h"

#include <QQuickItem>

using velmo::worldmap::TWorldMapCoordinate;

namespace {

class Minimap : public Play {
protected:
    TWorldMapCoordinate position() const { return client->session().getPlayerCreature().lock()->getPosition(); }

    /// While the map shows a pixel for a field and the player in its middle.
    QPoint pointOf(const TWorldMapCoordinate& field) const
    {
        client->waitForFrames();
        const auto way = position().extentTo(field);
        return TRunningClient::middleOf(client->find("automap_crosshair")) + QPoint(way.x, way.y);
    }

    QColor colorOf(const TWorldMapCoordinate& field) const
    {
        const QPoint point = pointOf(field);
        return client->window->grabWindow().pixelColor(point);
    }

    bool showsAMarker() const
    {
        return std::ranges::any_of(client->find("minimapMarkerOverlay")->childItems(), &QQuickItem::isVisible);
    }
};

}

TEST_F(Minimap, RemembersTheWayAndAMarkerAfterARestart)
{
    const TWorldMapCoordinate street(1066, 1077, 7), cobbles(1064, 1076, 7), temple(1081, 1062, 7);
    const QColor grey(153, 153, 153);
    enterWorld();
    const TWorldMapCoordinate start = position();
    EXPECT_EQ(colorOf(cobbles), QColor(Qt::black));

    // Twice as far as the player can see, round fountain and stalls.
    client->click(pointOf(street));
    ASSERT_TRUE(waitFor([&] { return position() == street; }));
    client->click(pointOf(start));
    ASSERT_TRUE(waitFor([&] { return position() == start; }));
    EXPECT_TRUE(waitFor([&] { return colorOf(cobbles) == grey; }));

    client->click(pointOf(temple), Qt::RightButton);
    client->clickText("Create mark");
    client->find("enteredTextField");
    client->type("Temple");
    client->picture("minimap-marker-dialog");
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return showsAMarker(); }));

    restartClient();
    enterWorld();
    EXPECT_TRUE(waitFor([&] { return colorOf(cobbles) == grey && showsAMarker(); }));
    const auto marker = client->client().minimapServices->markerStorage->getMarker(temple);
    ASSERT_TRUE(marker);
    EXPECT_EQ(marker->description, "Temple");
    client->picture("minimap");

    client->click(pointOf(temple) - QPoint(6, 6), Qt::RightButton);
    client->findText("Create mark");
    client->press(Qt::Key_Escape);
    client->click(pointOf(temple), Qt::RightButton);
    client->clickText("Delete mark");
    EXPECT_TRUE(waitFor([&] { return !showsAMarker(); }));
}

TEST_F(Minimap, AClickOnAHouseLeadsThroughItsClosedDoor)
{
    const TWorldMapCoordinate inTheTemple(1081, 1067, 7);
    enterWorld();
    client->click(pointOf(inTheTemple));
    EXPECT_TRUE(waitFor([&] { return position() == inTheTemple; }));
    client->picture("minimap-temple");
}
