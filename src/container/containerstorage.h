#pragma once

#include "container/container.h"
#include "container/inventorycontainer.h"

namespace velmo::container {

/// The open containers and the inventory, as TContainerProtocolMessageHandler hears of them. Whatever names a
/// container that is not open is ignored, or answered with 0.
class TContainerStorage : public QObject {
    Q_OBJECT

public:
    static constexpr TContainerID HighestContainerID = 31;

    std::shared_ptr<TInventoryContainer> getInventoryContainer() const { return inventory; }

    /// Replaces an open container of the same id.
    void setContainer(std::shared_ptr<TContainer> container);
    std::shared_ptr<TContainer> getContainer(TContainerID id) const;
    void removeContainer(TContainerID id);
    void removeAllContainers();
    /// The highest id when all are taken.
    TContainerID findFreeContainerID() const;

    void setObjectInContainer(TContainerID id, quint32 index, TObjectPointer object);
    /// The successor, if any, moves up from the next page into the last slot.
    void deleteObjectFromContainer(TContainerID id, quint32 index, TObjectPointer successor);
    /// Without an object, it went to another page.
    void insertObjectIntoContainer(TContainerID id, quint32 index, TObjectPointer object);

    quint32 getNextPageFirstIndex(TContainerID id) const;
    quint32 getPreviousPageFirstIndex(TContainerID id) const;
    quint32 toSlotIndex(TContainerID id, quint32 index) const;

    void setInventoryTutorialMarker(int markerId, int inventorySlot);
    /// A marker for no slot in particular goes to the first one.
    void setContainerTutorialMarker(int markerId, TContainerID id, quint32 slot);
    void removeAllTutorialMarkers();

    // Whether the player stands where these can be used.
    bool isSupplyStashAvailable() const { return supplyStashAvailable; }
    void setSupplyStashAvailable(bool available) { supplyStashAvailable = available; }
    bool isMarketAvailable() const { return marketAvailable; }
    void setMarketAvailable(bool available) { marketAvailable = available; }

signals:
    /// New is also a container that replaces another, and another page.
    void containerUpdated(velmo::container::TContainerID id, bool isNewContainer);
    void containerRemoved(velmo::container::TContainerID id);

private:
    template <typename Change>
    void changeContainer(TContainerID id, Change change);

    const std::shared_ptr<TInventoryContainer> inventory = std::make_shared<TInventoryContainer>();
    std::map<TContainerID, std::shared_ptr<TContainer>> containers;
    bool supplyStashAvailable = false;
    bool marketAvailable = false;
};

}
