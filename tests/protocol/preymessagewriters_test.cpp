#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ClientMessages, PreysAndQuests)
{
    expectClientMessages({
        {235, "1:1 2:0 3:4", "EB 01 00"},
        {235, "1:1 2:2 3:4", "EB 01 02 04"},
        {235, "1:1 2:4 4:7", "EB 01 04 0700"},
        {235, "1:1 2:5 5:2", "EB 01 05 02"},
        {186, "1:1 2:0 3:1 4:7", "BA 01 00"},
        {186, "1:1 2:3 3:1 4:7", "BA 01 03 01 0700"},
        {240, "", "F0"},
        {241, "1:7", "F1 0700"},
        {208, "1:9 1:10", "D0 02 0900 0A00"},
    });
}

}
