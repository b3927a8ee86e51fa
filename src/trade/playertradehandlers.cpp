#include "trade/playertradehandlers.h"

#include "appearances/appearanceinstancefactory.h"
#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "protocol/gameactioncontexthelper.h"
#include "shared/time/clockservice.h"
#include "trade/playertradestorage.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"
#include "velmoprotobuf/protocol/clienttrade.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmap.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"

namespace velmo::trade {

using namespace input;
using namespace protobuf::protocol;

namespace {

constexpr protocol::TEnumTranslationMap TradeSides(ETradeSide::Own, ETradeSide::Counter);
constexpr int InspectionOfOffer = 2;

}

TPlayerTradeProtocolMessageHandler::TPlayerTradeProtocolMessageHandler(
    std::shared_ptr<TPlayerTradeStorage> storage, std::shared_ptr<appearances::TAppearanceInstanceFactory> factory,
    std::shared_ptr<shared::IClockService> clock)
    : storage(std::move(storage)), factory(std::move(factory)), clock(std::move(clock))
{
}

void TPlayerTradeProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TPlayerTradeProtocolMessageHandler::handleOwnOfferMessage,
            &TPlayerTradeProtocolMessageHandler::handleCounterOfferMessage,
            &TPlayerTradeProtocolMessageHandler::handleCloseTradeMessage);
}

void TPlayerTradeProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TPlayerTradeProtocolMessageHandler::sendLookTrade,
         &TPlayerTradeProtocolMessageHandler::sendInspectObject, &TPlayerTradeProtocolMessageHandler::sendAcceptTrade,
         &TPlayerTradeProtocolMessageHandler::sendRejectTrade);
}

void TPlayerTradeProtocolMessageHandler::acceptTrade()
{
    emit sendAcceptTrade({});
}

void TPlayerTradeProtocolMessageHandler::rejectTrade()
{
    emit sendRejectTrade({});
    storage->clear();
}

void TPlayerTradeProtocolMessageHandler::lookAtTradeItem(int index, int side)
{
    GameclientMessageLookTrade message;
    message.set_side(TradeSides.toProtocol(side));
    message.set_index(quint32(index));
    emit sendLookTrade(message);
}

void TPlayerTradeProtocolMessageHandler::inspectTradeItem(int index, int side)
{
    GameclientMessageInspectObject message;
    message.set_kind(InspectionOfOffer);
    message.set_first_index(quint32(TradeSides.toProtocol(side)));
    message.set_second_index(quint32(index));
    emit sendInspectObject(message);
}

template <typename TMessage>
container::TObjects TPlayerTradeProtocolMessageHandler::objectsOf(const TMessage& offer) const
{
    container::TObjects objects;
    for (const AppearanceInstance& object : offer.objects())
        objects.push_back(factory->createFromProtocolObject(object, {0, 0, 0}, clock->nowMilliseconds()));
    return objects;
}

void TPlayerTradeProtocolMessageHandler::handleOwnOfferMessage(const GameserverMessageOwnOffer& message)
{
    storage->setOwnOffer(QString::fromStdString(message.trader_name()), objectsOf(message));
    emit requestOpenPlayerTradeWidget();
}

void TPlayerTradeProtocolMessageHandler::handleCounterOfferMessage(const GameserverMessageCounterOffer& message)
{
    storage->setCounterOffer(QString::fromStdString(message.trader_name()), objectsOf(message));
}

void TPlayerTradeProtocolMessageHandler::handleCloseTradeMessage(const GameserverMessageCloseTrade&)
{
    emit requestClosePlayerTradeWidget();
    storage->clear();
}

TPlayerTradeGameActionHandler::TPlayerTradeGameActionHandler(
    std::shared_ptr<creatures::TCreatureStorage> creatureStorage)
    : creatureStorage(std::move(creatureStorage))
{
}

void TPlayerTradeGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TPlayerTradeGameActionHandler::sendTradeObject);
}

void TPlayerTradeGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    using T = TPlayerTradeGameActionHandler;
    pendingOffer.follow(action);
    act(action, this, &T::offer, on(EGameActionType::TargetSelected, &T::choosePartner));
}

void TPlayerTradeGameActionHandler::offer(const std::shared_ptr<TGameActionPlayerTradeItem>& trade)
{
    if (trade->creatureId == 0) {
        pendingOffer.begin(this, trade);
        return;
    }
    const protocol::TGameActionContextHelper helper;
    GameclientMessageTradeObject message;
    helper.fillObjectPosition(*trade->locationContext, message.mutable_position());
    helper.fillObjectIdentifier(*trade->objectContext, message.mutable_object());
    message.set_player_id(trade->creatureId);
    emit sendTradeObject(message);
}

void TPlayerTradeGameActionHandler::choosePartner(const payload::TObject& target)
{
    const auto wish = pendingOffer.take();
    if (!wish)
        return;
    const auto* const context = dynamic_cast<const TObjectCreatureGameActionContext*>(target.objectContext.get());
    const auto partner = context ? creatureStorage->getCreature(context->creatureId) : nullptr;
    if (partner && partner->isPlayer() && !partner->isPlayerCreature())
        emit publishGameAction(makeGameAction<TGameActionPlayerTradeItem>((*wish)->locationContext,
                                                                          (*wish)->objectContext, context->creatureId));
    else
        emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(qtTrId("player_trade_select_player_to_trade")));
}

}
