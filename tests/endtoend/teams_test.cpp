#include "endtoend/play.h"
#include "game/igamesession.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "teamfinder/teamfinderstorage.h"

#include <QQuickItem>

using namespace velmo::teamfinder;

namespace {

class Teams : public Play {
protected:
    TTeamFinderStorage& teams() const { return *client->session().getTeamFinderStorage(); }
    ETeamFinderStatus statusWith(const QString& leader) const
    {
        const auto team = std::ranges::find(teams().getTeams(), leader, &TTeamData::leaderName);
        return team == teams().getTeams().end() ? TeamFinderStatusNotInTeam : team->status;
    }
    void openDialog()
    {
        click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::SOCIAL_DIALOG));
    }
    void openTeams()
    {
        enterWorld();
        openDialog();
    }
};

}

TEST_F(Teams, AreFoundAndJoined)
{
    openTeams();
    click("tab findpartygroup");
    client->findText("Edda Lindqvist", client->find("teams"));
    EXPECT_FALSE(client->showsText("Halvard Quince")) << "wants level 80";
    client->picture("teams");
    client->clickText("Marten Grell");
    const auto chosenRow = [this] { return client->find("teams")->property("currentIndex").toInt(); };
    EXPECT_EQ(chosenRow(), 0);

    click("editTeam" + QString::number(world().character("Edda Lindqvist")->id));
    client->clickText("Ask to join");
    EXPECT_TRUE(waitFor([&] { return statusWith("Edda Lindqvist") == TeamFinderStatusRequest; }));
    world().advance(5000);
    EXPECT_TRUE(waitFor([&] { return statusWith("Edda Lindqvist") == TeamFinderStatusAccepted; }));
    EXPECT_TRUE(waitFor([&] { return chosenRow() == 1; })) << "the player's own teams stand above the chosen one";
    client->picture("teams-joined");
}

TEST_F(Teams, AreShownFromTheFirstWhenAFilterChanges)
{
    openTeams();
    click("tab findpartygroup");
    client->findText("Edda Lindqvist", client->find("teams"));
    std::vector<TTeamData> many(60);
    for (quint32 number = 0; number < many.size(); ++number)
        many[number].teamId = number + 1;
    client->session().getTeamFinderStorage()->setTeams(many);
    QQuickItem* const list = client->find("teams")->property("view").value<QQuickItem*>();
    const auto distance = [list] { return list->property("contentY").toReal() - list->property("originY").toReal(); };
    const auto scroll = [&] {
        ASSERT_TRUE(waitFor([&] { return list->property("count") == 60; }));
        list->setProperty("contentY", list->property("originY").toReal() + 100);
    };
    scroll();
    client->session().getTeamFinderStorage()->setTeams(many);
    client->picture("teams-many");
    EXPECT_EQ(distance(), 100) << "the same teams again";
    click("knightWanted");
    EXPECT_TRUE(waitFor([&] { return distance() == 0; }));
    scroll();
    client->click(client->find("level"));
    client->type("5");
    EXPECT_TRUE(waitFor([&] { return distance() == 0; }));
}

TEST_F(Teams, BeginWhenTheLeaderSaysHoweverSlowlyHeTypes)
{
    openTeams();
    click("tab createpartygroup");
    click("startAtOnce");
    const QQuickItem* const hour = client->find("hour");
    // At once, since he may press the button next.
    const auto isTaken = [&](int number) { return hour->property("number") == number; };
    click("minute");
    client->type("30");
    client->click(hour);
    client->type("1");
    EXPECT_TRUE(isTaken(1));
    client->type("8");
    EXPECT_TRUE(isTaken(18));
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->press(Qt::Key_Delete);
    EXPECT_TRUE(isTaken(-1)) << "half a time is none";
    client->type("7");
    EXPECT_TRUE(isTaken(7));
    EXPECT_EQ(client->find("minute")->property("text"), "30");
    client->press(Qt::Key_Tab);
    EXPECT_EQ(hour->property("text"), "07");

    click("tab findpartygroup");
    click("hour");
    client->type("08");
    click("minute");
    client->type("00");
    client->press(Qt::Key_Escape);
    openDialog();
    click("tab findpartygroup");
    EXPECT_EQ(client->find("minute")->property("text"), "00");
    click("minute");
    client->type("30");
    EXPECT_EQ(client->find("minute")->property("text"), "30") << "in fields that were made with a full hour";
}

TEST_F(Teams, TakeWhoeverTheLeaderAccepts)
{
    openTeams();
    click("tab createpartygroup");
    EXPECT_EQ(client->find("includeParty")->property("checked"), false) << "only with his will";
    client->picture("team-none");
    client->click(client->findText("Old Sootgullet", client->find("activities")));
    click("teamSize");
    client->type("5");
    click("startTeam");
    client->find("unlistTeam");
    EXPECT_TRUE(waitFor([&] { return teams().getTeamParameters().freeSlots == 4; }));
    world().advance(10'000);
    const auto applicant = [this] {
        const auto& members = teams().getMembers();
        const auto found = std::ranges::find_if(members, [](const TTeamMember& one) { return one.name != "Aldric"; });
        return found == members.end() ? TTeamMember() : *found;
    };
    EXPECT_TRUE(waitFor([&] { return applicant().status == TeamFinderStatusRequest; }));
    client->picture("team-own");
    // Others may ask meanwhile.
    const QString name = applicant().name;
    click("minLevel");
    client->type("30");
    click("editMember " + name);
    client->clickText("Accept");
    EXPECT_TRUE(waitFor([&] { return client->find("freeSlots")->property("text") == "3"; }));
    EXPECT_EQ(client->find("minLevel")->property("text"), "30") << "what he hasn't sent yet";
    const auto& members = teams().getMembers();
    EXPECT_EQ(std::ranges::find(members, name, &TTeamMember::name)->status, TeamFinderStatusAccepted);
    click("unlistTeam");
    EXPECT_TRUE(waitFor([&] { return teams().getMembers().empty(); }));
}

TEST_F(Teams, AreShownAsTheyAreWhenThePageIsOpenedAgain)
{
    const auto textOf = [this](const char* field) { return client->find(field)->property("text").toString(); };
    const auto enter = [this](const char* field, const char* text) {
        click(field);
        client->press(Qt::Key_A, Qt::ControlModifier);
        client->type(text);
    };
    openTeams();
    click("tab createpartygroup");
    enter("activitySearch", "sootgullet");
    client->press(Qt::Key_Return);
    client->click(client->findText("Old Sootgullet", client->find("activities")));
    const QQuickItem* const start = client->find("startTeam");
    EXPECT_TRUE(start->isEnabled());
    enter("activitySearch", "");
    click("showBosses");
    EXPECT_TRUE(waitFor([&] { return !start->isEnabled(); })) << "for what the player hasn't chosen";
    click("showBosses");
    enter("activitySearch", "sootgullet");
    client->press(Qt::Key_Return);
    client->click(client->findText("Old Sootgullet", client->find("activities")));
    enter("minLevel", "20");
    click("startTeam");
    client->find("unlistTeam");

    enter("minLevel", "30");
    click("updateTeam");
    EXPECT_TRUE(waitFor([&] { return teams().getTeamParameters().minLevel == 30; }));
    enter("minLevel", "35");
    teams().setTeamParameters(teams().getTeamParameters());
    EXPECT_EQ(textOf("minLevel"), "35") << "the world has told nothing new";
    click("startAtOnce");

    click("tab findpartygroup");
    click("tab createpartygroup");
    EXPECT_EQ(textOf("minLevel"), "30") << "what was never sent isn't in force";
    EXPECT_TRUE(client->find("startAtOnce")->property("checked").toBool());
    EXPECT_EQ(textOf("activitySearch"), "sootgullet") << "that it still looks for";
}
