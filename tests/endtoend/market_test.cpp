#include "dailyreward/dailyrewardstorage.h"
#include "endtoend/play.h"
#include "game/gameactionrouter.h"
#include "game/igamesession.h"
#include "game/playerdata.h"
#include "gamewindow/panels/buttonbarcontroller.h"
#include "imbuing/imbuingprotocolmessagehandler.h"
#include "imbuing/imbuingstorage.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/gameactiontype.h"
#include "market/marketstorage.h"
#include "shared/numbers.h"
#include "store/storestorage.h"
#include "world/subjects/belongings.h"
#include "world/subjects/depot.h"
#include "world/subjects/walking.h"

#include <QQuickItem>

using namespace localworld;

namespace {

class Market : public Play {
protected:
    void open(const char* goods)
    {
        enterWorld();
        teleport(world(), aldric(), world().creature("Orla Penn")->position);
        say("market");
        client->find("nameFilter");
        client->type(goods);
        client->click(client->findText(goods, client->find("typeList")));
    }

    int stored(const char* name)
    {
        return countByType(depotOf(world(), aldric()).everythingInside())[world().scenery.type(name).id];
    }
    qint64 wealth() { return cashOf(world(), aldric()) + aldric().bankBalance; }

    /// Told in several lengths.
    static int chosenPrice(const QQuickItem* table)
    {
        const QString texts = table->property("chosen").value<QObject*>()->property("piecePriceText").toString();
        return texts.section(QChar(0x9c), 0, 0).remove(',').toInt();
    }
    void chooseFirst(const QQuickItem* table) const { client->click(table->mapToScene({60, 34}).toPoint()); }
    [[nodiscard]] bool waitUntilEnabled(const QQuickItem* item) const
    {
        return waitFor([&] { return item->isEnabled(); });
    }
};

}

TEST_F(Market, MoneyAndGoodsAddUpAlsoAfterDoubleClicks)
{
    aldric().bankBalance = 100'000;
    open("Battle Axe");
    QQuickItem* const sellers = client->find("sellOffers");
    const QQuickItem* const accept = client->find("accept", sellers);
    const int before = stored("battle axe");
    const qint64 money = wealth();
    ASSERT_TRUE(waitFor([&] { return sellers->property("offers").toList().size() > 1; }));
    chooseFirst(client->find("offers", sellers));
    ASSERT_TRUE(waitUntilEnabled(accept));
    EXPECT_EQ(client->findText("Weight")->property("text"), "Attack: 23, Weight: 42.00 oz, Imbuement slots: 1")
        << "the description would not fit in";
    client->picture("market");
    const int price = chosenPrice(sellers);
    ASSERT_GT(price, 0);
    client->click(accept);
    client->click(accept);
    ASSERT_TRUE(waitFor([&] { return stored("battle axe") == before + 1; }));
    EXPECT_EQ(wealth(), money - price);

    // The goods leave the depot for the offer, and come back when it is cancelled.
    const qint64 afterPurchase = wealth();
    click("piecePrice");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("5000");
    const QQuickItem* const create = client->find("create");
    ASSERT_TRUE(waitUntilEnabled(create));
    for (int digit = 0; digit < 4; ++digit)
        client->press(Qt::Key_Backspace);
    EXPECT_FALSE(create->isEnabled()) << "the old price is gone";
    client->type("5000");
    ASSERT_TRUE(waitUntilEnabled(create));
    client->picture("market-create");
    client->click(create);
    client->click(create);
    ASSERT_TRUE(waitFor([&] { return stored("battle axe") == before; }));
    EXPECT_EQ(wealth(), afterPurchase - 50);
    client->waitForFrames();
    click("detailsTab");
    client->picture("market-details");
    click("ownOffersTab");
    QQuickItem* const own = client->find("ownSellOffers");
    ASSERT_TRUE(waitFor([&] { return own->property("offers").toList().size() == 1; }));
    chooseFirst(client->find("offers", own));
    const QQuickItem* const cancel = client->find("cancelOffer", own);
    ASSERT_TRUE(waitUntilEnabled(cancel));
    client->picture("market-own");
    client->click(cancel);
    EXPECT_FALSE(cancel->isEnabled()) << "a second click cancels no other one";
    ASSERT_TRUE(waitFor([&] { return stored("battle axe") == before + 1; }));
    EXPECT_EQ(wealth(), afterPurchase - 50) << "the fee is lost";
    local.server().holdAnswers();
    click("historyTab");
    client->findText(qtTrId("data_loading_wait"));
    local.server().releaseAnswers();
    client->findText("Battle Axe");
    client->picture("market-history");
}

TEST_F(Market, SaysWhatATradeCostsWhatIsMissingAndWhatWasTraded)
{
    const TObjectType& axe = world().scenery.type("battle axe");
    takePieces(world(), depotOf(world(), aldric()).everythingInside(), axe, stored("battle axe"));
    putInto(world(), depotOf(world(), aldric()), TObject::make(axe));
    open("Battle Axe");
    client->clickText(qtTrId("market_show_locker_only"));

    const QQuickItem* const create = client->find("create");
    click("piecePrice");
    client->type("3");
    ASSERT_TRUE(waitUntilEnabled(create));
    QQuickItem* const buyers = client->find("buyOffers");
    const auto offers = [&] { return buyers->property("offers").toList(); };
    ASSERT_TRUE(waitFor([&] { return !offers().isEmpty(); }));
    chooseFirst(client->find("offers", buyers));
    const int price = chosenPrice(buyers);
    ASSERT_TRUE(waitUntilEnabled(client->find("accept", buyers)));
    client->click(client->find("accept", buyers));
    ASSERT_TRUE(waitFor([&] { return stored("battle axe") == 0; }));
    ASSERT_TRUE(waitFor([&] { return client->session().getMarketStorage()->getObjectCount(quint16(axe.id)) == 0; }));
    client->waitForFrames();
    EXPECT_TRUE(client->shows("createOffer")) << "though the list has no axe any longer";
    client->findText(qtTrId("market_depot_empty"));
    if (!offers().isEmpty()) {
        EXPECT_TRUE(waitFor([&] {
            chooseFirst(client->find("offers", buyers));
            return buyers->property("chosen").value<QObject*>() != nullptr;
        }));
        client->findText(qtTrId("market_depot_empty"), buyers);
    }
    client->picture("market-sold-out");

    click("buys");
    click("piecePrice");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("1000");
    ASSERT_TRUE(waitUntilEnabled(create));
    client->click(create);
    EXPECT_EQ(client->find("piecePrice")->property("value"), 0) << "a second click creates no other one";
    EXPECT_TRUE(waitFor([&] { return client->session().getMarketStorage()->getActiveOfferCount() == 1; }));
    click("historyTab");
    client->findText(qtTrId("market_status_sold"));
    client->findText(velmo::shared::formatNumberWithSeparators(price));
    client->picture("market-history-sold");
}

TEST_F(Market, ANewListLeavesNothingChosen)
{
    open("Battle Axe");
    QQuickItem* const sellers = client->find("sellOffers");
    const auto hasChosen = [&] { return sellers->property("chosen").value<QObject*>() != nullptr; };
    ASSERT_TRUE(waitFor([&] { return !sellers->property("offers").toList().isEmpty(); }));
    chooseFirst(client->find("offers", sellers));
    ASSERT_TRUE(hasChosen());
    const auto storage = client->session().getMarketStorage();
    emit storage->marketOffersChanged(storage->getOffers());
    EXPECT_FALSE(hasChosen());
    EXPECT_FALSE(client->find("accept", sellers)->isEnabled());

    click("nameFilter");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->press(Qt::Key_Delete);
    EXPECT_TRUE(waitFor([&] { return !client->shows("createOffer"); })) << "nor the item, without a name";
}

TEST_F(Market, ReturnConfirmsANumberAndSellsNothing)
{
    open("Wolf Paw");
    QQuickItem* const buyers = client->find("buyOffers");
    const QQuickItem* const accept = client->find("accept", buyers);
    ASSERT_TRUE(waitFor([&] { return !buyers->property("offers").toList().isEmpty(); }));
    chooseFirst(client->find("offers", buyers));
    ASSERT_TRUE(waitUntilEnabled(accept)) << "those in the stash count";
    client->press(Qt::Key_Return);
    client->click(client->find("amountField", buyers));
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("2");
    const qint64 money = wealth();
    client->press(Qt::Key_Return);
    client->press(Qt::Key_Return);
    client->waitForFrames();
    EXPECT_EQ(wealth(), money);
    EXPECT_TRUE(accept->isEnabled());
    const int price = chosenPrice(buyers);
    client->click(accept);
    EXPECT_TRUE(waitFor([&] { return wealth() == money + 2 * price; }));
}

TEST_F(Market, ASearchStandsHoweverLateTheLastDetailsCome)
{
    open("Battle Axe");
    const auto storage = client->session().getMarketStorage();
    ASSERT_TRUE(waitFor([&] { return storage->getItemDetails().objectTypeId != 0; }));
    const auto late = storage->getItemDetails();
    click("nameFilter");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("flying carpet");
    const QQuickItem* const types = client->find("typeList");
    ASSERT_TRUE(waitFor([&] { return types->property("count") == 0; }));
    storage->setItemDetails(late);
    EXPECT_EQ(types->property("count"), 0);
}

TEST_F(Market, FindsWeaponsForBothHands)
{
    open("Sword");
    const QQuickItem* const types = client->find("typeList");
    client->clickText(qtTrId("market_filter_two_hands"));
    EXPECT_TRUE(waitFor([&] { return types->property("count") == 1; })) << "the others take one hand";
}

TEST_F(Market, WarnsOfPricesByTheSalesOfTheSameThing)
{
    open("Battle Axe");
    const QQuickItem* const sellers = client->find("sellOffers");
    const auto offers = [&] { return sellers->property("offers").toList(); };
    const auto isWarned = [&] { return offers().front().value<QObject*>()->property("isDubious").toBool(); };
    const auto storage = client->session().getMarketStorage();
    const quint16 axe = world().scenery.type("battle axe").id;
    ASSERT_TRUE(waitFor([&] { return !offers().isEmpty() && storage->getItemDetails().objectTypeId == axe; }));

    const auto tellSales = [&](quint16 type, quint32 price) {
        velmo::market::TMarketItemDetails details;
        details.objectTypeId = type;
        details.sellStatistics = velmo::market::TMarketStatistics(
            std::vector<velmo::market::TMarketDayStatistics>(5, {2, 2 * price, price, price}));
        storage->setItemDetails(details);
    };
    constexpr quint32 Cheap = 1, Dear = 1'000'000;
    tellSales(axe, Dear);
    EXPECT_FALSE(isWarned());
    tellSales(axe, Cheap);
    EXPECT_TRUE(isWarned()) << "though the offers came first";
    tellSales(axe + 1, Cheap);
    storage->setOffers(axe, storage->getOffers());
    EXPECT_FALSE(isWarned()) << "an axe may cost more than an apple";
    tellSales(axe, Cheap);
    storage->setOffers(axe, {{},
                             {{.id = {1, 1},
                               .kind = velmo::market::EMarketOfferKind::Sell,
                               .objectTypeId = axe,
                               .amount = 1,
                               .piecePrice = Cheap}}});
    EXPECT_FALSE(isWarned()) << "it costs what it always does";
}

TEST_F(Market, CoinsAreTradedInPacketsAndBelongToTheAccount)
{
    aldric().bankBalance = 5'000'000;
    open("Transferable Velmo Coin");
    const TAccount& account = *aldric().account;
    const int coins = account.transferableCoins;
    const qint64 money = wealth();
    QQuickItem* const sellers = client->find("sellOffers");
    ASSERT_TRUE(waitFor([&] { return !sellers->property("offers").toList().isEmpty(); }));
    chooseFirst(client->find("offers", sellers));
    const QQuickItem* const accept = client->find("accept", sellers);
    ASSERT_TRUE(waitUntilEnabled(accept));
    const int price = chosenPrice(sellers);
    client->click(accept);
    client->click(accept);
    ASSERT_TRUE(waitFor([&] { return account.transferableCoins == coins + 20; }));
    EXPECT_EQ(wealth(), money - 20 * price);

    click("piecePrice");
    client->press(Qt::Key_A, Qt::ControlModifier);
    client->type("50000");
    ASSERT_TRUE(waitUntilEnabled(client->find("create")));
    client->picture("market-coins");
    click("create");
    ASSERT_TRUE(waitFor([&] { return account.transferableCoins == coins; }));
    EXPECT_EQ(wealth(), money - 20 * price - 10'000);
    EXPECT_TRUE(waitFor([&] {
        return client->session().getStoreStorage()->getBalance().confirmedBalance == account.transferableCoins;
    }));

    // What can't be paid any longer can't be accepted.
    ASSERT_TRUE(waitFor([&] { return !sellers->property("offers").toList().isEmpty(); }));
    aldric().bankBalance = 0;
    const auto canBuy = [&] {
        const QVariantList offers = sellers->property("offers").toList();
        return std::ranges::any_of(offers, [](const QVariant& offer) {
            return offer.value<QObject*>()->property("maximumAcceptAmount").toInt() >= 20;
        });
    };
    EXPECT_TRUE(waitFor([&] { return !canBuy(); }));

    // The market is open when the game ends.
    local.server().goDown();
    ASSERT_TRUE(waitFor([&] { return !client->shows("createOffer"); }));
    EXPECT_EQ(account.transferableCoins, coins);
}

TEST_F(Market, AnyTextOfTheServerFitsIn)
{
    using namespace velmo;
    const QString markup = "<h1>Free</h1> <img src=\"http://127.0.0.1/\"> %1";
    const QString endless = QString("word").repeated(1250);

    open("Battle Axe");
    game::IGameSession& session = client->session();
    const auto type = quint16(world().scenery.type("battle axe").id);
    const auto offer = [&](market::EMarketOfferKind kind, const QString& bidder) {
        return market::TMarketOffer{.id = {4'000'000'000, int(bidder.size())},
                                    .kind = kind,
                                    .objectTypeId = type,
                                    .amount = 4'000'000'000,
                                    .piecePrice = 4'000'000'000,
                                    .characterName = bidder};
    };
    market::TMarketItemDetails details;
    details.objectTypeId = type;
    details.texts = std::vector<QString>(details.TextCount, endless);
    details.texts.front() = markup;
    session.getMarketStorage()->setItemDetails(details);
    session.getMarketStorage()->setOffers(
        type, {{offer(market::EMarketOfferKind::Buy, markup), offer(market::EMarketOfferKind::Buy, endless)},
               {offer(market::EMarketOfferKind::Sell, markup), offer(market::EMarketOfferKind::Sell, endless)}});
    client->waitForFrames();
    client->picture("market-any-text");
    click("detailsTab");
    client->picture("market-any-details");
    client->press(Qt::Key_Escape);

    const imbuing::TImbuement imbuement{.id = 1,
                                        .name = endless,
                                        .description = endless,
                                        .category = markup,
                                        .iconId = 60'000,
                                        .totalSeconds = 4'000'000'000,
                                        .astralSources = {{65'000, 4, markup}, {1, 2'000'000'000, endless}},
                                        .goldCost = 4'000'000'000};
    session.getImbuingStorage()->setData({65'000, {{}, {imbuement, 1, 1}, {}, {}}, {imbuement}, {}});
    emit session.getImbuingProtocolMessageHandler()->requestShowOrRefreshImbuingDialog();
    EXPECT_LT(client->middleOf(client->find("imbue")).y(), client->window->height());
    client->picture("imbuing-any-text");
    session.getImbuingStorage()->setData(
        {65'000, {{}}, {{.id = 2, .name = "Dear", .category = "Any", .goldCost = 4'000'000'000}}, {}});
    client->findText("4,000,000,000");
    EXPECT_FALSE(client->find("imbue")->isEnabled()) << "nobody has so much gold";
    client->press(Qt::Key_Escape);

    const auto rewards = session.getDailyRewardStorage();
    const dailyreward::TDailyReward reward{.kind = dailyreward::TDailyReward::PickItems,
                                           .pickCount = 200,
                                           .objects = {{65'000, markup, 4'000'000'000}, {1, endless, 1}}};
    rewards->setDailyRewards({{reward, reward}, {{}, {}}});
    rewards->setRestingAreaBonuses({{60'000, endless}, {0, markup}}, 3);
    rewards->setDailyRewardHistory({{1, true, endless, 60'000}, {4'000'000'000, false, markup, 1}});
    session.getGameActionRouter()->handleGameAction(
        input::makeGameAction<input::TGameActionSimple>(input::EGameActionType::OpenRewardWallDialog));
    click("collect");
    client->find("amount");
    client->picture("rewards-any-things");
    client->press(Qt::Key_Escape);
    client->picture("rewards-any-text");
}

TEST_F(Market, AWeaponIsImbuedAndClearedAfterAQuestion)
{
    aldric().bankBalance = 100'000;
    for (const char* source : {"goblin ear", "fish"})
        give(world(), aldric(), world().scenery.type(source), 20);
    enterWorld();
    const TObjectPointer table = lay("alchemist's table", aldric().position + QPoint(1, 0));
    client->click(client->pointOf(*table->field), Qt::RightButton, Qt::ControlModifier);
    client->clickText("Use");
    const QQuickItem* const imbue = client->find("imbue");
    ASSERT_TRUE(waitUntilEnabled(imbue));
    client->picture("imbuing");
    const qint64 money = wealth();
    click("imbuement");
    client->clickText("Faint Frosting");
    click("category");
    client->clickText("Elemental Damage");
    EXPECT_TRUE(waitFor([&] { return client->find("imbuement")->property("currentIndex") == 0; }));
    click("imbuement");
    client->clickText("Faint Frosting");
    click("imbueSafely");
    client->clickText("No");
    click("imbueSafely");
    client->clickText("Yes");
    client->findText("Faint Frosting is bound to it");
    client->press(Qt::Key_Return);
    EXPECT_EQ(wealth(), money - 300);
    client->find("clear");
    client->picture("imbuing-bound");

    client->press(Qt::Key_Escape);
    client->session().getGameActionRouter()->handleGameAction(
        velmo::input::makeGameAction<velmo::input::TGameActionInspectObject>(
            std::make_shared<velmo::input::TLocationInventoryGameActionContext>(int(ESlot::Weapon))));
    // An hour, less what has passed since.
    client->findText("Faint Frosting, 00:5");
    client->picture("imbuing-inspected");
    client->press(Qt::Key_Escape);
    client->click(client->pointOf(*table->field), Qt::RightButton, Qt::ControlModifier);
    client->clickText("Use");
    click("clear");
    client->clickText("Yes");
    EXPECT_TRUE(waitFor([&] { return client->shows("imbue"); }));
    EXPECT_EQ(wealth(), money - 350);
    client->press(Qt::Key_Escape);
    EXPECT_TRUE(waitFor([&] { return !client->shows("imbue"); }));
}

TEST_F(Market, AnAltarGivesOneRewardForADoubleClick)
{
    enterWorld("Brenna");
    const TPlayer& brenna = *world().character("Brenna");
    const TObjectPointer altar = lay("altar", brenna.position + QPoint(1, 0));
    client->click(client->pointOf(*altar->field), Qt::RightButton, Qt::ControlModifier);
    client->clickText("Use");
    const QQuickItem* const collect = client->find("collect");
    local.server().holdAnswers();
    client->doubleClick(collect);
    local.server().releaseAnswers();
    ASSERT_TRUE(waitFor([&] { return !client->shows("collect"); }));
    const QQuickItem* const history = client->find("history");
    local.server().holdAnswers();
    client->click(history);
    client->findText(qtTrId("data_loading_wait"));
    local.server().releaseAnswers();
    client->findText("Collected day 3");
    EXPECT_FALSE(client->showsText("No Reward")) << "nobody was refused a second one";
    EXPECT_GT(client->session().getPlayerData()->storeXpBoostRemaining().count(), 0) << "as promised";
}

TEST_F(Market, AScrollOfExperienceTeachesWhoUsesIt)
{
    enterWorld();
    const qint64 experience = aldric().experience;
    const TPosition field = aldric().position + QPoint(1, 0);
    lay("scroll of experience", field);
    client->click(client->pointOf(field), Qt::RightButton, Qt::ControlModifier);
    client->clickText("Use");
    EXPECT_TRUE(waitFor([&] { return aldric().experience > experience; }));
    EXPECT_FALSE(world().fields[field].find("scroll of experience"));
}

TEST_F(Market, TheChoiceOfRewardsOutlastsTheirWall)
{
    enterWorld();
    click("controlButton" + QString::number(velmo::gamewindow::TButtonBarController::DAILY_REWARD_DIALOG));
    click("collect");
    client->find("amount");
    aldric().send(message(EToClient::CloseRewardWall));
    EXPECT_TRUE(waitFor([&] { return !client->shows("history"); }));
    EXPECT_TRUE(client->shows("amount"));
    local.server().goDown();
    EXPECT_TRUE(waitFor([&] { return !client->shows("amount"); }));
}

TEST_F(Market, TheDailyRewardIsCollectedOnce)
{
    using namespace velmo::input;
    enterWorld();
    client->session().getGameActionRouter()->handleGameAction(
        makeGameAction<TGameActionSimple>(EGameActionType::RequestOpenRewardWall));
    client->find("collect");
    client->picture("rewards");
    const auto potions = [&] {
        return countByType(aldric().carried())[world().scenery.type("large health potion").id];
    };
    const int before = potions();
    click("collect");
    client->find("amount");
    const int amount = aldric().account->isPremium() ? 9 : 4;
    client->type(QString::number(amount));
    client->picture("rewards-pick");
    ASSERT_TRUE(waitUntilEnabled(client->find("ok")));
    client->press(Qt::Key_Tab);
    client->press(Qt::Key_Up);
    EXPECT_TRUE(client->find("ok")->isEnabled()) << "no more than the full number";
    client->type("1");
    EXPECT_TRUE(waitFor([&] { return !client->find("ok")->isEnabled(); })) << "one thing in place of another";
    client->hover(client->middleOf(client->find("ok")));
    client->findText(qtTrId("pickitems_exact_amount_tooltip"));
    client->press(Qt::Key_Backspace);
    ASSERT_TRUE(waitUntilEnabled(client->find("ok")));
    click("ok");
    client->findText("instant");
    client->picture("rewards-confirm");
    client->press(Qt::Key_Return);
    ASSERT_TRUE(waitFor([&] { return potions() == before + amount; }));
    EXPECT_TRUE(waitFor([&] { return !client->shows("collect"); })) << "the next one isn't ready yet";
    client->picture("rewards-collected");
    click("history");
    client->findText("Collected day 4");
}
