#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ClientMessages, Chat)
{
    expectClientMessages({
        // Some modes name a channel or a receiver.
        {150, "1:1 2:5 3:'Ann' 4:'hi'", "96 01 'hi'"},
        {150, "1:7 2:5 3:'Ann' 4:'hi'", "96 07 0500 'hi'"},
        {150, "1:14 2:5 3:'Ann' 4:'hi'", "96 0E 0500 'hi'"},
        {150, "1:5 2:5 3:'Ann' 4:'hi'", "96 05 'Ann' 'hi'"},
        {150, "1:16 2:5 3:'Ann' 4:'hi'", "96 10 'Ann' 'hi'"},
        {151, "", "97"},
        {152, "1:5", "98 0500"},
        {153, "1:5", "99 0500"},
        {154, "1:'Ann'", "9A 'Ann'"},
        {155, "", "9B"},
        {156, "1:'Hi'", "9C 'Hi'"},
        {158, "", "9E"},
        {170, "", "AA"},
        {171, "1:'Ann' 2:5", "AB 'Ann' 0500"},
        {172, "1:'Ann' 2:5", "AC 'Ann' 0500"},
    });
}

}
