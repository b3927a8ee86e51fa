#include "appearances/appearancetype.h"
#include "game/traderstorage.h"

#include <gmock/gmock.h>

using velmo::appearances::TAppearanceType;
using velmo::appearances::TNpcTradeData;

namespace {

TAppearanceType objectTradedBy(quint16 id, const QString& trader, quint32 salePrice, quint32 buyPrice)
{
    TAppearanceType type;
    type.id = id;
    TNpcTradeData data;
    data.name = trader;
    data.salePrice = salePrice;
    data.buyPrice = buyPrice;
    type.addNpcTradeData(data);
    return type;
}

}

TEST(TraderStorage, KnowsWhatEachTraderBuys)
{
    velmo::game::TTraderStorage traders;
    traders.addObjectTypes({objectTradedBy(3035, "Mirella", 0, 20), objectTradedBy(3031, "Mirella", 100, 10),
                            objectTradedBy(3031, "Odo", 100, 0), objectTradedBy(7, "mirella", 0, 1),
                            TAppearanceType()});

    EXPECT_THAT(traders.getObjectTypesOfTrader("Mirella"), testing::ElementsAre(3031, 3035));
    EXPECT_THAT(traders.getObjectTypesOfTrader("mirella"), testing::ElementsAre(7));
    EXPECT_THROW(traders.getObjectTypesOfTrader("Odo"), std::out_of_range);
}
