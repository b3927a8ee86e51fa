#include "client/clientcontrollers.h"
#include "config/clientoptions.h"
#include "creatures/creaturestorage.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "gamewindow/lenshelpmanager.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "renderer/projection.h"
#include "world/subjects/inhabitants.h"
#include "worldmap/worldmapviewport.h"

using namespace velmo;
using worldmap::TWorldMapCoordinate;

namespace {

const TWorldMapCoordinate Coins(1084, 1080, 7);
constexpr QPointF BesideTheMap(1, 1);

class MapWindow : public Play {
protected:
    MapWindow() { enterWorld(); }

    /// In the window.
    QRectF squareOf(const TWorldMapCoordinate& field) const
    {
        const QQuickItem* const map = client->find("mapWindow");
        const QPoint corner =
            renderer::toWorldPixel(field) -
            renderer::toWorldPixel(client->session().getWorldMapViewport()->getCameraTopLeftSubfieldCoordinate());
        const double scale = map->height() / 352;
        return map->mapRectToScene({QPointF(corner) * scale, QSizeF(32, 32) * scale});
    }

    void hover(QPointF point) const { client->hover(point.toPoint()); }

    /// The field of the first sprite in the frame that passes the test.
    std::optional<TWorldMapCoordinate>
    fieldOf(const std::function<bool(const renderer::TDrawList::value_type&)>& test) const
    {
        const auto& draws = client->session().getWorldMapRenderProvider()->getDrawList();
        const auto draw = std::ranges::find_if(draws, test);
        return draw == draws.end() ? std::nullopt
                                   : std::optional(renderer::fieldAt(draw->rect.bottomRight(), draw->floor));
    }
    auto markedField() const
    {
        return fieldOf([](const auto& draw) {
            return draw.spriteInfo->getSpriteInfoKind() == appearances::ESpriteInfoKind::WorldmapHighlightBaseplate;
        });
    }
    auto highlightedField() const { return fieldOf(&renderer::TDrawList::value_type::highlighted); }
};

}

TEST_F(MapWindow, TheMouseMeansTheFieldThatIsDrawnUnderItAtEverySize)
{
    const struct {
        int wantedHeight;
        bool evenMultiples;
        int height;
    } cases[] = {{528, false, 528}, {528, true, 352}, {264, true, 264}};
    for (const auto& c : cases) {
        client->options->setIntOption(config::MapWindowHeight, c.wantedHeight);
        client->options->setBoolOption(config::GameWindowScaleOnlyByEvenMultiples, c.evenMultiples);
        ASSERT_TRUE(waitFor([&] { return client->find("mapWindow")->height() == c.height; }));

        for (const QPointF corner : {squareOf(Coins).topLeft(), squareOf(Coins).bottomRight() - QPointF(1, 1)}) {
            hover(corner);
            EXPECT_TRUE(waitFor([&] { return markedField() == Coins; })) << c.height;
            hover(BesideTheMap);
            EXPECT_TRUE(waitFor([&] { return !markedField(); }));
        }
    }
}

TEST_F(MapWindow, IsLetGoWhenAnotherWindowComesDuringItsResizing)
{
    const QQuickItem* const map = client->find("mapWindow");
    const QQuickItem* const pane = client->find("gamewindowUpperPane");
    const QPoint edge = pane->mapToScene({pane->width() / 2, pane->height() + 2}).toPoint();
    const auto showsScale = [&] { return client->find("mapWindowPane")->property("showsScaleFactor").toBool(); };
    const auto dragTo = [&](int distance) {
        QTest::mouseEvent(QTest::MouseMove, client->window.get(), Qt::NoButton, {}, edge - QPoint(0, distance));
        client->waitForFrames(1);
    };
    QTest::mousePress(client->window.get(), Qt::LeftButton, {}, edge);
    dragTo(30);
    dragTo(90);
    EXPECT_TRUE(showsScale());

    QWindow other;
    other.show();
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&other));
    other.requestActivate();
    ASSERT_TRUE(waitFor([&] { return !client->window->isActive(); }));
    EXPECT_FALSE(showsScale());
    const double height = map->height();
    dragTo(200);
    EXPECT_EQ(map->height(), height);
    QTest::mouseRelease(client->window.get(), Qt::LeftButton, {}, edge);
}

TEST_F(MapWindow, WhatAClickWouldMeanLightsUpAndStaysSoWhileItsMenuIsOpen)
{
    constexpr int SmartClickScheme = 3;
    client->options->setIntOption(config::ControlSchemeIndex, SmartClickScheme);
    const quint32 rat = spawn(world(), "Giant Rat", {Coins.x, Coins.y, Coins.z}).id;
    const auto markedCreature = [&] { return client->session().getCreatureStorage()->getHoveredCreatureId(); };
    hover(squareOf(Coins).center());
    ASSERT_TRUE(waitFor([&] { return highlightedField() == Coins && markedCreature() == rat; }));

    client->click(squareOf(Coins).center().toPoint(), Qt::RightButton);
    client->findText("Look");
    hover(BesideTheMap);
    client->waitForFrames(5);
    EXPECT_EQ(highlightedField(), Coins);

    client->press(Qt::Key_Escape);
    EXPECT_TRUE(waitFor([&] { return !highlightedField() && markedCreature() == 0; }));
}

TEST_F(MapWindow, TheLensHelpExplainsWhatTheMousePointsAt)
{
    client->controllers().lenshelp->enableLenshelp();
    const auto& panel = client->controllers().lenshelp->getController();
    const QRectF player = squareOf(client->session().getWorldMapViewport()->getCenterCoordinate());
    hover(player.center());
    ASSERT_TRUE(waitFor([&] { return panel.getCaption() == "Your Character"; }));
    EXPECT_EQ(panel.getTriggerRect(), player.adjusted(-2, -2, 2, 2));
    client->picture("lens-help");

    hover(squareOf(Coins).center());
    EXPECT_TRUE(waitFor([&] { return !panel.isLenshelpVisible(); }));
}
