#pragma once

#include "network/messagequeuefwd.h"

#include <memory>
#include <QObject>

namespace velmo::shared {
class IClockService;
}
namespace velmo::input {
class IGameAction;
}

namespace velmo::minimap {

class TMinimapMarkerStorage;

/// Deletes a marker when the player asks for it. Making and changing one is the business of the marker's dialog.
class TMinimapMarkerGameActionHandler : public QObject {
    Q_OBJECT

public:
    explicit TMinimapMarkerGameActionHandler(std::shared_ptr<TMinimapMarkerStorage> markers)
        : markers(std::move(markers))
    {
    }

public slots:
    void handleGameAction(const std::shared_ptr<velmo::input::IGameAction>& pGameAction);

private:
    const std::shared_ptr<TMinimapMarkerStorage> markers;
};

/// Sets the markers that the server sends.
class TMinimapProtocolMessageHandler : public QObject {
    Q_OBJECT

public:
    TMinimapProtocolMessageHandler(std::shared_ptr<TMinimapMarkerStorage> markers,
                                   std::shared_ptr<shared::IClockService> clock)
        : markers(std::move(markers)), clock(std::move(clock))
    {
    }

    void receiveFrom(const network::TProtocolMessageQueue& queue);

public slots:
    void handleCyclopediaMapDataMessage(
        const velmo::protobuf::protocol::GameserverMessageCyclopediaMapData& CyclopediaMapDataMessage);

private:
    const std::shared_ptr<TMinimapMarkerStorage> markers;
    const std::shared_ptr<shared::IClockService> clock;
};

}
