#include "client/gameclient.h"
#include "endtoend/play.h"
#include "friends/friendsstorage.h"
#include "game/igamesession.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "input/gameactions.h"
#include "world/world.h"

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

TEST_F(Friends, SeeNoChangeThatTheServerHasRefused)
{
    using namespace localworld;
    enum EAction { SetBadgeVisibility = 13, RequestSettings = 15, SetFriendGroupSettings = 16 };
    constexpr int Error = 0, Settings = 8, GenericError = 1, NoSettings = 0;
    constexpr std::pair<const char*, const char*> Boxes[] = {{"friends-badges", "badge5"},
                                                             {"friends-configuration", "allowInspect"}};
    openFriends();
    for (const auto& [tab, box] : Boxes) {
        click("tab " + QString(tab));
        client->find(box);
    }
    world().on(EFromClient::FriendSystemAction, [](TRequest& request) {
        const int action = request.in.u8();
        auto answer = message(EToClient::FriendSystemData);
        if (action == RequestSettings)
            request.player.send(answer.u8(Settings).u8(NoSettings));
        if (action == SetBadgeVisibility || action == SetFriendGroupSettings)
            request.player.send(answer.u8(Error).u8(GenericError).text("Not today."));
    });
    for (const auto& [tab, box] : Boxes) {
        click("tab " + QString(tab));
        const QQuickItem* const checkBox = client->find(box);
        ASSERT_TRUE(waitFor([&] { return checkBox->isEnabled(); }));
        const QVariant before = checkBox->property("checked");
        click(box);
        client->findText("Not today.");
        client->press(Qt::Key_Return);
        EXPECT_EQ(checkBox->property("checked"), before) << box;
    }
}

TEST_F(Friends, SeeOnlyWhatThePlayerHasTickedForThem)
{
    using namespace velmo::friends;
    openFriends();
    click("tab friends-configuration");
    const auto storage = client->session().getFriendsStorage();
    ASSERT_TRUE(waitFor([&] { return storage->areVisibilitySettingsKnown(); }));
    const auto isOpen = [&](EFriendGroup group, bool TVisibilitySetting::*part) {
        const auto settings = storage->getVisibilitySettings();
        return (*std::ranges::find(settings, group, &TVisibilitySetting::settingType)).*part;
    };
    const auto tick = [&](EFriendGroup group, const char* box, bool TVisibilitySetting::*part) {
        const bool before = isOpen(group, part);
        client->click(client->find(box, client->find("group" + QString::number(int(group)))));
        ASSERT_TRUE(waitFor([&] { return isOpen(group, part) != before; })) << box;
    };
    using enum EFriendGroup;
    for (const EFriendGroup group : {NoFriend, Contact, NoFriend})
        tick(group, "showAccountInfo", &TVisibilitySetting::showAccountInfo);
    tick(Contact, "allowInspect", &TVisibilitySetting::allowInspect);
    ASSERT_TRUE(isOpen(NoFriend, &TVisibilitySetting::showAccountInfo));
    EXPECT_FALSE(isOpen(Contact, &TVisibilitySetting::showAccountInfo)) << "the box is ticked for everybody's sake";
}

TEST_F(Friends, AreRemovedAndInvitedAgainByKeyboard)
{
    openFriends();
    for (const Qt::Key key : {Qt::Key_Down, Qt::Key_Menu, Qt::Key_Up, Qt::Key_Return})
        client->press(key);
    client->findText("Do you want to remove Edda Lindqvist from your friends?");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(waitFor([this] { return !client->showsText("Edda Lindqvist"); }));

    click("tab friends-accountsearch");
    client->type("Edda Lindqvist");
    client->press(Qt::Key_Return);
    client->findText("Little Edda");
    client->find("invite")->forceActiveFocus(Qt::TabFocusReason);
    // The second one doesn't close the dialog.
    client->press(Qt::Key_Return);
    client->press(Qt::Key_Return);
    EXPECT_TRUE(waitFor([this] { return client->find("block")->isEnabled() && !client->find("invite")->isEnabled(); }));
    client->press(Qt::Key_Tab);
    EXPECT_TRUE(client->find("block")->hasActiveFocus());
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
    EXPECT_GE(client->find("accountCharacters")->property("currentIndex").toInt(), 0);

    click("accountSearch");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("Aldric");
    client->press(Qt::Key_Return);
    client->findText("Brenna", client->find("accountCharacters"));
    EXPECT_EQ(client->find("accountCharacters")->property("currentIndex"), -1) << "somebody else's";
}

TEST_F(Friends, ShowTheirCharactersOneAfterTheOther)
{
    openFriends();
    click("tab friends-accountsearch");
    client->type("Little Edda");
    client->press(Qt::Key_Return);
    for (const QString name : {"Edda Lindqvist", "Little Edda", "Edda Lindqvist"}) {
        client->click(client->findText(name, client->find("accountCharacters")));
        client->press(Qt::Key_Return);
        client->findText("You are inspecting " + name);
        client->picture("friends-character");
        click("back");
    }
    EXPECT_TRUE(waitFor([this] { return client->find("accountCharacters")->hasActiveFocus(); }));
    client->press(Qt::Key_Return);
    client->findText("You are inspecting Edda Lindqvist");
    click("back");
    click("tab friends-badges");
    click("tab friends-accountsearch");
    EXPECT_TRUE(waitFor([this] { return client->find("accountSearch")->hasActiveFocus(); }));
    EXPECT_FALSE(client->shows("accountCharacters"));

    client->press(Qt::Key_Return);
    client->doubleClick(client->findText("Little Edda", client->find("accountCharacters")));
    client->findText("You are inspecting Little Edda");
    click("tab friends-badges");
    click("tab friends-accountsearch");
    EXPECT_TRUE(waitFor([this] { return client->find("accountSearch")->hasActiveFocus(); })) << "without \"Back\"";
}

TEST_F(Friends, BadgesAndSettingsKeepWhatIsChosen)
{
    openFriends();
    click("tab friends-badges");
    client->find("badge5");
    client->picture("friends-badges");
    // By way of the next row's box.
    for (const Qt::Key key : {Qt::Key_Home, Qt::Key_Down, Qt::Key_Down, Qt::Key_Tab, Qt::Key_Up})
        client->press(key);
    QStringList stops;
    for (int i = 0; i < 12; ++i) {
        client->press(Qt::Key_Tab);
        stops += client->window->activeFocusItem()->objectName();
    }
    EXPECT_TRUE(stops.contains("badge5")) << stops.join(", ").toStdString();
    EXPECT_FALSE(stops.contains("badge9")) << "only the chosen row is on the way";
    click("tab friends-configuration");
    client->picture("friends-configuration");
    ASSERT_TRUE(waitFor([this] { return client->find("allowInspect")->isEnabled(); }));
    const auto isChecked = [this] { return client->find("allowInspect")->property("checked").toBool(); };
    const bool before = isChecked();
    click("allowInspect");
    ASSERT_TRUE(waitFor([&] { return isChecked() != before; }));
    click("tab friends-badges");
    click("tab friends-configuration");
    EXPECT_NE(isChecked(), before);
}

TEST_F(Friends, AreNotMistakenForThePlayerWhenHeHasLookedAtHimself)
{
    using namespace velmo::input;
    openFriends();
    click("tab friends-accountsearch");
    client->type("Little Edda");
    client->press(Qt::Key_Return);
    client->click(client->findText("Little Edda", client->find("accountCharacters")));
    client->press(Qt::Key_Return);
    client->findText("You are inspecting Little Edda");

    emit client->client().publishGameAction(
        makeGameAction<TGameActionOpenCyclopedia>(payload::TCyclopediaPage{.page = ECyclopediaPage::Character}));
    client->findText("Aldric");
    local.server().holdAnswers();
    client->press(Qt::Key_Escape);
    client->find("back");
    EXPECT_FALSE(client->showsText("Aldric"));
    local.server().releaseAnswers();
    client->findText("You are inspecting Little Edda");
}

TEST_F(Friends, ShowWhoHasTheKeyboardWhenAHotkeyOpensThem)
{
    using namespace velmo::input;
    enterWorld();
    for (const auto page : {ESocialPage::JoinTeam, ESocialPage::AssembleTeam, ESocialPage::FriendList,
                            ESocialPage::AccountSearch, ESocialPage::Configuration}) {
        emit client->client().publishGameAction(makeGameAction<TGameActionOpenSocialDialog>(page));
        client->find("close");
        EXPECT_TRUE(waitFor([this] {
            const QQuickItem* const item = client->window->activeFocusItem();
            return item && item->activeFocusOnTab();
        })) << int(page);
        client->press(Qt::Key_Escape);
    }
}
