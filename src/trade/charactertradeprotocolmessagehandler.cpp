#include "trade/charactertradeprotocolmessagehandler.h"

#include "network/messageconnections.h"
#include "protocol/enumconversions.h"
#include "shared/text/gametexts.h"
#include "trade/charactertradestorage.h"
#include "velmoprotobuf/protocol/charactertrade.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"

namespace velmo::trade {

using namespace protobuf::protocol;

namespace {

using TActionMessage = GameclientMessageCharacterTradeConfigurationAction;

enum EAction { RequestBaseData, RequestHighlights, Check, Confirm };

TActionMessage messageFor(EAction action)
{
    TActionMessage message;
    message.set_action(action);
    return message;
}

TActionMessage fillCharacterTradeConfigurationRequest(TActionMessage message,
                                                      const TCharacterTradeConfigurationRequestInfo& configuration)
{
    const auto& [minimumBid, auctionEnd, items, storeItems, highlights] = configuration;
    CharacterTradeConfigurationRequest* const request = message.mutable_request();
    request->set_first_value(minimumBid);
    request->set_second_value(auctionEnd);
    request->mutable_first_list()->Add(items.begin(), items.end());
    request->mutable_second_list()->Add(storeItems.begin(), storeItems.end());
    request->mutable_third_list()->Add(highlights.begin(), highlights.end());
    return message;
}

TCharacterTradeBaseInfo readBaseInfo(const CharacterTradeBaseData& data)
{
    TCharacterTradeBaseInfo info;
    info.name = QString::fromStdString(data.name());
    info.profession = shared::vocationText(protocol::convertProtobufVocation(data.vocation()), data.promoted());
    info.lookType = quint16(data.outfit().look_type());
    info.outfit = appearances::makeOutfitConfiguration(data.outfit());
    info.worldType = shared::worldPvpTypeText(protocol::convertProtobufWorldType(data.world_pvp_type()));
    info.level = quint16(data.level());
    info.minimumAuctionEnd = data.value_7();
    info.maximumAuctionEnd = data.value_8();
    info.minimumBid = data.value_9();
    for (const CharacterTradeSellCondition& condition : data.sell_conditions())
        info.sellConditions.push_back({QString::fromStdString(condition.condition_text()), condition.fulfilled()});
    return info;
}

TCharacterTradeItems readItems(const CharacterTradeHighlightsItemsData& data)
{
    TCharacterTradeItems items;
    for (const HighlightsItem& item : data.items())
        items.push_back({quint16(item.object_type_id()), item.amount()});
    return items;
}

TCharacterTradeStorage::TCategories readCategories(const CharacterTradeHighlightsTextualData& data)
{
    TCharacterTradeStorage::TCategories categories;
    for (const HighlightsCategoryTextual& category : data.categories()) {
        categories.push_back({protocol::CharacterTradeHighlightCategories.toClient(category.category_id()),
                              QString::fromStdString(category.category_name()),
                              {}});
        for (const HighLightsData& highlight : category.highlights())
            categories.back().highlights.push_back(
                {highlight.highlight_id(), QString::fromStdString(highlight.highlight_text())});
    }
    return categories;
}

TCharacterTradeSummaryInfo readSummary(const CharacterTradeSummaryData& data)
{
    TCharacterTradeSummaryInfo summary;
    std::ranges::transform(data.summary_lines(), std::back_inserter(summary.errors), &QString::fromStdString);
    summary.fee = quint16(data.summary_value());
    return summary;
}

}

TCharacterTradeProtocolMessageHandler::TCharacterTradeProtocolMessageHandler(
    std::shared_ptr<TCharacterTradeStorage> storage)
    : storage(std::move(storage))
{
}

void TCharacterTradeProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TCharacterTradeProtocolMessageHandler::handleCharacterTradeConfigurationMessage);
}

void TCharacterTradeProtocolMessageHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TCharacterTradeProtocolMessageHandler::sendCharacterTradeConfigurationAction);
}

void TCharacterTradeProtocolMessageHandler::requestCharacterTradeConfiguration()
{
    storage->setBaseInfo({});
    emit sendCharacterTradeConfigurationAction(messageFor(RequestBaseData));
}

void TCharacterTradeProtocolMessageHandler::requestHighlights()
{
    storage->setItemHighlights({});
    storage->setStoreItems({});
    storage->setTextualHighlights({});
    emit sendCharacterTradeConfigurationAction(messageFor(RequestHighlights));
}

void TCharacterTradeProtocolMessageHandler::requestCheck(const TCharacterTradeConfigurationRequestInfo& configuration)
{
    storage->setSummary({});
    emit sendCharacterTradeConfigurationAction(
        fillCharacterTradeConfigurationRequest(messageFor(Check), configuration));
}

void TCharacterTradeProtocolMessageHandler::confirm(const TCharacterTradeConfigurationRequestInfo& configuration)
{
    emit sendCharacterTradeConfigurationAction(
        fillCharacterTradeConfigurationRequest(messageFor(Confirm), configuration));
}

void TCharacterTradeProtocolMessageHandler::handleCharacterTradeConfigurationMessage(
    const GameserverMessageCharacterTradeConfiguration& message)
{
    switch (ECharacterTradeDataType(protocol::CharacterTradeDataTypes.toClient(message.kind()))) {
    case ECharacterTradeDataType::BaseInfo:
        return storage->setBaseInfo(readBaseInfo(message.base_data()));
    case ECharacterTradeDataType::ItemHighlights:
        return storage->setItemHighlights(readItems(message.item_highlights()));
    case ECharacterTradeDataType::StoreItems:
        return storage->setStoreItems(readItems(message.item_highlights()));
    case ECharacterTradeDataType::TextualHighlights:
        return storage->setTextualHighlights(readCategories(message.textual_highlights()));
    case ECharacterTradeDataType::Summary:
        return storage->setSummary(readSummary(message.summary()));
    }
}

}
