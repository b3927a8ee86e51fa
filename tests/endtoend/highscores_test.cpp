#include "endtoend/play.h"
#include "endtoend/reading.h"
#include "game/igamesession.h"
#include "highscores/highscoresstorage.h"
#include "world/world.h"

#include <QQuickItem>

namespace {

class Highscores : public Play {
protected:
    int page() const { return client->find("pager")->property("page").toInt(); }
    int ranks() const { return client->find("ranks")->property("count").toInt(); }
    void open(const char* filter) const
    {
        QQuickItem* const item = client->find(filter);
        client->click(item->mapToScene({item->width() / 2, item->height() - 8}).toPoint());
    }
    void choose(const char* filter, const QString& entry) const
    {
        open(filter);
        client->clickText(entry);
        click("apply");
    }
};

}

TEST_F(Highscores, ArePagedAndFilteredByTheServer)
{
    enterWorld();
    click("controlButton19");
    EXPECT_TRUE(waitFor([&] { return ranks() == 20; }));
    EXPECT_EQ(page(), 1);
    client->picture("highscores");

    click("showMyRank");
    client->findText("Aldric", client->find("ranks"));
    EXPECT_GT(page(), 1);
    client->picture("highscores-own-rank");

    choose("category", "Loyalty");
    client->findText("Fixture of Velm", client->find("ranks"));
    EXPECT_EQ(page(), 1);
    choose("world", "Silverfen");
    client->findText("Silverfen", client->find("ranks"));
    EXPECT_TRUE(waitFor([&] { return !client->showsText("Emberlake"); }));

    constexpr int NoData = 1;
    aldric().send(localworld::message(localworld::EToClient::Highscores).u8(NoData));
    EXPECT_TRUE(waitFor([&] { return ranks() == 0; }));
    client->findText("There are no highscores to show now.");
    client->picture("highscores-none");
}

TEST_F(Highscores, ShowLargeNumbersWhole)
{
    enterWorld();
    aldric().experience = 234'567'890'123;
    click("controlButton19");
    // A cut line has a tooltip, which would be found first.
    EXPECT_TRUE(client->findText("234,567,890,123", client->find("ranks"))->inherits("QQuickText"));
    choose("category", "Loyalty");
    client->findText("Fixture of Velm", client->find("ranks"));
    EXPECT_EQ(lostTexts(*client).join(", ").toStdString(), "");

    const auto highscores = client->session().getHighscoresStorage();
    auto page = highscores->getPage();
    page.entries.back().rank = 1'000'000;
    highscores->setPage(page);
    EXPECT_TRUE(client->findText("1,000,000", client->find("ranks"))->inherits("QQuickText"));
    page.showLoyaltyTitle = false;
    highscores->setPage(page);
    EXPECT_TRUE(waitFor([&] { return !client->showsText("Fixture of Velm"); })) << "they have no column now";
}

TEST_F(Highscores, AreFilteredByKeyboard)
{
    enterWorld();
    click("controlButton19");
    EXPECT_TRUE(waitFor([&] { return ranks() == 20; }));
    const auto category = [&] { return client->session().getHighscoresStorage()->getPage().selectedCategory; };
    const int first = category();
    client->find("category")->childItems().last()->forceActiveFocus(Qt::TabFocusReason);
    client->press(Qt::Key_Down);
    client->press(Qt::Key_Return);
    EXPECT_TRUE(waitFor([&] { return category() != first; }));
    EXPECT_TRUE(client->shows("category")) << "the dialog stays open";
}

TEST_F(Highscores, MarkTheOwnRankAlsoRightAfterAnotherPage)
{
    enterWorld();
    click("controlButton19");
    EXPECT_TRUE(waitFor([&] { return ranks() == 20; }));
    local.server().holdAnswers();
    click("nextPage");
    click("showMyRank");
    local.server().releaseAnswers();
    client->findText("Aldric", client->find("ranks"));
    EXPECT_GE(client->find("ranks")->property("currentIndex").toInt(), 0);
}
