#include "container/inventorycontainer.h"

#include "appearances/objectappearanceinstance.h"

#include <algorithm>

namespace velmo::container {

void TInventoryContainer::setObject(int slot, TObjectPointer object)
{
    if (!isEquipmentSlot(slot) || object == getObject(slot))
        return;

    if (object)
        objects[slot] = std::move(object);
    else
        objects.erase(slot);
    emit inventoryChanged();
}

TObjectPointer TInventoryContainer::getObject(int slot) const
{
    const auto found = objects.find(slot);
    return found == objects.end() ? nullptr : found->second;
}

quint8 TInventoryContainer::countObjectsOfType(quint16 typeId) const
{
    quint8 count = 0;
    for (const auto& [slot, object] : objects) {
        if (object->getAppearanceType().id != typeId)
            continue;
        const auto* stack = dynamic_cast<const appearances::TCumulativeObjectAppearanceInstance*>(object.get());
        count += stack ? stack->getCount() : 1;
    }
    return count;
}

bool TInventoryContainer::containsObjectOfType(const appearances::TAppearanceType& type) const
{
    return std::ranges::any_of(objects, [&type](const auto& entry) {
        const auto& worn = entry.second->getAppearanceType();
        return entry.first != EInventorySlot::StoreInbox && worn.id == type.id && worn.category == type.category;
    });
}

void TInventoryContainer::setTutorialMarker(int markerId, int slot)
{
    tutorialMarkers[slot] = markerId;
    emit inventoryChanged();
}

int TInventoryContainer::getTutorialMarker(int slot) const
{
    const auto marker = tutorialMarkers.find(slot);
    return marker == tutorialMarkers.end() ? NoTutorialMarker : marker->second;
}

void TInventoryContainer::clearTutorialMarkers()
{
    tutorialMarkers.clear();
    emit inventoryChanged();
}

}
