#include "world/smallworld.h"

#include <gmock/gmock.h>
#include <QSignalSpy>

using namespace velmo::worldmap;
using testing::ElementsAre;

namespace {
struct WorldMapField : testing::Test, TSmallWorld {
    using TThings = std::vector<EThing>;
};
}

TEST_F(WorldMapField, SortsNewThingsAsTheServerDoes)
{
    const auto field = put(Home, {Grass, Border, Somebody, Stone});
    const auto first = field->getAppearanceInstance(2);
    for (const EThing thing : {Crate, Somebody, Lamp, Wall})
        EXPECT_FALSE(field->insertAppearanceInstanceByStackOrder(make(thing)));

    EXPECT_THAT(stackAt(Home), ElementsAre(Grass, Border, Wall, Lamp, Somebody, Somebody, Crate, Stone));
    EXPECT_THAT(typesOf(field->getAppearanceInstancesInDrawOrder()),
                ElementsAre(Grass, Border, Wall, Stone, Crate, Somebody, Somebody, Lamp));
    EXPECT_EQ(field->getStackPosition(first), 4);
    EXPECT_EQ(field->getTopCreatureInstance(), first);
    EXPECT_EQ(field->getStackPosition(make(Stone)), TWorldMapField::NoStackPosition);
}

TEST_F(WorldMapField, HoldsTenThings)
{
    TThings pile(12, Stone);
    pile.front() = Grass;
    pile[9] = Statue;
    const auto field = put(Home, pile);
    EXPECT_EQ(field->insertAppearanceInstanceByStackOrder(make(Crate))->getAppearanceType().id, Statue);
    EXPECT_EQ(stackAt(Home).size(), 10u);
    EXPECT_EQ(stackAt(Home)[1], Crate);

    // In a crowd the last to come has no place, but is there.
    put(Home, TThings(10, Somebody));
    QSignalSpy changed(field.get(), &TWorldMapField::appearanceInstancesChanged);
    const auto late = spawn(5);
    EXPECT_EQ(field->insertAppearanceInstanceByStackOrder(late->getPlaceholderInstance()),
              late->getPlaceholderInstance());
    EXPECT_TRUE(late->isPlaced());
    EXPECT_EQ(changed.count(), 0);
}

TEST_F(WorldMapField, LiftsWhatLiesOnHighThingsAndHangsPicturesOnWalls)
{
    const auto field = put(Home, {Grass, Lamp, Somebody, Crate, Crate, Crate, Crate});
    std::vector<int> elevations;
    for (const auto& instance : field->getAppearanceInstancesInDrawOrder())
        elevations.push_back(instance->getElevation());
    EXPECT_THAT(elevations, ElementsAre(0, 0, 8, 16, 24, 24, 0));
    EXPECT_EQ(field->getElevation(), 24);

    put(Home, {Grass, Wall, Picture});
    const auto& picture =
        dynamic_cast<velmo::appearances::THangableObjectAppearanceInstance&>(*field->getAppearanceInstance(2));
    EXPECT_EQ(picture.getHookDirection(), velmo::appearances::EHookDirection::East);
    field->removeAppearanceInstance(1);
    EXPECT_EQ(picture.getHookDirection(), velmo::appearances::EHookDirection::None);
}

TEST_F(WorldMapField, KnowsWhatEachActionMeans)
{
    constexpr int None = -1;
    const struct {
        TThings stack;
        int look, use, multiUse, move, corpse;
    } cases[] = {
        {{Grass}, 0, 0, 0, None, None},
        {{Grass, Border}, 0, 1, 1, None, None},
        {{Grass, Somebody}, 1, 0, 1, 1, None},
        {{Grass, Somebody, Stone, Crate}, 1, 2, 1, 2, None},
        {{Grass, Somebody, Statue}, 1, 2, 1, 1, None},
        {{Grass, Puddle}, 1, 0, 0, 1, None},
        {{Grass, Ladder, Stone}, 2, 1, 1, 2, None},
        {{Grass, Lamp, Shadow, Corpse}, 3, 2, 2, 2, 3},
    };
    const auto position = [](const TStackedObject& object) { return object ? object.stackPosition : None; };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::PrintToString(c.stack));
        const auto field = put(Home, c.stack);
        EXPECT_EQ(position(field->getTopLookObject()), c.look);
        EXPECT_EQ(position(field->getTopUseObject()), c.use);
        EXPECT_EQ(position(field->getTopMultiUseObject()), c.multiUse);
        EXPECT_EQ(position(field->getTopMoveObject()), c.move);
        EXPECT_EQ(position(field->getTopCorpseContainer()), c.corpse);
    }
    EXPECT_FALSE(put(Home, {})->getTopLookObject());
    EXPECT_THROW(put(Home, {})->getTopUseObject(), std::out_of_range);
}

TEST_F(WorldMapField, TellsWhatStopsStepsAndSight)
{
    using enum EWalkability;
    const struct {
        TThings stack;
        EWalkability walkability;
        bool blocked, avoided, hidesBelow, blocksView;
    } cases[] = {
        {{}, Restricted, false, false, false, false},
        {{Grass}, Free, false, false, true, false},
        {{Wall}, Blocked, true, false, true, true},
        {{Grass, Window}, Free, false, false, false, false},
        {{Grass, Stairs}, Restricted, false, false, true, false},
        {{Grass, Fire}, Free, false, true, true, false},
        {{Grass, Somebody}, Blocked, true, true, true, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(testing::PrintToString(c.stack));
        const auto field = put(Home, c.stack);
        EXPECT_EQ(field->getWalkability(), c.walkability);
        EXPECT_EQ(field->isBlocked(), c.blocked);
        EXPECT_EQ(field->isAvoided(), c.avoided);
        EXPECT_EQ(field->hidesFloorsBelow(), c.hidesBelow);
        EXPECT_EQ(field->blocksView(), c.blocksView);
    }

    const auto field = put(Home, {Grass});
    spawn(PlayerId, Home);
    EXPECT_EQ(field->getWalkability(), Restricted);
    EXPECT_FALSE(field->isBlocked());
}

TEST_F(WorldMapField, KeepsACreaturePlacedThatHasGoneOnToAnotherField)
{
    const TCoordinate next(101, 100, 7);
    const auto creature = spawn(5, Home);
    put(next, {Grass});
    worldMap->placeCreature(creature->getPlaceholderInstance(), next);

    worldMap->setField(Home, nullptr);
    EXPECT_TRUE(creature->isPlaced());
    EXPECT_FALSE(worldMap->getField(next)->removeCreatureInstance(0));
    EXPECT_TRUE(worldMap->getField(next)->removeCreatureInstance(1));
    EXPECT_FALSE(creature->isPlaced());
}
