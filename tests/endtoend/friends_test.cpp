#include "endtoend/play.h"
#include "gamewindow/panels/buttonbarcontroller.h"

#include <QQuickItem>

namespace {

class Friends : public Play {
protected:
    void openFriends()
    {
        enterWorld();
        click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::SOCIAL_DIALOG));
        click("tab friends-friendlist");
        client->findText("Edda Lindqvist");
    }
};

}

TEST_F(Friends, AnAcceptedInvitationMakesAFriend)
{
    openFriends();
    client->picture("friends-list");
    click("tab friends-invites");
    client->picture("friends-invites");
    client->click(client->findText("Sable Wren"), Qt::RightButton);
    client->clickText("Accept as close friend");
    EXPECT_TRUE(waitFor([this] { return !client->showsText("Sable Wren"); }));
    click("tab friends-friendlist");
    client->findText("Sable Wren");
}

TEST_F(Friends, AnAccountIsFoundByAnyOfItsCharacters)
{
    openFriends();
    click("tab friends-accountsearch");
    click("accountSearch");
    client->type("Little Edda");
    client->press(Qt::Key_Return);
    client->findText("Edda Lindqvist", client->find("accountCharacters"));
    client->picture("friends-account");
    client->click(client->findText("Edda Lindqvist", client->find("accountCharacters")));
}

TEST_F(Friends, BadgesAndSettingsKeepWhatIsChosen)
{
    openFriends();
    click("tab friends-badges");
    client->find("badges");
    client->picture("friends-badges");
    click("tab friends-configuration");
    client->picture("friends-configuration");
    const auto isChecked = [this] { return client->find("allowInspect")->property("checked").toBool(); };
    const bool before = isChecked();
    click("allowInspect");
    ASSERT_TRUE(waitFor([&] { return isChecked() != before; }));
    click("tab friends-badges");
    click("tab friends-configuration");
    EXPECT_NE(isChecked(), before);
}
