#pragma once

#include "map/localmap.h"

namespace localworld {

/// What a plan has put on a field.
struct TMapCell {
    const TThing* ground = nullptr;
    /// A wall or the like, whose form depends on its neighbours.
    const TThing* joined = nullptr;
    /// A door or a window: walls run up to it.
    bool endsWalls = false;
    std::vector<std::pair<const TThing*, int>> things;

    bool isWall() const { return (joined && joined->has("unsight")) || endsWalls; }
    bool isFree() const { return !joined && things.empty(); }
    bool isWalkable() const;
};

/// A floor while the plan is being carried out. When all is in its place, it tells what lies on each field: walls join
/// their neighbours, and grounds run out over each other.
class TMapCells {
public:
    TMapCells(const TThingTable& things, QSize size)
        : things(things), size(size), cells(size_t(size.width() * size.height()))
    {
    }

    /// Throws std::runtime_error for a place outside.
    TMapCell& at(QPoint place);
    /// Null outside.
    const TMapCell* find(QPoint place) const;
    bool isAnyNeighbour(QPoint place, bool (*test)(const TMapCell&)) const;

    std::vector<TMapObject> stackAt(QPoint place) const;

private:
    int joinedForm(QPoint place) const;
    std::vector<TMapObject> edgesAt(QPoint place) const;

    const TThingTable& things;
    QSize size;
    std::vector<TMapCell> cells;
};

}
