#include "analysers/progressstorage.h"
#include "config/sidebaroptions.h"
#include "endtoend/play.h"
#include "game/igamesession.h"

#include <QQuickItem>

using localworld::ESkill;
using localworld::EState;

namespace {

class Status : public Play {
protected:
    QQuickItem* bar() const { return client->find("statusBar"); }
    static QRectF placeOf(const QQuickItem* item) { return item->mapRectToScene(item->boundingRect()); }

    void choose(const QString& entry) const
    {
        client->click(bar(), Qt::RightButton);
        client->clickText(entry);
        client->waitForFrames();
    }

    bool showsOnHover(const QQuickItem* tooltip) const
    {
        client->hover(client->middleOf(tooltip));
        return waitFor([&] { return tooltip->property("tooltipVisible").toBool(); });
    }

    void beUnder(EState state) { aldric().states[state] = std::numeric_limits<qint64>::max(); }
};

}

TEST_F(Status, SkillsFollowTheCharacterAndRememberTheirBars)
{
    restartClient({1280, 1050});
    enterWorld();
    client->click(client->find("controlButton0"));
    QQuickItem* const widget = client->find("skillsWidget");
    widget->setProperty("maximizedContentHeight", 540);

    aldric().skill(ESkill::Magic).level = 137;
    client->findText("137", widget);
    aldric().isMounted = true;
    client->findText(QString::number(aldric().baseSpeed() + 20), widget);
    EXPECT_FALSE(client->showsText("Time Left Today"));
    EXPECT_TRUE(showsOnHover(client->findText("experience to the next level", widget)));
    client->picture("skills");

    const auto hiddenBars = [&] {
        return client->session().getSidebarOptions()->getSkillsWidgetOptions().invisibleProgressBars;
    };
    const auto chooseBars = [&](const QString& entry) {
        client->click(client->find("skillsMenuButton"));
        client->findText("Show all bars");
        client->clickText(entry);
    };
    chooseBars("Show all bars");
    EXPECT_TRUE(waitFor([&] { return hiddenBars().size() == 11; }));
    chooseBars("Stamina");
    EXPECT_TRUE(waitFor([&] { return hiddenBars().size() == 10; }));

    const auto progress = client->session().getProgressStorage();
    progress->onExperienceGained(100, 0);
    chooseBars("Reset XP per hour");
    EXPECT_TRUE(waitFor([&] { return progress->getAccumulatedExperience() == 0; }));

    restartClient();
    enterWorld();
    const auto progressOf = [&](const QString& caption) {
        return client->findText(caption, client->find("skillsWidget"))->parentItem()->property("progress").toDouble();
    };
    EXPECT_LT(progressOf("Offline Training"), 0);
    EXPECT_GT(progressOf("Stamina"), 0);
}

TEST_F(Status, BarGoesToEveryEdgeInEveryStyleAndStaysThere)
{
    enterWorld();
    const auto map = [&] { return placeOf(client->find("mapWindowPane")); };
    EXPECT_EQ(placeOf(bar()).bottom(), map().top());
    EXPECT_EQ(bar()->height(), 40);

    aldric().maxMana = 1415;
    aldric().skill(ESkill::Fishing).level = 137;
    beUnder(EState::Hasted);
    client->findText("/ 1,415", bar());
    for (const char* skill : {"magic level", "axe fighting", "fist fighting", "fishing"})
        choose(QString("Show ") + skill);
    client->findText("137", bar());
    QQuickItem* const fishing = client->findText("137", bar())->parentItem();
    EXPECT_TRUE(showsOnHover(client->findText("to the next level", fishing)));
    const QQuickItem* const heading = client->findText("Fishing 137");
    EXPECT_LT(heading->parentItem()->width(), 200) << "as wide as its longest line";
    client->picture("statusbar-default");

    // Only those who live by magic have a bar for their shield.
    aldric().vocation = localworld::EVocation::Druid;
    beUnder(EState::ManaShield);
    for (const auto& [style, height] : {std::pair{"Compact", 20}, {"Large", 46}, {"Parallel", 58}}) {
        choose(style + QString(" style"));
        EXPECT_TRUE(waitFor([&] { return bar()->height() == height; })) << style;
        client->picture(QString("statusbar-") + style);
    }

    choose("Move to the left");
    EXPECT_EQ(placeOf(bar()).right(), map().left());
    EXPECT_EQ(map().top(), 0);
    client->picture("statusbar-left");
    choose("Move to the foot");
    EXPECT_GT(placeOf(bar()).top(), map().bottom());
    EXPECT_EQ(map().left(), 0);
    client->picture("statusbar-bottom");
    choose("Move to the right");
    const double width = bar()->width();
    choose("Large style");
    EXPECT_TRUE(waitFor([&] { return bar()->width() > width; }));

    restartClient();
    enterWorld();
    EXPECT_EQ(placeOf(bar()).left(), map().right());
    client->findText("137", bar());
    choose("Show status bar");
    EXPECT_FALSE(client->shows("statusBar"));
}
