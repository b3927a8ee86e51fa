#include "market/marketprotocolmessagehandler.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "market/marketstorage.h"
#include "network/messageconnections.h"
#include "shared/chatmessagemode.h"
#include "velmoprotobuf/protocol/market.pb.h"
#include "velmoprotobuf/protocol/serverchat.pb.h"

namespace velmo::market {

using namespace protobuf::protocol;

namespace {

EMarketOfferState readState(const MarketOffer& offer)
{
    if (!offer.has_auction_status())
        return EMarketOfferState::Active;
    const int state = offer.auction_status();
    if (state < int(EMarketOfferState::Cancelled) || state > int(EMarketOfferState::Accepted))
        throw std::runtime_error("unhandled enum value");
    return EMarketOfferState(state);
}

template <class TOffers>
std::vector<TMarketOffer> readOffers(const TOffers& offers, EMarketOfferKind kind)
{
    std::vector<TMarketOffer> read;
    for (const MarketOffer& offer : offers) {
        read.push_back({.id = {offer.offer_id().timestamp(), qint32(offer.offer_id().counter())},
                        .kind = kind,
                        .objectTypeId = quint16(offer.object_type_id()),
                        .amount = offer.amount(),
                        .piecePrice = offer.piece_price(),
                        .state = readState(offer),
                        .characterName = QString::fromStdString(offer.bidder())});
    }
    return read;
}

std::vector<QString> readTexts(const MarketAssetInfo& info)
{
    std::vector<QString> texts;
    for (const std::string* text :
         {&info.detail_text_1(), &info.detail_text_2(), &info.detail_text_3(), &info.detail_text_4(),
          &info.detail_text_5(), &info.detail_text_6(), &info.detail_text_7(), &info.detail_text_8(),
          &info.detail_text_9(), &info.detail_text_10(), &info.detail_text_11(), &info.detail_text_12(),
          &info.detail_text_13(), &info.detail_text_14(), &info.detail_text_15(), &info.detail_text_16()})
        texts.push_back(QString::fromStdString(*text));
    return texts;
}

template <class TDays>
TMarketStatistics readStatistics(const TDays& days)
{
    std::vector<TMarketDayStatistics> read;
    for (const MarketTransactionStatisticsForOneDay& day : days)
        read.push_back({day.statistic_1(), day.statistic_2(), day.statistic_3(), day.statistic_4()});
    return TMarketStatistics(std::move(read));
}

void writeId(const TMarketOfferID& id, MarketOfferID* message)
{
    message->set_timestamp(id.terminationTimestamp);
    message->set_counter(quint32(id.terminationTimestampUniqueIdentifier));
}

}

void TMarketProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    using THandler = TMarketProtocolMessageHandler;
    receive(queue, this, &THandler::handleMarketEnterMessage, &THandler::handleMarketDetailMessage,
            &THandler::handleMarketLeaveMessage, &THandler::handleMarketBrowseMessage, &THandler::handleMessageMessage);
}

void TMarketProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using THandler = TMarketProtocolMessageHandler;
    send(this, queue, &THandler::sendMarketBrowse, &THandler::sendMarketLeave, &THandler::sendMarketCancel,
         &THandler::sendMarketAccept, &THandler::sendMarketCreate);
}

void TMarketProtocolMessageHandler::browse(quint16 target)
{
    GameclientMessageMarketBrowse message;
    message.set_type_id(target);
    emit sendMarketBrowse(message);
}

void TMarketProtocolMessageHandler::browseMarket(quint16 objectTypeId)
{
    if (objectTypeId != 0)
        browse(objectTypeId);
}

void TMarketProtocolMessageHandler::browseOwnOffers()
{
    browse(TMarketStorage::OwnOffers);
}

void TMarketProtocolMessageHandler::browseOwnHistory()
{
    browse(TMarketStorage::OwnHistory);
}

void TMarketProtocolMessageHandler::leaveMarket()
{
    emit sendMarketLeave({});
}

void TMarketProtocolMessageHandler::cancelOffer(const TMarketOfferID& id)
{
    GameclientMessageMarketCancel message;
    writeId(id, message.mutable_offer_id());
    emit sendMarketCancel(message);
}

void TMarketProtocolMessageHandler::acceptOffer(const TMarketOfferID& id, quint32 amount)
{
    GameclientMessageMarketAccept message;
    writeId(id, message.mutable_offer_id());
    message.set_amount(amount);
    emit sendMarketAccept(message);
}

void TMarketProtocolMessageHandler::createOffer(EMarketOfferKind kind, quint16 objectTypeId, quint32 amount,
                                                quint32 piecePrice, bool anonymous)
{
    GameclientMessageMarketCreate message;
    message.set_offer_kind(int(kind));
    message.set_type_id(objectTypeId);
    message.set_amount(amount);
    message.set_price(piecePrice);
    message.set_anonymous(anonymous);
    emit sendMarketCreate(message);
}

void TMarketProtocolMessageHandler::handleMarketEnterMessage(const GameserverMessageMarketEnter& message)
{
    container::TObjectCounts goods;
    for (const InventoryTypeInfo& info : message.available_items())
        goods[quint16(info.type_id())] = info.count();
    storage->setActiveOfferCount(TActiveOfferCount(message.active_offer_count()));
    storage->setObjectCounts(goods);
    emit requestOpenMarketDialog();
}

void TMarketProtocolMessageHandler::handleMarketDetailMessage(const GameserverMessageMarketDetail& message)
{
    storage->setItemDetails({quint16(message.object_type_id()), readTexts(message.asset_info()),
                             readStatistics(message.first_statistics()), readStatistics(message.second_statistics())});
}

void TMarketProtocolMessageHandler::handleMarketLeaveMessage(const GameserverMessageMarketLeave&)
{
    emit requestCloseMarketDialog();
}

void TMarketProtocolMessageHandler::handleMarketBrowseMessage(const GameserverMessageMarketBrowse& message)
{
    const TMarketOfferList offers{readOffers(message.first_offer_list(), EMarketOfferKind::Buy),
                                  readOffers(message.second_offer_list(), EMarketOfferKind::Sell)};
    switch (const auto target = quint16(message.browse_type())) {
    case TMarketStorage::OwnOffers:
        storage->setOwnOffers(offers);
        break;
    case TMarketStorage::OwnHistory:
        storage->setHistory(offers);
        break;
    default:
        storage->setOffers(target, offers);
    }
}

void TMarketProtocolMessageHandler::handleMessageMessage(const GameserverMessageMessage& message)
{
    if (chat::EChatmessageMode(message.mode()) == chat::EChatmessageMode::MarketMessage)
        emit requestMarketMessageDialog(QString::fromStdString(message.text()));
}

void TMarketGameActionHandler::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(pGameAction, this,
               [this](const input::TGameActionMarketBrowse& browse) { handler->browseMarket(browse.typeId); });
}

}
