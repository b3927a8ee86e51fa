#include "endtoend/fullscreen.h"

#include <QQuickItem>

static void PrintTo(const QRect& place, std::ostream* out)
{
    *out << place.width() << 'x' << place.height() << " at " << place.x() << ',' << place.y();
}

TEST_F(FullScreen, ComesBackAfterARestartAndFitsASmallerWindow)
{
    client->picture("full-screen");
    TWidgetPlaces expected = widgetPlaces();
    ASSERT_EQ(expected.size(), 17u);
    // Trades and visits to the depot end with the session; what stood below them moves up.
    expected.find("Green Chest")->second.moveTop(expected.find("Trade")->second.top());
    for (const char* caption : {"Trade", "NPC Trade", "Locker", "Depot Search"})
        expected.erase(caption);

    const auto comeBack = [&](QSize windowSize) {
        client->logOut();
        restartClient(windowSize);
        enterWorld();
        EXPECT_TRUE(waitFor([&] { return widgetPlaces().size() == expected.size(); }));
    };
    comeBack(WindowSize);
    EXPECT_EQ(widgetPlaces(), expected);
    client->find("actionBar2");

    comeBack({1280, 800});
    client->picture("full-screen-smaller");
    const QRect window({}, client->window->size());
    for (const auto& [caption, place] : widgetPlaces())
        EXPECT_TRUE(window.contains(place)) << caption << ' ' << testing::PrintToString(place);
}
