#include "sprites/spritesheetsmetadatamanager.h"

#include <gmock/gmock.h>

using namespace velmo::sprites;

TEST(SpritesheetsMetadataManager, FindsTheSheetOfASprite)
{
    TSpritesheetsMetadataManager sheets;
    sheets.addSpritesheet("second", 145, 216, 1);
    sheets.addSpritesheet("first", 1, 144, 0);
    sheets.addSpritesheet("after a gap", 300, 335, 3);
    EXPECT_THAT(sheets.getSpritesheetIDs(), testing::ElementsAre("first", "second", "after a gap"));

    const struct {
        quint32 sprite;
        const char* sheet;
    } cases[] = {{144, "first"},
                 {145, "second"},
                 {150, "second"},
                 {250, "after a gap"},
                 {336, "invalid_spritesheet_id"},
                 {337, "invalid_spritesheet_id"},
                 {1, "first"}};
    for (const auto& c : cases)
        EXPECT_EQ(sheets.getSpritesheetIDForSprite(c.sprite), c.sheet) << c.sprite;

    EXPECT_THROW(sheets.addSpritesheet("first", 900, 901, 0), std::invalid_argument);
    EXPECT_EQ(sheets.getSpritesheetIDForSprite(900), "invalid_spritesheet_id");
}

TEST(SpritesheetsMetadataManager, KnowsWhereASpriteLies)
{
    const struct {
        int type;
        quint32 index;
        QRect rect;
    } cases[] = {
        {0, 143, {352, 352, 32, 32}},
        {1, 13, {32, 64, 32, 64}},
        {2, 6, {0, 32, 64, 32}},
        {3, 7, {64, 64, 64, 64}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(calculateSpriteRectInSpritesheet({"sheet", 1000, 2000, c.type}, 1000 + c.index), c.rect) << c.type;
}
