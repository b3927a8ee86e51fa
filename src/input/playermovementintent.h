#pragma once

#include "worldmap/worldmapcoordinate.h"

#include <memory>

namespace velmo::input {

class IGameAction;

/// How the player wants the own character to move from now on. It travels in a TGameActionPlayerMovementIntent and
/// never changes.
class TPlayerMovementIntent {
public:
    enum EKind : int { TargetCoordinate = 0, Direction = 1, Rotate = 2, Stop = 3 };

    virtual ~TPlayerMovementIntent() = default;

    virtual int getKind() const = 0;
    virtual bool operator==(const TPlayerMovementIntent& other) const = 0;
};

template <int Kind, typename Content>
class TMovementIntentOf : public TPlayerMovementIntent, public Content {
public:
    template <typename... Values>
    explicit TMovementIntentOf(Values... values) : Content(values...)
    {
    }

    int getKind() const override { return Kind; }
    bool operator==(const TPlayerMovementIntent& other) const override
    {
        return other.getKind() == Kind &&
               static_cast<const Content&>(*this) == static_cast<const TMovementIntentOf&>(other);
    }
};

struct TMovementDestination {
    worldmap::TWorldMapCoordinate destination;
    /// The last step may lead onto a field that can't be walked on.
    bool stepOntoDestination = false;

    bool operator==(const TMovementDestination&) const = default;
};
struct TMovementDirection {
    worldmap::ECreatureMoveDirection direction = worldmap::ECreatureMoveDirection::North;

    bool operator==(const TMovementDirection&) const = default;
};
struct TLookDirection {
    worldmap::ECreatureLookDirection direction = worldmap::ECreatureLookDirection::North;

    bool operator==(const TLookDirection&) const = default;
};
struct TNoMovement {
    bool operator==(const TNoMovement&) const = default;
};

using TMovementIntentTargetCoordinate =
    TMovementIntentOf<TPlayerMovementIntent::TargetCoordinate, TMovementDestination>;
using TMovementIntentDirection = TMovementIntentOf<TPlayerMovementIntent::Direction, TMovementDirection>;
/// Turns on the spot.
using TMovementIntentRotate = TMovementIntentOf<TPlayerMovementIntent::Rotate, TLookDirection>;
using TMovementIntentStop = TMovementIntentOf<TPlayerMovementIntent::Stop, TNoMovement>;

std::shared_ptr<IGameAction> makeTargetCoordinateMovementAction(const worldmap::TWorldMapCoordinate& destination,
                                                                bool stepOntoDestination);

}
