#pragma once

#include "container/container.h"
#include "container/inventorycontainer.h"
#include "container/leavingobjects.h"
#include "input/ownrefusals.h"
#include "shared/lastchoice.h"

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
    /// The highest id when all are taken, also by containers that the player has only asked for.
    TContainerID findFreeContainerID() const;

    // What the server was asked for and hasn't told yet

    /// A window will show another container or page, and is taken until then.
    void awaitContainer(TContainerID id);
    /// As the others, for what lies at a place that only the caller understands. False if that is about to open anyway:
    /// the server would close it again.
    bool awaitOpening(TContainerID id, const std::string& place);
    void awaitPage(TContainerID id, quint32 firstIndex);
    /// What was sent may be refused.
    void expectRefusal() { refusals.ask(); }
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& action);
    void onSomethingRefused();
    /// The open windows stay as they are.
    void endWaiting();
    /// The container that is shown is the one that the server would put something into.
    bool takesObjects(TContainerID id) const { return !awaitedContainers.areOnTheWay(id); }
    /// Out of their windows.
    std::shared_ptr<TLeavingObjects> getLeavingObjects() const { return leavingObjects; }

    void setObjectInContainer(TContainerID id, quint32 index, TObjectPointer object);
    /// The successor, if any, moves up from the next page into the last slot.
    void deleteObjectFromContainer(TContainerID id, quint32 index, TObjectPointer successor);
    /// Without an object, it went to another page.
    void insertObjectIntoContainer(TContainerID id, quint32 index, TObjectPointer object);

    // Beside the page that was asked for last, which needn't be shown yet.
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
    void waitingEnded();

private:
    void endOpenings();
    template <typename Change>
    void changeContainer(TContainerID id, Change change);
    /// 0 when there is no such container.
    template <typename TNeighbour>
    quint32 pageBeside(TContainerID id, TNeighbour neighbour) const;

    const std::shared_ptr<TInventoryContainer> inventory = std::make_shared<TInventoryContainer>();
    const std::shared_ptr<TLeavingObjects> leavingObjects = std::make_shared<TLeavingObjects>();
    std::map<TContainerID, std::shared_ptr<TContainer>> containers;
    /// By first index. The windows show those that are in force.
    std::map<TContainerID, shared::TLastChoice<quint32>> chosenPages;
    shared::TAwaitedAnswers<TContainerID> awaitedContainers{{}, shared::LongestWaitForEcho};
    input::TOwnRefusals refusals;
    /// Where those lie that were asked to open in a window.
    std::map<TContainerID, std::string> openings;
    bool supplyStashAvailable = false;
    bool marketAvailable = false;
};

}
