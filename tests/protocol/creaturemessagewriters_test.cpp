#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ClientMessages, CreaturesAndParty)
{
    expectClientMessages({
        {141, "1:7", "8D 07000000"},
        {142, "1:7", "8E 07000000"},
        {238, "1:7", "EE 07000000"},
        {163, "1:7", "A3 07000000"},
        {164, "1:7", "A4 07000000"},
        {165, "1:7", "A5 07000000"},
        {166, "1:7", "A6 07000000"},
        {167, "", "A7"},
        {168, "1:1", "A8 01"},
    });
}

}
