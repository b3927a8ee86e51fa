#include "protocol/wirenotation.h"

namespace velmo::protocol {

TEST(ClientMessages, Bestiary)
{
    expectClientMessages({
        {42, "1:7 2:1", "2A 0700 01"},
        {225, "", "E1"},
        {226, "1:0 2:'Bird' 3:7", "E2 00 'Bird'"},
        {226, "1:1 2:'Bird' 3:7 3:8", "E2 01 0200 0700 0800"},
        {226, "1:2 2:'Bird'", "E2 02"},
        {227, "1:7", "E3 0700"},
        {228, "1:3 2:0 3:7", "E4 03 00"},
        {228, "1:3 2:1 3:7", "E4 03 01 0700"},
    });
}

TEST(ClientMessages, CharacterInfoAndAnalyser)
{
    expectClientMessages({
        // Deaths and kills come in pages.
        {229, "1:7 2:0 3:23 4:2", "E5 07000000 00"},
        {229, "1:7 2:3 3:23 4:2", "E5 07000000 03 1700 0200"},
        {229, "1:7 2:4 3:23 4:2", "E5 07000000 04 1700 0200"},
        {43, "1:0 2:1", "2B 00"},
        {43, "1:1 2:1", "2B 01 01"},
        {43, "1:2 3:{1:42 2:100}", "2B 02 0100 2A00 64000000"},
    });
}

TEST(ClientMessages, HousesAndMap)
{
    expectClientMessages({
        {173, "1:0 2:'Port' 3:11", "AD 00 'Port'"},
        {173, "1:1 3:11 4:4294967296", "AD 01 0B000000 0000000001000000"},
        {173, "1:2 3:11 5:1000", "AD 02 0B000000 E8030000"},
        {173, "1:3 3:11 4:5 5:1000 6:'Ann'", "AD 03 0B000000 E8030000 'Ann' 0500000000000000"},
        {173, "1:4 3:11 4:5", "AD 04 0B000000"},
        // The sub-area wins over the area, whose donation keeps its low 32 bits.
        {219, "1:9 2:3 3:5", "DB 00 0900"},
        {219, "2:3 3:4294968296", "DB 01 0300 E8030000"},
        {219, "", "DB"},
    });
}

}
