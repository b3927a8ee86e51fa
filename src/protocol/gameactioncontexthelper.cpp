#include "protocol/gameactioncontexthelper.h"

#include "input/gameactioncontext.h"
#include "protocol/coordinates.h"
#include "velmoprotobuf/protocol/common.pb.h"

namespace velmo::protocol {

using namespace protobuf::protocol;
using namespace input;

namespace {

// A context's type tells its class.
template <typename TContext>
const TContext& as(const IGameActionContext& context)
{
    return static_cast<const TContext&>(context);
}

void fillContainerPosition(const content::TContainerSlot& slot, ContainerObjectPosition* position)
{
    position->set_container_id(slot.containerId);
    if (slot.slot == content::TContainerSlot::ParentContainer)
        position->set_first_special(true);
    else if (slot.slot == content::TContainerSlot::NoSlot)
        position->set_second_special(true);
    else
        position->set_slot(slot.slot);
}

}

void TGameActionContextHelper::fillObjectPosition(const IGameActionContext& location, ObjectPosition* position) const
{
    switch (location.getLocationType()) {
    case IGameActionContext::Inventory:
        position->mutable_inventory()->set_slot(as<TLocationInventoryGameActionContext>(location).inventorySlot);
        break;
    case IGameActionContext::ContainerWithSlot:
        fillContainerPosition(as<TLocationContainerWithSlotGameActionContext>(location), position->mutable_container());
        break;
    case IGameActionContext::WorldMapCoordinate:
        toProtobuf(as<TLocationWorldMapCoordinateContext>(location).coordinate,
                   position->mutable_worldmap()->mutable_position());
        break;
    case IGameActionContext::WorldMapCoordinateWithStackPosition: {
        const auto& field = as<TLocationWorldMapCoordinateWithStackPositionContext>(location);
        toProtobuf(field.coordinate, position->mutable_worldmap()->mutable_position());
        position->mutable_worldmap()->set_stack_position(field.stackPosition);
        break;
    }
    case IGameActionContext::Unknown:
        position->set_without_position(true);
        break;
    case IGameActionContext::DepotSearchDepotItem:
        position->mutable_depot_search_depot()->set_depot_id(
            as<TLocationDepotSearchDepotItemGameActionContext>(location).index);
        break;
    case IGameActionContext::DepotSearchInboxItem:
        position->mutable_depot_search_inbox()->set_index(
            as<TLocationDepotSearchInboxItemGameActionContext>(location).index);
        break;
    }
}

void TGameActionContextHelper::fillObjectIdentifier(const IGameActionContext& object,
                                                    ObjectIdentifier* identifier) const
{
    if (object.getLocationType() != IGameActionContext::ObjectType)
        return;
    const auto& type = as<TObjectApperanceTypeGameActionContext>(object);
    identifier->set_type_id(type.getTypeId());
    if (type.isLiquidVariant())
        identifier->set_data(as<TLiquidObjectApperanceTypeGameActionContext>(object).getLiquidType());
}

}
