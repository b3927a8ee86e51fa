#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, LightAndTime)
{
    expectServerMessages({
        {"82 FA D7", "1:250 2:215"},
        {"EF 17 3B", "1:23 2:59"},
    });
}

// The start is always the field (1000, 2000, 7).
TEST(ServerMessages, GraphicalEffects)
{
    expectServerMessages({
        {"83 E803 D007 07 00", ""},
        {"83 E803 D007 07 03 05 00", "1:{1:5 104:{1:{1:1000 2:2000 3:7} 2:0}}"},
        // A delay counts for the next effect only.
        {"83 E803 D007 07 02 2C01 03 05 03 06 00",
         "1:{1:5 104:{1:{1:1000 2:2000 3:7} 2:300}} 1:{1:6 104:{1:{1:1000 2:2000 3:7} 2:0}}"},
        // Steps add up, and rows are 18 fields wide.
        {"83 E803 D007 07 01 11 03 05 01 01 03 05 00",
         "1:{1:5 104:{1:{1:1017 2:2000 3:7} 2:0}} 1:{1:5 104:{1:{1:1000 2:2001 3:7} 2:0}}"},
        {"83 E803 D007 07 01 FF 01 FF 03 05 00", "1:{1:5 104:{1:{1:1006 2:2028 3:7} 2:0}}"},
        // Missiles fly from the cursor or to it.
        {"83 E803 D007 07 04 09 FF 02 05 09 FF 02 00", "1:{1:9 105:{1:{1:1000 2:2000 3:7} 2:{1:999 2:2002 3:7}}} "
                                                       "1:{1:9 105:{1:{1:999 2:2002 3:7} 2:{1:1000 2:2000 3:7}}}"},
        {"83 E803 D007 07 07 03 05 00", "1:{1:5 104:{1:{1:1000 2:2000 3:7} 2:0}}"},
        {"84 E803 D007 07 05", "1:{1:5 104:{1:{1:1000 2:2000 3:7}}}"},
    });
}

}
