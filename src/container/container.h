#pragma once

#include "container/containertypes.h"

#include <QString>

namespace velmo::container {

/// What the server says about a container when it opens it.
struct TContainerDescription {
    TContainerID id = 0;
    /// The container's own object.
    TObjectPointer object = nullptr;
    QString name = {};
    /// Slots of one page.
    quint32 capacity = 0;
    bool hasParent = false;
    bool showsSearchButton = false;
    /// Objects may be dropped into it.
    bool isUpdatable = false;
    bool isPaginated = false;
    /// On all pages.
    quint32 totalObjectCount = 0;
    /// Of the page that is shown.
    quint32 firstIndex = 0;
};

/// One open container with the objects of the page that is shown. An index counts over the whole container, a slot
/// within the page. TContainerStorage changes it and tells who shows it.
class TContainer {
public:
    explicit TContainer(TContainerDescription description);

    TContainerID getContainerID() const { return description.id; }
    TObjectPointer getObject() const { return description.object; }
    QString getName() const { return description.name; }
    QString getDisplayName() const { return displayName; }
    /// It lists what lies on a field of the map.
    bool isBrowseField() const;
    quint32 getCapacity() const { return description.capacity; }
    bool hasParent() const { return description.hasParent; }
    bool showsSearchButton() const { return description.showsSearchButton; }
    bool isUpdatable() const { return description.isUpdatable; }
    bool isPaginated() const { return description.isPaginated; }
    /// It may hold more objects than the server can count.
    bool hasPossiblyMorePages() const { return possiblyMorePages; }
    quint32 getTotalObjectCount() const { return description.totalObjectCount; }
    quint32 getFirstIndex() const { return description.firstIndex; }

    const TObjects& getObjects() const { return objects; }
    quint32 getObjectCount() const { return quint32(objects.size()); }
    TObjectPointer getObjectAt(quint32 index) const;
    quint32 toSlotIndex(quint32 index) const;

    /// Fills the page; the total count stays.
    void appendObject(TObjectPointer object);
    /// Ignores a slot that is free.
    void setObjectAt(quint32 index, TObjectPointer object);
    /// An object of another page only counts.
    void removeObjectAt(quint32 index);
    /// Pushes the last object out of a full page, and leaves no gap before the new one.
    void insertObjectAt(quint32 index, TObjectPointer object);
    void incrementTotalObjectCount();
    void decrementTotalObjectCount();

    // Pages count from 1. A container that is not paginated has none and is on page 0.
    quint32 getPageCount() const;
    quint32 getCurrentPage() const;
    bool isFirstPage() const { return getCurrentPage() == 1; }
    bool isLastPage() const { return getCurrentPage() == getPageCount(); }
    quint32 getNextPageFirstIndex() const;
    quint32 getPreviousPageFirstIndex() const;

    void setTutorialMarker(int markerId, quint32 index) { tutorialMarkers[index] = markerId; }
    int getTutorialMarker(quint32 index) const;
    void clearTutorialMarkers() { tutorialMarkers.clear(); }

private:
    TContainerDescription description;
    QString displayName;
    bool possiblyMorePages;
    TObjects objects;
    std::map<quint32, int> tutorialMarkers;
};

}
