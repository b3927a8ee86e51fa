#include "endtoend/play.h"
#include "game/igamesession.h"

namespace {

class Tutorial : public Play {
protected:
    /// The middle of the place beside which this hint stands.
    QPoint placeOf(const char* hint) const
    {
        const QQuickItem* item = client->findText(qtTrId(hint), client->find("tutorialOverlay"));
        while (!item->property("textAnchor").isValid())
            item = item->parentItem();
        return TRunningClient::middleOf(item);
    }
    void clickAt(const char* hint) const
    {
        const QPoint place = placeOf(hint);
        client->picture(hint);
        client->click(place);
    }
};

}

TEST_F(Tutorial, LeadsThroughTheVillageIntoTheLiveGame)
{
    client->signIn("new@velmo.example");
    clickAt("tutorial_greet");
    clickAt("tutorial_word");
    clickAt("tutorial_walk");
    clickAt("tutorial_attack");
    clickAt("tutorial_open");
    placeOf("tutorial_drag");
    client->picture("tutorial_drag");
    client->drag(placeOf("tutorial_drag"), placeOf("tutorial_drag_2"));
    clickAt("tutorial_eat");
    clickAt("tutorial_square");
    clickAt("tutorial_trader");
    clickAt("tutorial_trade");
    clickAt("tutorial_yes");
    clickAt("tutorial_pip");
    placeOf("tutorial_rope");
    client->picture("tutorial_rope");
    client->drag(placeOf("tutorial_rope"), placeOf("tutorial_rope_2"));
    clickAt("tutorial_climb");
    const QPoint corner = world().scenery.map.area().topLeft();
    client->click(client->pointOf({corner.x() + 55, corner.y() + 58, 8}));
    clickAt("tutorial_goal");
    ASSERT_TRUE(waitFor([&] { return !client->showsText("Bag") || world().character("Wick")->isInWorld; }));
    QTest::qWait(3000);
    client->picture("tutorial-live");
}
