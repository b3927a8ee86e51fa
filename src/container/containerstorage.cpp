#include "container/containerstorage.h"

#include "input/gameactioncontext.h"

namespace velmo::container {

template <typename Change>
void TContainerStorage::changeContainer(TContainerID id, Change change)
{
    if (const auto container = getContainer(id)) {
        change(*container);
        emit containerUpdated(id, false);
    }
}

void TContainerStorage::setContainer(std::shared_ptr<TContainer> container)
{
    const TContainerID id = container->getContainerID();
    containers[id] = std::move(container);
    emit containerUpdated(id, true);
}

std::shared_ptr<TContainer> TContainerStorage::getContainer(TContainerID id) const
{
    const auto found = containers.find(id);
    return found == containers.end() ? nullptr : found->second;
}

void TContainerStorage::removeContainer(TContainerID id)
{
    if (containers.erase(id) != 0)
        emit containerRemoved(id);
}

void TContainerStorage::removeAllContainers()
{
    while (!containers.empty())
        removeContainer(containers.begin()->first);
}

TContainerID TContainerStorage::findFreeContainerID() const
{
    TContainerID id = 0;
    while (id < HighestContainerID && containers.contains(id))
        ++id;
    return id;
}

void TContainerStorage::setObjectInContainer(TContainerID id, quint32 index, TObjectPointer object)
{
    changeContainer(id, [&](TContainer& container) { container.setObjectAt(index, std::move(object)); });
}

void TContainerStorage::deleteObjectFromContainer(TContainerID id, quint32 index, TObjectPointer successor)
{
    changeContainer(id, [&](TContainer& container) {
        container.removeObjectAt(index);
        if (successor)
            container.appendObject(std::move(successor));
    });
}

void TContainerStorage::insertObjectIntoContainer(TContainerID id, quint32 index, TObjectPointer object)
{
    changeContainer(id, [&](TContainer& container) {
        if (object)
            container.insertObjectAt(index, std::move(object));
        else
            container.incrementTotalObjectCount();
    });
}

quint32 TContainerStorage::getNextPageFirstIndex(TContainerID id) const
{
    const auto container = getContainer(id);
    return container ? container->getNextPageFirstIndex() : 0;
}

quint32 TContainerStorage::getPreviousPageFirstIndex(TContainerID id) const
{
    const auto container = getContainer(id);
    return container ? container->getPreviousPageFirstIndex() : 0;
}

quint32 TContainerStorage::toSlotIndex(TContainerID id, quint32 index) const
{
    const auto container = getContainer(id);
    return container ? container->toSlotIndex(index) : 0;
}

void TContainerStorage::setInventoryTutorialMarker(int markerId, int inventorySlot)
{
    inventory->setTutorialMarker(markerId, inventorySlot);
}

void TContainerStorage::setContainerTutorialMarker(int markerId, TContainerID id, quint32 slot)
{
    if (slot == input::content::TContainerSlot::NoSlot)
        slot = 0;
    changeContainer(id, [&](TContainer& container) { container.setTutorialMarker(markerId, slot); });
}

void TContainerStorage::removeAllTutorialMarkers()
{
    inventory->clearTutorialMarkers();
    // A receiver may close containers.
    for (const auto open = containers; const auto& entry : open)
        changeContainer(entry.first, [](TContainer& container) { container.clearTutorialMarkers(); });
}

}
