#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ClientMessages, DialogsAndOptions)
{
    expectClientMessages({
        {249, "1:7 2:10 3:1", "F9 07000000 0A 01"},
        {202, "1:{1:1 2:0 3:1 4:0 5:1 6:1 7:'Ann' 9:'Red' 9:'Blue' 10:'Green'}",
         "CA 01 00 01 00 01 01 0100 'Ann' 0000 0200 'Red' 'Blue' 0100 'Green'"},
        {202, "", "CA 000000000000 0000 0000 0000 0000"},
        {224, "1:7 2:1", "E0 07000000 01"},
    });
}

TEST(ClientMessages, Reports)
{
    expectClientMessages({
        {230, "1:0 2:'Hole' 3:{1:32000 2:31000 3:7}", "E6 00 'Hole' 007D 1879 07"},
        {230, "1:0 2:'Hole' 4:{1:'Ann' 2:'Helo'}", "E6 00 'Hole' 0000 0000 00"},
        {230, "1:1 2:'Hello' 4:{1:'Ann' 2:'Helo'}", "E6 01 'Hello' 'Ann' 'Helo'"},
        {230, "1:2 2:'Slow'", "E6 02 'Slow'"},
        {242, "1:0 2:3 3:'Ann' 4:'Rude' 5:'Fool' 6:7 7:8", "F2 00 03 'Ann' 'Rude' 'Fool'"},
        {242, "1:1 2:3 3:'Ann' 4:'Rude' 5:'Fool' 6:7 7:8", "F2 01 03 'Ann' 'Rude' 'Fool' 07000000"},
        {242, "1:2 2:3 3:'Ann' 4:'Rude' 5:'Fool' 6:7 7:8", "F2 02 03 'Ann' 'Rude'"},
        {242, "1:3 2:3 3:'Ann' 4:'Rude' 5:'Fool' 6:7 7:8", "F2 03 03 'Ann' 'Rude' 'Fool' 08000000"},
    });
}

}
