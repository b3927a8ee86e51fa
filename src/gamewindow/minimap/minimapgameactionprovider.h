#pragma once

#include "input/gameactionlists.h"

namespace velmo::worldmap {
class TWorldMapCoordinate;
}

namespace velmo::minimap {

struct TMinimapMarker;

/// What a click on the minimap can do; the control scheme chooses among it.
class TMinimapGameActionProvider {
public:
    static input::TGameActionList getGameActionsForCoordinate(const worldmap::TWorldMapCoordinate& field);
    static input::TGameActionList getGameActionsForMarker(const TMinimapMarker& marker);
};

}
