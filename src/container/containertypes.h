#pragma once

#include <map>
#include <memory>
#include <QObject>
#include <vector>

namespace velmo::appearances {
class TObjectAppearanceInstance;
}

namespace velmo::container {

/// The number that a container has while it is open.
using TContainerID = quint8;

/// Empty for a free slot.
using TObjectPointer = std::shared_ptr<appearances::TObjectAppearanceInstance>;
using TObjects = std::vector<TObjectPointer>;

/// How many there are of each object type.
using TObjectCounts = std::map<quint16, quint32>;

/// Where the character wears things. Plain ints, since messages, game actions and documents carry them.
namespace EInventorySlot {
Q_NAMESPACE
enum ESlot : int { Head = 1, Neck, Back, Torso, RightHand, LeftHand, Legs, Feet, Finger, Hip, StoreInbox };
Q_ENUM_NS(ESlot)
}

inline constexpr int NoTutorialMarker = 0;

}
