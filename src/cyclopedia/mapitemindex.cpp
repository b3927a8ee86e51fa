#include "cyclopedia/mapitemindex.h"

#include <boost/geometry.hpp>
#include <boost/geometry/index/rtree.hpp>

namespace velmo::cyclopedia {

namespace index = boost::geometry::index;

namespace {

using TPoint = boost::geometry::model::point<int, 2, boost::geometry::cs::cartesian>;
using TBox = boost::geometry::model::box<TPoint>;

/// Both corners belong to the box.
TBox boxOf(const worldmap::TWorldMapCuboid& area)
{
    const auto& corner = area.highestTopLeftCoordinate;
    const int left = corner.x + corner.z;
    const int top = corner.y + corner.z;
    return {{left, top}, {left + area.extent.x, top + area.extent.y}};
}

}

struct TMapItemIndex::TTree {
    worldmap::TMapItems items;
    /// Boxes with places in the list.
    index::rtree<std::pair<TBox, std::size_t>, index::quadratic<16, 4>> boxes;
};

TMapItemIndex::TMapItemIndex() : tree(std::make_unique<TTree>()) {}

TMapItemIndex::~TMapItemIndex() = default;

void TMapItemIndex::insert(worldmap::TGenericWorldMapAreaData item)
{
    tree->boxes.insert({boxOf(item.area), tree->items.size()});
    tree->items.push_back(std::move(item));
}

void TMapItemIndex::replace(worldmap::TGenericWorldMapAreaData item)
{
    for (auto entry = tree->boxes.qbegin(index::intersects(boxOf(item.area))); entry != tree->boxes.qend(); ++entry) {
        auto& known = tree->items[entry->second];
        if (known.area == item.area) {
            known = std::move(item);
            return;
        }
    }
    insert(std::move(item));
}

void TMapItemIndex::clear()
{
    tree = std::make_unique<TTree>();
}

worldmap::TMapItems TMapItemIndex::query(const worldmap::TWorldMapCuboid& area, int floorCount) const
{
    std::vector<std::size_t> found;
    for (auto entry = tree->boxes.qbegin(index::intersects(boxOf(area))); entry != tree->boxes.qend(); ++entry)
        found.push_back(entry->second);
    // What came last lies on top.
    std::ranges::sort(found);

    const int firstFloor = area.highestTopLeftCoordinate.z;
    worldmap::TMapItems items;
    for (const std::size_t place : found) {
        const int floor = tree->items[place].area.highestTopLeftCoordinate.z;
        if (floor >= firstFloor && floor < firstFloor + floorCount)
            items.push_back(tree->items[place]);
    }
    return items;
}

}
