#include "renderer/resourcespritesmanager.h"

#include <gtest/gtest.h>

using namespace velmo::sprites;

TEST(ResourceSpritesManager, CentresEveryIconOfTheBundle)
{
    TResourceSpritesManager manager;
    for (int id = int(EResourceSprite::Npc); id <= int(EResourceSprite::HouseStatus); ++id)
        EXPECT_EQ(manager.getSpriteRectCenteredAt(EResourceSprite(id), {100.5, 50}), QRect(91, 41, 19, 19)) << id;

    manager.registerResourceImage(":/missing.png", EResourceSprite::Raid);
    EXPECT_TRUE(manager.getSpriteRectCenteredAt(EResourceSprite::Raid, {}).isEmpty());
    EXPECT_THROW(manager.getSpriteRectCenteredAt(EResourceSprite(1), {}), std::out_of_range);
}
