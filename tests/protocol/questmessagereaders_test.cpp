#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ServerMessages, Quests)
{
    expectServerMessages({
        {"F0 0100 0700 'Lost' 01", "1:{1:7 2:'Lost' 3:1}"},
        {"F1 0700 01 0900 'Map' 'Find it'", "1:7 2:{1:9 2:'Map' 3:'Find it'}"},
        // News of a single flag, then full lists.
        {"D0 00 0900 'Map' 'Find it'", "3:{1:9 3:'Map' 4:'Find it'}"},
        {"D0 01 05 02 0900 'Lost' 'Map' 'Find it' 0A00 'Lost' 'Key' 'Use it'",
         "1:1 2:5 3:{1:9 2:'Lost' 3:'Map' 4:'Find it'} 3:{1:10 2:'Lost' 3:'Key' 4:'Use it'}"},
        {"D0 01 05 00", "1:1 2:5"},
    });
}

}
