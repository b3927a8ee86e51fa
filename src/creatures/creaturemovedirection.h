#pragma once

#include <QMetaType>
#include <vector>

namespace velmo::creatures {

/// The step to a neighbouring field. worldmap::extentFromDirection tells its extent.
enum class ECreatureMoveDirection { North, NorthEast, East, SouthEast, South, SouthWest, West, NorthWest };

}

Q_DECLARE_METATYPE(std::vector<velmo::creatures::ECreatureMoveDirection>)
