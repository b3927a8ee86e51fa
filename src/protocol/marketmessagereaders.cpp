#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/imbuing.pb.h"
#include "velmoprotobuf/protocol/market.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readTypeAndCount(TTranslator& in, InventoryTypeInfo* object)
{
    object->set_type_id(in.readUInt16());
    object->set_count(in.readUInt16());
}

void readMarketStatistics(TTranslator& in, GameserverMessageMarketStatistics& message)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        AverageMarketPrice* price = message.add_prices();
        price->set_object_type_id(in.readUInt16());
        price->set_average_price(in.readUInt32());
    }
}

void readMarketEnter(TTranslator& in, GameserverMessageMarketEnter& message)
{
    message.set_active_offer_count(in.readUInt8());
    for (int count = in.readUInt16(); count > 0; --count)
        readTypeAndCount(in, message.add_available_items());
}

void readMarketAssetInfo(TTranslator& in, MarketAssetInfo* info)
{
    info->set_detail_text_1(in.readString());
    info->set_detail_text_2(in.readString());
    info->set_detail_text_3(in.readString());
    info->set_detail_text_4(in.readString());
    info->set_detail_text_5(in.readString());
    info->set_detail_text_6(in.readString());
    info->set_detail_text_7(in.readString());
    info->set_detail_text_8(in.readString());
    info->set_detail_text_9(in.readString());
    info->set_detail_text_10(in.readString());
    info->set_detail_text_11(in.readString());
    info->set_detail_text_12(in.readString());
    info->set_detail_text_13(in.readString());
    info->set_detail_text_14(in.readString());
    info->set_detail_text_15(in.readString());
    info->set_detail_text_16(in.readString());
}

void readMarketStatisticsForOneDay(TTranslator& in, MarketTransactionStatisticsForOneDay* day)
{
    day->set_statistic_1(in.readUInt32());
    day->set_statistic_2(in.readUInt32());
    day->set_statistic_3(in.readUInt32());
    day->set_statistic_4(in.readUInt32());
}

void readMarketDetail(TTranslator& in, GameserverMessageMarketDetail& message)
{
    message.set_object_type_id(in.readUInt16());
    readMarketAssetInfo(in, message.mutable_asset_info());
    for (int count = in.readUInt8(); count > 0; --count)
        readMarketStatisticsForOneDay(in, message.add_first_statistics());
    for (int count = in.readUInt8(); count > 0; --count)
        readMarketStatisticsForOneDay(in, message.add_second_statistics());
}

void readMarketOffer(TTranslator& in, quint32 browseType, MarketOffer* offer)
{
    constexpr quint32 OwnHistory = 0xFFFF;
    constexpr quint32 OwnOffers = 0xFFFE;
    const bool isObjectType = browseType != OwnHistory && browseType != OwnOffers;

    offer->mutable_offer_id()->set_timestamp(in.readUInt32());
    offer->mutable_offer_id()->set_counter(in.readUInt16());
    offer->set_object_type_id(isObjectType ? browseType : in.readUInt16());
    offer->set_amount(in.readUInt16());
    offer->set_piece_price(in.readUInt32());
    if (browseType == OwnHistory)
        offer->set_auction_status(in.readUInt8());
    else if (isObjectType)
        offer->set_bidder(in.readString());
}

void readMarketBrowse(TTranslator& in, GameserverMessageMarketBrowse& message)
{
    message.set_browse_type(in.readUInt16());
    // Negative numbers stand for empty lists too.
    for (int count = in.readInt32(); count > 0; --count)
        readMarketOffer(in, message.browse_type(), message.add_first_offer_list());
    for (int count = in.readInt32(); count > 0; --count)
        readMarketOffer(in, message.browse_type(), message.add_second_offer_list());
}

void readImbuementData(TTranslator& in, ImbuementData* imbuement)
{
    imbuement->set_imbuement_id(in.readUInt32());
    imbuement->set_name(in.readString());
    imbuement->set_description(in.readString());
    imbuement->set_category_name(in.readString());
    imbuement->set_value_5(in.readUInt16());
    imbuement->set_value_6(in.readUInt32());
    imbuement->set_premium_only(in.readBool());
    for (int count = in.readUInt8(); count > 0; --count) {
        ImbuementAstralSource* source = imbuement->add_astral_sources();
        source->mutable_object()->set_type_id(in.readUInt16());
        source->set_name(in.readString());
        source->mutable_object()->set_count(in.readUInt16());
    }
    imbuement->set_gold_cost(in.readUInt32());
    imbuement->set_success_rate(in.readUInt8());
    imbuement->set_protection_gold_cost(in.readUInt32());
}

void readImbuementSlot(TTranslator& in, ImbuementSlotData* slot)
{
    slot->set_occupied(in.readBool());
    if (!slot->occupied())
        return;
    readImbuementData(in, slot->mutable_imbuement());
    slot->set_remaining_duration(in.readUInt32());
    slot->set_clearing_gold_cost(in.readUInt32());
}

void readImbuingDialogRefresh(TTranslator& in, GameserverMessageImbuingDialogRefresh& message)
{
    message.set_imbued_object_type_id(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count)
        readImbuementSlot(in, message.add_imbuement_slots());
    for (int count = in.readUInt16(); count > 0; --count)
        readImbuementData(in, message.add_available_imbuements());
    for (quint32 count = in.readUInt32(); count > 0; --count)
        readTypeAndCount(in, message.add_astral_sources_owned());
}

const TServerMessageReader readers[] = {
    hasNoFields<GameserverMessageCloseImbuingDialog>,
    reads<readImbuingDialogRefresh>,
    reads<readMarketBrowse>,
    reads<readMarketDetail>,
    reads<readMarketEnter>,
    hasNoFields<GameserverMessageMarketLeave>,
    reads<readMarketStatistics>,
};

}

TServerMessageReaders marketMessageReaders()
{
    return readers;
}

}
