#include "config/sidebaroptions.h"
#include "eventually.h"
#include "game/gameactionrouter.h"
#include "gamewindow/trade/charactertradedialogcontroller.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "played/playedgame.h"
#include "server/messagetypes.h"
#include "trade/npctradeprotocolmessagehandler.h"
#include "trade/npctradestorage.h"
#include "trade/playertradehandlers.h"
#include "trade/playertradestorage.h"
#include "trade/purchase.h"
#include "world/worldserver.h"

#include <gmock/gmock.h>
#include <QQmlEngine>

using namespace velmo;
using namespace velmo::trade;
using localworld::EFromClient;
using localworld::EToClient;
using localworld::message;
using localworld::TByteWriter;
using testing::ElementsAre;

namespace {

quint16 idOf(const char* name)
{
    return quint16(localworld::TScenery::instance().type(name).id);
}

QStringList column(const QAbstractItemModel* model, const QByteArray& role)
{
    QStringList texts;
    for (int row = 0; row < model->rowCount(); ++row)
        texts += model->index(row, 0).data(model->roleNames().key(role)).toString();
    return texts;
}

class Trade : public testing::Test {
protected:
    Trade()
    {
        game.enterWorld();
        game.takeSent();
    }

    void offer(quint16 currency = 0, const QString& points = {}, const char* trader = "Hadrik")
    {
        auto out = message(EToClient::NpcOffer).text(trader).u16(currency).text(points).u16(3);
        out.u16(idOf("sword")).u8(0).text("Sword").u32(3300).u32(85).u32(25);
        out.u16(idOf("arrow")).u8(1).text("arrow").u32(50).u32(90).u32(0);
        game.serverSends(out.u16(idOf("mace")).u8(0).text("mace").u32(3800).u32(10).u32(30));
    }

    QStringList goods() const
    {
        QStringList names;
        for (const TNPCTradeGood& good : shop.traderGoods())
            names += good.name;
        return names;
    }

    void changeOptions(const std::function<void(config::TNpcTradeOptions&)>& change)
    {
        auto options = game.session->getSidebarOptions()->getNpcTradeOptions();
        change(options);
        game.session->getSidebarOptions()->setNpcTradeOptions(options);
    }

    TPlayedGame game;
    TNPCTradeStorage& shop = *game.session->getNPCTradeStorage();
};

}

TEST(Purchase, CountsMoneyCapacityAndBackpacks)
{
    const struct {
        TPurchase purchase;
        qint64 money;
        std::optional<qint64> capacity;
        int limit;
        qint64 priceAtLimit;
    } cases[] = {
        {{50, 1000}, 1000, 5000, 5, 250},
        {{50, 1000}, 1000, std::nullopt, 20, 1000},
        {{50, 0}, 1'000'000, 0, 100, 5000},
        {{50, 1000}, 1000, -1, 0, 0},
        {{4'000'000'000, 1}, 9'000'000'000, std::nullopt, 2, 8'000'000'000},
        {{30, 100, false, true}, 669, std::nullopt, 20, 620},
        {{30, 100, false, true}, 670, std::nullopt, 21, 670},
        {{30, 100, false, true}, 9999, 2399, 5, 170},
        {{2, 10, true, true}, 220, 9999, 100, 220},
        {{2, 10, true, true}, 21, 9999, 0, 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(c.purchase.limit(c.money, c.capacity), c.limit) << c.money;
        EXPECT_EQ(c.purchase.totalPrice(c.limit), c.priceAtLimit) << c.money;
    }
}

TEST_F(Trade, GoodsFollowDirectionOrderAndWhatIsWorn)
{
    offer();
    EXPECT_THAT(goods(), ElementsAre("arrow", "mace", "Sword"));
    changeOptions([](auto& options) { options.sortOrderBuy = EGoodsOrder::Price; });
    EXPECT_THAT(goods(), ElementsAre("mace", "Sword", "arrow"));

    constexpr int WeaponSlot = 6;
    shop.setDirection(ETradeDirection::Sell);
    changeOptions([](auto& options) { options.sortOrderSell = EGoodsOrder::OwnedAmount; });
    game.serverSends(message(EToClient::PlayerGoods).u64(0).u8(2).u16(idOf("sword")).u8(2).u16(idOf("mace")).u8(1));
    EXPECT_THAT(goods(), ElementsAre("Sword", "mace"));
    game.serverSends(message(EToClient::SetInventory).u8(WeaponSlot).u16(idOf("sword")));
    EXPECT_THAT(goods(), ElementsAre("mace", "Sword"));

    game.serverSends(message(EToClient::PlayerGoods).u64(0).u8(1).u16(idOf("sword")).u8(0));
    EXPECT_EQ(shop.sellableAmount(idOf("sword")), 0) << "more are worn than owned";
}

TEST_F(Trade, EachOfferBeginsWithBuying)
{
    offer();
    shop.setDirection(ETradeDirection::Sell);
    offer();
    EXPECT_EQ(shop.direction(), ETradeDirection::Buy);
}

TEST_F(Trade, WhoLeavesOnlyTellsTheServerWhichCanOfferAgain)
{
    TNPCTradeProtocolMessageHandler& handler = *game.session->getNPCTradeProtocolMessageHandler();
    const QSignalSpy opens(&handler, &TNPCTradeProtocolMessageHandler::requestOpenNPCTradeWidget);
    offer();
    handler.closeTrade();
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::CloseNpcTrade)));
    EXPECT_EQ(goods().size(), 3);
    offer();
    EXPECT_EQ(opens.count(), 2);
}

TEST_F(Trade, ATraderNamesHisCurrencyAndDeathEndsTheTrade)
{
    constexpr int QuestFlag = 60;
    const QSignalSpy closes(game.session->getNPCTradeProtocolMessageHandler().get(),
                            &TNPCTradeProtocolMessageHandler::requestCloseNPCTradeWidget);
    offer(idOf("white pearl"), "Favours");
    EXPECT_TRUE(shop.currency() == TTradeCurrency(TObjectTypeCurrency{idOf("white pearl")}));
    offer(idOf("gold coin"), "Favours");
    EXPECT_FALSE(shop.hasCurrency());
    offer(0, "Favours");
    EXPECT_TRUE(shop.currency() == TTradeCurrency(TQuestFlagCurrency{"Favours"}));
    game.serverSends(
        message(EToClient::ResourceBalance).u8(QuestFlag).u32(7).raw(message(EToClient::ResourceBalance).u8(0).u64(9)));
    EXPECT_EQ(shop.questFlagCurrencyBalance(), 7);

    game.serverSends(message(EToClient::Dead).u8(1).u8(0));
    EXPECT_EQ(goods().size(), 3);
    game.serverSends(message(EToClient::CloseNpcTrade));
    EXPECT_EQ(closes.count(), 2);
    EXPECT_TRUE(goods().isEmpty());
}

TEST_F(Trade, AGoodIsNamedAsItWasOffered)
{
    constexpr int InspectionOfGood = 1, Pieces = 7;
    TNPCTradeProtocolMessageHandler& handler = *game.session->getNPCTradeProtocolMessageHandler();
    offer();
    for (const auto& [name, offeredPieces] : {std::pair("arrow", 1), std::pair("mace", 0)}) {
        const auto goods = shop.traderGoods();
        const auto& good = *std::ranges::find(goods, name, &TNPCTradeGood::name)->object;
        handler.lookAtGood(good);
        handler.inspectGood(good);
        handler.buyGood(good, Pieces, false, true);
        handler.sellGood(good, Pieces, true);
        const auto about = [](EFromClient type) { return TByteWriter().u8(type); };
        const auto object = TByteWriter().u16(idOf(name)).u8(offeredPieces);
        EXPECT_THAT(game.takeSent(), ElementsAre(about(EFromClient::LookNpcTrade).raw(object),
                                                 about(EFromClient::InspectObject).u8(InspectionOfGood).raw(object),
                                                 about(EFromClient::BuyObject).raw(object).u8(Pieces).u8(0).u8(1),
                                                 about(EFromClient::SellObject).raw(object).u8(Pieces).u8(1)));
    }
}

TEST_F(Trade, ANewOwnOfferDropsTheCounterOfferAndOnlyAnotherPlayerIsAPartner)
{
    using namespace input;
    const TPlayerTradeStorage& storage = *game.session->getPlayerTradeStorage();
    const auto oneSword = [](EToClient type) { return message(type).text("Brenna").u8(1).u16(idOf("sword")); };
    game.serverSends(oneSword(EToClient::CounterOffer));
    EXPECT_EQ(storage.counterOffer().size(), 1u);
    game.serverSends(oneSword(EToClient::OwnOffer));
    EXPECT_TRUE(storage.counterOffer().empty());

    TPlayerTradeProtocolMessageHandler& handler = *game.session->getPlayerTradeProtocolMessageHandler();
    EXPECT_THROW(handler.lookAtTradeItem(0, 2), std::runtime_error);
    handler.inspectTradeItem(3, ETradeSide::Counter);
    handler.rejectTrade();
    EXPECT_TRUE(storage.ownOffer().empty());
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter().u8(EFromClient::InspectObject).u8(2).u8(1).u8(3),
                                             TByteWriter().u8(EFromClient::RejectTrade)));

    const auto router = game.session->getGameActionRouter();
    const auto place = std::make_shared<TLocationInventoryGameActionContext>(6);
    router->handleGameAction(makeGameAction<TGameActionPlayerTradeItem>(place, place));
    router->handleGameAction(makeGameAction<TGameActionTargetSelected>(
        place, std::make_shared<TObjectCreatureGameActionContext>(TPlayedGame::PlayerId)));
    EXPECT_TRUE(game.takeSent().empty());
}

TEST_F(Trade, OfTwoWishesForATargetTheNewerGetsTheClick)
{
    using namespace input;
    const auto router = game.session->getGameActionRouter();
    const auto place = std::make_shared<TLocationInventoryGameActionContext>(6);
    const auto sword = std::make_shared<TObjectApperanceTypeGameActionContext>(idOf("sword"));
    const auto offer = makeGameAction<TGameActionPlayerTradeItem>(place, sword);
    const auto use = makeGameAction<TGameActionUseWith>(place, sword);
    bool isRefused = false;
    QObject::connect(
        router->internalRouter(), &game::TInternalGameActionRouter::publishGameActionInternal, router.get(),
        [&](const auto& action) { isRefused = isRefused || action->getType() == EGameActionType::SetStatusLine; });
    const auto chooseMyself = [&] {
        isRefused = false;
        router->handleGameAction(makeGameAction<TGameActionTargetSelected>(
            place, std::make_shared<TObjectCreatureGameActionContext>(TPlayedGame::PlayerId)));
        return game.takeSent().size();
    };
    router->handleGameAction(offer);
    router->handleGameAction(use);
    EXPECT_EQ(chooseMyself(), 1u);
    EXPECT_FALSE(isRefused) << "nothing is offered";
    router->handleGameAction(use);
    router->handleGameAction(offer);
    EXPECT_EQ(chooseMyself(), 0u) << "nothing is used";
    EXPECT_TRUE(isRefused);
}

TEST(PlayerTrade, TwoClientsExchangeWhatTheyHold)
{
    using namespace input;
    using localworld::ESlot;
    localworld::TWorldServer server;
    server.world.isStill = true;
    server.listen(localworld::TWorldServer::EConnectionType::Protected);
    server.listen(localworld::TWorldServer::EConnectionType::Unprotected);
    TPlayedGame game, other;
    game.playIn(server, "Aldric");
    other.playIn(server, "Brenna");
    const localworld::TPlayer& aldric = *server.world.character("Aldric");
    const localworld::TPlayer& brenna = *server.world.character("Brenna");
    const auto sword = aldric.worn(ESlot::Weapon);
    const auto bow = brenna.worn(ESlot::Weapon);

    const auto hand = std::make_shared<TLocationInventoryGameActionContext>(int(ESlot::Weapon));
    game.session->getGameActionRouter()->handleGameAction(
        makeGameAction<TGameActionPlayerTradeItem>(hand, hand, brenna.id));
    other.session->getGameActionRouter()->handleGameAction(
        makeGameAction<TGameActionPlayerTradeItem>(hand, hand, aldric.id));
    for (const auto& session : {game.session, other.session}) {
        ASSERT_TRUE(eventually([&] { return !session->getPlayerTradeStorage()->counterOffer().empty(); }));
        session->getPlayerTradeProtocolMessageHandler()->acceptTrade();
    }
    EXPECT_TRUE(eventually([&] { return game.session->getPlayerTradeStorage()->ownOffer().empty(); }));
    EXPECT_EQ(sword->outermost().wearer, &brenna);
    EXPECT_EQ(bow->outermost().wearer, &aldric);
}

TEST_F(Trade, AnAuctionSendsWhatWasChosenAndShowsTheServersWordsAsText)
{
    enum { StoreItems = 2, Highlights, Summary };
    QQmlEngine engine;
    gamewindow::TCharacterTradeDialogController dialog(&engine, nullptr);
    dialog.setGameSession(game.session);
    auto out = message(EToClient::CharacterTrade).u8(Highlights).u8(2);
    out.u8(0).text("Skills").u16(2).u16(7).text("Sword 90").u16(8).text("Axe 20");
    out.u8(3).text("achievements").u16(1).u16(9).text("Angler");
    game.serverSends(out.raw(message(EToClient::CharacterTrade).u8(StoreItems).u16(1).u16(idOf("mace")).u32(1200)));
    EXPECT_THAT(column(dialog.highlightsModel(), "highlight"),
                ElementsAre("Angler", "1,200 x mace", "Sword 90", "Axe 20"));

    dialog.highlightsModel()->setFilterString("axe");
    dialog.highlightsModel()->setFilterString("SKILL");
    EXPECT_THAT(column(dialog.highlightsModel(), "highlight"), ElementsAre("Sword 90", "Axe 20"));
    dialog.addHighlight(7);
    dialog.addHighlight(0xFFFF + idOf("mace"));
    EXPECT_THAT(column(dialog.highlightsModel(), "highlight"), ElementsAre("Axe 20"));
    EXPECT_EQ(dialog.characterOverviewHighlightsModel()->rowCount(), 2);
    dialog.auctionConfiguration()->setProperty("minimumBid", 60);
    dialog.requestCheckConfiguration();
    EXPECT_THAT(game.takeSent(), ElementsAre(TByteWriter()
                                                 .u8(EFromClient::CharacterTrade)
                                                 .u8(2)
                                                 .u32(60)
                                                 .u32(0)
                                                 .u8(0)
                                                 .u8(1)
                                                 .u16(idOf("mace"))
                                                 .u8(1)
                                                 .u16(7)));

    game.serverSends(message(EToClient::CharacterTrade).u8(Summary).u16(50).u8(1).text("<b>No</b>"));
    EXPECT_TRUE(dialog.hasConfirmationError());
    EXPECT_EQ(column(dialog.confirmationsModel(), "notification").value(0), "&lt;b&gt;No&lt;/b&gt;");
    game.serverSends(message(EToClient::CharacterTrade).u8(Summary).u16(50).u8(0));
    EXPECT_FALSE(dialog.hasConfirmationError());
    game.serverSends(message(EToClient::CharacterTrade).u8(Summary).u16(0).u8(1).text("Too poor"));
    EXPECT_TRUE(dialog.hasConfirmationError());
    EXPECT_EQ(column(dialog.confirmationsModel(), "notification").value(0), "Too poor");
}

TEST(AuctionEnd, IsAQuarterOfAnHourOnTheServersClockWithinTheLimits)
{
    const auto utc = [](int day, int hour, int minute) {
        return int(QDateTime({2030, 1, day}, {hour, minute}, Qt::UTC).toSecsSinceEpoch());
    };
    TCharacterTradeBaseInfo limits;
    limits.minimumAuctionEnd = quint32(utc(2, 9, 7));
    limits.maximumAuctionEnd = quint32(utc(9, 9, 7));
    gamewindow::TCharacterAuctionConfiguration auction;
    auction.setLimits(limits);
    const auto end = [&](int day, int hour, int minute) {
        return auction.calculateRoundedAndClampedTimestamp(QDateTime({2030, 1, day}, {12, 0}), hour, minute);
    };
    EXPECT_EQ(end(5, 18, 37), utc(5, 17, 30));
    EXPECT_EQ(end(2, 0, 0), utc(2, 9, 15));
    EXPECT_EQ(end(9, 23, 45), utc(9, 9, 0));
    EXPECT_EQ(auction.asServerClock(utc(5, 23, 30)), QDateTime({2030, 1, 6}, {0, 30}));
}
