#pragma once

#include "map/localmap.h"
#include "things/thingforms.h"

#include <optional>

namespace localworld {

/// What a plan has put on a field.
struct TMapCell {
    const TThing* ground = nullptr;
    /// A wall or the like, whose form depends on its neighbours.
    const TThing* joined = nullptr;
    /// A door, a window or the mouth of a cave: walls and rock run up to it.
    bool isOpening = false;
    /// Added to the ground's id: the slope of a roof.
    int groundForm = 0;
    std::optional<EShadowForm> shadow;
    std::vector<std::pair<const TThing*, int>> things;

    bool isRock() const { return joined && joined->has("solid"); }
    bool isFree() const { return !joined && things.empty(); }
    bool isWalkable() const;
};

/// A floor while the plan is being carried out. When all is in its place, it tells what lies on each field: walls join
/// their neighbours, and grounds run out over each other.
class TMapCells {
public:
    /// `outside` lies everywhere around the floor, unless it is null.
    TMapCells(const TThingTable& things, QSize size, const TMapCell* outside)
        : things(things), size(size), outside(outside), cells(size_t(size.width() * size.height()))
    {
    }

    /// Throws std::runtime_error for a place outside.
    TMapCell& at(QPoint place);
    const TMapCell* find(QPoint place) const;

    std::vector<TMapObject> stackAt(QPoint place) const;
    /// Whether something can stand there one floor up.
    bool isHighRock(QPoint place, bool emptyIsRock = false) const;

private:
    int wallId(QPoint place) const;
    int rockId(QPoint place) const;
    std::vector<TMapObject> edgesAt(QPoint place) const;

    const TThingTable& things;
    QSize size;
    const TMapCell* outside;
    std::vector<TMapCell> cells;
};

}
