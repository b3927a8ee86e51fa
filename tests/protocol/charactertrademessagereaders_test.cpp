#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, CharacterTradeByKind)
{
    expectServerMessages({
        {"80 00 'Ann' 6400 0E 0000 2A00 01 E8030000 D0070000 3900 02 'Adult' 01 'Rich' 00",
         "1:0 2:{1:'Ann' 2:100 3:4 4:1 5:{4:42} 6:1 7:1000 8:2000 9:57 10:{1:'Adult' 2:1} 10:{1:'Rich' 2:0}}"},
        {"80 01 0100 2A00 05000000", "1:1 3:{1:{1:42 2:5}}"},
        {"80 02 0100 2A00 05000000", "1:2 3:{1:{1:42 2:5}}"},
        {"80 03 01 02 'Charms' 0100 0700 'Wound'", "1:3 4:{1:{1:2 2:'Charms' 3:{1:7 2:'Wound'}}}"},
        {"80 04 3200 01 'Too young'", "1:4 5:{1:'Too young' 2:50}"},
        {"80 05", "1:5"},
    });
}

}
