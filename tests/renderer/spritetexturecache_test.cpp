#include "renderer/spritetexturecache.h"
#include "sprites/spriteidentifier.h"

#include <gtest/gtest.h>
#include <QSGTexture>

using namespace velmo::renderer;

namespace {

struct TSizedTexture : QSGTexture {
    TSizedTexture(int side, bool inAtlas) : side(side), inAtlas(inAtlas) {}

    int textureId() const override { return 1; }
    QSize textureSize() const override { return {side, side}; }
    bool hasAlphaChannel() const override { return true; }
    bool hasMipmaps() const override { return false; }
    bool isAtlasTexture() const override { return inAtlas; }
    void bind() override {}

    int side;
    bool inAtlas;
};

velmo::sprites::TAssetSpritesheetIdentifier name(int number)
{
    return {QString::number(number), 1};
}

TSpriteTexturePointer insert(TSpriteTextureCache& cache, int number, int side, bool inAtlas)
{
    const auto texture = std::make_shared<TSpriteTexture>(new TSizedTexture(side, inAtlas), QPoint(), 1);
    cache.insert(name(number), texture);
    return texture;
}

}

TEST(SpriteTextureCache, AFullAtlasLosesItsOldestFifthButNothingThatIsDrawn)
{
    TSpriteTextureCache cache(false);
    const auto drawn = insert(cache, 0, 32, true);
    for (int number = 1; number < 10; ++number) {
        cache.beginFrame();
        insert(cache, number, 32, true);
    }
    cache.lookup(name(1));

    const auto first = insert(cache, 10, 32, false);
    const auto second = insert(cache, 11, 32, false);
    for (int number = 0; number < 12; ++number)
        EXPECT_EQ(bool(cache.lookup(name(number))), number != 2 && number != 3) << number;
    EXPECT_EQ(cache.getUsedCost(), 8u * 32 * 32);
}

TEST(SpriteTextureCache, ATextureOutsideTheAtlasIsMadeAnewWhenThereIsRoom)
{
    TSpriteTextureCache cache(false);
    insert(cache, 0, 32, true);
    const auto loose = insert(cache, 1, 32, false);
    for (int frame = 0; frame <= 50; ++frame) {
        EXPECT_FALSE(loose->stale);
        cache.beginFrame();
        cache.evict(0.2);
    }
    EXPECT_TRUE(loose->stale);
    EXPECT_FALSE(cache.lookup(name(1)));

    const auto replacement = insert(cache, 1, 32, false);
    EXPECT_EQ(cache.lookup(name(1)), replacement);
}

TEST(SpriteTextureCache, TheSoftwareRendererHasABudgetInWhichLargeTexturesCount)
{
    TSpriteTextureCache cache(true);
    for (int number = 0; number <= 256; ++number) {
        cache.beginFrame();
        insert(cache, number, 256, false);
    }
    EXPECT_FALSE(cache.lookup(name(51)));
    EXPECT_TRUE(cache.lookup(name(52)));

    const auto removed = cache.lookup(name(100));
    cache.remove(name(100));
    EXPECT_TRUE(removed->stale);
    EXPECT_EQ(cache.getUsedCost(), 204u * 256 * 256);
}
