#pragma once

#include "network/messagequeuefwd.h"
#include "worldmap/worldmapcuboid.h"

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
class TWorldMapAppearanceInstance;
}
namespace velmo::creatures {
class TCreatureProtocolMessageHandler;
class TCreatureStorage;
}
namespace velmo::effects {
class TEffectStorage;
}
namespace velmo::protobuf::protocol {
class AppearanceInstance;
class MapArea;
class MapField;
}

namespace velmo::worldmap {

class TAmbientLightStorage;
class TWorldMapStorage;
class TWorldMapViewport;

/// Keeps the stored map as the server tells it. A full map says where it lies; rows, columns and floors follow from the
/// position that is counted along here.
class TWorldmapProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TWorldmapProtocolMessageHandler(std::shared_ptr<TWorldMapStorage> worldMap,
                                    std::shared_ptr<TAmbientLightStorage> ambientLight,
                                    std::shared_ptr<creatures::TCreatureStorage> creatures,
                                    std::shared_ptr<effects::TEffectStorage> effects,
                                    std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory,
                                    std::shared_ptr<shared::IClockService> clock,
                                    std::shared_ptr<TWorldMapViewport> viewport,
                                    std::shared_ptr<creatures::TCreatureProtocolMessageHandler> creatureHandler);

    void receiveFrom(const network::TProtocolMessageQueue& queue);

    // Areas. One with too many or too few fields throws std::runtime_error, after those that fit have been stored.
    void handleFullMapMessage(const protobuf::protocol::GameserverMessageFullMap& message);
    void handleLeftColumnMessage(const protobuf::protocol::GameserverMessageLeftColumn& message);
    void handleRightColumnMessage(const protobuf::protocol::GameserverMessageRightColumn& message);
    void handleTopRowMessage(const protobuf::protocol::GameserverMessageTopRow& message);
    void handleBottomRowMessage(const protobuf::protocol::GameserverMessageBottomRow& message);
    void handleTopFloorMessage(const protobuf::protocol::GameserverMessageTopFloor& message);
    void handleBottomFloorMessage(const protobuf::protocol::GameserverMessageBottomFloor& message);
    void handleFieldDataMessage(const protobuf::protocol::GameserverMessageFieldData& message);

    // Single things. On a field outside the stored volume nothing happens.
    void handleCreateOnMapMessage(const protobuf::protocol::GameserverMessageCreateOnMap& message);
    void handleChangeOnMapMessage(const protobuf::protocol::GameserverMessageChangeOnMap& message);
    void handleDeleteOnMapMessage(const protobuf::protocol::GameserverMessageDeleteOnMap& message);

    void handleAmbientLightMessage(const protobuf::protocol::GameserverMessageAmbientLight& message);
    void handleVelmoTimeMessage(const protobuf::protocol::GameserverMessageVelmoTime& message);

signals:
    // For the minimap.
    /// Before the fields that the new volume uncovers are stored. The floor is the player's.
    void storedVolumeUpdated(int floor);
    void fieldChanged(const velmo::worldmap::TWorldMapCoordinate& field);

private:
    using TAreaOfPosition = TWorldMapCuboid (TWorldMapCoordinate::*)() const;

    void scroll(const TWorldMapExtent& step, const protobuf::protocol::MapArea& message, TAreaOfPosition uncoveredArea);
    void moveStoredVolumeTo(const TWorldMapCoordinate& newPosition);
    void readArea(const protobuf::protocol::MapArea& message, const TWorldMapCuboid& area);
    void readField(const protobuf::protocol::MapField& message, const TWorldMapCoordinate& coordinate, qint64 now);
    std::shared_ptr<appearances::TWorldMapAppearanceInstance>
    createInstance(const protobuf::protocol::AppearanceInstance& object, const TWorldMapCoordinate& coordinate,
                   qint64 now);

    const std::shared_ptr<TWorldMapStorage> worldMap;
    const std::shared_ptr<TAmbientLightStorage> ambientLight;
    const std::shared_ptr<creatures::TCreatureStorage> creatures;
    const std::shared_ptr<effects::TEffectStorage> effects;
    const std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory;
    const std::shared_ptr<shared::IClockService> clock;
    const std::shared_ptr<TWorldMapViewport> viewport;
    const std::shared_ptr<creatures::TCreatureProtocolMessageHandler> creatureHandler;
    /// Of the player.
    TWorldMapCoordinate position{10, 8, 7};
};

}
