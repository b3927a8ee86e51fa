#include "endtoend/play.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "world/world.h"

#include <QQuickItem>

using namespace localworld;
using TButton = velmo::gamewindow::TButtonBarController;

namespace {

class SlowLine : public Play {
protected:
    SlowLine() { enterWorld(); }

    void open(TButton::EButtons button) const { click("controlButton" + QString::number(button)); }
    bool isEnabled(const char* objectName) const { return client->find(objectName)->isEnabled(); }

    /// The world doesn't answer these any more.
    void holdAnswers(EFromClient request)
    {
        world().on(request, [this](TRequest&) { ++heldRequests; });
    }

    int heldRequests = 0;
};

}

TEST_F(SlowLine, APreyOrATaskRestsUntilItsNewListIsThere)
{
    open(TButton::PREY_DIALOG);
    const std::tuple<const char*, EFromClient, const char*> pages[] = {
        {"Prey Creatures", EFromClient::PreyAction, "prey-waits"},
        {"Hunting Tasks", EFromClient::PreyHuntingTaskAction, "hunting-task-waits"},
    };
    for (const auto& [page, request, picture] : pages) {
        client->clickText(page);
        click("raceGrid");
        ASSERT_TRUE(waitFor([this] { return isEnabled("choose"); }));
        holdAnswers(request);
        client->clickText("New List");
        client->clickText("Yes");
        EXPECT_TRUE(waitFor([this] { return !isEnabled("choose"); }));
        client->picture(picture);
        EXPECT_TRUE(waitFor([this] { return std::exchange(heldRequests, 0) == 1; }));
    }
}

TEST_F(SlowLine, PrivacyIsChangedOnlyWhenItIsKnown)
{
    holdAnswers(EFromClient::FriendSystemAction);
    open(TButton::SOCIAL_DIALOG);
    click("tab friends-configuration");
    EXPECT_FALSE(isEnabled("allowInspect"));
    client->picture("friends-waits");
}

TEST_F(SlowLine, WhoChoosesAPreyWithReturnTwiceStaysThere)
{
    open(TButton::PREY_DIALOG);
    client->find("raceGrid")->forceActiveFocus(Qt::TabFocusReason);
    client->press(Qt::Key_Right);
    holdAnswers(EFromClient::PreyAction);
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([this] { return heldRequests == 1; }));
    client->waitForFrames();
    client->press(Qt::Key_Return);
    EXPECT_TRUE(client->shows("raceGrid"));
}
