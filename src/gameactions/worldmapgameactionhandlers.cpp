#include "gameactions/worldmapgameactionhandlers.h"

#include "appearances/appearanceinstancefactory.h"
#include "effects/effectstorage.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "protocol/gameactioncontexthelper.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

namespace velmo::worldmap {

using namespace input;

void TWorldMapGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TWorldMapGameActionHandler::sendMoveObject);
}

void TWorldMapGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    act(pGameAction, this, [this](const TGameActionMoveObject& move) {
        const auto* target = dynamic_cast<const TLocationWorldMapCoordinateContext*>(move.targetLocationContext.get());
        const TWorldMapCoordinate* origin = coordinateOf(*move.locationContext);
        if (!target || (origin && *origin == target->coordinate))
            return;

        const protocol::TGameActionContextHelper helper;
        protobuf::protocol::GameclientMessageMoveObject message;
        helper.fillObjectPosition(*move.locationContext, message.mutable_source());
        helper.fillObjectIdentifier(*move.objectContext, message.mutable_object());
        helper.fillObjectPosition(*target, message.mutable_destination());
        message.set_count(move.count);
        emit sendMoveObject(message);
    });
}

}

namespace velmo::effects {

using namespace input;

TEffectGameActionHandler::TEffectGameActionHandler(
    std::shared_ptr<TEffectStorage> effects, std::shared_ptr<const appearances::TAppearanceInstanceFactory> factory)
    : effects(std::move(effects)), factory(std::move(factory))
{
}

void TEffectGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    act(pGameAction, this, &TEffectGameActionHandler::addMarker,
        on(EGameActionType::RemoveAllTutorialMarkers, [this] { effects->removeTutorialEffects(); }));
}

void TEffectGameActionHandler::addMarker(const TGameActionAddGUITutorialMarker& marker)
{
    const auto& location = marker.locationContext;
    const worldmap::TWorldMapCoordinate* field = location ? coordinateOf(*location) : nullptr;
    if (!field)
        return;
    // A marker is two effects, the second drawn over the first.
    for (const int kind : {1, 0})
        effects->addTutorialEffect(factory->createTutorialFieldEffect(kind, *field));
}

}
