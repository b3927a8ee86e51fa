#include "protocol/wirenotation.h"

namespace velmo::protocol {

// Decimals are a number of places and a value that counts from 7FFFFFFF.

TEST(ServerMessages, Login)
{
    expectServerMessages({
        {"04 05000000 3200 02 63000080 00 09000080 01 FAFFFF7F", "1:5 2:50 3:1.0 4:10.0 5:-0.5"},
        {"0B 'key'", "1:'key'"},
        {"14 'no'", "1:'no'"},
        {"15 'so'", "1:'so'"},
        {"16 0000 09", "1:'' 2:9"},
        {"17 05000000 3200 02 63000080 00 09000080 01 FAFFFF7F 01 00 01 'http' 1900 04 00",
         "1:5 2:50 3:1.0 4:10.0 5:-0.5 6:1 7:0 8:1 9:'http' 10:25 12:4 13:0 14:0"},
        {"17 05000000 3200 02 63000080 00 09000080 01 FAFFFF7F 00 01 00 'http' 1900 04 01 CEFFFFFF 4B",
         "1:5 2:50 3:1.0 4:10.0 5:-0.5 6:0 7:1 8:0 9:'http' 10:25 12:4 13:1 14:-50 15:75"},
        {"1F 01020304 05", "1:67305985 2:5"},
    });
}

TEST(ServerMessages, Connection)
{
    expectServerMessages({
        {"0A", ""},
        {"0F", ""},
        {"1D", ""},
        {"1E", ""},
        {"BC", ""},
        {"28 00 64 01", "1:0 2:100 3:1"},
        {"28 01 00", "1:1 3:0"},
        {"B6 F401", "1:500"},
    });
}

}
