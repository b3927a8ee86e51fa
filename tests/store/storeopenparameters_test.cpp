#include "shared/thrown.h"
#include "store/storeopenparameters.h"
#include "velmoprotobuf/protocol/common.pb.h"

#include <gtest/gtest.h>

namespace velmo::store {

using protobuf::protocol::StoreOpenParameters;

TEST(StoreOpenParameters, SurviveTheProtocol)
{
    TStoreOpenParameters homePage;
    homePage.sortOrder = 3;
    const struct {
        TStoreOpenParameters parameters;
        StoreOpenParameters::TargetCase target;
    } cases[] = {
        {homePage, StoreOpenParameters::TARGET_NOT_SET},
        {TStoreOpenParameters::atCategoryType(7, 1), StoreOpenParameters::kActionValue},
        {TStoreOpenParameters::atCategory("M\u00fctzen", 2), StoreOpenParameters::kCategoryAndFilter},
        {TStoreOpenParameters::atOfferType(15, 3), StoreOpenParameters::kActionSmallValue},
        {TStoreOpenParameters::atOffer(4'000'000'000), StoreOpenParameters::kActionNumber},
        {TStoreOpenParameters::atSearch("bear"), StoreOpenParameters::kActionText},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(int(c.parameters.kind));
        const StoreOpenParameters message = toProtobufStoreOpenParameters(c.parameters);
        EXPECT_EQ(message.target_case(), c.target);
        const TStoreOpenParameters back = convertProtobufStoreOpenParameters(message);
        EXPECT_EQ(back.kind, c.parameters.kind);
        EXPECT_EQ(back.categoryType, c.parameters.categoryType);
        EXPECT_EQ(back.text, c.parameters.text);
        EXPECT_EQ(back.filter, c.parameters.filter);
        EXPECT_EQ(back.offerType, c.parameters.offerType);
        EXPECT_EQ(back.offerId, c.parameters.offerId);
        EXPECT_EQ(back.sortOrder, c.parameters.sortOrder);
        EXPECT_EQ(back.origin, c.parameters.origin);
    }
}

TEST(StoreOpenParameters, AnUnknownPlaceIsTheHomePage)
{
    StoreOpenParameters message;
    message.set_action(6);
    message.set_action_number(5);
    message.set_first_option(2);
    message.set_second_option(1);
    const TStoreOpenParameters parameters = convertProtobufStoreOpenParameters(message);
    EXPECT_EQ(parameters.kind, shared::EStoreTarget::HomePage);
    EXPECT_EQ(parameters.offerId, 0u);
    EXPECT_EQ(parameters.sortOrder, 2);
    EXPECT_EQ(parameters.origin, 0);

    // The target is that of an offer, not of a search.
    message.set_action(int(shared::EStoreTarget::Search));
    EXPECT_EQ(convertProtobufStoreOpenParameters(message).text, "");
}

TEST(StoreOpenParameters, RefuseUnknownNumbers)
{
    for (const TStoreOpenParameters& parameters :
         {TStoreOpenParameters::atCategoryType(8), TStoreOpenParameters::atOfferType(16),
          TStoreOpenParameters::atSearch("bear", 4), TStoreOpenParameters{.kind = shared::EStoreTarget(6)}})
        EXPECT_EQ(thrownText([&] { toProtobufStoreOpenParameters(parameters); }), "unhandled enum value");

    StoreOpenParameters message;
    message.set_first_option(4);
    EXPECT_EQ(thrownText([&] { convertProtobufStoreOpenParameters(message); }), "unhandled enum value");
}

}
