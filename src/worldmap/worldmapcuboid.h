#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <optional>

namespace velmo::worldmap {

/// A box of fields over one or more floors. It is sheared: each floor lies one field further north-west than the
/// floor above it, so that all are drawn at the same place. The corners give the columns and rows of the highest floor.
class TWorldMapCuboid {
public:
    // To be read only: the second corner is always the first plus the extent.
    TWorldMapCoordinate highestTopLeftCoordinate;
    /// Exclusive in every axis.
    TWorldMapCoordinate lowestBottomRightCoordinate;
    TWorldMapExtent extent;

    /// No field at all.
    TWorldMapCuboid() = default;
    TWorldMapCuboid(const TWorldMapCoordinate& topLeft, const TWorldMapExtent& extent);
    /// One field.
    explicit TWorldMapCuboid(const TWorldMapCoordinate& field);
    /// Fields of one floor.
    TWorldMapCuboid(const TWorldMapCoordinate& topLeft, int width, int height);

    /// Whether the field lies inside, the shearing taken into account.
    bool contains(const TWorldMapCoordinate& field) const { return indexOf(field).has_value(); }
    /// Counts the fields row by row and floor by floor, from 0 to below fieldCount(). Empty for a field outside.
    std::optional<std::size_t> indexOf(const TWorldMapCoordinate& field) const
    {
        const int layer = field.z - highestTopLeftCoordinate.z;
        const int column = field.x + layer - highestTopLeftCoordinate.x;
        const int row = field.y + layer - highestTopLeftCoordinate.y;
        if (layer < 0 || layer >= extent.z || column < 0 || column >= extent.x || row < 0 || row >= extent.y)
            return std::nullopt;
        return (std::size_t(layer) * std::size_t(extent.y) + std::size_t(row)) * std::size_t(extent.x) +
               std::size_t(column);
    }
    std::size_t fieldCount() const;

    /// Boxes that only touch share a box without fields.
    TWorldMapCuboid intersected(const TWorldMapCuboid& other) const;
    /// The floors from firstFloor on. The corners keep their columns and rows; negative ones are cut away.
    TWorldMapCuboid clipToLayers(int firstFloor, int floorCount) const;
    /// Has fields, and no corner lies before (0, 0, 0) in the order of coordinates.
    bool isValid() const;
    /// On the highest floor.
    TWorldMapCoordinate getCenter() const;
    /// The part on one floor, at its sheared place.
    TWorldMapCuboid getLayerCuboid(int floor) const;
    /// Down each column, column by column, floor by floor from the highest: as map messages come below ground.
    TWorldMapCoordinate
    calculateWorldMapCoordinateForIndexByColumnFirstAndSkyToGroundIncludingShearing(unsigned index) const;
    /// Large enough for every field that a sheared or an unsheared reading of the box can reach.
    TWorldMapCuboid expandedByDepth() const;

    bool operator==(const TWorldMapCuboid& other) const = default;
};

}

Q_DECLARE_METATYPE(velmo::worldmap::TWorldMapCuboid)
