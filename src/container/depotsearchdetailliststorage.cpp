#include "container/depotsearchdetailliststorage.h"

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

}
