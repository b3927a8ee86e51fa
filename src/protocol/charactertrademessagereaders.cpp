#include "protocol/fieldreaders.h"
#include "protocol/servermessagereaders.h"
#include "velmoprotobuf/protocol/charactertrade.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using TTranslator = TProtobufServerMessageTranslator;

namespace {

void readBaseData(TTranslator& in, CharacterTradeBaseData* data)
{
    data->set_name(in.readString());
    data->set_level(in.readUInt16());
    readVocation(in, data);
    in.readOutfit(data->mutable_outfit());
    data->set_world_pvp_type(in.readUInt8());
    data->set_value_7(in.readUInt32());
    data->set_value_8(in.readUInt32());
    data->set_value_9(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count) {
        CharacterTradeSellCondition* condition = data->add_sell_conditions();
        condition->set_condition_text(in.readString());
        condition->set_fulfilled(in.readBool());
    }
}

void readItemHighlights(TTranslator& in, CharacterTradeHighlightsItemsData* highlights)
{
    for (int count = in.readUInt16(); count > 0; --count) {
        HighlightsItem* item = highlights->add_items();
        item->set_object_type_id(in.readUInt16());
        item->set_amount(in.readUInt32());
    }
}

void readTextualHighlights(TTranslator& in, CharacterTradeHighlightsTextualData* highlights)
{
    for (int count = in.readUInt8(); count > 0; --count) {
        HighlightsCategoryTextual* category = highlights->add_categories();
        category->set_category_id(in.readUInt8());
        category->set_category_name(in.readString());
        for (int texts = in.readUInt16(); texts > 0; --texts) {
            HighLightsData* highlight = category->add_highlights();
            highlight->set_highlight_id(in.readUInt16());
            highlight->set_highlight_text(in.readString());
        }
    }
}

void readSummary(TTranslator& in, CharacterTradeSummaryData* summary)
{
    summary->set_summary_value(in.readUInt16());
    for (int count = in.readUInt8(); count > 0; --count)
        summary->add_summary_lines(in.readString());
}

void readCharacterTradeConfiguration(TTranslator& in, GameserverMessageCharacterTradeConfiguration& message)
{
    enum { BaseData = 0, ItemHighlights = 1, StoreItemHighlights = 2, TextualHighlights = 3, Summary = 4 };

    message.set_kind(in.readUInt8());
    switch (message.kind()) {
    case BaseData:
        readBaseData(in, message.mutable_base_data());
        break;
    case ItemHighlights:
    case StoreItemHighlights:
        readItemHighlights(in, message.mutable_item_highlights());
        break;
    case TextualHighlights:
        readTextualHighlights(in, message.mutable_textual_highlights());
        break;
    case Summary:
        readSummary(in, message.mutable_summary());
        break;
    }
}

const TServerMessageReader readers[] = {reads<readCharacterTradeConfiguration>};

}

TServerMessageReaders characterTradeMessageReaders()
{
    return readers;
}

}
