#include "client/clientcontrollers.h"
#include "config/clientoptions.h"
#include "endtoend/play.h"
#include "gamewindow/frame/gamewindowcontroller.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "gamewindow/targetselectioncontroller.h"
#include "world/subjects/belongings.h"
#include "world/subjects/walking.h"

#include <QQuickItem>

using namespace localworld;
using TButton = velmo::gamewindow::TButtonBarController;

namespace {

/// A player who double-clicks where others click once.
class QuickClicks : public Play {
protected:
    QuickClicks() { enterWorld(); }

    static QString buttonOf(TButton::EButtons button) { return "controlButton" + QString::number(button); }
    bool isChoosingTarget() const
    {
        const auto* const selection = client->controllers().gameWindow->getTargetSelectionController();
        return selection->parent()->property("choosingTarget").toBool();
    }
};

}

TEST_F(QuickClicks, OpenAndShowWhatIsClicked)
{
    const QQuickItem* const skills = client->find(buttonOf(TButton::SKILLS_WIDGET));
    const bool wasShown = skills->property("buttonShouldBeChecked").toBool();
    client->doubleClick(skills);
    EXPECT_NE(skills->property("buttonShouldBeChecked").toBool(), wasShown);

    click(buttonOf(TButton::QUEST_DIALOG));
    client->findText("A Cold Forge");
    client->doubleClick(client->findText("Show"));
    client->find("questParts");
    client->doubleClick(client->findText("Close"));
    EXPECT_FALSE(client->shows("questParts"));
}

TEST_F(QuickClicks, LeaveTheChoiceOfATargetToTheNext)
{
    client->options->setIntOption(velmo::config::ControlSchemeIndex, 2);
    const TPosition floor = aldric().position + QPoint(1, 0);
    lay("ember rune", floor);
    client->click(client->pointOf(floor), Qt::RightButton);
    client->doubleClick(client->findText("Use with ..."));
    EXPECT_TRUE(isChoosingTarget());
    client->picture("crosshair-after-double-click");
    client->click(client->pointOf(floor));
    EXPECT_TRUE(waitFor([this] { return !isChoosingTarget(); }));
}

TEST_F(QuickClicks, BuyOneMoreEachTime)
{
    const auto axes = [this] { return countByType(aldric().carried())[world().scenery.type("battle axe").id]; };
    teleport(world(), aldric(), world().creature("Hadrik")->position);
    say("hi");
    say("trade");
    client->clickText("Battle Axe");
    const int before = axes();
    ASSERT_TRUE(waitFor([this] { return client->find("ok")->isEnabled(); }));
    client->doubleClick(client->find("ok"));
    EXPECT_TRUE(waitFor([&] { return axes() == before + 2; }));
}
