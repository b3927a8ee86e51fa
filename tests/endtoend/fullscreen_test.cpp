#include "endtoend/fullscreen.h"
#include "endtoend/reading.h"
#include "gamewindow/panels/buttonbarcontroller.h"

#include <QQuickItem>

static void PrintTo(const QRect& place, std::ostream* out)
{
    *out << place.width() << 'x' << place.height() << " at " << place.x() << ',' << place.y();
}

/// The buttons that have neither words nor a tooltip.
static QStringList muteButtons(const QQuickItem* item)
{
    // The tooltip of an action button is a table that lies over it.
    if (item->objectName().startsWith("slot"))
        return {};

    QStringList mute;
    if (item->isVisible() && item->property("tooltipText") == "" && item->inherits("QQuickAbstractButton") &&
        item->property("text") == "")
        mute << item->metaObject()->className() + (' ' + item->objectName());
    for (const QQuickItem* child : item->childItems())
        mute << muteButtons(child);
    return mute;
}

TEST_F(FullScreen, ExplainsItselfComesBackAfterARestartAndFitsASmallerWindow)
{
    client->picture("full-screen");
    EXPECT_EQ(muteButtons(client->window->contentItem()).join(", ").toStdString(), "");
    EXPECT_EQ(lostTexts(*client).join(", ").toStdString(), "");
    click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::LENSHELP));
    EXPECT_EQ(coveredHelps(*client).join(", ").toStdString(), "");
    client->press(Qt::Key_Escape);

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
    EXPECT_TRUE(waitFor([&] { return widgetPlaces() == expected; })) << testing::PrintToString(widgetPlaces());
    client->find("actionBar2");

    comeBack({1280, 800});
    client->picture("full-screen-smaller");
    const QRect window({}, client->window->size());
    for (const auto& [caption, place] : widgetPlaces())
        EXPECT_TRUE(window.contains(place)) << caption << ' ' << testing::PrintToString(place);
}
