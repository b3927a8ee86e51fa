#include "renderer/resourcespritesmanager.h"

#include <gtest/gtest.h>
#include <QImage>
#include <QTemporaryDir>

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

TEST(ResourceSpritesManager, TakesOnlyTheFirstPictureOfARow)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("icon.png");
    TResourceSpritesManager manager;
    const struct {
        EResourceSprite id;
        QSize image;
        QRect icon;
    } cases[] = {
        {EResourceSprite::Raid, {20, 30}, {90, 85, 20, 30}},
        {EResourceSprite::Player, {30, 20}, {85, 90, 30, 20}},
        {EResourceSprite::MinimapMarkers, {200, 10}, {95, 95, 10, 10}},
        {EResourceSprite::HouseStatus, {60, 20}, {90, 90, 20, 20}},
    };
    for (const auto& c : cases) {
        QImage image(c.image, QImage::Format_RGB32);
        image.fill(Qt::white);
        ASSERT_TRUE(image.save(path));
        manager.registerResourceImage(path, c.id);
        EXPECT_EQ(manager.getSpriteRectCenteredAt(c.id, {100, 100}), c.icon) << int(c.id);
    }
}
