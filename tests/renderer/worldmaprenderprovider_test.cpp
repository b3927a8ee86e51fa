#include "renderer/map/worldmappicker.h"
#include "renderer/projection.h"
#include "renderer/scene.h"

#include <gmock/gmock.h>

using namespace velmo::appearances;
using namespace velmo::renderer;
using namespace velmo::worldmap;
using testing::ElementsAre;
using velmo::config::EClientOption;
using enum TSceneAssets::EObject;
using enum TSceneAssets::EEffect;

namespace {

/// Looking north.
constexpr quint32 WalkerSprite = 30;

/// Of a new frame, from back to front.
std::vector<quint32> drawnSprites(TScene& scene)
{
    scene.prepareFrame();
    std::vector<quint32> ids;
    for (const auto& draw : scene.provider->getDrawList())
        if (const auto* sprite = dynamic_cast<const TSpritesheetAppearanceInstanceSpriteInfo*>(draw.spriteInfo.get()))
            ids.push_back(sprite->getSpriteId());
    return ids;
}

/// Without clouds, and with darkness as dark as it is.
void usePlainLight(TScene& scene)
{
    scene.options->setFloatOption(EClientOption::LightAmbientLevel, 0);
    scene.options->setFloatOption(EClientOption::LightAttenuationCloudsIndoor, 1);
    scene.options->setFloatOption(EClientOption::LightLevelSeparatorLevel, 0.5f);
}

int redAt(TScene& scene, const TWorldMapCoordinate& field)
{
    scene.prepareFrame();
    return qRound(scene.provider->getLightMap()->getColorAt(field)->x());
}

}

TEST(RenderVolume, LeavesOutWhatCoversThePlayerOrHisNeighbours)
{
    const struct {
        const char* what;
        TWorldMapCoordinate place;
        TSceneAssets::EObject object;
        int playerFloor;
        int firstFloor;
    } cases[] = {
        {"open sky", at(5, 5, 6), Roof, 7, 0},        {"straight above", at(0, 0, 6), Roof, 7, 7},
        {"drawn over him", at(2, 2, 5), Wall, 7, 6},  {"over a neighbour", at(-1, 0, 6), Roof, 7, 7},
        {"over a corner", at(-1, -1, 6), Roof, 7, 0}, {"doesn't hide", at(0, 0, 6), Awning, 7, 0},
        {"a deep cave", at(5, 5, 11), Roof, 12, 10},  {"the first cave", at(5, 5, 7), Roof, 8, 8},
    };
    for (const auto& c : cases) {
        TScene scene(c.playerFloor);
        scene.put(c.place, {c.object});
        scene.prepareFrame();
        const int above = c.playerFloor - c.firstFloor;
        EXPECT_EQ(scene.volume->getRenderVolume().highestTopLeftCoordinate, at(above - 8, above - 6, c.firstFloor))
            << c.what;
    }
}

TEST(RenderVolume, ARoofOverAWallBesideThePlayerStays)
{
    TScene scene;
    scene.put(at(-1, 0), {Wall});
    scene.put(at(-1, 0, 6), {Roof});
    EXPECT_EQ(calculateFirstVisibleFloor(*scene.storage, at(0, 0)), 0);
    EXPECT_FALSE(isFieldVisibleFromAbove(*scene.storage, at(-2, -1), 0));
    EXPECT_TRUE(isFieldVisibleFromAbove(*scene.storage, at(-2, -1), 7));
    EXPECT_TRUE(isFieldVisibleFromAbove(*scene.storage, at(-1, 0), 0));
}

TEST(DrawOrder, GoesByFloorLayerDiagonalAndStack)
{
    TScene scene;
    scene.put(at(-4, -4, 6), {Planks});
    scene.put(at(3, 0), {Grass, Border, Wall, Crate, Coin, Arch});
    scene.addCreature(at(3, 0));
    scene.put(at(0, 4), {Water, Lamp});
    scene.put(at(-3, 0), {Boulders});
    scene.addEffect(Smoke, at(0, 0));
    scene.addEffect(Spark, at(5, 0));
    EXPECT_THAT(drawnSprites(scene), ElementsAre(Grass, Border, Water, Boulders, Wall, Crate, Coin, WalkerSprite, Arch,
                                                 Lamp, Spark, Smoke, Planks));
}

TEST(DrawOrder, ALyingObjectCoversThingsBesideItButNoCreature)
{
    TScene scene;
    scene.put(at(0, 0), {Coin});
    scene.addCreature(at(0, 0));
    scene.put(at(1, 1), {Carcass});
    EXPECT_THAT(drawnSprites(scene), ElementsAre(Coin, Carcass, WalkerSprite));
}

TEST(DrawOrder, StaysRightWithEveryFieldFull)
{
    TScene scene;
    for (int floor = 0; floor <= 7; ++floor)
        for (int i = 0; i < 10; ++i)
            scene.fill({-8, -6, 25, 21}, floor, Coin);
    scene.prepareFrame();
    const auto& draws = scene.provider->getDrawList();
    EXPECT_EQ(draws.size(), 20160u);
    EXPECT_TRUE(std::ranges::is_sorted(draws, std::greater(), &TDrawList::value_type::floor));
}

TEST(DrawList, LacksOnlyWhatAHigherFloorHidesCompletely)
{
    TScene scene;
    scene.put(at(4, 4), {Grass, Crate, Coin, Wall});
    scene.put(at(5, 5, 6), {Roof});
    EXPECT_THAT(drawnSprites(scene), ElementsAre(Wall, Coin, Roof)) << "the coin lies lifted on the crate";

    scene.put(at(-4, 0), {Planks});
    scene.addCreature(at(-3, 1, 6));
    EXPECT_THAT(drawnSprites(scene), testing::Contains(Planks));
}

TEST(DrawList, HighlightsStayWhileAMenuIsOpenAndGoWithIt)
{
    TScene scene;
    auto& creature = scene.addCreature(at(0, 0));
    creature.setFrameMarkColor(Qt::red);
    const auto highlights = [&] {
        scene.prepareFrame();
        return std::ranges::count(scene.provider->getDrawList(), true, &TDrawList::value_type::highlighted);
    };
    scene.provider->setHighlightedInstance(creature.getPlaceholderInstance().get());
    scene.provider->setHighlightLocked(true);
    scene.provider->setHighlightedInstance(nullptr);
    EXPECT_EQ(highlights(), 1);
    EXPECT_EQ(scene.provider->getDrawList().size(), 2u);
    scene.provider->setHighlightLocked(false);
    EXPECT_EQ(highlights(), 0);
}

TEST(LightMap, ALampFadesWithDistanceAndWhereNoGroundIs)
{
    TScene scene(7, 0);
    usePlainLight(scene);
    scene.fill({0, -6, 10, 14}, 7, Grass);
    scene.put(at(0, 0), {Lamp});
    scene.put(at(8, 0), {WallLamp});
    for (const auto& [x, red] : {std::pair{0, 255}, {1, 204}, {4, 51}, {5, 0}, {-1, 102}, {8, 0}})
        EXPECT_EQ(redAt(scene, at(x, 0)), red) << x;

    const int left = scene.provider->getLightnessAtField(at(1, 0));
    const int right = scene.provider->getLightnessAtField(at(2, 0));
    EXPECT_FLOAT_EQ(scene.provider->getLightIntensityAtSubfield({101 * 32 + 16, 100 * 32, 7}), (left + right) / 2.0f);

    scene.options->setBoolOption(EClientOption::LightEffectsEnabled, false);
    scene.prepareFrame();
    EXPECT_EQ(scene.provider->getLightnessAtField(at(5, 0)), 255);
}

TEST(LightMap, LightOfOtherFloorsShinesWhereItIsDrawnUnlessGroundShutsItOut)
{
    TScene scene(6, 0);
    usePlainLight(scene);
    scene.fill({-9, -7, 18, 14}, 7, Grass);
    scene.put(at(2, 2), {Lamp});
    scene.put(at(4, 3, 6), {Planks});
    scene.put(at(2, 3, 6), {Grate});
    EXPECT_EQ(redAt(scene, at(3, 3, 6)), 128);
    EXPECT_EQ(redAt(scene, at(4, 3, 6)), 0);
    EXPECT_EQ(redAt(scene, at(2, 3, 6)), 51);
}

TEST(LightMap, ACaveIsDarkButForThePlayerAndBelowAGrate)
{
    TScene scene(8);
    usePlainLight(scene);
    scene.fill({-8, -6, 18, 14}, 8, Planks);
    scene.put(at(4, 0, 7), {Grate});
    scene.addCreature(at(0, 0, 8)).setPlayerCreature();
    for (const auto& [x, red] : {std::pair{0, 102}, {3, 0}, {4, 255}})
        EXPECT_EQ(redAt(scene, at(x, 0, 8)), red) << x;

    scene.options->setFloatOption(EClientOption::LightAmbientLevel, 1);
    EXPECT_EQ(redAt(scene, at(3, 0, 8)), 127);
}

TEST(LightMap, CloudsPassOverOpenLandAndANewRoofDimsEvenly)
{
    TScene scene;
    scene.fill({-8, -6, 18, 14}, 7, Grass);
    std::set<int> shades;
    for (int second = 0; second < 60; ++second, scene.clock->milliseconds += 1000)
        shades.insert(redAt(scene, at(0, 0)));
    EXPECT_EQ(*shades.begin(), 191);
    EXPECT_EQ(*shades.rbegin(), 255);

    scene.fill({-1, -1, 3, 3}, 6, Roof);
    EXPECT_EQ(redAt(scene, at(0, 0)), 143);
    // Nothing is known of what lies over the first column and the first row.
    for (const auto& [roof, field] : {std::pair(at(-7, 0, 6), at(-8, 0)), {at(3, -5, 6), at(3, -6)}}) {
        scene.put(roof, {Roof});
        EXPECT_EQ(redAt(scene, field), 143) << field.x << ',' << field.y;
    }
}

TEST(LightMap, ARiderShinesEvenIfTheAssetsLackItsOutfit)
{
    TScene scene(7, 0);
    usePlainLight(scene);
    scene.fill({-8, -6, 18, 14}, 7, Grass);
    auto& rider = scene.addCreature(at(0, 0));
    rider.setLight(5, Qt::white);
    EXPECT_EQ(redAt(scene, at(0, 0)), 255);
    rider.setMountInstance(scene.assets.factory->createPlainOutfitById(TSceneAssets::Walker, {}, 0));
    rider.setMounted(true);
    rider.setOutfitInstance(scene.assets.factory->createPlainOutfitById(999, {}, 0));
    EXPECT_EQ(redAt(scene, at(0, 0)), 255);
}

TEST(WorldMapPicker, FindsTheHighestFieldThatCanBeLookedAt)
{
    TScene scene;
    const TWorldMapPicker picker(scene.volume, scene.provider, scene.storage);
    scene.put(at(3, 3), {Grass});
    scene.put(at(4, 4, 6), {Planks, Coin});
    scene.put(at(5, 5, 5), {Water});
    scene.prepareFrame();

    const auto picked = picker.pick(toWorldPixel(at(3, 3)) + QPoint(31, 31));
    ASSERT_TRUE(picked);
    EXPECT_EQ(picked->coordinate, at(4, 4, 6));
    EXPECT_EQ(picked->centerFloorCoordinate, at(3, 3));
    EXPECT_EQ(picked->moveObject.instance->getAppearanceType().id, Coin);
    EXPECT_FALSE(picked->topCreature);
    EXPECT_FALSE(picker.pick(toWorldPixel(at(4, 3))));
}

TEST(WorldMapPicker, FindsAWalkingCreatureWhereItIsDrawn)
{
    TScene scene;
    const TWorldMapPicker picker(scene.volume, scene.provider, scene.storage);
    auto& walker = scene.addCreature(at(0, 0));
    scene.step(walker, ECreatureMoveDirection::East, 400);
    scene.clock->milliseconds += 200;
    scene.prepareFrame();

    for (const auto& [x, found] : {std::pair{15, false}, {16, true}, {47, true}, {48, false}})
        EXPECT_EQ(bool(picker.pickCreature(toWorldPixel(at(0, 0)) + QPoint(x, 31))), found) << x;

    scene.creatures.clear();
    EXPECT_FALSE(picker.pickCreature(toWorldPixel(at(1, 0))));
    EXPECT_THAT(drawnSprites(scene), ElementsAre());
}
