#include "game/inspectobjectdata.h"

#include "appearances/appearanceinstancefactory.h"
#include "protocol/enumconversions.h"
#include "velmoprotobuf/protocol/servertrade.pb.h"

namespace velmo::game {

using namespace protobuf::protocol;

TInspectObjectData readInspectedObject(const InspectObjectInformation& entry,
                                       const appearances::TAppearanceInstanceFactory& factory, qint64 now)
{
    TInspectObjectData object;
    object.name = QString::fromStdString(entry.name());
    if (entry.has_slot())
        object.inventorySlot = protocol::convertProtobufInventoryType(entry.slot());
    for (const KeyValuePair& detail : entry.details())
        object.details.emplace_back(QString::fromStdString(detail.key()), QString::fromStdString(detail.value()));
    object.imbuementIds.assign(entry.imbuement_slots().begin(), entry.imbuement_slots().end());

    if (entry.object().type_id() != 0)
        object.appearanceInstance = factory.createFromProtocolObject(entry.object(), {}, now);
    else if (entry.has_outfit())
        object.appearanceInstance =
            factory.createFromOutfitData(entry.outfit(), worldmap::ECreatureLookDirection::South);

    const auto* stack =
        dynamic_cast<appearances::TCumulativeObjectAppearanceInstance*>(object.appearanceInstance.get());
    if (stack && stack->getCount() > 1)
        object.textOnSprite = QString::number(stack->getCount());
    return object;
}

}
