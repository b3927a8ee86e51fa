#pragma once

#include "container/containertypes.h"

#include <QObject>

namespace velmo::appearances {
class TAppearanceType;
}

namespace velmo::container {

/// What the character wears, by EInventorySlot. What the backpacks hold is counted in
/// TObjectAppearanceInstanceInfoStorage.
class TInventoryContainer : public QObject {
    Q_OBJECT

public:
    static bool isEquipmentSlot(int slot) { return slot >= EInventorySlot::Head && slot <= EInventorySlot::StoreInbox; }

    /// Ignores what is no equipment slot.
    void setObject(int slot, TObjectPointer object);
    TObjectPointer getObject(int slot) const;

    /// A stack counts with its amount.
    quint8 countObjectsOfType(quint16 typeId) const;
    /// The store's inbox doesn't count.
    bool containsObjectOfType(const appearances::TAppearanceType& type) const;

    void setTutorialMarker(int markerId, int slot);
    int getTutorialMarker(int slot) const;
    void clearTutorialMarkers();

signals:
    void inventoryChanged();

private:
    /// Free slots have no entry.
    std::map<int, TObjectPointer> objects;
    std::map<int, int> tutorialMarkers;
};

}
