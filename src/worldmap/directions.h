#pragma once

#include <QMetaType>
#include <vector>

namespace velmo::worldmap {

/// How one field lies to another. The first eight are the steps to the neighbours, clockwise.
enum class ECreatureMoveDirection {
    North,
    NorthEast,
    East,
    SouthEast,
    South,
    SouthWest,
    West,
    NorthWest,
    /// The same field, or one straight above or below it.
    None,
    /// Further than a step, or to another floor.
    JumpNorth,
    JumpEast,
    JumpSouth,
    JumpWest
};

inline constexpr int StepDirectionCount = int(ECreatureMoveDirection::None);

/// The four sides from which a creature is drawn.
enum class ECreatureLookDirection : quint8 { North, East, South, West };

constexpr bool isStep(ECreatureMoveDirection direction)
{
    return direction >= ECreatureMoveDirection::North && direction < ECreatureMoveDirection::None;
}

/// The step straight ahead.
constexpr ECreatureMoveDirection stepTowards(ECreatureLookDirection look)
{
    return ECreatureMoveDirection(2 * int(look));
}

/// Where a creature looks after such a move: sideways after a diagonal one, and as before after None.
constexpr ECreatureLookDirection facingAfter(ECreatureMoveDirection move, ECreatureLookDirection before)
{
    using enum ECreatureMoveDirection;
    switch (move) {
    case North:
    case JumpNorth:
        return ECreatureLookDirection::North;
    case NorthEast:
    case East:
    case SouthEast:
    case JumpEast:
        return ECreatureLookDirection::East;
    case South:
    case JumpSouth:
        return ECreatureLookDirection::South;
    case SouthWest:
    case West:
    case NorthWest:
    case JumpWest:
        return ECreatureLookDirection::West;
    default:
        return before;
    }
}

}

Q_DECLARE_METATYPE(std::vector<velmo::worldmap::ECreatureMoveDirection>)
