#include "showndocument.h"

namespace {

/// Two sidebars with widgets 60 high, and controllers that do what the program's do.
constexpr char Sidebars[] = R"(
    Item {
        id: window

        property var log: []

        component SidebarController: QtObject {
            property int sidebarId
            property bool acceptsWidgetDrops: false
        }

        component Widget: VelmoSidebarWidget {
            id: widget

            property Item sidebar: first

            minContentHeight: 20
            initialContentHeight: 41
            parent: sidebar.widgets
            onPositionInSidebarChanged: window.log.push(objectName + " moved")

            widgetController: QtObject {
                property Item gameWindowQuickItem: window
                function onSetDragActive(active) {
                    first.controller.acceptsWidgetDrops = active && widget.sidebar !== first;
                    second.controller.acceptsWidgetDrops = active && widget.sidebar !== second;
                }
                function onRequestMoveToSidebar(id) {
                    onSetDragActive(false);
                    window.log.push(widget.objectName + " to " + id);
                    widget.sidebar = id === 0 ? first : second;
                    widget.identifier = 100;
                }
                function setCursorToResizeVertical(enabled) {}
            }
        }

        component Sidebar: Loader {
            readonly property Item widgets: item.children[2]
            property QtObject controller
            source: "qrc:/qml/sidebar.qml"
            height: parent.height
            onLoaded: item.controller = controller
        }

        width: 400
        height: 300

        Sidebar { id: first; objectName: "left"; controller: SidebarController { sidebarId: 0 } }
        Sidebar { id: second; objectName: "right"; x: 200; controller: SidebarController { sidebarId: 1 } }

        Widget { objectName: "a"; identifier: 1 }
        Widget { objectName: "b"; identifier: 2 }
        Widget { objectName: "c"; identifier: 3 }
        Widget { objectName: "d"; identifier: 4; sidebar: second }
    })";

class Sidebar : public testing::Test {
protected:
    void drag(QPoint from, QPoint to)
    {
        QTest::mousePress(&window.view, Qt::LeftButton, {}, from);
        for (int step = 1; step <= 10; ++step)
            QTest::mouseMove(&window.view, from + (to - from) * step / 10);
        QTest::mouseRelease(&window.view, Qt::LeftButton, {}, to);
        QCoreApplication::processEvents();
    }

    /// Names and places of what stands in the sidebar.
    std::map<int, std::string> widgetsIn(const char* sidebar) const
    {
        std::map<int, std::string> places;
        for (const QQuickItem* item : window.value(sidebar, "widgets").value<QQuickItem*>()->childItems())
            if (item->property("identifier").isValid())
                places[int(item->y())] = item->objectName().toStdString();
        return places;
    }

    using TPlaces = std::map<int, std::string>;

    TShownDocument window{Sidebars};
};

}

TEST_F(Sidebar, StacksWidgetsInTheirOrder)
{
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "a"}, {60, "b"}, {120, "c"}}));
    window.find("b")->setProperty("maximized", false);
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "a"}, {60, "b"}, {78, "c"}}));
    window.find("a")->setVisible(false);
    EXPECT_EQ(widgetsIn("left").begin()->first, 0);
}

TEST_F(Sidebar, ShrinksTheHighestWidgetsFirstAndGivesTheHeightBack)
{
    window.find("a")->setProperty("maximizedContentHeight", 51);
    window.root()->setHeight(185);
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "a"}, {65, "b"}, {125, "c"}}));
    window.root()->setHeight(151);
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "a"}, {51, "b"}, {101, "c"}}));
    EXPECT_EQ(window.value("c", "maximizedContentHeight"), 41);
    window.root()->setHeight(300);
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "a"}, {70, "b"}, {130, "c"}}));
}

TEST_F(Sidebar, TakesTheRoomForANewWidgetFromTheHighOnes)
{
    window.root()->setHeight(400);
    window.find("a")->setProperty("maximizedContentHeight", 300);
    window.find("d")->setProperty("sidebar", QVariant::fromValue(window.find("left")));
    QMetaObject::invokeMethod(window.find("d"), "reveal");
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "a"}, {220, "b"}, {280, "c"}, {340, "d"}}));

    drag({50, 218}, {50, 238});
    const TPlaces byHand{{0, "a"}, {240, "b"}, {294, "c"}, {347, "d"}};
    EXPECT_EQ(widgetsIn("left"), byHand) << "the player can make it higher all the same";
    QTest::mouseMove(&window.view, {300, 390});
    window.root()->setHeight(500);
    window.root()->setHeight(400);
    EXPECT_EQ(widgetsIn("left"), byHand);
}

TEST_F(Sidebar, FoldsAndUnfoldsWithEachClick)
{
    window.find("a")->setProperty("maximizedContentHeight", 300);
    QQuickItem* const widget = window.find("b");
    const QPoint place = widget->findChild<QQuickItem*>("fold")->mapToScene({4, 4}).toPoint();
    QTest::mouseMove(&window.view, place);
    QTest::mouseClick(&window.view, Qt::LeftButton, {}, place);
    EXPECT_FALSE(widget->property("maximized").toBool());
    QTest::mouseDClick(&window.view, Qt::LeftButton, {}, place);
    EXPECT_FALSE(widget->property("maximized").toBool());
    const qreal before = window.find("a")->height();
    QTest::mouseMove(&window.view, {300, 290});
    EXPECT_TRUE(eventually([&] { return window.find("a")->height() > before; })) << "it takes the room later";
}

TEST_F(Sidebar, FollowsATouchpad)
{
    window.root()->setHeight(100);
    const QObject& pane = *window.value("left", "widgets").value<QObject*>();
    const auto slide = [&](int angle) {
        for (int i = 0; i < 20; ++i) {
            QWheelEvent event({80, 50}, window.view.mapToGlobal(QPoint(80, 50)), {}, {0, angle}, Qt::NoButton,
                              Qt::NoModifier, Qt::NoScrollPhase, false);
            QCoreApplication::sendEvent(&window.view, &event);
        }
        return pane.property("scrolled").toInt();
    };
    EXPECT_EQ(slide(-2), 10);
    EXPECT_EQ(slide(1), 5);
}

TEST_F(Sidebar, HasArrowsThatLeadToWhatDoesNotFit)
{
    QQuickItem* const pane = window.value("left", "widgets").value<QQuickItem*>();
    const QQuickItem* const up = pane->findChild<QQuickItem*>("scrollUp");
    const QQuickItem* const down = pane->findChild<QQuickItem*>("scrollDown");
    EXPECT_FALSE(up->isVisible() || down->isVisible());

    window.root()->setHeight(100);
    EXPECT_TRUE(down->isVisible() && !up->isVisible());
    QTest::mouseClick(&window.view, Qt::LeftButton, {}, {80, 95});
    EXPECT_EQ(widgetsIn("left"), TPlaces({{-17, "a"}, {22, "b"}, {61, "c"}}));
    EXPECT_TRUE(up->isVisible() && !down->isVisible());
    QTest::mouseClick(&window.view, Qt::LeftButton, {}, {80, 5});
    EXPECT_EQ(window.find("a")->y(), 0);
}

TEST_F(Sidebar, TakesAWidgetThatIsDroppedOnItsPanelsAsItsFirst)
{
    window.find("left")->findChild<QQuickItem*>("sidebarUpperPane")->setHeight(100);
    drag({50, 228}, {50, 20});
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "c"}, {60, "a"}, {120, "b"}}));
}

TEST_F(Sidebar, LetsAWidgetBeCarriedAboveAnother)
{
    drag({50, 128}, {50, 20});
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "c"}, {60, "a"}, {120, "b"}}));
    EXPECT_EQ(window.log(), TNames({"c moved"}));
    drag({50, 8}, {50, 14});
    EXPECT_EQ(window.log(), TNames({"c moved"})) << "dropped where it was";
}

TEST_F(Sidebar, TakesAWidgetFromAnotherAtThePlaceOfTheDrop)
{
    drag({50, 68}, {250, 10});
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "a"}, {60, "c"}}));
    EXPECT_EQ(widgetsIn("right"), TPlaces({{0, "b"}, {60, "d"}}));
    EXPECT_EQ(window.log(), TNames({"b to 1", "b moved"}));
}

TEST_F(Sidebar, StaysScrolledWhenAWidgetIsDropped)
{
    window.root()->setHeight(100);
    QTest::mouseClick(&window.view, Qt::LeftButton, {}, {80, 95});
    ASSERT_EQ(widgetsIn("left"), TPlaces({{-17, "a"}, {22, "b"}, {61, "c"}}));
    drag({50, 65}, {50, 35});
    EXPECT_EQ(widgetsIn("left"), TPlaces({{-17, "a"}, {22, "c"}, {61, "b"}}));
}

TEST_F(Sidebar, PutsAWidgetBackThatIsDroppedOutside)
{
    window.find("right")->setEnabled(false);
    drag({50, 68}, {395, 250});
    EXPECT_EQ(widgetsIn("left"), TPlaces({{0, "a"}, {60, "b"}, {120, "c"}}));
    EXPECT_TRUE(window.log().empty());
}

TEST_F(Sidebar, ScrollsToWhatOpensWhereNobodyHasRoomToGive)
{
    window.root()->setHeight(100);
    window.find("d")->setProperty("sidebar", QVariant::fromValue(window.find("left")));
    QMetaObject::invokeMethod(window.find("d"), "reveal");
    EXPECT_EQ(widgetsIn("left").rbegin()->first, 100 - window.find("d")->height());
}

TEST(SidebarPanels, AreExchangedWithoutLeavingTheirSidebarOrMovingItsWidgets)
{
    TShownDocument window(R"(
        Item {
            property var log: []
            width: 176
            height: 300

            component Panel: VelmoSidebarPanel {
                implicitHeight: 50
                Component.onCompleted: parent = sidebar.item.children[1]
                onPositionInSidebarChanged: log.push(objectName)
            }

            Loader { id: sidebar; anchors.fill: parent; source: "qrc:/qml/sidebar.qml" }
            Panel { objectName: "map"; identifier: 1 }
            Panel { objectName: "inventory"; identifier: 2 }
        })");
    EXPECT_EQ(window.find("sidebarLowerPane")->y(), 100);
    QTest::mousePress(&window.view, Qt::LeftButton, {}, {50, 10});
    for (int y = 12; y <= 150; y += 6)
        QTest::mouseMove(&window.view, {50 + y / 2, y});
    QCoreApplication::processEvents();
    EXPECT_EQ(window.find("map")->x(), 0);
    EXPECT_EQ(window.find("sidebarLowerPane")->y(), 100);
    QTest::mouseRelease(&window.view, Qt::LeftButton, {}, {125, 150});
    QCoreApplication::processEvents();
    EXPECT_EQ(window.find("map")->y(), 50);
    EXPECT_EQ(window.find("inventory")->y(), 0);
    EXPECT_EQ(window.log(), TNames({"map"}));
}

TEST(SidebarPanels, LeaveRoomForAWidgetInALowWindow)
{
    TShownDocument window(R"(
        Item {
            width: 176
            height: 300

            Loader { id: sidebar; anchors.fill: parent; source: "qrc:/qml/sidebar.qml" }
            VelmoSidebarPanel { implicitHeight: 400; identifier: 1; parent: sidebar.item.children[1] }
            VelmoSidebarWidget { objectName: "bag"; identifier: 1; visible: false; parent: sidebar.item.children[2] }
        })");
    QQuickItem* const bag = window.find("bag");
    const QQuickItem* const room = bag->parentItem();
    EXPECT_EQ(room->height(), 0);
    bag->setVisible(true);
    EXPECT_GE(room->height(), bag->height());
    bag->setVisible(false);
    EXPECT_EQ(room->height(), 0);
}
