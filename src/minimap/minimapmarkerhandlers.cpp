#include "minimap/minimapmarkerhandlers.h"

#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "minimap/minimapmarkerstorage.h"
#include "network/messageconnections.h"
#include "shared/time/clockservice.h"
#include "velmoprotobuf/protocol/cyclopedia.pb.h"

namespace velmo::minimap {

void TMinimapMarkerGameActionHandler::handleGameAction(const std::shared_ptr<input::IGameAction>& pGameAction)
{
    input::act(pGameAction, this, [this](const input::TGameActionDeleteMinimapMarker& deletion) {
        markers->removeMarker(deletion.coordinate);
    });
}

void TMinimapProtocolMessageHandler::receiveFrom(const network::TProtocolMessageQueue& queue)
{
    receive(queue, this, &TMinimapProtocolMessageHandler::handleCyclopediaMapDataMessage);
}

void TMinimapProtocolMessageHandler::handleCyclopediaMapDataMessage(
    const protobuf::protocol::GameserverMessageCyclopediaMapData& CyclopediaMapDataMessage)
{
    if (!CyclopediaMapDataMessage.has_static_marker())
        return;
    const auto& marker = CyclopediaMapDataMessage.static_marker();
    const auto& field = marker.position();
    markers->setMarker({{qint32(field.x()), qint32(field.y()), qint32(field.z())},
                        quint8(marker.icon()),
                        QString::fromStdString(marker.description()),
                        clock->currentDateTime()});
}

}
