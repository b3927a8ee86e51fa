#pragma once

#include <memory>
#include <QString>
#include <vector>

namespace velmo::appearances {
class TAppearanceInstance;
class TAppearanceInstanceFactory;
}
namespace velmo::protobuf::protocol {
class InspectObjectInformation;
}

namespace velmo::game {

/// Where the server wants an inspected object to be shown.
enum class EInspectionListWindow { InspectObjectDialog, Cyclopedia };

/// What the server tells about an inspected object or player.
struct TInspectObjectData {
    static constexpr int NoInventorySlot = 99;

    QString name;
    /// Where an inspected player wears it.
    int inventorySlot = NoInventorySlot;
    /// Label and value.
    std::vector<std::pair<QString, QString>> details;
    /// May be empty.
    std::shared_ptr<appearances::TAppearanceInstance> appearanceInstance;
    /// The size of a stack of more than one.
    QString textOnSprite;
    std::vector<quint32> imbuementIds;
};

/// The object's animation starts at the time, which is in milliseconds. Throws std::runtime_error for an unknown slot.
TInspectObjectData readInspectedObject(const protobuf::protocol::InspectObjectInformation& entry,
                                       const appearances::TAppearanceInstanceFactory& factory, qint64 now);

}
