#pragma once

#include "cyclopedia/mapitems.h"

#include <memory>

namespace velmo::cyclopedia {

/// Finds the things of the encyclopedia's map by their place. All floors share one plane, in which each of them lies
/// one field further south-east than the one above it, as they are drawn.
class TMapItemIndex {
public:
    TMapItemIndex();
    ~TMapItemIndex();

    void insert(worldmap::TGenericWorldMapAreaData item);
    /// The item takes the place of one with the same area, if there is one.
    void replace(worldmap::TGenericWorldMapAreaData item);
    void clear();

    /// What overlaps or touches the area and begins on its floor, or on those below it, floorCount in all; in the order
    /// in which it was inserted.
    worldmap::TMapItems query(const worldmap::TWorldMapCuboid& area, int floorCount = 1) const;

private:
    struct TTree;

    std::unique_ptr<TTree> tree;
};

}
