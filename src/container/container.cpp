#include "container/container.h"

#include "shared/text/texts.h"

#include <algorithm>
#include <limits>

namespace velmo::container {

TContainer::TContainer(TContainerDescription description)
    : description(std::move(description))
    , displayName(shared::capitalizeWords(getName()))
    , possiblyMorePages(getTotalObjectCount() >= std::numeric_limits<quint16>::max())
{
}

bool TContainer::isBrowseField() const
{
    return description.name == QLatin1String("Browse Field");
}

TObjectPointer TContainer::getObjectAt(quint32 index) const
{
    const quint32 slot = toSlotIndex(index);
    return slot < objects.size() ? objects[slot] : nullptr;
}

quint32 TContainer::toSlotIndex(quint32 index) const
{
    return getCapacity() == 0 ? index : index % getCapacity();
}

void TContainer::appendObject(TObjectPointer object)
{
    objects.push_back(std::move(object));
}

void TContainer::setObjectAt(quint32 index, TObjectPointer object)
{
    if (const quint32 slot = toSlotIndex(index); slot < objects.size())
        objects[slot] = std::move(object);
}

void TContainer::removeObjectAt(quint32 index)
{
    const bool isOnPage = index >= getFirstIndex() && index - getFirstIndex() < getCapacity();
    if (const quint32 slot = toSlotIndex(index); isOnPage && slot < objects.size())
        objects.erase(objects.begin() + slot);
    decrementTotalObjectCount();
}

void TContainer::insertObjectAt(quint32 index, TObjectPointer object)
{
    objects.insert(objects.begin() + std::min(toSlotIndex(index), getObjectCount()), std::move(object));
    if (objects.size() > getCapacity())
        objects.resize(getCapacity());
    incrementTotalObjectCount();
}

void TContainer::incrementTotalObjectCount()
{
    ++description.totalObjectCount;
}

void TContainer::decrementTotalObjectCount()
{
    if (description.totalObjectCount > 0)
        --description.totalObjectCount;
}

quint32 TContainer::getPageCount() const
{
    if (!isPaginated())
        return 0;
    if (getCapacity() == 0 || getTotalObjectCount() == 0)
        return 1;
    return (getTotalObjectCount() - 1) / getCapacity() + 1;
}

quint32 TContainer::getCurrentPage() const
{
    if (!isPaginated())
        return 0;
    return getCapacity() == 0 ? 1 : getFirstIndex() / getCapacity() + 1;
}

quint32 TContainer::getNextPageFirstIndex() const
{
    return isLastPage() ? getFirstIndex() : getFirstIndex() + getCapacity();
}

quint32 TContainer::getPreviousPageFirstIndex() const
{
    return getCurrentPage() <= 1 ? 0 : getFirstIndex() - getCapacity();
}

int TContainer::getTutorialMarker(quint32 index) const
{
    const auto marker = tutorialMarkers.find(index);
    return marker == tutorialMarkers.end() ? NoTutorialMarker : marker->second;
}

}
