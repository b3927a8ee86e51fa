#include "config/sidebaroptions.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "server/messagetypes.h"
#include "trade/npctradestorage.h"
#include "world/subjects/belongings.h"
#include "world/subjects/walking.h"

#include <QQuickItem>

using namespace localworld;

namespace {

class Trades : public Play {
protected:
    int count(const char* name) { return countByType(aldric().carried())[world().scenery.type(name).id]; }

    void waitUntilEnabled(const char* objectName) const
    {
        ASSERT_TRUE(waitFor([&] { return client->find(objectName)->isEnabled(); })) << objectName;
    }

    void greetTrader()
    {
        enterWorld();
        teleport(world(), aldric(), world().creature("Hadrik")->position);
        say("hi");
    }

    /// Returns when she has offered something for it.
    TObjectPointer offerTildaAHorn()
    {
        const TPosition tilda = world().character("Tilda")->position;
        aldric().position = tilda + QPoint(-2, 0);
        TObjectPointer horn = TObject::make(world().scenery.type("horn"));
        world().lay(horn, tilda + QPoint(-1, 0));
        enterWorld();
        client->click(client->pointOf(*horn->field), Qt::RightButton, Qt::ControlModifier);
        client->clickText("Trade with");
        client->click(client->pointOf(tilda));
        waitUntilEnabled("accept");
        return horn;
    }
};

}

TEST_F(Trades, APlayerBuysFromAPersonAndSellsToHim)
{
    greetTrader();
    const auto wealth = [&] { return cashOf(world(), aldric()) + aldric().bankBalance; };
    const qint64 before = wealth();
    say("trade");
    const auto goods = [&] { return client->find("goods"); };
    client->click(client->findText("Battle Axe", goods()));
    waitUntilEnabled("amount");
    const QQuickItem* const slider = client->find("amount");
    client->drag(slider->mapToScene({4, slider->height() / 2}).toPoint(),
                 TRunningClient::middleOf(slider) + QPoint(60, 0));
    ASSERT_TRUE(waitFor([&] { return slider->property("value") == slider->property("to"); }));
    const int axes = slider->property("value").toInt();
    client->findText(QLocale(QLocale::English).toString(210 * axes), client->find("price"));
    client->picture("npc-trade");
    click("ok");
    ASSERT_TRUE(waitFor([&] { return count("battle axe") > 0; }));
    EXPECT_EQ(wealth(), before - 210 * axes);
    EXPECT_TRUE(waitFor([&] { return slider->property("to").toInt() < axes; })) << "he can carry less now";

    click("sell");
    client->click(goods(), Qt::RightButton);
    client->picture("npc-trade-menu");
    client->clickText("Sort by amount");
    const int carried = count("battle axe");
    client->findText("60 ", goods());
    client->click(client->findText("Battle Axe", goods()));
    waitUntilEnabled("ok");
    click("ok");
    EXPECT_TRUE(waitFor([&] { return count("battle axe") == carried - 1; }));
    say("trade");
    EXPECT_TRUE(waitFor([&] { return !client->find("ok")->isEnabled(); })) << "he would buy what he meant to sell";

    say("bye");
    EXPECT_TRUE(waitFor([&] { return !client->shows("goods"); }));
}

TEST_F(Trades, TheAmountFollowsWhatThePlayerCanPayInATradersPoints)
{
    constexpr int Points = 60, Goods = 12, Price = 2;
    enterWorld();
    auto offer = message(EToClient::NpcOffer).text("Hadrik").u16(0).text("Favours").u16(Goods);
    for (int good = 0; good < Goods; ++good)
        offer.u16(world().scenery.type("bread").id).u8(1).text(QString("Loaf %1").arg(good)).u32(1).u32(Price).u32(1);
    aldric().send(offer);
    client->clickText("Loaf 0");
    const QQuickItem* const slider = client->find("amount");
    const auto afford = [&](int loaves) {
        aldric().send(message(EToClient::ResourceBalance).u8(Points).u32(loaves * Price));
        ASSERT_TRUE(waitFor([&] { return slider->property("to") == loaves; }));
    };
    afford(50);
    client->click(slider);
    const int wanted = slider->property("value").toInt();
    ASSERT_GT(wanted, 3);
    afford(3);
    client->findText(QString::number(3 * Price), client->find("price"));
    afford(50);
    client->findText(QString::number(wanted * Price), client->find("price"));
    EXPECT_EQ(slider->property("value").toInt(), wanted);

    QQuickItem* const goods = client->find("goods");
    QMetaObject::invokeMethod(goods, "scrollBy", Q_ARG(QVariant, 100));
    ASSERT_GT(goods->property("scrolled").toReal(), 0);
    click("sell");
    EXPECT_TRUE(waitFor([&] { return goods->property("scrolled").toReal() == 0; }));
}

TEST_F(Trades, ThePriceFollowsTheCurrency)
{
    constexpr int Points = 60;
    aldric().bankBalance = 1'000'000;
    enterWorld();
    const auto sidebars = client->session().getSidebarOptions();
    auto options = sidebars->getNpcTradeOptions();
    options.buyWithBackpacks = options.ignoreCapacity = true;
    sidebars->setNpcTradeOptions(options);
    aldric().send(message(EToClient::ResourceBalance).u8(Points).u32(1000));
    const auto offerFor = [&](const char* currency) {
        auto offer = message(EToClient::NpcOffer).text("Hadrik").u16(0).text(currency).u16(1);
        aldric().send(offer.u16(world().scenery.type("bread").id).u8(1).text("Loaf").u32(1).u32(2).u32(0));
    };
    offerFor("Favours");
    client->clickText("Loaf");
    waitUntilEnabled("ok");
    offerFor("");
    client->findText("22", client->find("price"));
}

TEST_F(Trades, TwoPlayersExchangeTheirOffers)
{
    const TObjectPointer horn = offerTildaAHorn();
    client->picture("player-trade");
    client->session().getGameActionRouter()->handleGameAction(
        velmo::input::makeGameAction<velmo::input::TGameActionInspectObject>(
            std::make_shared<velmo::input::TLocationPlayerTradeGameActionContext>(0, 1)));
    client->findText("You are inspecting a white pearl");
    client->press(Qt::Key_Escape);
    click("accept");
    EXPECT_TRUE(waitFor([&] { return count("white pearl") == 1 && !client->shows("accept"); }));
    EXPECT_EQ(horn->outermost().wearer, world().character("Tilda"));
}

TEST_F(Trades, ThePlayerGoesToHisPartnerAndReadsWhatIsTrueNow)
{
    using namespace velmo::input;
    const TPlayer& tilda = *world().character("Tilda");
    aldric().position = tilda.position + QPoint(-5, 0);
    enterWorld();
    client->session().getGameActionRouter()->handleGameAction(makeGameAction<TGameActionPlayerTradeItem>(
        std::make_shared<TLocationInventoryGameActionContext>(velmo::container::EInventorySlot::Head),
        std::make_shared<TObjectApperanceTypeGameActionContext>(quint16(aldric().worn(ESlot::Head)->type->id)),
        tilda.id));
    waitUntilEnabled("accept");
    EXPECT_TRUE(aldric().position.isNear(tilda.position, 2));
    aldric().tell(ETextMode::Trade, "Tilda accepts the trade. Do you?");
    EXPECT_TRUE(client->glimpses("Do you?"));
    click("reject");
    EXPECT_TRUE(client->glimpses("The trade is off."));
    client->waitForFrames();
    EXPECT_FALSE(client->showsText("Do you?"));
}

TEST_F(Trades, NobodyAcceptsWhatHeHasNotSeen)
{
    offerTildaAHorn();
    // Found before the offer comes, which disables it only for a moment.
    const QQuickItem* const accept = client->find("accept");
    aldric().send(message(EToClient::CounterOffer)
                      .text("Tilda")
                      .u8(1)
                      .raw(TObject::make(world().scenery.type("fish"))->record()));
    EXPECT_TRUE(waitFor([&] { return !accept->isEnabled(); }));
    waitUntilEnabled("accept");

    world().on(EFromClient::AcceptTrade, [](TRequest&) { refuseUnless(false, "Not today."); });
    click("accept");
    EXPECT_TRUE(client->glimpses("Not today."));
    EXPECT_TRUE(accept->isEnabled()) << "or he could only reject";
}

TEST_F(Trades, ACharacterIsPutUpForAuction)
{
    using namespace velmo::input;
    enterWorld();
    client->session().getGameActionRouter()->handleGameAction(makeGameAction<TGameActionOpenTradeCharacterDialog>());
    waitUntilEnabled("next");
    client->picture("auction-conditions");
    client->press(Qt::Key_Return);

    click("addItem");
    client->type("sword");
    client->press(Qt::Key_Return);
    click("add");
    client->press(Qt::Key_Escape);
    client->picture("auction-items");
    click("addHighlight");
    client->press(Qt::Key_Down);
    client->press(Qt::Key_End);
    client->press(Qt::Key_Return);
    client->picture("auction-highlights");
    waitUntilEnabled("add");
    click("editEnd");
    client->press(Qt::Key_Left);
    client->picture("auction-end");

    click("bid");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->press(Qt::Key_Delete);
    click("next");
    ASSERT_TRUE(client->shows("bid")) << "no bid is too low a bid";
    click("bid");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("9");
    EXPECT_FALSE(client->find("next")->isEnabled());
    client->type("00");
    click("next");
    client->findText("<b>900</b>");
    waitUntilEnabled("confirm");
    client->picture("auction-confirmation");

    const int level = std::exchange(aldric().level, 1);
    click("confirm");
    client->findText("The character doesn't meet all conditions.");
    client->picture("auction-refused");
    EXPECT_FALSE(client->find("confirm")->isEnabled());
    aldric().level = level;
    click("previous");
    click("next");
    client->findText("<b>900</b>");
    waitUntilEnabled("confirm");
    click("confirm");
    client->findText("Your auction is noted.");
}

TEST_F(Trades, ConditionsThatComeAnewBeginTheAuctionAnew)
{
    using namespace velmo::input;
    enterWorld();
    client->session().getGameActionRouter()->handleGameAction(makeGameAction<TGameActionOpenTradeCharacterDialog>());
    waitUntilEnabled("next");
    click("next");
    click("bid");
    client->press(Qt::Key_A, Qt::ControlModifier);
    const int least = client->find("bid")->property("value").toInt();
    client->type("9000");
    click("previous");
    waitUntilEnabled("next");
    click("next");
    EXPECT_EQ(client->find("bid")->property("value"), least);
    click("next");

    waitUntilEnabled("confirm");
    aldric().level = 1;
    local.server().holdAnswers();
    click("confirm");
    client->session().getGameActionRouter()->handleGameAction(makeGameAction<TGameActionOpenTradeCharacterDialog>());
    local.server().releaseAnswers();
    client->findText("The character doesn't meet all conditions.");
    client->picture("auction-refused-late");
}

TEST_F(Trades, WhoWasAwayForLongIsGreetedOnce)
{
    client->signIn("back@velmo.example");
    client->find("continue");
    client->picture("welcome-back");
    client->press(Qt::Key_Return);
    client->findText("Runa");

    restartClient();
    client->signIn("back@velmo.example");
    client->findText("Runa");
}

TEST_F(Trades, DuePaymentsAreShownUnlessThePlayerAskedForPeace)
{
    client->signIn("bidder@velmo.example");
    client->findText("<b>Ilvane</b><br>");
    client->picture("due-payments");
    click("doNotRemindAgainCheckbox");
    client->press(Qt::Key_Escape);
    client->find("characters");

    restartClient();
    client->signIn("bidder@velmo.example");
    client->find("characters");
}
