#include "container/containerrenderprovider.h"

#include "container/containerstorage.h"
#include "container/slottexts.h"

namespace velmo::container {

namespace {

QList<int> tutorialMarkersOfPage(const TContainer& container)
{
    QList<int> markers;
    for (quint32 slot = 0; slot < container.getCapacity(); ++slot)
        markers.append(container.getTutorialMarker(container.getFirstIndex() + slot));
    return markers.count(NoTutorialMarker) == markers.size() ? QList<int>() : markers;
}

}

TContainerRenderProvider::TContainerRenderProvider(std::shared_ptr<const TContainerStorage> containerStorage)
    : containerStorage(std::move(containerStorage))
{
}

std::map<int, TContainerSlotData> TContainerRenderProvider::buildInventorySlotInformation() const
{
    const auto inventory = containerStorage->getInventoryContainer();
    std::map<int, TContainerSlotData> information;
    for (int slot = EInventorySlot::Head; TInventoryContainer::isEquipmentSlot(slot); ++slot) {
        const TObjectPointer object = inventory->getObject(slot);
        information[slot] = {.slotId = slot,
                             .object = object,
                             .text = slotText(object),
                             .acceptsDrop = true,
                             .isUpdatable = true,
                             .tutorialMarkerId = inventory->getTutorialMarker(slot),
                             .lootContainerTooltip = lootContainerTooltip(object)};
    }
    return information;
}

TContainerRenderInformation TContainerRenderProvider::getContainerRenderInformation(TContainerID id,
                                                                                    bool resetScroll) const
{
    const auto container = containerStorage->getContainer(id);
    if (!container)
        return {.caption = qtTrId("container_not_found")};

    return {.caption = container->getDisplayName(),
            .numberOfPages = container->getPageCount(),
            .currentPage = container->getCurrentPage(),
            .numberOfSlots = container->getCapacity(),
            .numberOfFilledSlots = container->getObjectCount(),
            .indexOfFirstVisibleObject = container->getFirstIndex(),
            .levelUpButtonVisible = container->hasParent(),
            .searchButtonVisible = container->showsSearchButton(),
            .isUpdatable = container->isUpdatable(),
            .resetScroll = resetScroll,
            .hasPossiblyMorePages = container->hasPossiblyMorePages(),
            .icon = container->getObject(),
            .objects = container->getObjects(),
            .tutorialMarkerIds = tutorialMarkersOfPage(*container)};
}

}
