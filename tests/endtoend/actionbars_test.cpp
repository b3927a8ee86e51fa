#include "client/clientcontrollers.h"
#include "config/clientoptions.h"
#include "endtoend/play.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/actionbars/actionbarcontroller.h"
#include "gamewindow/actionbars/actionbarmanager.h"

using velmo::gamewindow::TActionButtonController;

namespace {

class ActionBars : public Play {
protected:
    QQuickItem* slot(int number) const
    {
        return client->find("slot" + QString::number(number), client->find("actionBar1"));
    }
    TActionButtonController& button(int number) const
    {
        return *client->controllers().actionBars->findActionBar(1)->findButton(number);
    }

    void choose(int number, const QString& entry) const
    {
        client->click(slot(number), Qt::RightButton);
        client->clickText(entry);
    }

    /// Counted from the player.
    QPoint field(int east, int south) const
    {
        const QQuickItem* map = client->find("mapWindowPane");
        return client->middleOf(map) + QPoint(east, south) * (map->height() / 11);
    }
};

}

TEST_F(ActionBars, GetASpellAnObjectAndATextAndKeepThem)
{
    // Gold and a rope lie south of where players begin.
    localworld::TPlayer& dagny = *local.server("Silverfen").world.character("Dagny");
    dagny.position = dagny.position + QPoint(0, 5);
    enterWorld("Dagny");
    EXPECT_EQ(client->options->getHotkeyOptions().currentHotkeySetName, "Druid");
    for (int number = 1; number <= 5; ++number)
        EXPECT_TRUE(waitFor([&] { return button(number).isEnabled(); })) << number;

    choose(7, "spell ...");
    client->type("Fleet");
    client->picture("assign-spell");
    client->press(Qt::Key_Return);
    choose(7, "hotkey ...");
    client->press(Qt::Key_F2);
    client->picture("assign-hotkey");
    client->press(Qt::Key_F7, Qt::ControlModifier);
    // Could not be stored.
    client->press(Qt::Key_At, Qt::GroupSwitchModifier);
    client->click(client->find("ok"));
    const int mana = client->session().getPlayerData()->mana();
    client->press(Qt::Key_F7, Qt::ControlModifier);
    EXPECT_TRUE(waitFor([&] { return client->session().getPlayerData()->mana() < mana; }));

    choose(8, "text ...");
    client->type("Stay here!");
    client->picture("assign-text");
    client->press(Qt::Key_Return);
    client->click(slot(8));
    client->findText("Dagny [61]: Stay here!");

    // Every preset has mana potions there.
    client->click(slot(2));
    EXPECT_TRUE(
        waitFor([&] { return button(2).getObjectCount() == 24 && button(2).getTooltip().contains("mana potion"); }));

    client->drag(field(3, 3), client->middleOf(slot(9)));
    client->findText("Assign Object to Button 1.09");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(waitFor([&] { return button(9).getTooltip().contains("Use gold coin"); }));

    choose(10, "object ...");
    client->findText("Choose a target.");
    client->click(field(-2, 1));
    client->findText("Use with crosshairs");
    client->picture("assign-object");
    client->press(Qt::Key_Return);
    EXPECT_TRUE(waitFor([&] { return button(10).getTooltip().contains("Use rope with crosshairs"); }));
    EXPECT_FALSE(client->showsText("Choose a target."));

    client->press(Qt::Key_L, Qt::AltModifier);
    // By its name, beside the picture.
    const QPoint firstSpell = client->find("spellList")->mapToScene({80, 10}).toPoint();
    client->click(firstSpell);
    client->drag(firstSpell, client->middleOf(slot(11)));
    client->click(slot(11));
    client->picture("action-bars");

    restartClient();
    enterWorld("Dagny");
    EXPECT_EQ(button(7).getHotkeyShort(), "CF7");
    EXPECT_TRUE(waitFor([&] { return button(10).isEnabled(); }));
    EXPECT_EQ(button(11).getType(), TActionButtonController::SPELL);
    client->find("spellList");
}
