#pragma once

#include "container/containertypes.h"

#include <QList>
#include <QString>

namespace velmo::container {

class TContainerStorage;

/// What one slot of the inventory shows.
struct TContainerSlotData {
    /// An EInventorySlot.
    int slotId = 0;
    TObjectPointer object = nullptr;
    QString text = {};
    bool acceptsDrop = false;
    bool isUpdatable = false;
    int tutorialMarkerId = NoTutorialMarker;
    QString lootContainerTooltip = {};

    bool operator==(const TContainerSlotData&) const = default;
};

/// What the window of a container shows: a copy, which stays as it is when the container changes.
struct TContainerRenderInformation {
    QString caption;
    quint32 numberOfPages = 0;
    quint32 currentPage = 0;
    quint32 numberOfSlots = 0;
    quint32 numberOfFilledSlots = 0;
    quint32 indexOfFirstVisibleObject = 0;
    bool levelUpButtonVisible = false;
    bool searchButtonVisible = false;
    bool isUpdatable = false;
    bool resetScroll = false;
    bool hasPossiblyMorePages = false;
    TObjectPointer icon = nullptr;
    TObjects objects = {};
    /// One for each slot, or none at all.
    QList<int> tutorialMarkerIds = {};
};

/// Puts together what the inventory panel and the windows of containers show.
class TContainerRenderProvider {
public:
    explicit TContainerRenderProvider(std::shared_ptr<const TContainerStorage> containerStorage);

    /// For every equipment slot.
    std::map<int, TContainerSlotData> buildInventorySlotInformation() const;
    /// Only a caption for a container that is not open.
    TContainerRenderInformation getContainerRenderInformation(TContainerID id, bool resetScroll) const;

private:
    std::shared_ptr<const TContainerStorage> containerStorage;
};

}
