#include "creatures/creaturestorage.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "world/subjects/belongings.h"
#include "world/subjects/inhabitants.h"
#include "world/subjects/walking.h"

#include <QQuickItem>
#include <QTest>

using namespace localworld;
using namespace velmo::input;

namespace {

/// A player who begins the next thing before the last is over.
class QuickHands : public Play {
protected:
    QuickHands() { enterWorld(); }

    template <typename TAction, typename... TValue>
    void act(TValue... values)
    {
        client->session().getGameActionRouter()->handleGameAction(makeGameAction<TAction>(values...));
    }
    void openHotkeys() { act<TGameActionOpenOptionsMenuDialog>(EOptionsPage::Hotkeys); }
    QPoint worn(ESlot slot) const
    {
        return client->middleOf(client->find("inventorySlot" + QString::number(int(slot))));
    }
};

}

TEST_F(QuickHands, WhatIsDraggedStaysInItsPlaceWhenADialogOpens)
{
    const auto weapon = aldric().worn(ESlot::Weapon);
    TPosition beside = aldric().position;
    --beside.x;
    const QPoint start = worn(ESlot::Weapon), ground = client->pointOf(beside);
    QTest::mouseMove(client->window.get(), start);
    QTest::mousePress(client->window.get(), Qt::LeftButton, {}, start);
    for (const QPoint place : {start + QPoint(10, 0), ground})
        QTest::mouseMove(client->window.get(), place);
    openHotkeys();
    client->find("hotkeyFilter");
    QTest::mouseRelease(client->window.get(), Qt::LeftButton, {}, ground);
    client->waitForFrames();
    client->press(Qt::Key_Escape);
    say("done");
    client->findText("done", client->find("chatOutput"));
    EXPECT_EQ(aldric().worn(ESlot::Weapon), weapon);

    client->drag(start, ground);
    EXPECT_TRUE(waitFor([&] { return aldric().worn(ESlot::Weapon) == nullptr; }));
}

TEST_F(QuickHands, WhatIsPressedOnTheMapIsDraggedAlsoAfterAStep)
{
    const TPosition start = aldric().position, field = start + QPoint(1, 0);
    const TObjectPointer horn = lay("horn", field);
    const QPoint pressed = client->pointOf(field);
    QTest::mouseMove(client->window.get(), pressed);
    QTest::mousePress(client->window.get(), Qt::LeftButton, {}, pressed);
    client->press(Qt::Key_Down);
    ASSERT_TRUE(waitFor([&] { return client->pointOf(field).y() < pressed.y() - 20; }));
    QTest::mouseMove(client->window.get(), pressed + QPoint(20, 0));
    const QPoint backpack = worn(ESlot::Back);
    QTest::mouseMove(client->window.get(), backpack);
    QTest::mouseRelease(client->window.get(), Qt::LeftButton, {}, backpack);
    EXPECT_TRUE(waitFor([&] { return std::ranges::count(aldric().worn(ESlot::Back)->content, horn) == 1; }));
}

TEST_F(QuickHands, ADialogThatAsksForAnObjectComesBackWhereItWas)
{
    openHotkeys();
    client->clickText("Object ...");
    client->picture("quickhands-crosshair");
    client->click(worn(ESlot::Weapon));
    client->find("selectObject");
    client->picture("quickhands-object");
    client->click(client->find("selectObject"));
    EXPECT_FALSE(client->shows("hotkeyFilter"));
    client->press(Qt::Key_Escape);
    client->find("selectObject");
    client->press(Qt::Key_Escape);
    client->find("hotkeyFilter");
    client->picture("quickhands-options");
}

TEST_F(QuickHands, ADoubleClickIsTwoOnTheMapAndOneOnABag)
{
    const TPosition here = aldric().position;
    for (int fish = 0; fish < 2; ++fish)
        lay("fish", here);
    client->doubleClick(client->pointOf(here), Qt::RightButton);
    EXPECT_TRUE(waitFor([&] { return !world().fields[here].find("fish"); })) << "each click is a bite";

    const auto creatures = client->session().getCreatureStorage();
    // Out of his sword's reach, so that it lives however long this takes.
    const TCreature& wolf = spawn(world(), "Wolf", here + QPoint(0, -2));
    ASSERT_TRUE(waitFor([&] { return creatures->getCreature(wolf.id) != nullptr; }));
    client->waitForFrames();
    client->click(client->pointOf(wolf.position), Qt::RightButton);
    EXPECT_EQ(creatures->getAttackTargetId(), wolf.id);
    client->click(client->pointOf(wolf.position), Qt::RightButton);
    EXPECT_EQ(creatures->getAttackTargetId(), 0u);

    client->doubleClick(worn(ESlot::Back), Qt::RightButton);
    client->find("container0");
    client->doubleClick(client->find("storeInbox"));
    client->find("container1");
    say("done");
    client->findText("done", client->find("chatOutput"));
    EXPECT_TRUE(client->shows("container0"));
    EXPECT_TRUE(client->shows("container1"));
}
