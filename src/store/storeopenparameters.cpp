#include "store/storeopenparameters.h"

#include "velmoprotobuf/protocol/common.pb.h"
#include "velmoprotobuf/protocol/enumtranslationmaps.h"

namespace velmo::store {

using namespace protocol;
using enum shared::EStoreTarget;

TStoreOpenParameters TStoreOpenParameters::atCategoryType(int categoryType, int origin)
{
    return {.kind = CategoryType, .categoryType = categoryType, .origin = origin};
}

TStoreOpenParameters TStoreOpenParameters::atCategory(const QString& name, int origin)
{
    return {.kind = CategoryAndFilter, .text = name, .origin = origin};
}

TStoreOpenParameters TStoreOpenParameters::atOfferType(int offerType, int origin)
{
    return {.kind = OfferType, .offerType = offerType, .origin = origin};
}

TStoreOpenParameters TStoreOpenParameters::atOffer(TOfferID offerId, int origin)
{
    return {.kind = Offer, .offerId = offerId, .origin = origin};
}

TStoreOpenParameters TStoreOpenParameters::atSearch(const QString& searchText, int origin)
{
    return {.kind = Search, .text = searchText, .origin = origin};
}

TStoreOpenParameters convertProtobufStoreOpenParameters(const protobuf::protocol::StoreOpenParameters& parameters)
{
    TStoreOpenParameters result;
    result.sortOrder = StoreSortOrders.toClient(parameters.first_option());
    const auto kind = shared::EStoreTarget(parameters.action());
    switch (kind) {
    case CategoryType:
        result.categoryType = StoreCategoryTypes.toClient(parameters.action_value());
        break;
    case CategoryAndFilter:
        result.text = QString::fromStdString(parameters.category_and_filter().category());
        result.filter = QString::fromStdString(parameters.category_and_filter().filter());
        break;
    case OfferType:
        result.offerType = StoreOfferTypes.toClient(parameters.action_small_value());
        break;
    case Offer:
        result.offerId = parameters.action_number();
        break;
    case Search:
        result.text = QString::fromStdString(parameters.action_text());
        break;
    default:
        return result;
    }
    result.kind = kind;
    result.origin = StoreOrigins.toClient(parameters.second_option());
    return result;
}

protobuf::protocol::StoreOpenParameters toProtobufStoreOpenParameters(const TStoreOpenParameters& parameters)
{
    protobuf::protocol::StoreOpenParameters result;
    result.set_action(StoreOpenActions.toProtocol(int(parameters.kind)));
    switch (parameters.kind) {
    case HomePage:
        break;
    case CategoryType:
        result.set_action_value(StoreCategoryTypes.toProtocol(parameters.categoryType));
        break;
    case CategoryAndFilter:
        result.mutable_category_and_filter()->set_category(parameters.text.toStdString());
        result.mutable_category_and_filter()->set_filter(parameters.filter.toStdString());
        break;
    case OfferType:
        result.set_action_small_value(StoreOfferTypes.toProtocol(parameters.offerType));
        break;
    case Offer:
        result.set_action_number(parameters.offerId);
        break;
    case Search:
        result.set_action_text(parameters.text.toStdString());
        break;
    }
    result.set_first_option(StoreSortOrders.toProtocol(parameters.sortOrder));
    result.set_second_option(StoreOrigins.toProtocol(parameters.origin));
    return result;
}

}
