// modules: walking localmap
#include "map/localmap.h"
#include "minimap/waypointcostmap.h"
#include "walking/pathfinder.h"

#include <benchmark/benchmark.h>
#include <boost/graph/adjacency_list.hpp>
#include <boost/graph/astar_search.hpp>

// Finding a way happens between two frames, so the longest search must fit there with ease: 3 ms to a field 100 fields
// away through the town, 10 ms when there is no way at all. Boost's A* on the same costs is the yardstick; its graph is
// built before the clock starts, while findPath reads the costs in every call.

namespace velmo::walking {
namespace {

using minimap::TWaypointCostMap;
using worldmap::TWorldMapCoordinate;

struct TSearch {
    TWaypointCostMap costs;
    TWorldMapCoordinate from, to;
};

/// The local world, all of it explored: from the western road through the village to the far side of the lake.
TSearch throughTheTown()
{
    const localworld::TThingTable things;
    const localworld::TLocalMap map(things);
    std::map<int, int> groundCosts;
    for (const localworld::TThing& thing : things.all("object"))
        groundCosts[thing.id] = std::min(thing.value("bank").toInt(), 250);

    TSearch search{{}, {1036, 1075, 7}, {1136, 1071, 7}};
    for (int x = map.area().left(); x <= map.area().right(); ++x) {
        for (int y = map.area().top(); y <= map.area().bottom(); ++y) {
            const TWorldMapCoordinate field(x, y, 7);
            const int cost =
                map.isWalkable(field) ? groundCosts[map.objects(field)[0].id] : TWaypointCostMap::NotWalkable;
            search.costs.setWaypointCostInTiles(field, quint8(cost));
        }
    }
    return search;
}

/// Ground with a row of walls every four fields, each with a gap every fifty.
TSearch throughAMaze()
{
    TSearch search{{}, {1000, 1000, 7}, {1104, 1100, 7}};
    for (int x = 800; x < 1200; ++x) {
        for (int y = 800; y < 1200; ++y) {
            const bool isWall = x % 4 == 2 && y % 50 != (x % 8 == 2 ? 0 : 25);
            search.costs.setWaypointCostInTiles({x, y, 7}, isWall ? TWaypointCostMap::NotWalkable : 100);
        }
    }
    return search;
}

/// The start is walled in. The search begins at the destination, so nothing ends it before it has seen every field that
/// it can reach.
TSearch withoutAWay()
{
    TSearch search = throughTheTown();
    for (int i = 0; i < 9; ++i) {
        if (i != 4)
            search.costs.setWaypointCostInTiles(search.from.translatedBy({i % 3 - 1, i / 3 - 1, 0}),
                                                TWaypointCostMap::NotWalkable);
    }
    return search;
}

void BM_FindPath(benchmark::State& state, TSearch (*make)())
{
    const TSearch search = make();
    std::vector<worldmap::ECreatureMoveDirection> path;
    for (auto _ : state)
        benchmark::DoNotOptimize(findPath({search.from, search.to, true}, search.costs, {}, path));
    state.SetLabel(path.empty() ? "no way" : "found");
}

constexpr int Width = 2 * AutowalkRange + 1;

using TGraph = boost::adjacency_list<boost::vecS, boost::vecS, boost::directedS, boost::no_property,
                                     boost::property<boost::edge_weight_t, int>>;

std::size_t vertexOf(int x, int y)
{
    return std::size_t((y + AutowalkRange) * Width + x + AutowalkRange);
}

/// Backwards, as findPath searches: an edge costs what the field does that it leaves.
TGraph graphOf(const TSearch& search, int& cheapest)
{
    TGraph graph(Width * Width);
    for (int y = -AutowalkRange; y <= AutowalkRange; ++y) {
        for (int x = -AutowalkRange; x <= AutowalkRange; ++x) {
            const int cost = search.costs.getWaypointCostFromTiles(search.from.translatedBy({x, y, 0}));
            cheapest = std::min(cheapest, cost);
            for (int i = 0; i < 9 && cost != TWaypointCostMap::NotWalkable; ++i) {
                const int dx = i % 3 - 1, dy = i / 3 - 1;
                if (i != 4 && std::max(std::abs(x + dx), std::abs(y + dy)) <= AutowalkRange)
                    add_edge(vertexOf(x, y), vertexOf(x + dx, y + dy), dx != 0 && dy != 0 ? 3 * cost : cost, graph);
            }
        }
    }
    return graph;
}

struct TStopAtStart : boost::default_astar_visitor {
    struct TArrived {};

    void examine_vertex(std::size_t vertex, const TGraph&) const
    {
        if (vertex == vertexOf(0, 0))
            throw TArrived();
    }
};

void BM_BoostAStar(benchmark::State& state, TSearch (*make)())
{
    const TSearch search = make();
    int cheapest = TWaypointCostMap::NotWalkable;
    const TGraph graph = graphOf(search, cheapest);
    const auto estimate = [cheapest](std::size_t vertex) {
        return cheapest *
               (std::abs(int(vertex % Width) - AutowalkRange) + std::abs(int(vertex / Width) - AutowalkRange));
    };
    const worldmap::TWorldMapExtent way = search.from.extentTo(search.to);
    std::vector<std::size_t> parents(Width * Width);
    bool isFound = false;
    for (auto _ : state) {
        try {
            astar_search(graph, vertexOf(way.x, way.y), estimate,
                         boost::predecessor_map(parents.data()).visitor(TStopAtStart()));
        } catch (TStopAtStart::TArrived) {
            isFound = true;
        }
    }
    state.SetLabel(isFound ? "found" : "no way");
}

BENCHMARK_CAPTURE(BM_FindPath, town, throughTheTown)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BM_BoostAStar, town, throughTheTown)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BM_FindPath, maze, throughAMaze)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BM_BoostAStar, maze, throughAMaze)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BM_FindPath, no_way, withoutAWay)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(BM_BoostAStar, no_way, withoutAWay)->Unit(benchmark::kMillisecond);

}
}
