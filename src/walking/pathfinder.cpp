#include "walking/pathfinder.h"

#include "minimap/waypointcostmap.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <span>

namespace velmo::walking {

using minimap::TWaypointCostMap;
using worldmap::ECreatureMoveDirection;
using worldmap::TWorldMapCoordinate;
using worldmap::TWorldMapExtent;

namespace {
constexpr int Unset = std::numeric_limits<int>::max();
constexpr int LongestPath = 10;
/// The path ends before it comes this far from its start.
constexpr int PathWidth = 9;
constexpr int PathHeight = 7;

/// A field, by its distance from the start.
struct TPathGridCell {
    int x = 0;
    int y = 0;
    /// From here to the destination, as far as it is known.
    int pathCost = Unset;
    /// Of the way that leads through here.
    int priority = Unset;
    /// The next one on the way to the destination.
    TPathGridCell* parent = nullptr;
    /// In the open list, 0 when it isn't in there.
    std::size_t heapIndex = 0;
};

/// The fields around the start, with a border that can't be walked on. It is kept from one search to the next, since
/// to make it takes longer than most searches.
class TPathGrid {
public:
    TPathGrid() : cells(std::size_t(Width) * Width), fieldCosts(cells.size(), TWaypointCostMap::NotWalkable)
    {
        for (int y = -Reach; y <= Reach; ++y) {
            for (int x = -Reach; x <= Reach; ++x) {
                cellAt(x, y).x = x;
                cellAt(x, y).y = y;
            }
        }
    }

    void startSearch(const TPathRequest& request, const TWaypointCostMap& waypointCosts,
                     const std::set<TWorldMapCoordinate>& blockedFields)
    {
        for (TPathGridCell* cell : reachedCells)
            *cell = {cell->x, cell->y};
        reachedCells.clear();

        cheapestField = TWaypointCostMap::NotWalkable;
        for (int y = -AutowalkRange; y <= AutowalkRange; ++y)
            readRow(y, request.from, waypointCosts);
        for (const auto& field : blockedFields) {
            const int x = field.x - request.from.x;
            const int y = field.y - request.from.y;
            if (field.z == request.from.z && !(field == request.from) && !(field == request.to) &&
                std::abs(x) < AutowalkRange && std::abs(y) < AutowalkRange)
                fieldCosts[indexOf(x, y)] = TWaypointCostMap::NotWalkable;
        }
    }

    TPathGridCell& cellAt(int x, int y) { return cells[indexOf(x, y)]; }
    int fieldCostOf(const TPathGridCell& cell) const { return fieldCosts[indexOf(cell.x, cell.y)]; }
    int getCheapestField() const { return cheapestField; }

    void reach(TPathGridCell& cell, int pathCost)
    {
        if (cell.pathCost == Unset)
            reachedCells.push_back(&cell);
        cell.pathCost = pathCost;
    }

private:
    static constexpr int Reach = AutowalkRange + 1;
    static constexpr int Width = 2 * Reach + 1;

    static std::size_t indexOf(int x, int y) { return std::size_t(x + Reach + (y + Reach) * Width); }

    void readRow(int y, const TWorldMapCoordinate& start, const TWaypointCostMap& waypointCosts)
    {
        const auto costs = std::span(fieldCosts).subspan(indexOf(-AutowalkRange, y), 2 * AutowalkRange + 1);
        // Fields outside of the world count as the easiest ground.
        std::ranges::fill(costs, quint8(1));
        const int firstX = start.x - AutowalkRange;
        const std::size_t outside = std::min<std::size_t>(std::max(0, -firstX), costs.size());
        if (start.y + y >= 0)
            waypointCosts.readRow({std::max(0, firstX), start.y + y, start.z}, costs.subspan(outside));
        cheapestField = std::min<int>(cheapestField, std::ranges::min(costs));
    }

    std::vector<TPathGridCell> cells;
    /// Of the cells, in their order.
    std::vector<quint8> fieldCosts;
    /// What the next search has to clear.
    std::vector<TPathGridCell*> reachedCells;
    int cheapestField = TWaypointCostMap::NotWalkable;
};

/// A heap of cells, the one with the lowest priority first. The standard one can't move a cell whose priority falls.
class TPathOpenList {
public:
    bool isEmpty() const { return cells.size() == 1; }

    /// Adds the cell, or moves it when it is in the list.
    void pushOrDecrease(TPathGridCell& cell)
    {
        if (cell.heapIndex == 0) {
            cell.heapIndex = cells.size();
            cells.push_back(&cell);
        }
        std::size_t index = cell.heapIndex;
        for (; index > 1 && cell.priority < cells[index / 2]->priority; index /= 2)
            put(*cells[index / 2], index);
        put(cell, index);
    }

    TPathGridCell& pop()
    {
        TPathGridCell& first = *cells[1];
        TPathGridCell& last = *cells.back();
        cells.pop_back();
        first.heapIndex = 0;
        if (isEmpty())
            return first;

        std::size_t index = 1;
        while (2 * index < cells.size()) {
            std::size_t child = 2 * index;
            if (child + 1 < cells.size() && cells[child + 1]->priority < cells[child]->priority)
                ++child;
            if (last.priority <= cells[child]->priority)
                break;
            put(*cells[child], index);
            index = child;
        }
        put(last, index);
        return first;
    }

private:
    void put(TPathGridCell& cell, std::size_t index)
    {
        cells[index] = &cell;
        cell.heapIndex = index;
    }

    /// The first place stays empty, so that the children of i are 2i and 2i + 1.
    std::vector<TPathGridCell*> cells{nullptr};
};

/// Looks from the destination, so that the parents lead from the start to it.
void search(TPathGrid& grid, TPathGridCell& destination)
{
    const TPathGridCell& start = grid.cellAt(0, 0);
    const auto estimate = [&](const TPathGridCell& cell, int fieldCost) {
        return grid.getCheapestField() * (std::abs(cell.x) + std::abs(cell.y) - 1) + fieldCost;
    };

    TPathOpenList openList;
    grid.reach(destination, 0);
    destination.priority = estimate(destination, grid.fieldCostOf(destination));
    openList.pushOrDecrease(destination);
    while (!openList.isEmpty()) {
        TPathGridCell& cell = openList.pop();
        // No way through the cells that are left can be cheaper than the one that is known.
        if (cell.priority >= start.pathCost)
            break;
        const int fieldCost = grid.fieldCostOf(cell);
        const int straightCost = cell.pathCost + fieldCost;
        for (int dx = -1; dx <= 1; ++dx) {
            for (int dy = -1; dy <= 1; ++dy) {
                TPathGridCell& neighbour = grid.cellAt(cell.x + dx, cell.y + dy);
                const int cost = dx != 0 && dy != 0 ? straightCost + 2 * fieldCost : straightCost;
                if (cost >= neighbour.pathCost)
                    continue;
                grid.reach(neighbour, cost);
                neighbour.parent = &cell;
                const int neighbourCost = grid.fieldCostOf(neighbour);
                if (&neighbour != &start && neighbourCost != TWaypointCostMap::NotWalkable) {
                    neighbour.priority = cost + estimate(neighbour, neighbourCost);
                    openList.pushOrDecrease(neighbour);
                }
            }
        }
    }
}

ECreatureMoveDirection directionTo(int dx, int dy)
{
    return TWorldMapExtent(dx, dy, 0).toDirection();
}

EPathResult buildPath(TPathGrid& grid, const TPathGridCell& destination, bool stepOntoTarget,
                      std::vector<ECreatureMoveDirection>& path)
{
    const TPathGridCell* cell = &grid.cellAt(0, 0);
    while (cell->parent) {
        const TPathGridCell* next = cell->parent;
        if (path.size() == LongestPath || std::abs(next->x) >= PathWidth || std::abs(next->y) >= PathHeight)
            return EPathResult::Partial;
        if (next == &destination && !stepOntoTarget && grid.fieldCostOf(*next) == TWaypointCostMap::NotWalkable)
            return path.empty() ? EPathResult::NothingToWalk : EPathResult::Complete;
        path.push_back(directionTo(next->x - cell->x, next->y - cell->y));
        cell = next;
    }
    return EPathResult::Complete;
}
}

bool isWithinAutowalkRange(const TWorldMapCoordinate& a, const TWorldMapCoordinate& b)
{
    return a.z == b.z && std::abs(a.x - b.x) <= AutowalkRange && std::abs(a.y - b.y) <= AutowalkRange;
}

EPathResult findPath(const TPathRequest& request, const TWaypointCostMap& waypointCosts,
                     const std::set<TWorldMapCoordinate>& blockedFields, std::vector<ECreatureMoveDirection>& path)
{
    path.clear();
    const auto& [from, to, stepOntoTarget, allowDiagonalStep] = request;
    if (to.z != from.z)
        return to.z < from.z ? EPathResult::DestinationIsHigher : EPathResult::DestinationIsLower;
    if (!isWithinAutowalkRange(from, to))
        return EPathResult::DestinationIsTooFar;
    if (to == from)
        return EPathResult::NothingToWalk;

    const int dx = to.x - from.x;
    const int dy = to.y - from.y;
    const bool isDiagonalStep = std::abs(dx) == 1 && std::abs(dy) == 1;
    if (std::abs(dx) + std::abs(dy) == 1 || (isDiagonalStep && allowDiagonalStep)) {
        path.push_back(directionTo(dx, dy));
        return EPathResult::Complete;
    }

    thread_local TPathGrid grid;
    grid.startSearch(request, waypointCosts, blockedFields);
    TPathGridCell& destination = grid.cellAt(dx, dy);
    search(grid, destination);
    if (grid.cellAt(0, 0).pathCost == Unset)
        return EPathResult::NoWay;
    return buildPath(grid, destination, stepOntoTarget, path);
}

}
