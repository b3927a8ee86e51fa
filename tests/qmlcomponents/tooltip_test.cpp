#include "eventually.h"
#include "qmlcomponents/tooltipquickitem.h"

#include <gtest/gtest.h>
#include <QCursor>
#include <QQmlEngine>
#include <QQuickView>
#include <QtTest>

using velmo::qmlcomponents::TTooltipQuickItem;

namespace {

/// In milliseconds. No computer is so busy that it lasts longer between two lines of a test.
constexpr int Delay = 60'000;

/// Two tooltips side by side.
class Tooltip : public testing::Test {
protected:
    Tooltip()
    {
        view.resize(400, 200);
        view.show();
        QQmlComponent component(view.engine());
        component.setData("import com.morvane.qmlcomponents 1.0\nTooltip { text: 'text'; width: 200; height: 200 }",
                          {});
        for (TTooltipQuickItem** area : {&left, &right}) {
            *area = qobject_cast<TTooltipQuickItem*>(component.create());
            (*area)->setParent(&view);
            (*area)->setParentItem(view.contentItem());
            (*area)->setDelayInMs(Delay);
        }
        right->setX(200);
    }

    /// When the delay is over.
    static bool appears(TTooltipQuickItem& area)
    {
        area.setDelayInMs(1);
        const bool isVisible = eventually([&] { return area.isTooltipVisible(); });
        area.setDelayInMs(Delay);
        return isVisible;
    }

    QQuickItem* shownTooltip() const { return view.contentItem()->childItems().last(); }

    void moveMouse(QPoint place)
    {
        QCursor::setPos(view.mapToGlobal(place));
        QTest::mouseMove(&view, place);
    }

    QQuickView view;
    TTooltipQuickItem* left = nullptr;
    TTooltipQuickItem* right = nullptr;
};

}

TEST_F(Tooltip, AppearsWhenTheMouseRests)
{
    moveMouse({50, 150});
    EXPECT_FALSE(left->isTooltipVisible());
    EXPECT_TRUE(appears(*left));
    EXPECT_EQ(shownTooltip()->property("text"), "text");
    moveMouse({250, 150});
    EXPECT_FALSE(left->isTooltipVisible());
    EXPECT_TRUE(appears(*right));
}

TEST_F(Tooltip, AppearsAlsoWhereItComesToLieUnderTheMouse)
{
    // As the reason why a button can't be pressed again, right after the click.
    left->setEnabled(false);
    moveMouse({50, 150});
    left->setEnabled(true);
    left->setX(1);
    EXPECT_TRUE(appears(*left));
}

TEST_F(Tooltip, NeedsAText)
{
    left->setText({});
    left->showTooltip();
    EXPECT_FALSE(left->isTooltipVisible());
    left->setText("text");
    left->showTooltip();
    EXPECT_TRUE(left->isTooltipVisible());
}

TEST_F(Tooltip, ShowsTheBeginningOfAnEndlessText)
{
    left->setUseRichText(true);
    left->setText("a" + QString("<b>long</b> ").repeated(100'000));
    left->showTooltip();
    const QString shown = shownTooltip()->property("text").toString();
    EXPECT_LT(shown.size(), 20'000);
    EXPECT_EQ(shown.count('<'), shown.count('>'));
}

TEST_F(Tooltip, OneHidesTheOther)
{
    left->showTooltip();
    right->showTooltip();
    EXPECT_FALSE(left->isTooltipVisible());
    EXPECT_TRUE(right->isTooltipVisible());
    left->hideTooltip();
    EXPECT_FALSE(right->isTooltipVisible());
}

TEST_F(Tooltip, StaysInsideTheWindow)
{
    const struct {
        QPoint mouse;
        int right, top;
    } cases[] = {{{395, 150}, 400, 150}, {{250, 5}, 250, 0}};
    for (const auto& c : cases) {
        moveMouse(c.mouse);
        right->showTooltip();
        const QRectF place(shownTooltip()->position(), shownTooltip()->size());
        EXPECT_EQ(c.right == 400 ? place.right() : place.left(), c.right);
        EXPECT_EQ(c.top == 0 ? place.top() : place.bottom(), c.top);
        EXPECT_FALSE(view.mouseGrabberItem());
    }
}

TEST_F(Tooltip, HoldsTheMouseThatItCoversButNoClick)
{
    QQmlComponent component(view.engine());
    component.setData(
        "import QtQuick 2.15\nMouseArea { property int clicks; width: 400; height: 200; onClicked: ++clicks }", {});
    auto* below = qobject_cast<QQuickItem*>(component.create());
    below->setParent(&view);
    below->setParentItem(view.contentItem());
    below->setZ(-1);

    moveMouse({395, 5});
    right->showTooltip();
    EXPECT_EQ(view.mouseGrabberItem(), right);
    QTest::mousePress(&view, Qt::LeftButton, {}, {395, 5});
    EXPECT_FALSE(right->isTooltipVisible());
    QCoreApplication::processEvents();
    QTest::mouseRelease(&view, Qt::LeftButton, {}, {395, 5});
    EXPECT_EQ(below->property("clicks"), 1);

    // A quick click, whose release waits behind the press.
    right->showTooltip();
    for (const auto& [type, buttons] :
         {std::pair(QEvent::MouseButtonPress, Qt::LeftButton), std::pair(QEvent::MouseButtonRelease, Qt::NoButton)}) {
        QMouseEvent event(type, {395, 5}, {395, 5}, view.mapToGlobal(QPoint(395, 5)), Qt::LeftButton, buttons, {});
        QCoreApplication::sendEvent(&view, &event);
    }
    QCoreApplication::processEvents();
    EXPECT_EQ(below->property("clicks"), 2);
    EXPECT_FALSE(below->property("pressed").toBool());
}

TEST_F(Tooltip, LetsWhatItLiesInFollowTheMouse)
{
    QQmlComponent component(view.engine());
    component.setData("import QtQuick 2.15\nMouseArea { width: 400; height: 200; hoverEnabled: true }", {});
    auto* around = qobject_cast<QQuickItem*>(component.create());
    around->setParent(&view);
    around->setParentItem(view.contentItem());
    right->setParentItem(around);
    const auto seen = [&] { return QPoint(around->property("mouseX").toInt(), around->property("mouseY").toInt()); };

    for (const QPoint place : {QPoint(250, 100), {260, 110}, {390, 10}}) {
        moveMouse(place);
        EXPECT_EQ(seen(), place);
    }
    right->showTooltip();
    EXPECT_EQ(view.mouseGrabberItem(), right);
    moveMouse({380, 20});
    EXPECT_EQ(seen(), QPoint(380, 20)) << "also while the tooltip holds the mouse";
}

TEST_F(Tooltip, GoesAwayWithTheNextInput)
{
    left->showTooltip();
    QTest::mouseClick(&view, Qt::LeftButton, {}, {50, 150});
    EXPECT_FALSE(left->isTooltipVisible());

    // The key is for another item.
    moveMouse({60, 150});
    EXPECT_TRUE(appears(*left));
    QTest::keyClick(&view, Qt::Key_A);
    EXPECT_FALSE(left->isTooltipVisible());
    moveMouse({70, 150});
    QTest::keyClick(&view, Qt::Key_A);
    left->setDelayInMs(1);
    QTest::qWait(50);
    EXPECT_FALSE(left->isTooltipVisible()) << "it was about to come";
}

TEST_F(Tooltip, AnnouncesANewDelayOnce)
{
    QSignalSpy changed(left, &TTooltipQuickItem::showTooltipDelayMsChanged);
    left->setDelayInMs(Delay);
    EXPECT_EQ(changed.count(), 0);
    left->setDelayInMs(Delay + 1);
    EXPECT_EQ(changed.count(), 1);
}

TEST_F(Tooltip, OutlivesOtherAreas)
{
    left->showTooltip();
    TTooltipQuickItem().setText("gone at once");
    EXPECT_TRUE(left->isTooltipVisible());
}
