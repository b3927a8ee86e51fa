#include "endtoend/play.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "server/messagetypes.h"

#include <QQuickItem>

namespace {

class CharacterPages : public Play {
protected:
    void openCharacter()
    {
        click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::CYCLOPEDIA_DIALOG));
        click("tab characterinfo");
    }
    void openPage(const char* category) const { click(QString("category charinfo_") + category); }
};

}

TEST_F(CharacterPages, TellEverythingAboutTheCharacter)
{
    enterWorld();
    openCharacter();
    constexpr std::pair<const char*, const char*> Pages[] = {
        {"overview", "Online"},
        {"combatstats", "Blessings"},
        {"recentdeaths", "Page 1 of"},
        {"recentkills", "Page 1 of"},
        {"achievements", "First Steps"},
        {"itemsummary", "Backpack"},
        {"outfitmountsummonskinssummary", "Warrior"},
        {"storesummary", "Wildcards"},
        {"titels", "Permanent"},
    };
    for (const auto& [category, words] : Pages) {
        openPage(category);
        client->findText(words);
        client->picture(QString("character-") + category);
    }
    for (int click = 0; click < 2; ++click)
        openPage("generalstats");
    EXPECT_TRUE(waitFor([&] { return client->find("characterCategories")->property("currentIndex") == 1; }))
        << "a heading leads to its first page";

    openPage("itemsummary");
    QQuickItem* const things = client->find("itemTable")->property("view").value<QQuickItem*>();
    ASSERT_TRUE(waitFor([&] { return things->property("contentHeight").toReal() > things->height(); }));
    things->setProperty("contentY", 30);
    click("showStash");
    EXPECT_TRUE(waitFor([&] { return things->property("contentY") == things->property("originY"); }))
        << "more things are shown from the first";
}

TEST_F(CharacterPages, ATitleIsWornAndTakenOff)
{
    enterWorld();
    openCharacter();
    openPage("titels");
    const auto wornTitle = [this] { return client->find("currentTitle")->property("text").toString(); };
    ASSERT_NE(wornTitle(), "None");
    const auto countTitles = [this] { return client->find("titles")->property("count").toInt(); };
    const int all = countTitles();
    click("titleSearch");
    client->type("e");
    client->press(Qt::Key_Return);
    const int found = countTitles();
    ASSERT_LT(found, all);
    click("clearTitle");
    EXPECT_TRUE(waitFor([&] { return wornTitle() == "None"; }));
    EXPECT_TRUE(waitFor([&] { return countTitles() == all; })) << "a new list";
    EXPECT_EQ(client->find("titleSearch")->property("text"), "");
}
