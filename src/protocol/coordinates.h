#pragma once

#include "worldmap/worldmapcoordinate.h"

namespace velmo::protobuf::protocol {
class Coordinate;
}

/// Fields of the world as the messages hold them.
namespace velmo::protocol {

worldmap::TWorldMapCoordinate fromProtobuf(const protobuf::protocol::Coordinate& coordinate);
void toProtobuf(const worldmap::TWorldMapCoordinate& field, protobuf::protocol::Coordinate* coordinate);

}
