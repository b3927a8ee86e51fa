#pragma once

#include "worldmap/worldmapcoordinate.h"

namespace velmo::protobuf::protocol {
class ObjectIdentifier;
class ObjectPosition;
}

namespace velmo::protocol {

/// On the wire every place of an object is a position: the places outside the map have x 0xFFFF, and y
/// tells the inventory slot, the container or the depot.
class TProtobufObjectPositionHelper {
public:
    /// (0, 0, 0) for a place that says nothing.
    worldmap::TWorldMapCoordinate toCoordinate(const protobuf::protocol::ObjectPosition& position) const;
};

/// The number that follows the object's type: its place in the stack, the container or the inventory; for an object
/// without a place, the liquid in it.
quint8 objectStackByte(const protobuf::protocol::ObjectPosition& position,
                       const protobuf::protocol::ObjectIdentifier& object);

}
