#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, RewardWall)
{
    expectServerMessages({
        {"DE 01", "1:1"},
        {"E3", ""},
        // A running streak has a deadline, an expired one only costs jokers.
        {"E2 01 E8030000 03 00 00 0700", "1:1 2:1000 3:3 4:0 6:0 9:7"},
        {"E2 01 E8030000 03 00 01 0500 0700", "1:1 2:1000 3:3 4:0 6:1 8:5 9:7"},
        {"E2 00 E8030000 03 02 'Full' 02 D0070000 0500 0700", "1:0 2:1000 3:3 4:2 5:'Full' 6:2 7:2000 8:5 9:7"},
        {"E2 01 E8030000 03 00 03 0700", "1:1 2:1000 3:3 4:0 6:3 9:7"},
        {"E5 00", ""},
        {"E5 01 E8030000 01 'Collected' 0700", "1:{1:1000 2:1 3:'Collected' 4:7}"},
    });
}

TEST(ServerMessages, DailyRewards)
{
    expectServerMessages({
        // Objects to pick from for one account, fixed content for the other; an unknown kind of content is skipped.
        {"E4 01 01 02 02 2A00 'Potion' 64000000 2B00 'Rune' C8000000 "
         "02 05 01 2C00 'Door' 01 02 03 09 02 04 03 2C01 "
         "01 'Healing' 02 05",
         "1:{1:{1:1 2:2 3:{1:{1:42} 2:'Potion' 3:100} 3:{1:{1:43} 2:'Rune' 3:200}} "
         "2:{1:2 3:{1:{1:44} 2:'Door' 4:1} 4:7 5:300}} 2:{1:'Healing' 2:2} 3:5"},
        {"E4 01 03 02 00 00 02", "1:{1:{1:3} 2:{1:2 4:0 5:0}} 3:2"},
    });
}

}
