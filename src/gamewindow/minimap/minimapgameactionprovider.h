#pragma once

#include "input/gameactionlists.h"

namespace velmo::worldmap {
class TWorldMapCoordinate;
}

namespace velmo::minimap {

struct TMinimapMarker;

/// What a click on the minimap can do; the control scheme chooses among it. The encyclopedia's map adds more. The
/// player walks to walkTarget, which is the field itself or what is seen there on the player's floor.
class TMinimapGameActionProvider {
public:
    static input::TGameActionList getGameActionsForCoordinate(const worldmap::TWorldMapCoordinate& field,
                                                              const worldmap::TWorldMapCoordinate& walkTarget);
    static input::TGameActionList getGameActionsForMarker(const TMinimapMarker& marker,
                                                          const worldmap::TWorldMapCoordinate& walkTarget);
};

}
