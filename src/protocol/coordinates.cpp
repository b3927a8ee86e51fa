#include "protocol/coordinates.h"

#include "velmoprotobuf/protocol/common.pb.h"

namespace velmo::protocol {

worldmap::TWorldMapCoordinate fromProtobuf(const protobuf::protocol::Coordinate& coordinate)
{
    return {qint32(coordinate.x()), qint32(coordinate.y()), qint32(coordinate.z())};
}

void toProtobuf(const worldmap::TWorldMapCoordinate& field, protobuf::protocol::Coordinate* coordinate)
{
    coordinate->set_x(quint32(field.x));
    coordinate->set_y(quint32(field.y));
    coordinate->set_z(quint32(field.z));
}

}
