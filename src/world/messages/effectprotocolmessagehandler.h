#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::appearances {
class TAppearanceInstanceFactory;
}
namespace velmo::protobuf::protocol {
class GraphicalEffectAppearanceInstance;
class MissileEffectAppearanceInstance;
}
namespace velmo::worldmap {
class TWorldMapStorage;
}

namespace velmo::effects {

class TEffectStorage;

/// Puts the server's effects and missiles on the map, lifted by what lies on their fields.
class TEffectProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TEffectProtocolMessageHandler(std::shared_ptr<TEffectStorage> effects,
                                  std::shared_ptr<const worldmap::TWorldMapStorage> worldMap,
                                  std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory,
                                  std::shared_ptr<shared::IClockService> clock);

    void receiveFrom(const network::TProtocolMessageQueue& queue);

    void handleGraphicalEffectsMessage(const protobuf::protocol::GameserverMessageGraphicalEffects& message);
    /// Misses an effect that still waits, or whose field has changed its elevation since.
    void handleRemoveGraphicalEffectMessage(const protobuf::protocol::GameserverMessageRemoveGraphicalEffect& message);

private:
    void addFieldEffect(quint16 typeId, const protobuf::protocol::GraphicalEffectAppearanceInstance& effect,
                        qint64 now);
    void addMissile(quint16 typeId, const protobuf::protocol::MissileEffectAppearanceInstance& missile, qint64 now);

    const std::shared_ptr<TEffectStorage> effects;
    const std::shared_ptr<const worldmap::TWorldMapStorage> worldMap;
    const std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory;
    const std::shared_ptr<shared::IClockService> clock;
};

}
