#include "config/clientoptions.h"
#include "gallery/showndocument.h"
#include "gamewindow/dialogstackcontroller.h"
#include "gamewindow/draganddropcontroller.h"
#include "gamewindow/lenshelpmanager.h"
#include "gamewindow/mousecursorcontroller.h"
#include "gamewindow/targetselectioncontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "qmlcomponents/quickitems.h"

#include <QScopedValueRollback>

using namespace velmo::gamewindow;
using namespace velmo::input;

namespace {

constexpr QPoint OnSource(20, 20);
constexpr QPoint OnFirst(110, 30);
constexpr QPoint OnSecond(220, 40);
constexpr QPoint Nowhere(20, 150);

/// A thing to click or to drag and two areas beside it, which write down what happens to them.
struct MouseModes : testing::Test {
    TShownDocument window{QByteArray(R"(
        Item {
            id: root
            property string log
            component Area: Item {
                width: 100; height: 100
                VelmoObjectDropArea {
                    anchors.fill: parent
                    onEntered: root.log += "enter " + parent.objectName + ";"
                    onExited: root.log += "leave " + parent.objectName + ";"
                    onDropped: root.log += "drop " + parent.objectName + " " + drop.x + ";"
                }
                VelmoTargetSelection {
                    anchors.fill: parent
                    onTargetSelected: root.log += "target " + parent.objectName + " " + MouseX + ";"
                }
                Lenshelp { anchors.fill: parent; caption: parent.objectName }
            }
            width: 800; height: 400
            Item {
                objectName: "source"; width: 50; height: 50
                MouseArea { anchors.fill: parent; onClicked: root.log += "click;" }
            }
            Area { objectName: "first"; x: 100 }
            Area { objectName: "second"; x: 200 }
            Item { x: 100; DropArea { width: 100; height: 100; keys: ["something else"] } }
            SingleObjecAppearanceInstanceRenderer { objectName: "preview"; visible: false }
        })")};
    QWindow* view = &window.view;

    std::string takeLog()
    {
        QCoreApplication::processEvents();
        const std::string log = window.root()->property("log").toString().toStdString();
        window.root()->setProperty("log", "");
        return log;
    }
};

struct DragAndDrop : MouseModes {
    QQuickItem* preview = window.find("preview");
    TDragAndDropController controller{window.root(), preview};
    std::shared_ptr<TGameActionMoveObject> move = std::make_shared<TGameActionMoveObject>(
        std::make_shared<TLocationInventoryGameActionContext>(1),
        std::make_shared<TLiquidObjectApperanceTypeGameActionContext>(77, 2), 100);

    void SetUp() override
    {
        QTest::mousePress(view, Qt::LeftButton, {}, OnSource);
        controller.startDrag(window.find("source"), move);
    }
};

struct TargetSelection : MouseModes {
    TTargetSelectionController& controller = *new TTargetSelectionController(window.root());
    int finished = 0;

    void SetUp() override
    {
        QObject::connect(&controller, &TTargetSelectionController::publishGameAction, [this](const auto& action) {
            finished += action->getType() == EGameActionType::TargetSelectionFinished;
        });
    }

    void start() { controller.handleGameAction(makeGameAction<TGameActionStartTargetSelection>()); }
};

}

TEST_F(DragAndDrop, CarriesTheMoveOverAreasToWhereItIsDropped)
{
    QTest::mouseMove(view, OnFirst);
    EXPECT_TRUE(preview->isVisible());
    EXPECT_EQ(preview->position(), OnFirst + QPointF(10, 10));
    EXPECT_EQ(preview->property("typeid"), 77);
    EXPECT_EQ(preview->property("liquidType"), 2);

    QTest::mouseRelease(view, Qt::LeftButton, Qt::ShiftModifier, OnSecond);
    EXPECT_EQ(takeLog(), "enter first;leave first;enter second;drop second 20;");
    EXPECT_FALSE(preview->isVisible());
    EXPECT_EQ(controller.dropKeyboardModifiers(), Qt::ShiftModifier);
    EXPECT_EQ(controller.takeDragPayload(), move);
    EXPECT_FALSE(controller.takeDragPayload());
}

TEST_F(DragAndDrop, EscapeEndsItWithoutADropOrAClick)
{
    QTest::mouseMove(view, OnFirst);
    QTest::keyClick(view, Qt::Key_Escape);
    QTest::mouseRelease(view, Qt::LeftButton, {}, OnSource);
    EXPECT_EQ(takeLog(), "enter first;leave first;");
    EXPECT_FALSE(preview->isVisible());
}

TEST_F(DragAndDrop, EndsWhenADialogOpens)
{
    const auto dialogs = std::make_shared<TDialogStackController>(nullptr);
    const QScopedValueRollback installed(TDialogStackController::instance, dialogs);
    controller.startDrag(window.find("source"), move);
    QTest::mouseMove(view, OnFirst);
    emit dialogs->dialogVisible(true);
    EXPECT_FALSE(preview->isVisible());
    QTest::mouseRelease(view, Qt::LeftButton, {}, OnFirst);
    EXPECT_EQ(takeLog(), "enter first;leave first;");
}

TEST_F(DragAndDrop, SurvivesAreasAndSourcesThatGo)
{
    QTest::mouseMove(view, OnFirst);
    delete window.find("first");
    delete window.find("source");
    takeLog();
    QTest::mouseRelease(view, Qt::LeftButton, {}, Nowhere);
    EXPECT_EQ(takeLog(), "");
}

TEST_F(TargetSelection, TheNextClickChoosesInsteadOfClicking)
{
    const struct {
        Qt::MouseButton button;
        QPoint place;
        const char* log;
    } cases[] = {{Qt::LeftButton, OnSecond, "target second 20;"},
                 {Qt::RightButton, OnSecond, ""},
                 {Qt::LeftButton, OnSource, ""}};
    for (const auto& c : cases) {
        finished = 0;
        start();
        QTest::mouseClick(view, c.button, {}, c.place);
        EXPECT_EQ(takeLog(), c.log);
        EXPECT_EQ(finished, 1);
    }
    start();
    QTest::keyClick(view, Qt::Key_Escape);
    takeLog();
    QTest::mouseClick(view, Qt::LeftButton, {}, OnSource);
    EXPECT_EQ(takeLog(), "click;");
}

TEST_F(TargetSelection, AButtonHeldAtTheStartChoosesOnce)
{
    QTest::mousePress(view, Qt::LeftButton, {}, OnSource);
    start();
    QTest::mouseRelease(view, Qt::LeftButton, {}, OnFirst);
    EXPECT_EQ(takeLog(), "target first 10;");
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(window.view.mouseGrabberItem());
}

TEST_F(TargetSelection, IgnoresTheSecondHalfOfTheDoubleClickThatStartedIt)
{
    QTest::mouseClick(view, Qt::LeftButton, {}, OnFirst);
    start();
    QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval;
    QTest::mouseClick(view, Qt::LeftButton, {}, OnFirst);
    EXPECT_EQ(takeLog(), "");
    EXPECT_EQ(finished, 0);

    QTest::mouseClick(view, Qt::LeftButton, {}, OnFirst);
    EXPECT_EQ(takeLog(), "target first 10;");
}

TEST_F(TargetSelection, TakesTheNextClickAfterOneThatWasCancelledDuringADoubleClick)
{
    QTest::mouseClick(view, Qt::LeftButton, {}, OnFirst);
    start();
    QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval;
    QTest::mousePress(view, Qt::LeftButton, {}, OnFirst);
    QTest::keyClick(view, Qt::Key_Escape);
    takeLog();
    QTest::mouseRelease(view, Qt::LeftButton, {}, OnFirst);

    start();
    QTest::mouseClick(view, Qt::LeftButton, {}, OnFirst);
    EXPECT_EQ(takeLog(), "target first 10;");
}

TEST_F(TargetSelection, EndsWhenADialogOpens)
{
    const auto dialogs = std::make_shared<TDialogStackController>(nullptr);
    const QScopedValueRollback installed(TDialogStackController::instance, dialogs);
    start();
    emit dialogs->dialogVisible(true);
    emit dialogs->dialogVisible(true);
    QTest::mouseClick(view, Qt::LeftButton, {}, OnSource);
    EXPECT_EQ(takeLog(), "click;");
    EXPECT_EQ(finished, 1);
}

TEST(ItemCursors, GoWithTheirItemsAndUnderDialogs)
{
    TShownDocument window(R"(
        Item {
            width: 400; height: 200
            VelmoLink { objectName: "link"; text: "To another place" }
        })");
    TMouseCursorController cursors(window.view.engine(), std::make_shared<velmo::config::TClientOptions>());
    cursors.setWindow(&window.view);
    const auto isHand = [&] {
        cursors.updateMouseCursor();
        const QImage hand(":/cursors/cursor-pointinghand.png");
        return QGuiApplication::overrideCursor()->pixmap().toImage() == QPixmap::fromImage(hand).toImage();
    };
    EXPECT_FALSE(isHand());
    QTest::mouseMove(&window.view, {10, 5});
    EXPECT_TRUE(isHand());
    // The mouse rests from here on.
    QQuickItem* const shield =
        velmo::qmlcomponents::createMouseShieldItem(window.view.engine(), window.root(), window.root());
    EXPECT_FALSE(isHand());
    shield->setVisible(false);
    EXPECT_TRUE(isHand());
    window.find("link")->setVisible(false);
    EXPECT_FALSE(isHand());
}

TEST_F(MouseModes, TheLensHelpExplainsUntilAClickWhichItSwallows)
{
    velmo::qmlcomponents::TLenshelpManager manager(window.view.engine(), window.root());
    const TLenshelpController& panel = manager.getController();
    QTest::mouseMove(view, OnFirst);
    EXPECT_FALSE(panel.isLenshelpVisible());

    manager.handleGameAction(makeGameAction<TGameActionSimple>(EGameActionType::StartLenshelp));
    QTest::mouseMove(view, OnSecond);
    EXPECT_EQ(panel.getCaption(), "second");
    EXPECT_EQ(panel.getTriggerRect(), QRectF(200, 0, 100, 100));
    QTest::mouseMove(view, Nowhere);

    for (const auto& [id, caption] : {std::pair{4711, ""}, {1100, "Ladders"}}) {
        manager.handleGameAction(makeGameAction<TGameActionShowLenshelp>(id, velmo::worldmap::TWorldMapCoordinate()));
        EXPECT_EQ(panel.getCaption(), caption);
    }

    const auto press = [this](bool isAutoRepeat) {
        qt_handleKeyEvent(view, QEvent::KeyPress, Qt::Key_H, Qt::ControlModifier, {}, isAutoRepeat);
    };
    press(true);
    EXPECT_TRUE(manager.isLenshelpEnabled()) << "the key that began it is still held";
    press(false);
    EXPECT_FALSE(manager.isLenshelpEnabled());

    QTest::mouseClick(view, Qt::LeftButton, {}, OnSource);
    EXPECT_EQ(takeLog(), "click;");
    manager.enableLenshelp();
    QTest::mouseClick(view, Qt::LeftButton, {}, OnSource);
    EXPECT_EQ(takeLog(), "");
    EXPECT_FALSE(manager.isLenshelpEnabled() || panel.isLenshelpVisible());
    QTest::mouseClick(view, Qt::LeftButton, {}, OnSource);
    EXPECT_EQ(takeLog(), "click;");
}
