#include "input/gameactioncontext.h"

namespace velmo::input {

const worldmap::TWorldMapCoordinate* coordinateOf(const IGameActionContext& context)
{
    if (const auto* field = dynamic_cast<const TLocationWorldMapCoordinateContext*>(&context))
        return &field->coordinate;
    if (const auto* object = dynamic_cast<const TLocationWorldMapCoordinateWithStackPositionContext*>(&context))
        return &object->coordinate;
    return nullptr;
}

bool IGameActionContext::compareGameActionContexts(const IGameActionContext& other) const
{
    if (getLocationType() == other.getLocationType())
        return equals(other);
    const auto* coordinate = coordinateOf(*this);
    const auto* otherCoordinate = coordinateOf(other);
    return coordinate && otherCoordinate && *coordinate == *otherCoordinate;
}

bool TObjectApperanceTypeGameActionContext::hasSameContent(const IGameActionContext& other) const
{
    const auto& object = static_cast<const TObjectApperanceTypeGameActionContext&>(other);
    return isLiquidVariant() == object.isLiquidVariant() && getTypeId() == object.getTypeId();
}

bool TLiquidObjectApperanceTypeGameActionContext::hasSameContent(const IGameActionContext& other) const
{
    return TObjectApperanceTypeGameActionContext::hasSameContent(other) &&
           getLiquidType() == static_cast<const TLiquidObjectApperanceTypeGameActionContext&>(other).getLiquidType();
}

}
