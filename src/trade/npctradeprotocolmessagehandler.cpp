#include "trade/npctradeprotocolmessagehandler.h"

#include "appearances/appearanceinstancefactory.h"
#include "appearances/objectappearanceinstance.h"
#include "appearances/specialappearances.h"
#include "network/messageconnections.h"
#include "shared/resource.h"
#include "shared/time/clockservice.h"
#include "trade/npctradestorage.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/clienttrade.pb.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"
#include "velmoprotobuf/protocol/store.pb.h"

namespace velmo::trade {

using namespace protobuf::protocol;
using appearances::TObjectAppearanceInstance;

namespace {

constexpr int InspectionOfGood = 1;

/// The server knows a good by the liquid or the number of pieces that it was offered with.
template <typename TMessage>
TMessage messageAbout(const TObjectAppearanceInstance& good)
{
    using TKey = appearances::TObjectAppearanceInstanceKey;
    const TKey key = appearances::makeObjectInstanceKey(good);
    TMessage message;
    message.mutable_object()->set_type_id(key.typeId);
    message.mutable_object()->set_data(key.kind == TKey::EKind::Cumulative ? key.count : quint8(key.liquidType));
    return message;
}

TTradeCurrency currencyOf(const GameserverMessageNPCOffer& message)
{
    const auto typeId = quint16(message.currency_type_id());
    if (typeId != 0)
        return typeId == appearances::specialMeaningAppearanceIds.goldCoin ? TTradeCurrency()
                                                                           : TObjectTypeCurrency{typeId};
    if (!message.currency_name().empty())
        return TQuestFlagCurrency{QString::fromStdString(message.currency_name())};
    return {};
}

}

TNPCTradeProtocolMessageHandler::TNPCTradeProtocolMessageHandler(
    std::shared_ptr<TNPCTradeStorage> storage, std::shared_ptr<appearances::TAppearanceInstanceFactory> factory,
    std::shared_ptr<shared::IClockService> clock)
    : storage(std::move(storage)), factory(std::move(factory)), clock(std::move(clock))
{
}

void TNPCTradeProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using THandler = TNPCTradeProtocolMessageHandler;
    receive(queue, this, &THandler::handleNPCOfferMessage, &THandler::handlePlayerGoodsMessage,
            &THandler::handleResourceBalanceMessage, &THandler::handleCloseNPCTradeMessage,
            &THandler::handleDeadMessage);
}

void TNPCTradeProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using THandler = TNPCTradeProtocolMessageHandler;
    send(this, queue, &THandler::sendCloseNPCTrade, &THandler::sendLookNPCTrade, &THandler::sendInspectObject,
         &THandler::sendBuyObject, &THandler::sendSellObject);
}

void TNPCTradeProtocolMessageHandler::closeTrade()
{
    emit sendCloseNPCTrade({});
}

void TNPCTradeProtocolMessageHandler::lookAtGood(const TObjectAppearanceInstance& good)
{
    emit sendLookNPCTrade(messageAbout<GameclientMessageLookNPCTrade>(good));
}

void TNPCTradeProtocolMessageHandler::inspectGood(const TObjectAppearanceInstance& good)
{
    auto message = messageAbout<GameclientMessageInspectObject>(good);
    message.set_kind(InspectionOfGood);
    emit sendInspectObject(message);
}

void TNPCTradeProtocolMessageHandler::buyGood(const TObjectAppearanceInstance& good, quint8 amount, bool ignoreCapacity,
                                              bool withBackpacks)
{
    auto message = messageAbout<GameclientMessageBuyObject>(good);
    message.set_amount(amount);
    message.set_ignore_capacity(ignoreCapacity);
    message.set_with_backpacks(withBackpacks);
    emit sendBuyObject(message);
}

void TNPCTradeProtocolMessageHandler::sellGood(const TObjectAppearanceInstance& good, quint8 amount, bool keepEquipped)
{
    auto message = messageAbout<GameclientMessageSellObject>(good);
    message.set_amount(amount);
    message.set_ignore_equipped(keepEquipped);
    emit sendSellObject(message);
}

void TNPCTradeProtocolMessageHandler::handleNPCOfferMessage(const GameserverMessageNPCOffer& message)
{
    std::vector<TNPCTradeGood> goods;
    for (const NPCOffer& offer : message.offers()) {
        if (auto object = factory->createFromProtocolObject(offer.object(), {0, 0, 0}, clock->nowMilliseconds()))
            goods.push_back({std::move(object), QString::fromStdString(offer.name()), offer.sell_price(),
                             offer.buy_price(), offer.weight()});
    }
    storage->setTraderOffer(QString::fromStdString(message.npc_name()), std::move(goods));
    storage->setCurrency(currencyOf(message));
    emit requestOpenNPCTradeWidget();
}

void TNPCTradeProtocolMessageHandler::handlePlayerGoodsMessage(const GameserverMessagePlayerGoods& message)
{
    std::map<quint16, quint8> goods;
    for (const InventoryTypeInfo& good : message.goods())
        goods[quint16(good.type_id())] = quint8(good.count());
    storage->setPlayerGoods(goods);
}

void TNPCTradeProtocolMessageHandler::handleResourceBalanceMessage(const GameserverMessageResourceBalance& message)
{
    if (message.resource_type() == shared::EResource::QuestFlag)
        storage->setQuestFlagCurrencyBalance(message.small_amount());
}

void TNPCTradeProtocolMessageHandler::handleCloseNPCTradeMessage(const GameserverMessageCloseNPCTrade&)
{
    storage->setTraderOffer(qtTrId("dummy_unknown"), {});
    emit requestCloseNPCTradeWidget();
}

void TNPCTradeProtocolMessageHandler::handleDeadMessage(const GameserverMessageDead&)
{
    emit requestCloseNPCTradeWidget();
}

}
