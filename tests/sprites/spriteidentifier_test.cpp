#include "sprites/spriteidentifier.h"

#include <gtest/gtest.h>

using namespace velmo::sprites;

TEST(SpriteIdentifier, EqualOnesNameTheSamePicture)
{
    const auto tile = [](EMinimapTileImage image, float scale) {
        return std::make_unique<TMinimapTileSpritesheetIdentifier>(velmo::worldmap::TWorldMapCoordinate(256, 512, 7),
                                                                   image, scale);
    };
    const auto asset = [](float scale) { return std::make_unique<TAssetSpritesheetIdentifier>("map.png", scale); };
    const auto resource = [](int width) {
        return std::make_unique<TImageResourceSpriteIdentifier>(":/a.png", QRect(0, 0, width, 8));
    };
    const auto tinted = [&](float scale, const QColor& color) {
        return std::make_unique<TEffectWrapperSpritesheetIdentifier>(asset(scale), ESpriteEffect::Tint, color);
    };
    const struct {
        std::unique_ptr<ISpriteIdentifier> a, b;
        bool equal;
    } cases[] = {
        {tile(EMinimapTileImage::Color, 0.0f), tile(EMinimapTileImage::Color, -0.0f), true},
        {tile(EMinimapTileImage::Color, 1), tile(EMinimapTileImage::UnexploredMask, 1), false},
        {asset(1), asset(0.5f), true},
        {asset(1), resource(8), false},
        {resource(8), resource(8), true},
        {resource(8), resource(9), false},
        {tinted(1, Qt::red), tinted(0.5f, Qt::red), true},
        {tinted(1, Qt::red), tinted(1, Qt::blue), false},
    };
    for (const auto& c : cases) {
        const auto line = &c - cases;
        EXPECT_EQ(spriteIdentifiersEqual(*c.a, *c.b), c.equal) << line;
        EXPECT_EQ(spriteIdentifierHash(*c.a) == spriteIdentifierHash(*c.b), c.equal) << line;
        EXPECT_TRUE(spriteIdentifiersEqual(*c.a, *c.a->clone())) << line;
    }
}
