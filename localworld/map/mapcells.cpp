#include "map/mapcells.h"

#include <algorithm>
#include <array>
#include <stdexcept>

namespace localworld {

namespace {

/// From the north clockwise.
constexpr std::array<QPoint, 8> Neighbours = {QPoint(0, -1), QPoint(1, -1), QPoint(1, 0),  QPoint(1, 1),
                                              QPoint(0, 1),  QPoint(-1, 1), QPoint(-1, 0), QPoint(-1, -1)};

constexpr int GroundOrder = 0;
constexpr int EdgeOrder = 1;

/// Objects lie on a field in this order, from the bottom.
int stackOrder(const TThing& thing)
{
    return thing.has("clip") ? EdgeOrder : thing.has("bottom") ? 2 : thing.has("top") ? 3 : 5;
}

}

bool TMapCell::isWalkable() const
{
    const auto blocks = [](const auto& thing) { return thing.first->blocksWay(); };
    return ground && !ground->blocksWay() && !(joined && joined->blocksWay()) &&
           std::none_of(things.begin(), things.end(), blocks);
}

TMapCell& TMapCells::at(QPoint place)
{
    if (!QRect({}, size).contains(place))
        throw std::runtime_error("outside of the map: " + std::to_string(place.x()) + ',' + std::to_string(place.y()));
    return cells[std::size_t(place.y() * size.width() + place.x())];
}

const TMapCell* TMapCells::find(QPoint place) const
{
    const bool isInside = QRect({}, size).contains(place);
    return isInside ? &cells[std::size_t(place.y() * size.width() + place.x())] : outside;
}

std::vector<TMapObject> TMapCells::stackAt(QPoint place) const
{
    const TMapCell& cell = *find(place);
    std::vector<std::pair<int, TMapObject>> stack;
    if (cell.ground) {
        stack.push_back({GroundOrder, {cell.ground->id + cell.groundForm}});
        for (const TMapObject& edge : edgesAt(place))
            stack.push_back({EdgeOrder, edge});
    }
    if (cell.shadow)
        stack.push_back({EdgeOrder, {things.object("shadow").id + int(*cell.shadow)}});
    if (cell.joined)
        stack.push_back({stackOrder(*cell.joined), {cell.isRock() ? rockId(place) : wallId(place)}});
    for (const auto& [thing, amount] : cell.things)
        stack.push_back({stackOrder(*thing), {thing->id, amount}});
    std::stable_sort(stack.begin(), stack.end(), [](auto& a, auto& b) { return a.first < b.first; });

    std::vector<TMapObject> objects;
    for (const auto& [order, object] : stack)
        objects.push_back(object);
    return objects;
}

int TMapCells::wallId(QPoint place) const
{
    const TThing* const wall = find(place)->joined;
    int form = 0;
    for (std::size_t side = 0; side < 4; ++side) {
        const TMapCell* const next = find(place + Neighbours[side * 2]);
        if (next && (next->joined == wall || next->isOpening))
            form |= JoinsNorth << side;
    }
    return wall->id + form;
}

/// Rock is solid: the top of a high field is seen one field up and to the left, and its sides are cut like walls.
int TMapCells::rockId(QPoint place) const
{
    const TThing& rock = *find(place)->joined;
    // Around a cave, whose rock stands on a floor, all that the plan leaves empty is rock too.
    const auto isHigh = [&, emptyIsRock = find(place)->ground != nullptr](QPoint step) {
        return isHighRock(place + step, emptyIsRock);
    };
    const int form = (isHigh({0, 0}) ? JoinsNorth + JoinsWest : 0) + (isHigh({1, 0}) ? JoinsEast : 0) +
                     (isHigh({0, 1}) ? JoinsSouth : 0);
    const bool showsTop = form == 0 || isHigh({1, 1});
    return showsTop ? things.object("top of " + rock.name).id : rock.id + form;
}

bool TMapCells::isHighRock(QPoint place, bool emptyIsRock) const
{
    constexpr QPoint Square[] = {{0, 0}, {-1, 0}, {0, -1}, {-1, -1}};
    return std::all_of(Square, std::end(Square), [&](QPoint step) {
        const TMapCell* const cell = find(place + step);
        return cell && (cell->isRock() || cell->isOpening || (emptyIsRock && !cell->ground));
    });
}

/// Grounds that have edges run out over those that stand earlier in the table, and less far over firm ones. From a
/// corner they do so only where they lie on neither side beside it.
std::vector<TMapObject> TMapCells::edgesAt(QPoint place) const
{
    const TThing& own = *find(place)->ground;
    std::array<const TThing*, Neighbours.size()> grounds = {};
    for (std::size_t side = 0; side < grounds.size(); ++side) {
        const TMapCell* const next = find(place + Neighbours[side]);
        if (next && next->ground && next->ground->id > own.id)
            grounds[side] = next->ground;
    }

    std::vector<TMapObject> edges;
    const auto add = [&](const TThing* ground, std::size_t form) {
        const char* const ending = own.has("firm") ? " short edge" : " edge";
        if (const TThing* const edge = things.findOrNull("object", ground->name + ending))
            edges.push_back({edge->id + int(form)});
    };
    for (std::size_t side = 0; side < grounds.size(); side += 2) {
        const TThing* const ground = grounds[side];
        const TThing* const next = grounds[(side + 2) % grounds.size()];
        const TThing* const previous = grounds[(side + 6) % grounds.size()];
        const TThing* const corner = grounds[side + 1];
        if (ground && ground == next)
            add(ground, FirstAngleEdge + side / 2);
        else if (ground && ground != previous)
            add(ground, side);
        if (corner && corner != ground && corner != next)
            add(corner, side + 1);
    }
    std::sort(edges.begin(), edges.end(), [](auto& a, auto& b) { return a.id < b.id; });
    return edges;
}

}
