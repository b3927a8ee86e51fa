#include "appearances/appearanceinstancespriteinfo.h"
#include "appearancesfile.h"
#include "sprites/spritefromspritesheetinfo.h"

#include <gmock/gmock.h>

using namespace velmo::appearances;
using testing::ElementsAre;
using velmo::animation::EAnimationLoopType;
using velmo::protobuf::appearances::SpriteInfo;

namespace {

std::shared_ptr<const TAppearanceTypeSpritesInfo> make(const SpriteInfo& message)
{
    return makeAppearanceTypeSpritesInfo(message, *TAppearancesFile().sheets);
}

std::vector<quint32> idsOf(const TAppearanceTypeSpritesInfo& info, const TSpritePattern& pattern, quint32 layer)
{
    std::vector<quint32> ids;
    for (const auto& sprite : info.getPhaseSprites(pattern, layer))
        ids.push_back(sprite->spriteId);
    return ids;
}

}

TEST(AppearanceTypeSpritesInfo, OrdersLayersPatternsAndPhases)
{
    SpriteInfo message;
    message.set_pattern_width(2);
    message.set_pattern_height(2);
    message.set_pattern_depth(1);
    message.set_layers(2);
    TAppearancesFile::addSprites(message, 1, 2);

    const auto info = make(message);
    EXPECT_THAT(idsOf(*info, {0, 0, 0}, 0), ElementsAre(1, 9));
    EXPECT_THAT(idsOf(*info, {1, 0, 0}, 1), ElementsAre(4, 12));
    EXPECT_THAT(idsOf(*info, {0, 1, 0}, 0), ElementsAre(5, 13));
    EXPECT_THAT(idsOf(*info, {0, 0, 1}, 0), ElementsAre(9, 0));
    EXPECT_EQ(info->sprites.front()->rect, QRect(0, 0, 32, 32));

    EXPECT_THAT(idsOf(*TAppearanceTypeSpritesInfo::fallback(), {}, 0), ElementsAre(0));
    EXPECT_THAT(idsOf(TAppearanceTypeSpritesInfo(), {}, 0), ElementsAre());
}

TEST(AppearanceTypeSpritesInfo, SharesThePicturesOfAPattern)
{
    SpriteInfo message;
    message.set_pattern_width(2);
    message.set_pattern_height(1);
    message.set_pattern_depth(1);
    message.set_layers(1);
    TAppearancesFile::addSprites(message, 1);

    const auto info = make(message);
    EXPECT_EQ(info->getSpriteInfos({1, 0, 0}), info->getSpriteInfos({1, 0, 0}));
    EXPECT_EQ(info->getSpriteInfos({1, 0, 0})->front()->hash(), 2u);
    EXPECT_EQ(info->getSpriteInfos({0, 0, 0})->front()->hash(), 1u);
    // Beyond the sizes there is nothing, not the picture of another pattern.
    EXPECT_EQ(info->getSpriteInfos({0, 1, 0})->front()->hash(), 0u);
}

TEST(AppearanceTypeSpritesInfo, KnowsTheBodyForEachDirection)
{
    SpriteInfo message;
    message.set_pattern_width(3);
    auto* const box = message.add_bounding_box_per_direction();
    box->set_x(4);
    box->set_width(10);
    box->set_height(20);
    const auto info = make(message);
    EXPECT_EQ(info->getBoundingRect(0), QRect(4, 0, 10, 20));
    EXPECT_EQ(info->getBoundingRect(2), QRect(0, 0, 32, 32));

    const struct {
        quint32 square;
        QRect rect;
    } cases[] = {{24, {40, 40, 24, 24}}, {100, {0, 0, 64, 64}}};
    for (const auto& c : cases) {
        SpriteInfo square;
        square.set_pattern_width(1);
        square.set_bounding_square(c.square);
        EXPECT_EQ(make(square)->getBoundingRect(0), c.rect) << c.square;
    }
}

TEST(AppearanceTypeSpritesInfo, ReadsTheAnimation)
{
    SpriteInfo message;
    EXPECT_FALSE(make(message)->isAnimated);
    auto& file = *message.mutable_animation();
    EXPECT_FALSE(make(message)->isAnimated) << "an animation without phases";

    file.set_synchronized(true);
    file.set_random_start_phase(true);
    file.set_loop_count(5);
    for (const auto& [minimum, maximum] : {std::pair(100, 100), std::pair(50, 150)}) {
        auto* const phase = file.add_sprite_phase();
        phase->set_duration_min(quint32(minimum));
        phase->set_duration_max(quint32(maximum));
    }
    const auto info = make(message);
    EXPECT_TRUE(info->isAnimated);
    EXPECT_TRUE(info->animation.synchronized);
    EXPECT_FALSE(info->animation.randomStartPhase);
    EXPECT_EQ(info->animation.loopType, EAnimationLoopType::PingPong);
    EXPECT_EQ(info->animation.loopCount, 0u);
    EXPECT_EQ(info->animation.getTotalMinimumDuration(), 150);
    EXPECT_EQ(info->animation.getTotalMaximumDuration(), 250);

    file.set_loop_type(velmo::protobuf::shared::ANIMATION_LOOP_TYPE_COUNTED);
    EXPECT_EQ(make(message)->animation.loopCount, 5u);
}
