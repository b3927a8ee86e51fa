#include "../dialogwindow.h"
#include "eventually.h"
#include "gamewindow/messagedialogcontroller.h"
#include "gamewindow/mousecursorcontroller.h"
#include "gamewindow/tutorial/tutorialhintdialogcontroller.h"
#include "gamewindow/tutorial/tutorialoverlaycontroller.h"
#include "input/gameactions.h"

using namespace velmo::gamewindow;
using namespace velmo::input;

namespace {

constexpr QPoint OnMarked(110, 110);
constexpr QPoint Beside(300, 110);

/// A marked area of 40 x 30 at 100.6, 100.2 in a window that counts clicks.
class TutorialOverlay : public DialogWindow {
protected:
    void SetUp() override
    {
        QQmlComponent document(view.engine());
        document.setData(R"(
            import QtQuick 2.15
            import com.morvane.qmlcomponents 1.0
            Item {
                property int clicks
                width: 800; height: 600
                MouseArea { anchors.fill: parent; onClicked: ++parent.clicks }
                Item {
                    objectName: "page"; width: 800; height: 600
                    VelmoTutorialMarker {
                        objectName: "marker"; x: 100.6; y: 100.2; width: 40; height: 30; markerID: 5
                    }
                }
                Item { objectName: "overlay"; anchors.fill: parent }
            })",
                         {});
        scene = qobject_cast<QQuickItem*>(document.create());
        ASSERT_TRUE(scene) << document.errorString().toStdString();
        scene->setParent(window.root());
        scene->setParentItem(window.root());

        TMouseCursorController::instance = std::make_shared<TMouseCursorController>(view.engine(), options);
        overlay = std::make_unique<TTutorialOverlayController>(view.engine(), find("overlay"), scene, filters);
    }
    void TearDown() override
    {
        overlay.reset();
        TMouseCursorController::instance.reset();
    }

    QQuickItem* find(const char* name) { return scene->findChild<QQuickItem*>(name); }
    void publish(const std::shared_ptr<IGameAction>& action) { overlay->handleGameAction(action); }
    void setTutorialMode(bool enabled) { publish(makeGameAction<TGameActionChangeTutorialModeEnabled>(enabled)); }

    int clicksAfter(QPoint point)
    {
        QTest::mouseClick(&view, Qt::LeftButton, {}, point);
        return scene->property("clicks").toInt();
    }

    /// Those with the property, which tells the kinds of the overlay's items apart.
    std::vector<QQuickItem*> itemsWith(const char* property)
    {
        std::vector<QQuickItem*> items;
        const auto children = find("overlay")->childItems();
        std::ranges::copy_if(children, std::back_inserter(items),
                             [&](const auto* item) { return item->property(property).isValid(); });
        return items;
    }

    QQuickItem* scene = nullptr;
    std::unique_ptr<TTutorialOverlayController> overlay;
};

}

TEST_F(TutorialOverlay, LeavesOnlyMarkedPlacesToTheMouseAndNothingToTheKeyboard)
{
    overlay->updateOverlayItems();
    EXPECT_TRUE(itemsWith("showDebugOverlay").empty()) << "covers nothing before the tutorial";

    setTutorialMode(true);
    setTutorialMode(true);
    EXPECT_EQ(itemsWith("animationType").size(), 1u);
    overlay->updateOverlayItems();
    EXPECT_EQ(itemsWith("showDebugOverlay").size(), 4u);
    EXPECT_EQ(clicksAfter(Beside), 0);
    EXPECT_EQ(clicksAfter(OnMarked), 1);

    find("page")->setHeight(105);
    find("page")->setClip(true);
    overlay->updateOverlayItems();
    EXPECT_EQ(clicksAfter(OnMarked), 1) << "where the marked place is cut off";
    EXPECT_EQ(clicksAfter({110, 103}), 2);
    find("page")->setClip(false);

    find("page")->setVisible(false);
    overlay->updateOverlayItems();
    EXPECT_EQ(itemsWith("showDebugOverlay").size(), 1u);
    EXPECT_EQ(clicksAfter(OnMarked), 2) << "a hidden marker leaves no hole";

    const auto keysPassed = [this] {
        QTest::keyClick(&view, Qt::Key_A);
        return window.find("below")->property("text").toString().contains('a');
    };
    EXPECT_FALSE(keysPassed());
    setTutorialMode(false);
    EXPECT_EQ(clicksAfter(Beside), 3);
    EXPECT_TRUE(keysPassed());
}

TEST_F(TutorialOverlay, LeavesTheKeysToADialogAboveIt)
{
    setTutorialMode(true);
    TMessageDialogController question(view.engine(), window.root());
    question.setCloseOnButtonClick(true);
    question.showMessage("Leave the tutorial?", "", createYesNoMessageDialogButtons());
    window.press(Qt::Key_Return);
    EXPECT_FALSE(question.isShown());
    QTest::keyClick(&view, Qt::Key_A);
    EXPECT_EQ(window.find("below")->property("text"), "below") << "covered again";
}

TEST_F(TutorialOverlay, ShowsTheRejectMarkOnlyOverWhatItCovers)
{
    const auto region = [] { return TMouseCursorController::instance->innermostRegion(); };
    const auto moveTo = [this](QPoint point) { QTest::mouseMove(&view, point); };
    setTutorialMode(true);
    overlay->updateOverlayItems();
    moveTo(OnMarked);
    moveTo(Beside);
    EXPECT_TRUE(eventually([&] { return region() == TMouseCursorController::TutorialOverlay; }));
    moveTo(OnMarked);
    EXPECT_TRUE(eventually([&] { return region() == TMouseCursorController::NoRegion; }));
    moveTo(Beside);
    EXPECT_TRUE(eventually([&] { return region() == TMouseCursorController::TutorialOverlay; }));
    setTutorialMode(false);
    EXPECT_EQ(region(), TMouseCursorController::NoRegion);
}

TEST_F(TutorialOverlay, SaysAtEachMarkerWhatBelongsToIt)
{
    publish(makeGameAction<TGameActionAddHintAtTutorialMarker>(5, "Click <b>here</b>", "rightTop", true));
    setTutorialMode(true);
    overlay->updateOverlayItems();
    ASSERT_EQ(itemsWith("htmlText").size(), 1u);
    const QQuickItem* place = itemsWith("htmlText")[0];
    EXPECT_EQ(place->position(), QPointF(100, 100));
    EXPECT_EQ(place->size(), QSizeF(40, 30));
    EXPECT_EQ(place->property("htmlText"), "Click <b>here</b>");
    EXPECT_EQ(place->property("textAnchor"), "rightTop");
    EXPECT_TRUE(place->property("showBorder").toBool());

    publish(makeGameAction<TGameActionAddMouseTrailHintAtTutorialMarker>(5, 6, 1));
    const QQuickItem* trail = itemsWith("animationType")[0];
    EXPECT_EQ(trail->property("animationType"), "draganddrop");
    EXPECT_EQ(trail->property("sourcePoint").toPointF(), QPointF(120, 115));

    publish(makeGameAction<TGameActionRemoveAllTutorialMarkers>());
    EXPECT_EQ(place->property("htmlText"), "");
    EXPECT_FALSE(place->property("showBorder").toBool());
    EXPECT_EQ(trail->property("animationType"), "none");

    find("marker")->setProperty("markerID", 7);
    overlay->updateOverlayItems();
    EXPECT_EQ(itemsWith("htmlText").size(), 1u) << "the item of the marker that is gone goes as well";
}

TEST_F(TutorialOverlay, PutsTheTextWhereItsAnchorSays)
{
    find("marker")->setPosition({400, 300});
    publish(makeGameAction<TGameActionAddHintAtTutorialMarker>(5, "Click here", "", true));
    setTutorialMode(true);
    overlay->updateOverlayItems();
    QQuickItem* const place = itemsWith("htmlText")[0];
    const QQuickItem* const box = place->childItems().last();
    constexpr qreal Gap = 25, MarkerWidth = 40, MarkerHeight = 30;
    const qreal above = -box->height() - Gap, below = MarkerHeight + Gap;
    const qreal left = -box->width() - Gap, right = MarkerWidth + Gap;
    // Both end at the same edge.
    const qreal atRightEdge = MarkerWidth - box->width(), atLowerEdge = MarkerHeight - box->height();

    const struct {
        const char* anchor;
        QPointF position;
    } cases[] = {
        {"topLeft", {0, above}},    {"topCenter", {atRightEdge / 2, above}},    {"topRight", {atRightEdge, above}},
        {"bottomLeft", {0, below}}, {"bottomCenter", {atRightEdge / 2, below}}, {"bottomRight", {atRightEdge, below}},
        {"leftTop", {left, 0}},     {"leftCenter", {left, atLowerEdge / 2}},    {"leftBottom", {left, atLowerEdge}},
        {"rightTop", {right, 0}},   {"rightCenter", {right, atLowerEdge / 2}},  {"rightBottom", {right, atLowerEdge}},
    };
    for (const auto& [anchor, position] : cases) {
        place->setProperty("textAnchor", anchor);
        EXPECT_LE((box->position() - position).manhattanLength(), 1) << anchor;
    }
}

TEST_F(TutorialOverlay, TheHintDialogShowsOnlyHintsThatItKnows)
{
    TTutorialHintDialogController dialog(view.engine(), window.root());
    const auto show = [&](int hint) { dialog.handleGameAction(makeGameAction<TGameActionShowTutorialHint>(hint)); };
    show(6);
    EXPECT_FALSE(visibleContent());
    show(2);
    ASSERT_TRUE(visibleContent());
    const QString caption = visibleContent()->property("caption").toString();
    const auto image = [this] { return visibleContent()->findChild<QQuickItem*>("contentImage")->property("source"); };
    const QVariant knight = image();
    show(3);
    EXPECT_EQ(visibleContent()->property("caption"), caption);
    EXPECT_NE(image(), knight);
    show(-1);
    EXPECT_EQ(visibleContent()->property("caption"), caption) << "an open dialog keeps its hint";
    QTest::keyClick(&view, Qt::Key_Return);
    EXPECT_FALSE(visibleContent());
}
