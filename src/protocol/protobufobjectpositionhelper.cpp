#include "protocol/protobufobjectpositionhelper.h"

#include "protocol/coordinates.h"
#include "velmoprotobuf/protocol/common.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;

namespace {

constexpr int OutsideTheMap = 0xFFFF;
constexpr int DepotSearchDepot = 32;
constexpr int DepotSearchInbox = 33;
constexpr int FirstContainer = 64;

int slotOf(const ContainerObjectPosition& position)
{
    constexpr int FirstSpecialSlot = 254;
    constexpr int SecondSpecialSlot = 255;
    if (position.first_special())
        return FirstSpecialSlot;
    if (position.second_special())
        return SecondSpecialSlot;
    return int(position.slot());
}

}

worldmap::TWorldMapCoordinate TProtobufObjectPositionHelper::toCoordinate(const ObjectPosition& position) const
{
    switch (position.place_case()) {
    case ObjectPosition::kWorldmap:
        return fromProtobuf(position.worldmap().position());
    case ObjectPosition::kInventory:
        return {OutsideTheMap, position.inventory().slot(), 0};
    case ObjectPosition::kContainer:
        return {OutsideTheMap, FirstContainer + int(position.container().container_id()), slotOf(position.container())};
    case ObjectPosition::kDepotSearchDepot:
        return {OutsideTheMap, DepotSearchDepot, int(position.depot_search_depot().depot_id())};
    case ObjectPosition::kDepotSearchInbox:
        return {OutsideTheMap, DepotSearchInbox, int(position.depot_search_inbox().index())};
    case ObjectPosition::kWithoutPosition:
        return {position.without_position() ? OutsideTheMap : 0, 0, 0};
    case ObjectPosition::PLACE_NOT_SET:
        break;
    }
    return {};
}

quint8 objectStackByte(const ObjectPosition& position, const ObjectIdentifier& object)
{
    switch (position.place_case()) {
    case ObjectPosition::kWorldmap:
        return quint8(position.worldmap().stack_position());
    case ObjectPosition::kInventory:
        return quint8(position.inventory().slot());
    case ObjectPosition::kContainer:
        return quint8(position.container().slot());
    case ObjectPosition::kWithoutPosition:
        return position.without_position() ? quint8(object.data()) : 0;
    default:
        return 0;
    }
}

}
