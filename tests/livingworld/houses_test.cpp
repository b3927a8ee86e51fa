#include "livingworld/peer.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"

using namespace localworld;

namespace {

constexpr quint32 WesternCottage = 2, WhitewallCottage = 3, Cabin = 8;
constexpr int Minute = 60 * 1000;

/// The numbers are the protocol's.
enum EAction { ShowTown, Bid, MoveOut, HandOver, Stay, Keep };
enum EState { InAuction, Free, Rented, HandedOver, GivenUp };

class Houses : public LivingWorld {
protected:
    Houses()
    {
        aldric.player.bankBalance = 100'000;
        show("Velmstead");
    }

    void show(const std::string& town)
    {
        GameclientMessageCyclopediaHouseAction action;
        action.set_action(ShowTown);
        action.set_text(town);
        aldric.send(action);
    }
    /// Returns why it was refused, or 0.
    int act(EAction what, quint32 house, quint64 amount = 0, const std::string& heir = "")
    {
        GameclientMessageCyclopediaHouseAction action;
        action.set_action(what);
        action.set_house_id(house);
        action.set_amount(amount);
        action.set_number(quint32(world.startDate) + 24 * 60 * 60);
        action.set_second_text(heir);
        aldric.send(action);
        return int(aldric.last<GameserverMessageCyclopediaHouseActionResult>().result());
    }
    /// As the last list has it.
    HouseData house(quint32 id)
    {
        const auto current = aldric.last<GameserverMessageCyclopediaCurrentHouseData>();
        for (const HouseData& house : current.houses()) {
            if (house.house_id() == id)
                return house;
        }
        return {};
    }
};

}

TEST_F(Houses, AreAuctioned)
{
    constexpr int BidTooLow = 6, TooPoor = 7;
    EXPECT_EQ(house(WesternCottage).highest_bidder_name(), "Ivo Tarn");
    EXPECT_EQ(act(Bid, WesternCottage, 1400), BidTooLow);
    EXPECT_EQ(act(Bid, WesternCottage, 200'000), TooPoor);

    constexpr int BidsElsewhere = 13;
    EXPECT_EQ(act(Bid, WesternCottage, 3000), 0);
    EXPECT_EQ(act(Bid, WhitewallCottage, 3000), BidsElsewhere);
    EXPECT_EQ(house(WesternCottage).highest_bidder_name(), "Aldric");
    aldric.wait(20 * 1000);
    EXPECT_EQ(house(WesternCottage).highest_bidder_name(), "Ivo Tarn") << "he goes up to 4,000";
    EXPECT_EQ(act(Bid, WesternCottage, 4001), 0);
    aldric.wait(15 * Minute);
    EXPECT_EQ(int(house(WesternCottage).state()), Rented);
    EXPECT_TRUE(house(WesternCottage).is_own_house());
    EXPECT_LT(aldric.player.bankBalance, 100'000 - 3800);
    EXPECT_THAT(aldric.texts(), testing::HasSubstr("Western Cottage is yours.")) << "it has cost him something";
    EXPECT_EQ(aldric.last<GameserverMessageCyclopediaStaticHouseData>().cleared_flag_house_ids_size(), 1);

    constexpr int HasHouse = 12;
    EXPECT_EQ(act(Bid, WhitewallCottage, 500), HasHouse);
}

TEST_F(Houses, ThatAreFreeComeToAuctionAndNobodyHasBidUnasked)
{
    for (const char* name : {"Brenna", "Edda Lindqvist", "Fenna", "Garrick", "Quill", "Runa"}) {
        TPeer other(world, name);
        EXPECT_EQ(other.last<GameserverMessageCyclopediaStaticHouseData>().character_houses_value_2(), 0u) << name;
    }

    EXPECT_EQ(int(house(Cabin).state()), Free);
    aldric.wait(10 * Minute);
    ASSERT_EQ(int(house(Cabin).state()), InAuction);
    EXPECT_EQ(act(Bid, Cabin, 100), 0);
    aldric.wait(15 * Minute);
    EXPECT_TRUE(house(Cabin).is_own_house());
}

TEST_F(Houses, AreGivenUpAndHandedOver)
{
    constexpr int GivenUpAlready = 2, NobodyOfThatName = 7;
    EXPECT_EQ(act(Bid, WhitewallCottage, 500), 0);
    aldric.wait(8 * Minute);
    EXPECT_EQ(act(MoveOut, WhitewallCottage), 0);
    EXPECT_EQ(int(house(WhitewallCottage).state()), GivenUp);
    EXPECT_EQ(act(HandOver, WhitewallCottage, 700, "Pip"), GivenUpAlready);
    EXPECT_EQ(act(Stay, WhitewallCottage), 0);
    aldric.wait(2 * Minute);
    EXPECT_EQ(int(house(WhitewallCottage).state()), Rented);

    EXPECT_EQ(act(HandOver, WhitewallCottage, 700, "Nobody"), NobodyOfThatName);
    EXPECT_EQ(act(HandOver, WhitewallCottage, 700, "Pip"), 0);
    aldric.wait(Minute / 2);
    EXPECT_EQ(act(Keep, WhitewallCottage), 0);
    EXPECT_EQ(act(HandOver, WhitewallCottage, 700, "Brenna"), 0);
    aldric.wait(Minute * 3 / 4);
    EXPECT_EQ(int(house(WhitewallCottage).state()), HandedOver) << "the first offer's time is over, not this one's";
    aldric.wait(2 * Minute);
    EXPECT_EQ(house(WhitewallCottage).renter_name(), "Aldric") << "his other character hasn't accepted it";
    EXPECT_EQ(act(HandOver, WhitewallCottage, 700, "Pip"), 0);
    EXPECT_FALSE(house(WhitewallCottage).new_owner_accepted());
    aldric.wait(10 * 1000);
    EXPECT_TRUE(house(WhitewallCottage).new_owner_accepted());
    aldric.wait(Minute);
    EXPECT_EQ(house(WhitewallCottage).renter_name(), "Pip");
}
