#include "pictures.h"
#include "renderer/scene.h"
#include "renderer/stage.h"

using namespace velmo::worldmap;
using enum TSceneAssets::EObject;
using enum TSceneAssets::EEffect;

namespace {

constexpr QRect Everywhere(-8, -6, 18, 14);

testing::AssertionResult showsPicture(TScene& scene, const QString& name)
{
    scene.prepareFrame();
    TStage stage(scene.assets.resolver, scene.assets.factory, TStage::MapSize);
    return looksLike(stage.pictureOfMap(scene.provider, scene.viewport), "tests/renderer/pictures/" + name + ".png");
}

/// North-east of the centre, with its door in the south wall.
void buildHouse(TScene& scene)
{
    constexpr QRect House(1, -4, 5, 4);
    scene.fill(Everywhere, 7, Grass);
    for (int y = House.top(); y <= House.bottom(); ++y)
        for (int x = House.left(); x <= House.right(); ++x)
            if (!House.contains(x, y, true) && QPoint(x, y) != QPoint(3, -1))
                scene.put(at(x, y), {Wall});
    scene.fill(House, 6, Roof);
    scene.put(at(4, -3), {Crate});
}

}

TEST(WorldMapPictures, ThingsPileUpAndCoverEachOther)
{
    TScene scene;
    scene.fill(Everywhere, 7, Grass);
    scene.fill({-6, 2, 12, 1}, 7, Border);
    scene.put(at(-5, -2), {Crate, Coin});
    scene.put(at(-3, -2), {Crate, Crate, Crate, Crate, Coin});
    scene.put(at(-1, -2), {Crate});
    scene.put(at(2, -1), {Wall});
    scene.put(at(5, -2), {Arch});
    scene.put(at(-3, 3), {Carcass});
    for (const auto& place : {at(-1, -2), at(2, -2), at(3, -1), at(5, -2), at(-4, 2)})
        scene.addCreature(place);
    scene.addEffect(Spark, at(3, -1));
    scene.addEffect(Smoke, at(2, 2));
    EXPECT_TRUE(showsPicture(scene, "piles"));
}

TEST(WorldMapPictures, TheRoofOpensOverThePlayer)
{
    TScene scene;
    buildHouse(scene);
    scene.addCreature(at(3, -2));
    EXPECT_TRUE(showsPicture(scene, "roof-closed"));

    scene.viewport->setCenter(at(3, -2));
    scene.storage->setStoredVolume(at(3, -2).calculateFullMapCuboid());
    EXPECT_TRUE(showsPicture(scene, "roof-open"));
}

TEST(WorldMapPictures, LampsLightTheNight)
{
    TScene scene(7, 30);
    buildHouse(scene);
    scene.put(at(-4, 2), {Lamp});
    scene.put(at(3, -2), {Lamp});
    scene.addCreature(at(0, 0)).setPlayerCreature();
    scene.addCreature(at(5, 3)).setLight(4, Qt::cyan);
    EXPECT_TRUE(showsPicture(scene, "night"));
}

TEST(WorldMapPictures, CreaturesWalkBetweenFieldsAndTheViewWithThem)
{
    using enum ECreatureMoveDirection;

    TScene scene;
    scene.fill(Everywhere, 7, Grass);
    scene.fill({-6, -3, 12, 1}, 7, Wall);
    scene.put(at(0, 1), {Coin});
    int x = -6;
    for (const auto direction : {North, East, South, West, NorthEast, SouthWest})
        scene.step(scene.addCreature(at(x += 2, direction == North       ? -1
                                                : direction == NorthEast ? 2
                                                                         : -2)),
                   direction, 400);
    auto& player = scene.addCreature(at(0, 1));
    player.setFrameMarkColor(Qt::red);
    scene.step(player, East, 400);
    scene.clock->milliseconds += 200;
    scene.viewport->setCenter(TWorldMapSubfieldCoordinate(at(0, 0).x * 32 + 16, at(0, 0).y * 32, 7));
    EXPECT_TRUE(showsPicture(scene, "walking"));
}
