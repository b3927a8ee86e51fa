#pragma once

#include "network/messagequeuefwd.h"
#include "worldmap/worldmapcoordinate.h"

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::protobuf::protocol {
class CreatureData;
}
namespace velmo::worldmap {
class TWorldMapStorage;
}

namespace velmo::creatures {

class TCreature;
class TCreatureStorage;

/// Makes, changes, moves and forgets creatures as the server tells.
class TCreatureProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TCreatureProtocolMessageHandler(std::shared_ptr<worldmap::TWorldMapStorage> worldMap,
                                    std::shared_ptr<TCreatureStorage> creatures,
                                    std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory,
                                    std::shared_ptr<shared::IClockService> clock);

    void receiveFrom(const network::TProtocolMessageQueue& queue);

    /// Data whose two ids are the same changes a known creature; any other makes a new one in place of the one to
    /// forget. Empty when the creature to change is unknown.
    std::shared_ptr<TCreature> updateOrCreateCreatureFromProtobuf(const protobuf::protocol::CreatureData& data);
    /// The same for data that comes without a field: a creature that is made anew stays where it stands.
    void updateCreatureInPlace(const protobuf::protocol::CreatureData& data);

    void handleMoveCreatureMessage(const protobuf::protocol::GameserverMessageMoveCreature& message);
    void handleCreatureMarksMessage(const protobuf::protocol::GameserverMessageCreatureMarks& message);
    void handleClearTargetMessage(const protobuf::protocol::GameserverMessageClearTarget& message);

signals:
    /// A creature came or went. For the minimap.
    void fieldChanged(const velmo::worldmap::TWorldMapCoordinate& field);

private:
    /// For the messages of which only the data of a creature counts.
    template <typename Message>
    void handleCreatureDataMessage(const Message& message);
    /// For the two with which a game or a recording begins.
    template <typename Message>
    void handlePlayerIdMessage(const Message& message);

    void updateCreatureFromProtobuf(TCreature& creature, const protobuf::protocol::CreatureData& data) const;
    void moveCreatureById(quint32 id, const worldmap::TWorldMapCoordinate& to);

    const std::shared_ptr<worldmap::TWorldMapStorage> worldMap;
    const std::shared_ptr<TCreatureStorage> creatures;
    const std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory;
    const std::shared_ptr<shared::IClockService> clock;
};

}
