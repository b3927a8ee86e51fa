#include "gallery/showndocument.h"
#include "gamewindow/lenshelpmanager.h"
#include "laterepetition.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::gamewindow;

TEST(Lenshelp, StandsBesideWhatItExplains)
{
    const QRectF bounds(5, 5, 790, 590);
    const QSizeF panel(340, 100);
    const struct {
        QRectF trigger;
        QPointF place;
    } cases[] = {
        {{100, 50, 40, 20}, {140, 50}},
        {{100, 550, 40, 20}, {140, 470}},
        {{700, 50, 40, 20}, {360, 50}},
        {{700, 560, 40, 30}, {360, 490}},
        {{200, 300, 500, 20}, {200, 200}},
        {{400, 300, 394, 20}, {60, 300}},
        {{200, 20, 500, 20}, {200, 40}},
        {{900, 700, 40, 20}, {455, 495}},
        // Nothing fits beside it.
        {{5, 5, 790, 590}, {5, 5}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(placeBeside(c.trigger, panel, bounds), c.place) << c.trigger.x() << ' ' << c.trigger.y();
    EXPECT_EQ(placeBeside({100, 300, 40, 20}, {340, 900}, bounds), QPointF(140, 5)) << "too high for any side";
}

TEST(Lenshelp, ShowsAndForgetsItsText)
{
    QQuickItem parent;
    parent.setSize({800, 600});
    TLenshelpController help(&parent);
    QSignalSpy visibility(&help, &TLenshelpController::lenshelpVisibleChanged);
    help.showLenshelp("Door", "Opens.", {100, 50, 40, 20});

    auto* panel = new QQuickItem(&parent);
    panel->setSize({340, 100});
    help.setLenshelpItem(panel);
    help.showLenshelp("Ladder", "Leads up.", {100, 50, 40, 20});
    EXPECT_EQ(panel->position(), QPointF(140, 50));
    EXPECT_EQ(help.property("caption"), "Ladder");
    EXPECT_EQ(visibility.count(), 1);
    help.hideLenshelp();
    EXPECT_EQ(help.property("content"), "");
    EXPECT_EQ(visibility.count(), 2);
}

TEST(Lenshelp, IsPlacedByTheHeightOfItsPresentText)
{
    TShownDocument window(R"(Item { width: 800; height: 600; LenshelpTemplate { objectName: "panel" } })");
    QQuickItem* panel = window.find("panel");
    TLenshelpController help(window.root());
    panel->setProperty("controller", QVariant::fromValue(&help));
    help.setLenshelpItem(panel);
    help.showLenshelp("Ladder", QString("It leads up. ").repeated(40), {100, 500, 40, 20});
    window.view.grabWindow();
    EXPECT_GT(panel->height(), 150);
    EXPECT_LE(panel->y() + panel->height(), 600);
}

TEST(Lenshelp, LiesAboveWhatStandsBesideIt)
{
    TShownDocument widget(R"(
        Item {
            width: 800
            height: 600
            Lenshelp { anchors.fill: parent; caption: "Preys" }
            MouseArea { anchors.fill: parent; hoverEnabled: true }
        })");
    velmo::qmlcomponents::TLenshelpManager manager(widget.view.engine(), widget.root());
    manager.enableLenshelp();
    QTest::mouseMove(&widget.view, {99, 99});
    QTest::mouseMove(&widget.view, {100, 100});
    EXPECT_TRUE(eventually([&] { return manager.getController().getCaption() == "Preys"; }));
}

TEST(Lenshelp, EndsByTheNextKeyButNotByTheOneThatIsStillHeld)
{
    TShownDocument window("Item {}");
    velmo::qmlcomponents::TLenshelpManager manager(window.view.engine(), window.root());
    manager.enableLenshelp();
    sendLateRepetition(window.view, Qt::Key_H, Qt::ControlModifier);
    EXPECT_TRUE(manager.isLenshelpEnabled());
    QTest::keyClick(&window.view, Qt::Key_H, Qt::ControlModifier);
    EXPECT_FALSE(manager.isLenshelpEnabled());
}
