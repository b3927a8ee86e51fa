#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, HuntAnalyser)
{
    expectServerMessages({
        {"CC 00 E8030000", "1:0 2:1000"},
        {"CC 01 E8030000 04", "1:1 2:1000 3:4"},
        {"CC 02 E8030000 04 'Rat'", "1:2 2:1000 3:4 4:'Rat'"},
        {"CC 03 E8030000 04", "1:3 2:1000 3:4"},
        {"CE 2A00", "1:42"},
        {"CF 0101 05 'gold coins'", "1:{1:257 101:{2:5}} 2:'gold coins'"},
        {"D1 'Rat' 0000 2A00 00", "1:{1:'Rat' 2:{4:42}}"},
        {"D1 'Rat' 8800 01 02 03 04 03 02 2B00 0101 05",
         "1:{1:'Rat' 2:{1:136 2:{1:1 2:2 3:3 4:4} 3:3}} 2:{1:43} 2:{1:257 101:{2:5}}"},
    });
}

TEST(ServerMessages, PartyHuntAnalyser)
{
    expectServerMessages({
        {"2B 3C000000 07000000 01 00 00", "1:60 2:7 3:1"},
        {"2B 3C000000 07000000 01 01 08000000 01 FFFFFFFFFFFFFFFF 0200000000000000 0300000000000000 0400000000000000 "
         "01 01 08000000 'Ann'",
         "1:60 2:7 3:1 4:{1:8 2:1 3:18446744073709551615 4:2 5:3 6:4} 5:{1:8 2:'Ann'}"},
    });
}

}
