#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, Notices)
{
    expectServerMessages({
        {"75 09", "1:9"},
        {"96 05000000 0201 03 FF00 'Dear' 'Ann' 01 'today'",
         "1:5 2:{1:258 102:{2:3}} 3:255 4:'Dear' 5:'Ann' 6:'today' 7:1"},
        {"97 02 05000000 'Ann'", "1:2 2:5 3:'Ann'"},
        {"98 05000000 01", "1:5 2:1"},
        {"C9", ""},
        {"DC 07", "1:7"},
    });
}

}
