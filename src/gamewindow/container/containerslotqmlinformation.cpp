#include "gamewindow/container/containerslotqmlinformation.h"

#include "appearances/objectappearanceinstance.h"
#include "qmlcomponents/appearanceinstanceqmltypes.h"

#include <utility>

namespace velmo::gamewindow {

namespace ObjectInfo = qmlcomponents::ObjectAppearanceInstanceInfoQmlType;

int liquidTypeToShow(const container::TObjectPointer& object)
{
    using appearances::ELiquidType;
    const ELiquidType liquid = object ? makeObjectInstanceKey(*object).liquidType : ELiquidType::Empty;
    return int(liquid < ELiquidType::End ? liquid : ELiquidType::Empty);
}

TContainerSlotQmlInformation::TContainerSlotQmlInformation(const QString& backgroundImage, QObject* parent)
    : QObject(parent), backgroundImage(backgroundImage)
{
}

void TContainerSlotQmlInformation::setSlotData(const container::TContainerSlotData& newData)
{
    const auto old = std::exchange(data, newData);
    if (old.text != data.text)
        emit textChanged();
    if (old.slotId != data.slotId)
        emit slotIDChanged();
    if (old.object != data.object)
        emit appearanceChanged();
    if (old.acceptsDrop != data.acceptsDrop)
        emit acceptsDropChanged();
    if (old.isUpdatable != data.isUpdatable)
        emit isUpdatableChanged();
    if (old.tutorialMarkerId != data.tutorialMarkerId)
        emit tutorialMarkerIDChanged();
    if (old.lootContainerTooltip != data.lootContainerTooltip)
        emit lootContainerTooltipChanged();
}

int TContainerSlotQmlInformation::objectID() const
{
    return data.object ? data.object->getAppearanceType().id : 0;
}

int TContainerSlotQmlInformation::objectCount() const
{
    return ObjectInfo::getQmlAmount(data.object);
}

int TContainerSlotQmlInformation::hookDirection() const
{
    return int(ObjectInfo::getQmlHookDirection(data.object));
}

}
