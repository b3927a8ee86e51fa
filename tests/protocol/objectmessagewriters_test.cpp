#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ClientMessages, Objects)
{
    expectClientMessages({
        {119, "1:{1:42 2:3}", "77 2A00 03"},
        {120, "1:{1:{1:{1:32000 2:31000 3:7} 2:1}} 2:{1:3031} 3:{2:{1:3}} 4:100",
         "78 007D 1879 07 D70B 01 FFFF 0300 00 64"},
        {130, "1:{3:{1:3 2:7}} 2:{1:42} 3:2", "82 FFFF 4300 07 2A00 07 02"},
        {130, "1:{3:{1:3 2:7}} 2:{1:42}", "82 FFFF 4300 07 2A00 07 00"},
        {131, "1:{2:{1:5}} 2:{1:42} 3:{1:{1:{1:32000 2:31000 3:7} 2:1}} 4:{1:43}",
         "83 FFFF 0500 00 2A00 05 007D 1879 07 2B00 01"},
        {132, "1:{6:1} 2:{1:42 2:3} 3:7", "84 FFFF 0000 00 2A00 03 07000000"},
        {133, "1:{2:{1:5}} 2:{1:42}", "85 FFFF 0500 00 2A00 05"},
        {139, "1:{2:{1:5}} 2:{1:42}", "8B FFFF 0500 00 2A00 05"},
        {140, "1:{2:{1:5}} 2:{1:42}", "8C FFFF 0500 00 2A00 05"},
        {203, "1:{1:32000 2:31000 3:7}", "CB 007D 1879 07"},
        {231, "1:7", "E7 07000000"},
        {243, "1:{1:42 2:3} 1:{1:43}", "F3 02 2A00 03 2B00 00"},
    });
}

// The kind decides what names the object or the player.
TEST(ClientMessages, Inspecting)
{
    expectClientMessages({
        {205, "1:0 2:{2:{1:5}} 3:{1:42}", "CD 00 FFFF 0500 00"},
        {205, "1:1 3:{1:42 2:3}", "CD 01 2A00 03"},
        {205, "1:2 4:1 5:6", "CD 02 01 06"},
        {205, "1:3 3:{1:42 2:3}", "CD 03 2A00 03"},
        {205, "1:7", "CD 07"},
        {206, "1:7 2:0", "CE 00"},
        {206, "1:7 2:1", "CE 01 07000000"},
        {206, "1:7 2:5", "CE 05 07000000"},
        {206, "1:7 2:6", "CE 06"},
    });
}

TEST(ClientMessages, EditedTexts)
{
    expectClientMessages({
        {137, "1:7 2:'Hi'", "89 07000000 'Hi'"},
        {138, "1:2 2:7 3:'Ann'", "8A 02 07000000 'Ann'"},
    });
}

// The server would take entries beyond the number before them for the next field.
TEST(ClientMessages, ListsEndWhereTheirNumberEnds)
{
    std::string objects, objectBytes = "F3 FF";
    for (int index = 0; index < 300; ++index)
        objects += "1:{1:42 2:3} ";
    for (int index = 0; index < 255; ++index)
        objectBytes += " 2A00 03";

    std::string types = "1:1", typeBytes = "91 01 FFFF";
    for (int index = 0; index < 0x10001; ++index)
        types += " 2:42";
    for (int index = 0; index < 0xFFFF; ++index)
        typeBytes += " 2A00";

    expectClientMessages({
        {243, objects.c_str(), objectBytes.c_str()},
        {145, types.c_str(), typeBytes.c_str()},
    });
}

}
