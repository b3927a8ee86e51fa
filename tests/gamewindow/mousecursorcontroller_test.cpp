#include "config/clientoptions.h"
#include "eventually.h"
#include "gamewindow/mousecursorcontroller.h"
#include "input/gameactions.h"

#include <gtest/gtest.h>
#include <private/qquickwindow_p.h>
#include <QGuiApplication>
#include <QPixmap>
#include <QQmlContext>
#include <QQmlEngine>
#include <QSignalSpy>
#include <QTest>

using namespace velmo::config;
using namespace velmo::gamewindow;
using namespace velmo::input;

namespace {

using TCursors = TMouseCursorController;

class MouseCursor : public testing::Test {
protected:
    /// The picture of the cursor that is shown.
    static QImage shown()
    {
        const QCursor* cursor = QGuiApplication::overrideCursor();
        return cursor ? cursor->pixmap().toImage() : QImage();
    }

    static QImage picture(const char* name)
    {
        return QPixmap(QStringLiteral(":/cursors/cursor-%1.png").arg(name)).toImage();
    }

    void setOption(int option, bool value)
    {
        QSignalSpy changed(options.get(), &TClientOptions::mouseCursorControllerOptionsChanged);
        options->setBoolOption(option, value);
        EXPECT_TRUE(!changed.isEmpty() || changed.wait(60'000));
        cursors.updateMouseCursor();
    }

    QQmlEngine engine;
    std::shared_ptr<TClientOptions> options = std::make_shared<TClientOptions>();
    TMouseCursorController cursors{&engine, options};
};

}

TEST_F(MouseCursor, FollowsModesBeforeRegions)
{
    EXPECT_EQ(engine.rootContext()->contextProperty("velmoMouseCursorController").value<QObject*>(), &cursors);
    cursors.updateMouseCursor();
    EXPECT_EQ(shown(), picture("default"));

    cursors.setRegionCursor(TCursors::Minimap, TCursors::Refused);
    cursors.onMinimapEntered();
    EXPECT_EQ(shown(), picture("reject"));
    cursors.onContainerNoDropEntered();
    cursors.onContainerNoDropEntered();
    EXPECT_EQ(shown(), picture("default")) << "nobody asked for a cursor there";

    cursors.setPointingHand(true);
    EXPECT_EQ(shown(), picture("pointinghand"));
    cursors.setResizeVertical(true);
    EXPECT_EQ(shown(), picture("resize-vertical"));
    cursors.setLensHelpMode(true);
    EXPECT_EQ(shown(), picture("lenshelp"));
    cursors.setCrosshairMode(true);
    EXPECT_EQ(shown(), picture("crosshair-reject"));
    cursors.onContainerNoDropExited();
    EXPECT_EQ(shown(), picture("crosshair"));
    EXPECT_EQ(QGuiApplication::overrideCursor()->hotSpot(), QPoint(9, 9));
    cursors.setDefaultCursor();
    EXPECT_EQ(shown(), picture("reject"));
}

TEST_F(MouseCursor, FollowsItemsThatHaveOneOfTheirOwn)
{
    QQuickWindow window;
    QQuickItem item(window.contentItem());
    item.setSize({100, 100});
    QQuickWindowPrivate::get(&window)->lastMousePosition = {50, 50};
    cursors.setWindow(&window);
    cursors.setRegionCursor(TCursors::Minimap, TCursors::Refused);
    cursors.onMinimapEntered();
    const auto shownOver = [&](Qt::CursorShape shape) {
        item.setCursor(shape);
        EXPECT_EQ(window.cursor(), *QGuiApplication::overrideCursor()) << "some desktops show the window's own";
        cursors.updateMouseCursor();
        EXPECT_EQ(window.cursor(), *QGuiApplication::overrideCursor());
        return shown();
    };
    EXPECT_EQ(shownOver(Qt::PointingHandCursor), picture("pointinghand"));
    EXPECT_EQ(shownOver(Qt::SplitHCursor), picture("resize-horizontal"));
    EXPECT_EQ(shownOver(Qt::ArrowCursor), picture("reject"));
    cursors.setCrosshairMode(true);
    EXPECT_EQ(shownOver(Qt::PointingHandCursor), picture("crosshair"));
}

TEST_F(MouseCursor, FollowsTheOptions)
{
    cursors.setRegionCursor(TCursors::MapWindow, TCursors::Walk);
    cursors.onMapWindowEntered();
    setOption(EClientOption::MouseAnimatedCursor, false);
    EXPECT_EQ(shown(), picture("default"));
    setOption(EClientOption::MouseAnimatedCursor, true);
    EXPECT_EQ(shown().size(), QSize(32, 32));
    EXPECT_NE(shown(), picture("default"));

    setOption(EClientOption::MouseBigCursor, true);
    EXPECT_EQ(shown().size(), QSize(64, 64));
    cursors.setCrosshairMode(true);
    EXPECT_EQ(QGuiApplication::overrideCursor()->hotSpot(), QPoint(18, 18));

    setOption(EClientOption::MouseSystemCursor, true);
    EXPECT_EQ(QGuiApplication::overrideCursor()->shape(), Qt::CrossCursor);
    cursors.setCrosshairMode(false);
    EXPECT_EQ(QGuiApplication::overrideCursor()->shape(), Qt::ArrowCursor);
}

TEST_F(MouseCursor, IsAnimated)
{
    cursors.setRegionCursor(TCursors::MapWindow, TCursors::Attack);
    cursors.onMapWindowEntered();
    const QImage first = shown();
    EXPECT_TRUE(eventually([&] { return shown() != first; }));
}

TEST_F(MouseCursor, StandsForAnAction)
{
    const auto cursorFor = [](int type) {
        return TCursors::getCursorForGameAction(std::make_shared<TGameActionSimple>(type));
    };
    EXPECT_EQ(cursorFor(EGameActionType::Unwrap), TCursors::Use);
    EXPECT_EQ(cursorFor(EGameActionType::LookAtCreature), TCursors::Look);
    EXPECT_EQ(cursorFor(EGameActionType::ShowQuestlog), TCursors::Default);
    EXPECT_EQ(TCursors::getCursorForGameAction(nullptr), TCursors::Default);
    const auto open = std::make_shared<TGameActionSimple>(EGameActionType::Open);
    EXPECT_EQ(TCursors::getCursorForGameAction(std::make_shared<TGameActionSmartClick>(open)), TCursors::Open);
}
