#pragma once

#include "container/containertypes.h"

#include <QObject>

namespace velmo::container {

/// How many objects of each type lie somewhere out of sight, such as in depot, inbox and stash together.
class TObjectCountStorage : public QObject {
    Q_OBJECT

public:
    void setObjectCounts(const TObjectCounts& newCounts);
    void clearObjectCounts() { setObjectCounts({}); }
    const TObjectCounts& getObjectCounts() const { return counts; }
    virtual quint32 getObjectCount(quint16 typeId) const;

signals:
    void objectCountsChanged();

private:
    TObjectCounts counts;
};

/// What the supply stash holds, and for how many more types it has room.
class TStashStorage : public TObjectCountStorage {
    Q_OBJECT

public:
    static constexpr qint16 Unlimited = -1;

    void setRemainingDepotStashSlots(qint16 count);
    qint16 getRemainingDepotStashSlots() const { return remainingSlots; }
    bool hasUnlimitedSize() const { return remainingSlots == Unlimited; }

signals:
    void remainingDepotStashSlotsChanged();

private:
    qint16 remainingSlots = 0;
};

}
