#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ClientMessages, MarketAndImbuing)
{
    expectClientMessages({
        {209, "", "D1"},
        {244, "", "F4"},
        {245, "1:42", "F5 2A00"},
        {246, "1:1 2:42 3:10 4:100 5:1", "F6 01 2A00 0A00 64000000 01"},
        {247, "1:{1:999 2:3}", "F7 E7030000 0300"},
        {248, "1:{1:999 2:3} 2:10", "F8 E7030000 0300 0A00"},
        {213, "1:2 2:5 3:1", "D5 02 05000000 01"},
        {214, "1:2", "D6 02"},
        {215, "", "D7"},
    });
}

}
