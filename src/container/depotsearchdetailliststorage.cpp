#include "container/depotsearchdetailliststorage.h"

#include <numeric>
#include <ranges>

namespace velmo::container {

void TDepotSearchDetailListStorage::setDetailList(quint16 newTypeId, TObjects inDepot, quint32 countInDepot,
                                                  TObjects inInbox, quint32 countInInbox, const TObjectCounts& inStash)
{
    typeId = newTypeId;
    depotObjects = std::move(inDepot);
    depotCount = countInDepot;
    inboxObjects = std::move(inInbox);
    inboxCount = countInInbox;
    stashCounts->setObjectCounts(inStash);
    emit detailListChanged();
}

quint32 TDepotSearchDetailListStorage::getStashCount() const
{
    const auto counts = getStashCounts() | std::views::values;
    return std::accumulate(counts.begin(), counts.end(), quint32(0));
}

}
