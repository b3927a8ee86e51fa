#include "cyclopedia/cyclopediamapstaticdatastorage.h"
#include "cyclopedia/cyclopediamapstorage.h"
#include "cyclopedia/cyclopediaprotocolmessagehandler.h"
#include "cyclopedia/housesstorage.h"
#include "cyclopedia/staticdata.h"
#include "manualclock.h"
#include "minimap/minimapmarkerstorage.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"

#include <gtest/gtest.h>
#include <QSignalSpy>

using namespace velmo::cyclopedia;
using namespace velmo::protobuf::protocol;
using velmo::worldmap::TWorldMapCuboid;

namespace {

constexpr quint32 Cottage = 3, Demolished = 77;
constexpr quint16 Wood = 1;
constexpr int Ground = 7;

class MapMessages : public testing::Test {
protected:
    MapMessages()
    {
        TStaticContentInformation content;
        content.houses.emplace_back().houseId = Cottage;
        setStaticContentInformation(content);
    }
    ~MapMessages() override { setStaticContentInformation({}); }

    TCyclopediaStorages makeStorages() const
    {
        TCyclopediaStorages storages;
        storages.map = map;
        storages.houses = houses;
        return storages;
    }
    static void place(Coordinate* position, quint32 x)
    {
        position->set_x(x);
        position->set_y(1000);
        position->set_z(Ground);
    }
    static void addOffer(GameserverMessageCyclopediaCurrentHouseData& message, quint32 id)
    {
        HouseData* const house = message.add_houses();
        house->set_house_id(id);
        house->set_is_rentable(true);
        house->set_state(int(EHouseState::TransferPending));
        house->set_renter_name("Edda");
        house->set_new_owner_name("Aldric");
        house->set_offered_to_me(true);
        house->set_move_out_disable_reason(2);
    }

    std::shared_ptr<TCyclopediaMapStorage> map = std::make_shared<TCyclopediaMapStorage>();
    std::shared_ptr<THousesStorage> houses = std::make_shared<THousesStorage>(std::make_shared<TManualClock>());
    TCyclopediaProtocolMessageHandler handler{makeStorages()};
};

}

TEST_F(MapMessages, CountOnceWhatIsToldTwice)
{
    GameserverMessageCyclopediaMapData message;
    message.mutable_viewpoints()->set_id(Wood);
    message.mutable_viewpoints()->set_value(7);
    auto* const viewpoint = message.mutable_viewpoints()->add_found();
    place(viewpoint->mutable_position(), 1005);
    viewpoint->set_state(1);
    auto* const passage = message.add_passages();
    place(passage->mutable_position(), 1010);
    passage->add_area_ids(Wood);
    for (int time = 0; time < 2; ++time)
        handler.handleCyclopediaMapMessage(message);

    const TWorldMapCuboid everywhere({990, 990, Ground}, 50, 50);
    EXPECT_EQ(map->countFoundViewpoints(), 1);
    EXPECT_EQ(map->getViewpointsInExtent(everywhere).size(), 1u);
    EXPECT_EQ(map->getPassagesInExtent(everywhere).size(), 1u);
}

TEST_F(MapMessages, TakeOnlyTheFirstOfWhatExcludesEachOther)
{
    GameserverMessageCyclopediaMapData message;
    message.mutable_area_unlock()->add_first_area_list(Wood);
    place(message.mutable_raid()->mutable_position(), 1005);
    handler.handleCyclopediaMapMessage(message);
    EXPECT_TRUE(map->isCompletelyExplored(Wood));
    EXPECT_TRUE(map->getActiveRaidsInExtent(TWorldMapCuboid({990, 990, Ground}, 50, 50)).empty());
}

TEST_F(MapMessages, MarkHousesByTheLastListsAlsoWhenTheHousesAreLoadedLater)
{
    using enum velmo::worldmap::EHouseMarkerKind;
    const auto land =
        std::make_shared<TCyclopediaMapStaticDataStorage>(std::make_shared<velmo::minimap::TMinimapMarkerStorage>());
    handler.setCyclopediaMapStaticDataStorage(land);
    const auto markerKind = [&] {
        const auto markers = land->getMarkersInExtent(TWorldMapCuboid({990, 990, Ground}, 50, 50));
        return markers.empty() ? std::nullopt
                               : std::optional(markers[0].as<velmo::worldmap::THouseMarkerWorldMapAreaData>()->kind);
    };
    const auto tell = [&](std::vector<quint32> owned, std::vector<quint32> auctioned) {
        GameserverMessageCyclopediaStaticHouseData message;
        message.mutable_cleared_flag_house_ids()->Assign(owned.begin(), owned.end());
        message.mutable_set_flag_house_ids()->Assign(auctioned.begin(), auctioned.end());
        handler.handleCyclopediaStaticHouseDataMessage(message);
    };
    setStaticContentInformation({});
    tell({}, {Cottage});
    EXPECT_FALSE(markerKind());

    TStaticContentInformation content;
    auto& cottage = content.houses.emplace_back();
    cottage.houseId = Cottage;
    cottage.position = {1000, 1000, Ground};
    setStaticContentInformation(content);
    setStaticMapData({{{Cottage, TWorldMapCuboid({1000, 1000, Ground}, 5, 5), {}}}});
    const QSignalSpy redrawn(land.get(), &TCyclopediaMapStaticDataStorage::minimapMarkersChanged);
    land->rebuildHouseMarkers();
    EXPECT_EQ(markerKind(), Auctioned);
    tell({Cottage}, {});
    EXPECT_EQ(markerKind(), Owned);
    tell({}, {});
    EXPECT_EQ(markerKind(), NotAuctionable);
    EXPECT_EQ(redrawn.size(), 3);
    setStaticMapData({});
}

TEST_F(MapMessages, BringAnOfferAgainAndAfterTheTabWasLeft)
{
    QSignalSpy changes(houses.get(), &THousesStorage::houseInformationChanged);
    GameserverMessageCyclopediaCurrentHouseData message;
    handler.handleCyclopediaCurrentHouseDataMessage(message);
    EXPECT_EQ(changes.size(), 0);

    addOffer(message, Demolished);
    addOffer(message, Cottage);
    for (int time = 1; time <= 2; ++time) {
        handler.handleCyclopediaCurrentHouseDataMessage(message);
        const THouseInformation house = houses->getHouseInformation(Cottage);
        ASSERT_EQ(house.state, EHouseState::TransferPending);
        EXPECT_TRUE(house.transfer->isOfferedToMe);
        EXPECT_EQ(house.rental->moveOutErrorCode, 0) << "only of interest to who lives there";
        EXPECT_EQ(changes.size(), time);
    }
    houses->resetHouseStates();
    handler.handleCyclopediaCurrentHouseDataMessage(message);
    EXPECT_EQ(houses->getHouseInformation(Cottage).rental->renterName, "Edda");
    EXPECT_EQ(houses->getHouseInformationList().size(), 1u);
}
