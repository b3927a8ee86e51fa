#include "protocol/wirenotation.h"

namespace velmo::protocol {

// A field without objects is FF and before it the number of fields to skip, so FFFF stands for 256 empty fields.

TEST(ServerMessages, FullMap)
{
    expectServerMessages({
        // Above ground: floors 7 to 0, each one field further south-east on the same place of the screen.
        {"64 6400 C800 07 FFFF FFFF FFFF FFFF FFFF FFFF FFFF DFFF",
         "1:{3:{1:{3:{2:255 100:{1:{1:92 2:194 3:7}}} 3:{2:255 100:{1:{1:93 2:199 3:6}}}"
         " 3:{2:255 100:{1:{1:94 2:204 3:5}}} 3:{2:255 100:{1:{1:95 2:209 3:4}}}"
         " 3:{2:255 100:{1:{1:97 2:200 3:3}}} 3:{2:255 100:{1:{1:98 2:205 3:2}}}"
         " 3:{2:255 100:{1:{1:99 2:210 3:1}}} 3:{2:223 100:{1:{1:101 2:201 3:0}}}}}}"
         " 2:{1:100 2:200 3:7}"},
        // Below ground: from two floors above to two floors below.
        {"64 6400 C800 08 FFFF FFFF FFFF FFFF EBFF",
         "1:{3:{1:{3:{2:255 100:{1:{1:94 2:196 3:6}}} 3:{2:255 100:{1:{1:93 2:199 3:7}}}"
         " 3:{2:255 100:{1:{1:92 2:202 3:8}}} 3:{2:255 100:{1:{1:91 2:205 3:9}}}"
         " 3:{2:235 100:{1:{1:91 2:194 3:10}}}}}}"
         " 2:{1:100 2:200 3:8}"},
        {"64 6400 C800 0F FFFF FFFF F3FF",
         "1:{3:{1:{3:{2:255 100:{1:{1:94 2:196 3:13}}} 3:{2:255 100:{1:{1:93 2:199 3:14}}}"
         " 3:{2:243 100:{1:{1:92 2:202 3:15}}}}}}"
         " 2:{1:100 2:200 3:15}"},
    });
}

// A session begins at (10, 8, 7).
TEST(ServerMessages, MapAfterMove)
{
    expectServerMessages({
        {"68 6FFF", "1:{3:{1:{3:{2:111 100:{1:{1:1 2:2 3:7}}}}}}"},
        {"66 6FFF", "1:{3:{1:{3:{2:111 100:{1:{1:20 2:2 3:7}}}}}}"},
        {"65 8FFF", "1:{3:{1:{3:{2:143 100:{1:{1:2 2:1 3:7}}}}}}"},
        {"67 8FFF", "1:{3:{1:{3:{2:143 100:{1:{1:2 2:16 3:7}}}}}}"},
        // Floor 6 was in view already.
        {"BE", "1:{3:{1:{}}}"},
        {"BF FFFF FFFF F3FF", "1:{3:{1:{3:{2:255 100:{1:{1:1 2:1 3:8}}} 3:{2:255 100:{1:{1:0 2:4 3:9}}}"
                              " 3:{2:243 100:{1:{1:4294967295 2:7 3:10}}}}}}"},
    });
}

TEST(ServerMessages, MovesAddUp)
{
    auto translator = makeServerMessageTranslator("64 6400 C800 07 FFFF FFFF FFFF FFFF FFFF FFFF FFFF DFFF"
                                                  "68 6FFF BE BF FFFF FFFF FFFF FFFF FFFF FFFF FFFF DFFF");
    translator.translateMessage();
    translator.translateMessage();
    EXPECT_EQ(translator.currentPosition(), worldmap::TWorldMapCoordinate(99, 200, 7));
    translator.translateMessage();
    EXPECT_EQ(translator.currentPosition(), worldmap::TWorldMapCoordinate(100, 201, 6));
    translator.translateMessage();
    EXPECT_EQ(translator.currentPosition(), worldmap::TWorldMapCoordinate(99, 200, 7));
}

TEST(ServerMessages, FieldData)
{
    expectServerMessages({
        {"69 E803 D007 07 00FF", "1:{3:{1:{3:{100:{1:{1:1000 2:2000 3:7}}}}}} 2:{1:1000 2:2000 3:7}"},
        // Bottom of the stack first. One type 0 may stand among the objects.
        {"69 E803 D007 07 0001 0000 0101 05 01FF",
         "1:{3:{1:{3:{1:{1:256} 1:{1:257 101:{2:5}} 2:1 100:{1:{1:1000 2:2000 3:7}}}}}} 2:{1:1000 2:2000 3:7}"},
    });
    EXPECT_EQ(errorOfServerMessage("69 E803 D007 07 0000 0001 0000 00FF"),
              "field has more than one zero id appearance");
    EXPECT_EQ(errorOfServerMessage("69 E803 D007 07 02FF"), "Skip fields exceeds the number of fields to read");
    EXPECT_EQ(errorOfServerMessage("69 E803 D007 07 0001"), "not enough bytes available");
}

TEST(ServerMessages, SingleObjectsOfTheMap)
{
    expectServerMessages({
        {"6A E803 D007 07 FF 0001", "1:{1:1000 2:2000 3:7} 2:255 3:{1:256}"},
        {"6B E803 D007 07 02 0101 09", "1:{1:1000 2:2000 3:7} 2:2 3:{1:257 101:{2:9}}"},
        // A creature instead of a field, once with its record and once with an object that is no creature.
        {"6B FFFF 05000000 6300 06000000 03 01", "3:{1:99 100:{1:6 2:5 8:3 19:1}}"},
        {"6B FFFF 05000000 0001", "3:{1:256 100:{2:5}}"},
        {"6C E803 D007 07 02", "1:{1:{1:1000 2:2000 3:7} 2:2}"},
        {"6C FFFF 05000000", "2:5"},
        {"6D E803 D007 07 02 E903 D007 07", "1:{1:1000 2:2000 3:7} 2:2 4:{1:1001 2:2000 3:7}"},
        {"6D FFFF 05000000 E903 D007 07", "3:5 4:{1:1001 2:2000 3:7}"},
    });
}

}
