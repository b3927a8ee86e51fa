#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, Dialogs)
{
    expectServerMessages({
        {"ED 0A 'Done'", "1:10 2:'Done'"},
        {"E0 02 'Failed'", "1:2 2:'Failed'"},
        {"FE 01 'Bought'", "1:1 2:'Bought'"},
        {"FA 07000000 'Ask' 'Sure?' 02 'Yes' 0A 'No' 0B 01 'Now' 01 01 00 01",
         "1:7 2:'Ask' 3:'Sure?' 4:{1:'Yes' 2:10} 4:{1:'No' 2:11} 5:{1:'Now' 2:1} 6:1 7:0 8:1"},
        {"FA 07000000 '' '' 00 00 09 08 00", "1:7 2:'' 3:'' 6:9 7:8 8:0"},
        {"CA 01 00 01 00 01 01 0100 'Ann' 0000 0200 'Red' 'Blue' 0100 'Green'",
         "1:{1:1 2:0 3:1 4:0 5:1 6:1 7:'Ann' 9:'Red' 9:'Blue' 10:'Green'}"},
    });
}

}
