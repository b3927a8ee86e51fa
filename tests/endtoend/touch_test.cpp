#include "endtoend/play.h"

using localworld::TPosition;

namespace {

/// A player with a touch screen.
class Touch : public Play {};

}

TEST_F(Touch, AFingerCarriesWhatItDrags)
{
    enterWorld();
    const TPosition from = aldric().position + QPoint(1, 0), to = aldric().position + QPoint(-1, 0);
    lay("bread", from);
    const QPoint start = client->pointOf(from), end = client->pointOf(to);
    QWindow* const window = client->window.get();
    QTouchDevice* const screen = QTest::createTouchDevice();

    QTest::touchEvent(window, screen).press(0, start, window);
    for (const QPoint point : {(start + end) / 2, end})
        QTest::touchEvent(window, screen).move(0, point, window);
    QTest::touchEvent(window, screen).release(0, end, window);
    EXPECT_TRUE(waitFor([&] { return world().fields[to].find("bread") != nullptr; }));
}
