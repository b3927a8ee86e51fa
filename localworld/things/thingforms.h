#pragma once

/// Some lines of the tables stand for several objects with ids in a row. The map chooses among them, the assets draw
/// them; these numbers are added to the line's id.
namespace localworld {

/// The form of a wall is the sum of the sides on which it goes on.
enum EJoin { JoinsNorth = 1, JoinsEast = 2, JoinsSouth = 4, JoinsWest = 8, JoinedFormCount = 16 };

/// The edge of a ground comes from the north, the north-east and so on clockwise; from FirstAngleEdge on from two sides
/// at once: north and east, south and east, south and west, north and west.
constexpr int FirstAngleEdge = 8;
constexpr int EdgeFormCount = 12;

/// Where a field of a roof slopes to. Eaves are seen in the south and east only, and so is the ridge.
enum class ERoofForm {
    North,
    West,
    South,
    East,
    NorthWest,
    NorthEast,
    SouthWest,
    SouthEast,
    SouthEaves,
    EastEaves,
    NorthEastEaves,
    SouthWestEaves,
    SouthEastEaves,
    SouthRidge,
    EastRidge,
    Count
};

/// The side of the house on which a piece of its shadow lies.
enum class EShadowForm { SouthStart, South, Corner, East, EastStart, Count };

/// The number of a race is added to this, and gives the id of its corpse.
constexpr int FirstCorpse = 6300;

}
