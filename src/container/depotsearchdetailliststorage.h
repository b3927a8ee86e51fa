#pragma once

#include "container/objectcountstorage.h"

namespace velmo::container {

/// Where the depot search has found the objects of one type: in the depot, the inbox and the stash. The counts may
/// be higher than the lists are long.
class TDepotSearchDetailListStorage : public QObject {
    Q_OBJECT

public:
    void setDetailList(quint16 newTypeId, TObjects inDepot, quint32 countInDepot, TObjects inInbox,
                       quint32 countInInbox, const TObjectCounts& inStash);
    void clearDetailList() { setDetailList(0, {}, 0, {}, 0, {}); }

    /// 0 while there is no list.
    quint16 getTypeID() const { return typeId; }
    const TObjects& getDepotObjects() const { return depotObjects; }
    quint32 getDepotCount() const { return depotCount; }
    const TObjects& getInboxObjects() const { return inboxObjects; }
    quint32 getInboxCount() const { return inboxCount; }
    const TObjectCounts& getStashCounts() const { return stashCounts->getObjectCounts(); }
    std::shared_ptr<TObjectCountStorage> getStashCountStorage() const { return stashCounts; }
    std::size_t getStashCountEntries() const { return getStashCounts().size(); }

signals:
    void detailListChanged();

private:
    quint16 typeId = 0;
    TObjects depotObjects;
    quint32 depotCount = 0;
    TObjects inboxObjects;
    quint32 inboxCount = 0;
    const std::shared_ptr<TObjectCountStorage> stashCounts = std::make_shared<TObjectCountStorage>();
};

}
