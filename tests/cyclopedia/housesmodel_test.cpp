#include "gamewindow/cyclopedia/housesmodel.h"

#include <gtest/gtest.h>

using namespace velmo::cyclopedia;
using namespace velmo::gamewindow;

TEST(Houses, StandInTheOrderOfTheirBids)
{
    constexpr qint64 Lowest = std::numeric_limits<qint64>::min(), Highest = std::numeric_limits<qint64>::max();
    THousesSortProxyModel sorted(nullptr);
    std::vector<THouseInformation> houses;
    for (const auto& [name, bid] : {std::pair("A", Lowest), {"B", 500}, {"C", 70}, {"D", 500}, {"E", Highest}}) {
        THouseInformation& house = houses.emplace_back();
        house.staticPart.name = name;
        house.state = EHouseState::Auctioned;
        house.auction = THouseAuctionInformation{.highestBidderName = "Edda", .highestBid = bid};
    }
    sorted.getHousesModel().setEntries(houses);
    sorted.setSortOrder(THousesSortProxyModel::EHousSortOrder::HouseSortByBid);

    QString names;
    for (int row = 0; row < sorted.rowCount(); ++row)
        names += sorted.index(row, 0).data(THousesModel::Name).toString();
    EXPECT_EQ(names, "EBDCA");
}
