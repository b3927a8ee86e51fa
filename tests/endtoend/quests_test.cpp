#include "endtoend/play.h"
#include "game/igamesession.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "prey/preyhuntingtaskstorage.h"
#include "questlog/questlogstorage.h"
#include "world/subjects/belongings.h"
#include "world/subjects/death.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/walking.h"

#include <QAbstractItemModel>

using namespace localworld;
using TButton = velmo::gamewindow::TButtonBarController;

namespace {

class Adventure : public Play {
protected:
    Adventure() { enterWorld(); }

    void open(TButton::EButtons button) const { click("controlButton" + QString::number(button)); }

    void killAll(const QString& race, int count)
    {
        for (; count > 0; --count) {
            TCreature& victim = spawn(world(), race, aldric().position);
            kill(world(), victim, &aldric());
        }
    }

    int count(const QString& thing) { return countByType(aldric().carried())[world().scenery.type(thing).id]; }
};

}

TEST_F(Adventure, AQuestLeadsFromTheLogToItsReward)
{
    open(TButton::QUEST_TRACKER_WIDGET);
    client->findText("Greet Hadrik at the smithy");
    local.server().holdAnswers();
    open(TButton::QUEST_DIALOG);
    client->findText(qtTrId("data_loading_wait"), client->find("questList"));
    local.server().releaseAnswers();
    client->findText("A Cold Forge");
    client->picture("quest-log");
    client->press(Qt::Key_Return);
    client->findText("1. Cold hands");
    client->picture("quest");
    client->press(Qt::Key_Escape);

    teleport(world(), aldric(), world().creature("Hadrik")->position);
    say("hi");
    say("forge");
    client->findText("Beat the Goblin Chieftain");
    client->picture("quest-tracker");
    kill(world(), *world().creature("Goblin Chieftain"), &aldric());
    client->findText("Bring the flint and steel to the smithy");

    // What the server has just changed stays lit for a while.
    const auto* const steps = client->find("trackedQuests")->property("model").value<QAbstractItemModel*>();
    const auto isLit = [&] { return steps->index(0, 0).data(steps->roleNames().key("updated")).toBool(); };
    const auto tracked = client->session().getQuestLogStorage();
    auto step = tracked->getTrackedQuestflags().front();
    step.lastUpdate = client->session().getCurrentTime();
    tracked->addOrUpdateTrackedQuestflag(step);
    EXPECT_TRUE(isLit());
    EXPECT_TRUE(waitFor([&] { return !isLit(); }));

    say("forge");
    EXPECT_TRUE(waitFor([&] { return count("ember blade") == 1; }));
    EXPECT_TRUE(waitFor([&] { return !client->showsText("Bring the flint"); }));
}

TEST_F(Adventure, EachQuestOpensAtItsNewestStep)
{
    open(TButton::QUEST_DIALOG);
    for (const auto& [quest, step] :
         {std::pair("Rats in the Cellar", "3. Good news"), {"A Cold Forge", "1. Cold hands"}}) {
        client->click(client->findText(quest, client->find("questList")));
        client->press(Qt::Key_Return);
        client->findText(step, client->find("questParts"));
        EXPECT_TRUE(waitFor([&] { return !client->find("questDescription")->property("text").toString().isEmpty(); }))
            << quest;

        QQuickItem* page = client->find("questDescription");
        while (!page->property("contentY").isValid())
            page = page->parentItem();
        page->setProperty("contentY", 5);
        const auto log = client->session().getQuestLogStorage();
        const auto lines = log->getQuestLines();
        for (const auto& line : lines)
            emit log->questLinePartsChanged(line);
        EXPECT_EQ(page->property("contentY"), 5) << "nothing has changed for who is reading";
        client->clickText("Back");
    }
}

TEST_F(Adventure, AHuntBringsItsTokens)
{
    open(TButton::PREY_WIDGET);
    killAll("Goblin", 3);
    open(TButton::PREY_DIALOG);
    client->findText("Improved Loot");
    client->picture("prey");
    client->press(Qt::Key_Tab);
    client->findText("12 of 12");
    client->picture("hunting-tasks");
    client->clickText("Take the Reward");
    client->findText("90");
    client->clickText("Take the Reward");
    client->findText("99");
    EXPECT_TRUE(waitFor([&] { return !client->showsText("Take the Reward"); }));
    client->waitForFrames();

    // The next one is chosen by its picture.
    EXPECT_GE(client->find("raceGrid")->property("cellHeight").toInt(), 69) << "a creature of 32 pixels is doubled";
    click("raceGrid");
    client->findText(" kills");
    client->press(Qt::Key_Return);
    client->findText("Do you want to begin this task?");
    client->clickText("Yes");
    client->findText("0 of ");
    client->picture("hunting-task-begun");

    // A question ends with the game that it belongs to.
    client->clickText("Prey Creatures");
    client->clickText("New List");
    client->findText("Do you want a new list");
    local.server().goDown();
    EXPECT_TRUE(waitFor([&] { return !client->showsText("Do you want a new list"); }));
}

TEST_F(Adventure, APreyIsPaidForAsThePlayerHasReadIt)
{
    open(TButton::PREY_DIALOG);
    const auto askForList = [this] {
        ASSERT_TRUE(waitFor([this] { return client->find("newList")->isEnabled(); }));
        click("newList");
    };
    askForList();
    client->findText("It is free");
    client->clickText("Yes");
    askForList();
    client->findText("Do you want a new list for ");
    const auto preys = client->session().getPreyStorage();
    const int price = preys->getListRerollPrice();
    const qint64 gold = aldric().bankBalance;
    aldric().setLevel(aldric().level + 1);
    ASSERT_TRUE(waitFor([&] { return preys->getListRerollPrice() != price; }));
    client->clickText("Yes");
    client->waitForFrames();
    EXPECT_EQ(aldric().bankBalance, gold);
}

TEST_F(Adventure, NewsOfPreysEndASearchForWhatToHunt)
{
    open(TButton::PREY_DIALOG);
    client->press(Qt::Key_Tab);
    click("anyTask");
    client->clickText("Yes");
    click("raceSearch");
    EXPECT_FALSE(client->find("anyTaskButton")->isEnabled()) << "it would be paid again";
    client->type("bear");
    const auto list = [this](const char* property) { return client->find("raceList")->property(property).toInt(); };
    ASSERT_TRUE(waitFor([&] { return list("count") == 2; }));
    client->press(Qt::Key_Down);
    const int polarBear = world().scenery.rules.find("monster", "Polar Bear").id;
    client->session().getPreyHuntingTaskStorage()->markPreySelectedRaces({quint16(polarBear)});
    EXPECT_TRUE(waitFor([&] { return list("count") > 2; }));
    EXPECT_EQ(list("currentIndex"), -1) << "its row is another creature's";
    EXPECT_EQ(client->find("raceSearch")->property("text"), "");
}

TEST_F(Adventure, APreyIsChosenFromAllEachTimeAndKeptAsItWasAfterNo)
{
    open(TButton::PREY_DIALOG);
    const auto around = [this](const QString& words, const char* property, QQuickItem* inside = nullptr) {
        QQuickItem* item = client->findText(words, inside);
        while (!item->property(property).isValid())
            item = item->parentItem();
        return item;
    };
    const auto cardOf = [&](const QString& caption) { return around(caption, "prey"); };
    const auto isChosen = [&](const char* extension) {
        return around(qtTrId(extension), "checked", cardOf("Wolf"))->property("checked").toBool();
    };
    ASSERT_TRUE(isChosen("prey_auto_extend_end"));
    client->click(client->findText(qtTrId("prey_auto_reroll"), cardOf("Wolf")));
    client->clickText("No");
    EXPECT_TRUE(isChosen("prey_auto_extend_end"));
    EXPECT_FALSE(isChosen("prey_auto_reroll"));

    const auto countRaces = [&](const QString& caption) {
        client->click(client->find("anyCreature", cardOf(caption)));
        client->clickText("Yes");
        return client->find("raceList")->property("count").toInt();
    };
    const int all = countRaces(qtTrId("prey_select_your_prey"));
    click("raceSearch");
    say("polar");
    ASSERT_TRUE(waitFor([&] { return client->find("raceList")->property("count") == 1; }));
    client->press(Qt::Key_Down);
    client->press(Qt::Key_Return);
    EXPECT_EQ(countRaces("Polar Bear"), all);
}

TEST_F(Adventure, AButtonOfAPreyOrATaskTellsWhatItDoesOrWhyItIsGrey)
{
    const auto expectReason = [this](const char* button, const char* reason, QQuickItem* card = nullptr) {
        const QQuickItem* const item = client->find(button, card);
        EXPECT_TRUE(waitFor([&] { return !item->isEnabled(); })) << button;
        client->hover(client->middleOf(item));
        EXPECT_TRUE(waitFor([&] {
            return client->find("explanation")->property("text").toString().contains(qtTrId(reason));
        })) << button;
    };
    const auto cardOf = [this](const QString& caption) {
        QQuickItem* card = client->findText(caption);
        while (!card->property("prey").isValid())
            card = card->parentItem();
        return card;
    };
    open(TButton::PREY_DIALOG);
    QQuickItem* const card = cardOf(qtTrId("prey_select_your_prey"));
    expectReason("newBonusButton", "prey_hover_bonus_reroll_inactive", card);
    expectReason("choose", "prey_hover_confirm_disabled", card);
    client->hover(client->middleOf(client->find("newListButton", card)));
    client->findText(qtTrId("prey_hover_list_reroll_reactivate"));

    // Its question hides the dialog.
    client->click(client->find("newBonusButton", cardOf("Wolf")));
    client->clickText("No");
    client->hover(client->middleOf(client->find("raceGrid", card)));
    client->findText(qtTrId("prey_hover_creature_reactivate"));

    client->session().getPreyStorage()->setPreyWildcardAmount(0);
    client->clickText("Hunting Tasks");
    expectReason("anyTaskButton", "prey_hover_choose_prey_reactivate_too_expensive");
}

TEST_F(Adventure, TheNewsAreReadOnce)
{
    open(TButton::COMPENDIUM_DIALOG);
    client->findText("Every twenty minutes the village finds out who is best");
    client->picture("news");
    client->clickText("Support");
    client->findText("I have lost my ferry");
    client->press(Qt::Key_Backtab);
    client->press(Qt::Key_Left);
    client->findText("More of everything");
    client->press(Qt::Key_Escape);
    EXPECT_FALSE(client->showsText("More of everything"));

    // The server can open a certain kind by itself.
    constexpr int Tutorial = 1;
    constexpr bool OnlyNotify = true;
    aldric().send(message(EToClient::ShowGameNews).u32(Tutorial).u8(!OnlyNotify));
    client->findText("Ask anybody for");
}
