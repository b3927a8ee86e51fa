#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, Buddies)
{
    expectServerMessages({
        {"D2 07000000 'Ann' 'A friend' 03000000 01 02 02 01 05", "1:{1:7 2:'Ann' 3:'A friend' 4:3 5:1 6:2 7:1 7:5}"},
        {"D3 07000000 01", "1:{1:7 6:1}"},
        {"D4 02 01 'Guild' 01 02 'Foes' 00 03", "1:{1:1 2:'Guild' 3:1} 1:{1:2 2:'Foes' 3:0} 2:3"},
    });
}

TEST(ServerMessages, Highscores)
{
    expectServerMessages({
        {"B1 01", "1:1"},
        {"B1 00 02 'Ost' 'West' 'Ost' 02 00 03 FF 02 FFFFFFFF 'All' 04000000 'Druids' 04000000 01 05 'Magic' 05 0200 "
         "6400 01 15000000 'Ann' 'Sage' 0E 'West' 6400 01 00E40B5402000000 FF 01 01 E8030000",
         "1:0 2:'Ost' 2:'West' 3:'Ost' 4:0 4:3 5:-1 6:{1:-1 2:'All'} 6:{1:4 2:'Druids'} 7:4 8:{1:5 2:'Magic'} 9:5 10:2 "
         "11:100 12:{1:21 2:'Ann' 3:'Sage' 4:4 5:1 6:'West' 7:100 8:1 9:10000000000} 13:-1 14:1 15:1 16:1000"},
    });
}

TEST(ServerMessages, FriendSystemByKind)
{
    expectServerMessages({
        // Only the general error has a text.
        {"74 00 00", "1:0 2:{1:0}"},
        {"74 00 01 'Late'", "1:0 2:{1:1 2:'Late'}"},
        {"74 00 02", "1:0 2:{1:2}"},
        {"74 01", "1:1"},
        {"74 02 0100 07000000 08000000 'Ann' 01 'Sage' 'Ost' 'Druid' 6400 0000 2A00 03 E8030000",
         "1:2 3:{1:{1:7 2:8 3:'Ann' 4:1 5:'Sage' 6:'Ost' 7:'Druid' 8:100 10:{4:42} 11:1} 2:1000 3:3}"},
        {"74 03 0100 01 07000000 'Ann' 01 'Sage' 'Bob' E8030000",
         "1:3 4:{1:{1:7 3:'Ann' 4:1 5:'Sage' 11:1} 2:1000 3:1 4:'Bob'}"},
        {"74 04 0100 07000000 'Ann' E8030000", "1:4 5:{1:{1:7 3:'Ann' 4:1} 2:1000}"},
        {"74 06 01 03000000 'Old' 'Ten years' 01 00", "1:6 7:{1:3 2:'Old' 3:'Ten years' 4:1 5:0}"},
        {"74 07", "1:7"},
        {"74 08 01 02 01 00 01", "1:8 8:{1:2 2:1 3:0 4:1}"},
        {"74 09", "1:9"},
    });
}

TEST(ServerMessages, FriendAccountSearch)
{
    expectServerMessages({
        // One byte before the characters is about all of them.
        {"74 05 07000000 01 00 00 01 02 08000000 'Ann' 01 'Sage' 'Ost' 'Druid' 6400 00 0000 2A00 "
         "09000000 'Bob' 00 '' 'Ost' 'Knight' 0800 01 0000 2B00",
         "1:5 6:{1:0 4:1 5:0 6:7 10:{2:8 3:'Ann' 4:1 5:'Sage' 6:'Ost' 7:'Druid' 8:100 9:0 10:{4:42} 11:1} "
         "10:{2:9 3:'Bob' 4:0 5:'' 6:'Ost' 7:'Knight' 8:8 9:1 10:{4:43} 11:1}}"},
        {"74 05 07000000 00 01 01 01 E8030000 00 'Squire' 01 03000000 'Old' 00 00",
         "1:5 6:{1:1 2:1 3:0 4:0 5:1 6:7 7:1000 8:'Squire' 9:{1:3 2:'Old'}}"},
    });
}

}
