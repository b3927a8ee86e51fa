#include "config/sidebaroptions.h"
#include "eventually.h"
#include "gamewindow/dialogwindow.h"
#include "gamewindow/minimap/editminimapmarkerdialogcontroller.h"
#include "gamewindow/minimap/minimapcontroller.h"
#include "gamewindow/minimap/minimapquickitem.h"
#include "gamewindow/minimap/minimapvisiblearea.h"
#include "input/gameactions.h"
#include "input/mousecontrolschemes.h"
#include "minimap/minimapmarkerstorage.h"
#include "minimap/minimaptilestorage.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"

using namespace velmo;
namespace EGameActionType = input::EGameActionType;
using localworld::EToClient;
using worldmap::TWorldMapCoordinate;

namespace {

const TWorldMapCoordinate Player(32000, 32000, 7);

class MinimapPanel : public DialogWindow {
protected:
    MinimapPanel()
    {
        mapper->registerControlScheme(0, input::mouseControlSchemes().begin()->second);
        panel.createPanelItem("qrc:/qml/MinimapPanel.qml", view.engine());
        panel.getPanelQuickItem()->setParentItem(window.root());
        panel.getPanelQuickItem()->setPosition({300, 100});
        panel.setMinimapStorages(game.minimap.tileStorage, game.minimap.markerStorage);
        panel.setGameSession(game.session);
        QObject::connect(&panel, &gamewindow::TMinimapController::publishGameAction,
                         [this](const auto& action) { published.push_back(action->getType()); });
        game.enterWorld();
        EXPECT_TRUE(eventually([&] { return centre() == Player; }));
    }

    TWorldMapCoordinate centre() const { return panel.getVisibleArea().getCenter(); }
    minimap::TMinimapQuickItem& map() const
    {
        return *static_cast<minimap::TMinimapQuickItem*>(window.find("minimap"));
    }
    QPoint pointIn(const char* name, QPoint point) const { return window.find(name)->mapToScene(point).toPoint(); }
    QPoint pointOf(const TWorldMapCoordinate& field) const
    {
        return pointIn("minimap", panel.getVisibleArea().mapCoordinateToPixel(field.x, field.y));
    }
    void turnWheel(QPoint point, int angle)
    {
        QWheelEvent wheel(point, view.mapToGlobal(point), {}, {0, angle}, {}, {}, Qt::NoScrollPhase, false);
        QCoreApplication::sendEvent(&view, &wheel);
    }
    void hotkey(int type) { panel.handleGameAction(std::make_shared<input::TGameActionSimple>(type)); }

    std::vector<QQuickItem*> markerItems() const
    {
        std::vector<QQuickItem*> items;
        std::ranges::copy_if(window.find("minimapMarkerOverlay")->childItems(), std::back_inserter(items),
                             &QQuickItem::isVisible);
        return items;
    }

    TPlayedGame game{options};
    std::shared_ptr<input::TMouseInputToGameActionMapper> mapper =
        std::make_shared<input::TMouseInputToGameActionMapper>();
    gamewindow::TMinimapController panel{mapper};
    std::vector<int> published;
};

}

TEST(MinimapVisibleArea, MapsFieldsToPixelsAndBackAtEveryZoom)
{
    minimap::TMinimapVisibleArea area;
    area.setSizeInPixels(200, 150);
    area.setCenter({1001, 2001, 7});
    area.zoomOut();
    area.zoomOut();
    EXPECT_EQ(area.getExtent(), worldmap::TWorldMapExtent(400, 300, 1));
    for (int i = 0; i < 4; ++i) {
        area.zoomIn();
        const QPoint pixel = area.mapCoordinateToPixel(1005, 1998);
        EXPECT_EQ(area.mapPixelToCoordinate(pixel.x(), pixel.y()), TWorldMapCoordinate(1005, 1998, 7)) << i;
        EXPECT_EQ(area.getCenter(), TWorldMapCoordinate(1001, 2001, 7));
    }
    EXPECT_EQ(area.getExtent(), worldmap::TWorldMapExtent(50, 38, 1));

    area.scrollHorizontally(-5000);
    area.scrollVertically(70000);
    area.setLayer(20);
    EXPECT_EQ(area.getPosition(), TWorldMapCoordinate(0, 65535 - 38, 15));
    EXPECT_TRUE(area.isCoordinateVisible({55, 65500, 15}));
    EXPECT_FALSE(area.isCoordinateVisible({56, 65500, 15}));
    EXPECT_FALSE(area.isCoordinateVisible({20, 65500, 14}));
}

TEST_F(MinimapPanel, IsScrolledByRoseHotkeysAndDragsAndComesBack)
{
    hotkey(EGameActionType::MinimapZoomIn);
    EXPECT_EQ(game.session->getSidebarOptions()->sidebarPanelsOptions().minimapZoomLevel, 1);
    for (const QPoint place : {QPoint(11, 23), {35, 11}})
        QTest::mouseMove(&view, pointIn("minimapRose", place));
    QTest::mouseClick(&view, Qt::LeftButton, {}, pointIn("minimapRose", {35, 11}));
    EXPECT_EQ(centre(), Player.translatedBy({6, -6, 0}));
    hotkey(EGameActionType::MinimapScrollSouth);
    EXPECT_EQ(centre(), Player.translatedBy({6, 0, 0}));

    const QPoint taken = pointIn("minimap", {50, 50});
    QTest::mousePress(&view, Qt::LeftButton, {}, taken);
    for (int pixels = 1; pixels <= 20; ++pixels)
        QTest::mouseMove(&view, taken + QPoint(pixels, 0));
    QTest::mouseRelease(&view, Qt::LeftButton, {}, taken + QPoint(20, 0));
    EXPECT_NEAR(centre().x, Player.x - 4, 1);
    EXPECT_TRUE(published.empty()) << "a drag is no click";

    QTest::mouseClick(&view, Qt::LeftButton, {}, pointIn("mapLayersSlider", {10, 14}));
    EXPECT_EQ(centre().z, 3);
    EXPECT_FALSE(window.find("automap_crosshair")->isVisible());

    QTest::mouseClick(&view, Qt::LeftButton, {}, pointIn("minimapRose", {23, 23}));
    EXPECT_EQ(centre(), Player);
    EXPECT_TRUE(window.find("automap_crosshair")->isVisible());
    QTest::mouseDClick(&view, Qt::LeftButton, {}, taken);
    EXPECT_EQ(published, std::vector<int>(2, EGameActionType::PlayerMovementIntent));
}

TEST_F(MinimapPanel, TheWheelZoomsAsTheButtonsDo)
{
    turnWheel(pointIn("minimap", {10, 100}), 120);
    EXPECT_EQ(panel.getVisibleArea().getScaleFactor(), 2);
    EXPECT_EQ(centre(), Player);
    turnWheel(pointIn("minimap", {10, 100}), -120);
    EXPECT_EQ(panel.getVisibleArea().getScaleFactor(), 1);
}

TEST_F(MinimapPanel, AnotherButtonDuringADragIsNoClick)
{
    const QPoint taken = pointIn("minimap", {50, 50});
    QTest::mousePress(&view, Qt::LeftButton, {}, taken);
    QTest::mouseMove(&view, taken + QPoint(20, 0));
    QTest::mouseClick(&view, Qt::RightButton, {}, taken + QPoint(20, 0));
    QTest::mouseMove(&view, taken + QPoint(22, 0));
    QTest::mouseRelease(&view, Qt::LeftButton, {}, taken + QPoint(22, 0));
    EXPECT_EQ(centre(), Player.translatedBy({-22, 0, 0}));
    EXPECT_TRUE(published.empty());
    QTest::mouseClick(&view, Qt::LeftButton, {}, taken);
    EXPECT_EQ(published.size(), 1u);
}

TEST_F(MinimapPanel, ATouchpadChangesTheFloorNotchByNotch)
{
    for (int fraction = 0; fraction < 10; ++fraction)
        turnWheel(pointIn("mapLayersSlider", {10, 14}), 15);
    EXPECT_EQ(centre().z, Player.z - 1);
}

TEST_F(MinimapPanel, UploadsATileOnlyWhenItLooksDifferent)
{
    const TWorldMapCoordinate field = Player.translatedBy({30, 30, 0});
    const auto shownAfter = [&](const QColor& color, bool isObstacle) {
        game.minimap.tileStorage->setFieldData(field, color, 100, false, isObstacle);
        game.minimap.tileStorage->setFieldData(field.translatedBy({1, 0, 0}), color, 100, false, isObstacle);
        hotkey(EGameActionType::MinimapScrollEast);
        return view.grabWindow().pixelColor(pointOf(field));
    };
    EXPECT_EQ(shownAfter(Qt::red, false), QColor(Qt::red));

    const int uploads = map().getUploadCount();
    EXPECT_EQ(shownAfter(Qt::red, true), QColor(Qt::red));
    EXPECT_EQ(map().getUploadCount(), uploads);
    EXPECT_EQ(shownAfter(Qt::green, false), QColor(Qt::green));
    EXPECT_EQ(map().getUploadCount(), uploads + 1);
}

TEST_F(MinimapPanel, ShowsTheServersMarkerWhileItIsInSight)
{
    game.serverSends(message(EToClient::CyclopediaMapData).u8(0).u16(32010).u16(31990).u8(7).u8(4).string("Treasure"));
    ASSERT_TRUE(eventually([&] { return markerItems().size() == 1; }));
    EXPECT_EQ(markerItems()[0]->mapToScene({6, 6}).toPoint(), pointOf({32010, 31990, 7}));
    EXPECT_EQ(markerItems()[0]->property("minimapMarkerInfo").value<QObject*>()->property("tooltiptext"), "Treasure");

    hotkey(EGameActionType::MinimapFloorUp);
    EXPECT_TRUE(markerItems().empty());
    // Leaves again while its item is still being made.
    hotkey(EGameActionType::MinimapFloorDown);
    hotkey(EGameActionType::MinimapFloorDown);
    hotkey(EGameActionType::MinimapCenter);
    EXPECT_TRUE(eventually([&] { return markerItems().size() == 1; }));
}

TEST_F(MinimapPanel, HasAMarkerEditedWithTheKeyboardAlone)
{
    gamewindow::TEditMinimapMarkerDialogController dialog(view.engine(), window.root(), game.minimap.markerStorage);
    const auto edit = [&](const QString& description = "Bank") {
        dialog.handleGameAction(input::makeGameAction<input::TGameActionShowDialogEditMinimapMarker>(
            input::payload::TMarker{Player, 3, description, {}}));
    };
    edit();
    window.press(Qt::Key_Escape);
    EXPECT_FALSE(game.minimap.markerStorage->getMarker(Player));

    edit();
    window.type("er");
    for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Down, Qt::Key_Down, Qt::Key_Left, Qt::Key_Return})
        window.press(key);
    const auto marker = game.minimap.markerStorage->getMarker(Player);
    ASSERT_TRUE(marker);
    EXPECT_EQ(marker->description, "Banker");
    EXPECT_EQ(marker->symbol, 12);

    const QString imported(150, 'x');
    edit(imported);
    window.press(Qt::Key_Return);
    EXPECT_EQ(game.minimap.markerStorage->getMarker(Player)->description, imported);
}
