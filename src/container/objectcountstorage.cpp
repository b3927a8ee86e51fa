#include "container/objectcountstorage.h"

namespace velmo::container {

void TObjectCountStorage::setObjectCounts(const TObjectCounts& newCounts)
{
    if (newCounts == counts)
        return;
    counts = newCounts;
    emit objectCountsChanged();
}

quint32 TObjectCountStorage::getObjectCount(quint16 typeId) const
{
    const auto found = counts.find(typeId);
    return found == counts.end() ? 0 : found->second;
}

void TStashStorage::setRemainingDepotStashSlots(qint16 count)
{
    if (count == remainingSlots)
        return;
    remainingSlots = count;
    emit remainingDepotStashSlotsChanged();
}

}
