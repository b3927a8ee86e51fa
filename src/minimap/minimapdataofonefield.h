#pragma once

#include "minimap/waypointcostmap.h"

#include <QColor>

namespace velmo::minimap {

/// What the world map tells the minimap about a field. A new one is that of a field which the server hasn't sent.
struct TMinimapDataOfOneField {
    static constexpr quint8 HighestWaypointCost = 250;

    QColor color;
    quint8 waypointCost = TWaypointCostMap::Unknown;
    /// A way shall keep off it for now.
    bool obstacle = true;
    /// An object on it lets nobody pass.
    bool impassable = true;
};

}
