#include "cyclopedia/housesstorage.h"
#include "manualclock.h"
#include "velmoprotobuf/staticdata.pb.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo::cyclopedia;

namespace {

class HousesStorage : public testing::Test {
protected:
    HousesStorage()
    {
        velmo::protobuf::staticdata::StaticData file;
        for (const auto& [id, town] : {std::pair(3u, "Velmstead"), {4u, "Lower Velm"}, {5u, "Velmstead"}}) {
            file.add_houses()->set_house_id(id);
            file.mutable_houses(file.houses_size() - 1)->set_town(town);
        }
        setStaticContentInformation(parseStaticContentInformation(QByteArray::fromStdString(file.SerializeAsString())));
    }
    ~HousesStorage() override { setStaticContentInformation({}); }

    std::shared_ptr<TManualClock> clock = std::make_shared<TManualClock>();
    THousesStorage houses{clock};
};

}

TEST_F(HousesStorage, KeepsWhatBelongsToAHousesState)
{
    EXPECT_EQ(houses.getTownNames(), QStringList({"Lower Velm", "Velmstead"}));
    EXPECT_EQ(houses.getHouseInformation(3).state, EHouseState::Unknown);
    EXPECT_THROW(houses.setHouseMoveOutPending(3, {}), std::runtime_error);

    houses.setHouseAuctioned(3, {.highestBidderName = "Edda", .end = quint32(clock->milliseconds / 1000 + 90)});
    EXPECT_EQ(houses.getHouseInformation(3).auction->timeUntilEnd, 90);
    houses.setHouseRented(3, {.renterName = "<Edda>"});
    EXPECT_FALSE(houses.getHouseInformation(3).auction);
    EXPECT_TRUE(houses.getHouseInformation(3).getStateText().endsWith("&lt;Edda&gt;"));
    houses.setHouseTransferPending(3, {.newOwnerName = "Pip"});
    EXPECT_EQ(houses.getHouseInformation(3).rental->renterName, "<Edda>") << "he lives there until then";
    EXPECT_EQ(houses.getHouseInformation(3).transfer->newOwnerName, "Pip");

    houses.resetHouseStates();
    EXPECT_EQ(houses.getHouseInformation(3).state, EHouseState::Unknown);
    EXPECT_FALSE(houses.getHouseInformation(3).rental);
}

TEST_F(HousesStorage, IgnoresUnknownHousesAndTellsOfAnUpdateOnce)
{
    QSignalSpy changes(&houses, &THousesStorage::houseInformationChanged);
    houses.setHouseUnoccupied(3);
    EXPECT_EQ(changes.size(), 0);
    houses.beginHouseUpdate();
    houses.setHouseUnoccupied(4);
    houses.setHouseUnoccupied(77);
    houses.setHouseRented(77, {});
    houses.endHouseUpdate();
    houses.endHouseUpdate();
    EXPECT_EQ(changes.size(), 1);
    EXPECT_EQ(houses.getHouseInformationList().size(), 3u);
    EXPECT_EQ(houses.getHouseInformation(77).staticPart.houseId, 77u);
}
