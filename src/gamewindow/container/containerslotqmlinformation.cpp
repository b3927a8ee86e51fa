#include "gamewindow/container/containerslotqmlinformation.h"

#include <utility>

namespace velmo::gamewindow {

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

}
