#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, Trade)
{
    expectServerMessages({
        // Every offer has one byte of details, which counts for some types only.
        {"7A 'Sam' DB0B 'gold' 0400 0101 0A 'Arrow' 01000000 02000000 03000000 0201 03 'Wine' 01000000 02000000 "
         "00000000"
         " 0301 01 'Bag' 01000000 02000000 00000000 0001 00 'Axe' 01000000 00000000 03000000",
         "1:'Sam' 2:{1:{1:257 101:{2:10}} 2:'Arrow' 3:1 4:3 5:2} 2:{1:{1:258 102:{2:3}} 2:'Wine' 3:1 4:0 5:2}"
         " 2:{1:{1:259} 2:'Bag' 3:1 4:0 5:2} 2:{1:{1:256} 2:'Axe' 3:1 4:3 5:0} 3:3035 4:'gold'"},
        {"7B FFFFFFFFFFFFFFFF 01 0001 FF", "1:{1:256 2:255}"},
        {"7C", ""},
        {"7D 'Ann' 02 0001 0101 05", "1:'Ann' 2:{1:256} 2:{1:257 101:{2:5}}"},
        {"7E 'Bob' 00", "1:'Bob'"},
        {"7F", ""},
    });
}

TEST(ServerMessages, Inspection)
{
    expectServerMessages({
        {"76 00 05 01 'Axe' 0001 02 0A00 0B00 01 'Weight' '9 oz'",
         "1:0 2:5 3:{1:{1:256} 2:'Axe' 3:10 3:11 4:{1:'Weight' 2:'9 oz'}}"},
        {"76 01 05 01 06 'Axe' 0001 00 00 'Ann' 1500 01020304 01 01 'Level' '8'",
         "1:1 2:5 3:{1:{1:256} 2:'Axe' 5:6} 3:{2:'Ann' 4:{1:'Level' 2:'8'} 6:{1:21 2:{1:1 2:2 3:3 4:4} 3:1}}"},
    });
}

}
