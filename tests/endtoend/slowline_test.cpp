#include "endtoend/play.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "world/subjects/walking.h"
#include "world/world.h"

#include <QQuickItem>

using namespace localworld;
using TButton = velmo::gamewindow::TButtonBarController;

namespace {

/// The server's answers come when the test wants them.
class SlowLine : public Play {
protected:
    SlowLine() { enterWorld(); }

    void open(TButton::EButtons button) const { click("controlButton" + QString::number(button)); }
    bool isEnabled(const char* objectName) const { return client->find(objectName)->isEnabled(); }

    /// The world doesn't hear these any more.
    void holdAnswers(EFromClient request)
    {
        world().on(request, [this](TRequest&) { ++heldRequests; });
    }
    /// Returns when the client has handled all that was sent before.
    void waitForMessages()
    {
        const QString last = QString("That was message %1.").arg(++messages);
        aldric().tell(ETextMode::Status, last);
        client->findText(last);
    }

    int heldRequests = 0;
    int messages = 0;
};

}

TEST_F(SlowLine, NothingIsChosenFromAnOldListOfPreys)
{
    open(TButton::PREY_DIALOG);
    client->clickText("New List");
    client->clickText("Yes");
    click("raceGrid");
    ASSERT_TRUE(waitFor([this] { return isEnabled("choose"); }));
    holdAnswers(EFromClient::PreyAction);
    client->clickText("New List");
    client->clickText("Yes");
    EXPECT_TRUE(waitFor([this] { return !isEnabled("choose"); }));
    client->picture("prey-waits");
    EXPECT_TRUE(waitFor([this] { return heldRequests == 1; }));
}

TEST_F(SlowLine, PrivacyIsChangedOnlyWhenItIsKnown)
{
    holdAnswers(EFromClient::FriendSystemAction);
    open(TButton::SOCIAL_DIALOG);
    click("tab friends-configuration");
    EXPECT_FALSE(isEnabled("allowInspect"));
    client->picture("friends-waits");
}

TEST_F(SlowLine, ADepotSearchStaysClosed)
{
    constexpr int Reach = 30;
    TPosition stash;
    for (int x = -Reach; x < Reach; ++x) {
        for (int y = -Reach; y < Reach; ++y) {
            if (const TPosition field = aldric().position + QPoint(x, y); world().fields[field].find("supply stash"))
                stash = field;
        }
    }
    teleport(world(), aldric(), stash + QPoint(0, -1));
    client->click(client->pointOf(stash + QPoint(0, -2)), Qt::RightButton);
    click("depotSearchButton");
    QQuickItem* search = client->find("nameFilter");
    while (!search->property("widgetController").isValid())
        search = search->parentItem();
    const auto findNothing = [this] { aldric().send(message(EToClient::DepotSearchResult).u16(0)); };

    client->press(Qt::Key_Escape);
    client->type("a");
    findNothing();
    waitForMessages();
    client->type("xe");
    client->press(Qt::Key_Return);
    client->findText(": axe");

    QMetaObject::invokeMethod(search->property("widgetController").value<QObject*>(), "onRequestClose");
    ASSERT_TRUE(waitFor([this] { return !client->shows("nameFilter"); }));
    findNothing();
    waitForMessages();
    EXPECT_FALSE(client->shows("nameFilter"));
    click("depotSearchButton");
    EXPECT_TRUE(client->find("nameFilter"));
}
