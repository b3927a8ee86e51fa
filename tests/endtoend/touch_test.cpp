#include "endtoend/play.h"

using localworld::TPosition;

namespace {

/// A player with a touch screen.
class Touch : public Play {
protected:
    void slide(QPoint start, QPoint end) const
    {
        QWindow* const window = client->window.get();
        QTouchDevice* const screen = QTest::createTouchDevice();
        QTest::touchEvent(window, screen).press(0, start, window);
        for (const QPoint point : {(start + end) / 2, end})
            QTest::touchEvent(window, screen).move(0, point, window);
        QTest::touchEvent(window, screen).release(0, end, window);
    }
};

}

TEST_F(Touch, AFingerCarriesWhatItDrags)
{
    enterWorld();
    const TPosition from = aldric().position + QPoint(1, 0), to = aldric().position + QPoint(-1, 0);
    lay("bread", from);
    slide(client->pointOf(from), client->pointOf(to));
    EXPECT_TRUE(waitFor([&] { return world().fields[to].find("bread") != nullptr; }));
}

TEST_F(Touch, ATremblingFingerTaps)
{
    enterWorld();
    const QQuickItem* potion = client->find("slot1", client->find("actionBar1"));
    const QPoint edge = potion->mapToScene({potion->width() - 1, 9}).toPoint();
    // Onto the next button.
    slide(edge, edge + QPoint(5, 5));
    client->findText("You use your health potion");
}
