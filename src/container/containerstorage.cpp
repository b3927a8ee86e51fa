#include "container/containerstorage.h"

#include "input/gameactioncontext.h"
#include "input/gameactiontype.h"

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
    const quint32 firstIndex = container->getFirstIndex();
    const auto shown = getContainer(id);
    // When much has happened to it at once, the server tells the whole page anew.
    const bool isNew = !shown || awaitedContainers.areOnTheWay(id) || !container->showsSamePageAs(*shown);
    containers[id] = std::move(container);
    chosenPages.try_emplace(id, [] {}).first->second.receive(firstIndex);
    awaitedContainers.receive(id);
    openings.erase(id);
    emit containerUpdated(id, isNew);
}

std::shared_ptr<TContainer> TContainerStorage::getContainer(TContainerID id) const
{
    const auto found = containers.find(id);
    return found == containers.end() ? nullptr : found->second;
}

void TContainerStorage::removeContainer(TContainerID id)
{
    // The server may close what is open elsewhere instead of opening it here.
    endOpenings();
    chosenPages.erase(id);
    if (containers.erase(id) != 0)
        emit containerRemoved(id);
}

void TContainerStorage::awaitContainer(TContainerID id)
{
    expectRefusal();
    awaitedContainers.ask(id);
}

void TContainerStorage::handleGameAction(const std::shared_ptr<input::IGameAction>& action)
{
    using namespace input::EGameActionType;
    // Who opens or moves something in a hurry still waits for what he has asked for before.
    constexpr int Awaited[] = {Open, OpenInNewWindow, MoveObject, TryToEquip};
    if (std::ranges::count(Awaited, action->getType()) == 0)
        refusals.follow(action);
}

void TContainerStorage::onSomethingRefused()
{
    if (refusals.receiveWanted())
        endWaiting();
}

void TContainerStorage::endWaiting()
{
    endOpenings();
    emit waitingEnded();
}

void TContainerStorage::endOpenings()
{
    openings.clear();
    // A number that was given to a new window stays taken.
    for (const auto& [id, container] : containers)
        awaitedContainers.receive(id);
}

void TContainerStorage::removeAllContainers()
{
    while (!containers.empty())
        removeContainer(containers.begin()->first);
}

TContainerID TContainerStorage::findFreeContainerID() const
{
    TContainerID id = 0;
    while (id < HighestContainerID && (containers.contains(id) || awaitedContainers.areOnTheWay(id)))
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

bool TContainerStorage::awaitOpening(TContainerID id, const std::string& place)
{
    const auto isAboutToOpen = [&](const auto& opening) {
        return opening.second == place && awaitedContainers.areOnTheWay(opening.first);
    };
    if (std::ranges::any_of(openings, isAboutToOpen))
        return false;
    openings[id] = place;
    awaitContainer(id);
    return true;
}

void TContainerStorage::awaitPage(TContainerID id, quint32 firstIndex)
{
    const auto container = getContainer(id);
    if (!container || chosenPages.at(id).valueOr(container->getFirstIndex()) == firstIndex)
        return;
    chosenPages.at(id).set(firstIndex);
    awaitContainer(id);
}

template <typename TNeighbour>
quint32 TContainerStorage::pageBeside(TContainerID id, TNeighbour neighbour) const
{
    const auto container = getContainer(id);
    return container ? ((*container).*neighbour)(chosenPages.at(id).valueOr(container->getFirstIndex())) : 0;
}

quint32 TContainerStorage::getNextPageFirstIndex(TContainerID id) const
{
    return pageBeside(id, &TContainer::getPageAfter);
}

quint32 TContainerStorage::getPreviousPageFirstIndex(TContainerID id) const
{
    return pageBeside(id, &TContainer::getPageBefore);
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
