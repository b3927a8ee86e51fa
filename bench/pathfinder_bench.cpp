#include "minimap/waypointcostmap.h"
#include "walking/pathfinder.h"

#include <benchmark/benchmark.h>

// Finding a way happens between two frames, so the longest search must fit there with ease.

namespace velmo::walking {
namespace {

/// Ground with a row of walls every four fields, each with one gap.
minimap::TWaypointCostMap makeMaze()
{
    minimap::TWaypointCostMap costs;
    for (int x = 800; x < 1200; ++x) {
        for (int y = 800; y < 1200; ++y) {
            const bool isWall = x % 4 == 2 && y % 50 != (x % 8 == 2 ? 0 : 25);
            costs.setWaypointCostInTiles({x, y, 7}, isWall ? minimap::TWaypointCostMap::NotWalkable : 100);
        }
    }
    return costs;
}

void BM_FarField(benchmark::State& state)
{
    const auto costs = makeMaze();
    std::vector<worldmap::ECreatureMoveDirection> path;
    for (auto _ : state)
        benchmark::DoNotOptimize(findPath({{1000, 1000, 7}, {1104, 1100, 7}, true}, costs, {}, path));
}
BENCHMARK(BM_FarField)->Unit(benchmark::kMillisecond);

/// Nothing ends the search before it has seen every field.
void BM_NoWay(benchmark::State& state)
{
    const auto costs = makeMaze();
    std::set<worldmap::TWorldMapCoordinate> obstacles;
    for (int x = 999; x <= 1001; ++x) {
        for (int y = 999; y <= 1001; ++y)
            obstacles.insert({x, y, 7});
    }
    std::vector<worldmap::ECreatureMoveDirection> path;
    for (auto _ : state)
        benchmark::DoNotOptimize(findPath({{1000, 1000, 7}, {1104, 1100, 7}, true}, costs, obstacles, path));
}
BENCHMARK(BM_NoWay)->Unit(benchmark::kMillisecond);

}
}
