#include "minimap/waypointcostmap.h"
#include "walking/pathfinder.h"

#include <gtest/gtest.h>

using namespace velmo::walking;
using velmo::minimap::TWaypointCostMap;
using velmo::worldmap::TWorldMapCoordinate;

namespace {
using TPicture = std::vector<std::string>;

/// A piece of the world: '.' is easy ground, '~' costs four times as much, '#' can't be walked on, 'X' is a blocked
/// field, '@' the start, and '*' or '%' the destination on easy ground or where nobody can walk.
struct TWorld {
    explicit TWorld(const TPicture& picture)
    {
        for (int y = 0; y < int(picture.size()); ++y) {
            for (int x = 0; x < int(picture[y].size()); ++x)
                draw(picture[y][x], {1000 + x, 1000 + y, 7});
        }
    }

    void draw(char kind, const TWorldMapCoordinate& field)
    {
        if (kind == '@')
            from = field;
        if (kind == '*' || kind == '%')
            to = field;
        if (kind == 'X')
            blockedFields.insert(field);
        costs.setWaypointCostInTiles(field, kind == '#' || kind == '%' ? 255 : kind == '~' ? 200 : 50);
    }

    /// The steps as digits: 0 for north, then clockwise.
    std::string find(bool stepOntoTarget = false, bool allowDiagonalStep = false)
    {
        std::vector<velmo::worldmap::ECreatureMoveDirection> path;
        result = findPath({from, to, stepOntoTarget, allowDiagonalStep}, costs, blockedFields, path);
        std::string steps;
        for (const auto step : path)
            steps += char('0' + int(step));
        return steps;
    }

    TWaypointCostMap costs;
    std::set<TWorldMapCoordinate> blockedFields;
    TWorldMapCoordinate from;
    TWorldMapCoordinate to;
    EPathResult result = EPathResult::NoWay;
};
}

TEST(PathFinder, FindsTheCheapestWay)
{
    const struct {
        TPicture picture;
        std::string steps;
        EPathResult result = EPathResult::Complete;
    } cases[] = {
        {{"#####", "#@#*#", "#.#.#", "#...#", "#####"}, "442200"},
        {{"@~~~*", "....."}, "422220"},
        {{"@X*", "..."}, "4220"},
        {{"@#", ".*"}, "42"},
        {{"@#", "#*"}, "3"},
        {{"@%"}, "2"},
        {{"@.%"}, "2"},
        {{".###", "@#*#", ".###"}, "", EPathResult::NoWay},
        {{"@......................*"}, "22222222", EPathResult::Partial},
        {{"#######", "#@#...#", "#.#.#.#", "#.#.#.#", "#...#*#", "#######"}, "4442200022", EPathResult::Partial},
    };
    for (const auto& c : cases) {
        TWorld world(c.picture);
        EXPECT_EQ(world.find(), c.steps) << c.picture[0];
        EXPECT_EQ(world.result, c.result) << c.picture[0];
    }
}

TEST(PathFinder, CanGoWhereTheMapSaysNo)
{
    EXPECT_EQ(TWorld({"@.%"}).find(true), "22");
    EXPECT_EQ(TWorld({"@.", ".%"}).find(false, true), "3");
}

TEST(PathFinder, LooksOnlyAroundTheStart)
{
    TWorld world({"@"});
    const struct {
        int x, y, z;
        EPathResult result;
    } cases[] = {
        {0, 0, 0, EPathResult::NothingToWalk},          {5, 0, -1, EPathResult::DestinationIsHigher},
        {5, 0, 1, EPathResult::DestinationIsLower},     {111, 0, 0, EPathResult::DestinationIsTooFar},
        {0, -111, 0, EPathResult::DestinationIsTooFar}, {-110, 110, 0, EPathResult::Partial},
    };
    for (const auto& c : cases) {
        world.to = world.from.translatedBy({c.x, c.y, c.z});
        world.find();
        EXPECT_EQ(world.result, c.result) << c.x << c.y << c.z;
        EXPECT_EQ(isWithinAutowalkRange(world.from, world.to), c.z == 0 && std::abs(c.x) < 111 && std::abs(c.y) < 111);
    }

    world.from = {2, 1, 7};
    world.to = {5, 1, 7};
    EXPECT_FALSE(world.find().empty()) << "near the world's edge";
}
