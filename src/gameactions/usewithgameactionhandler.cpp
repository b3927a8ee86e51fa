#include "gameactions/usewithgameactionhandler.h"

#include "gameactions/objectmessages.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

namespace velmo::input {

using namespace protobuf::protocol;

namespace {

bool namesOneObject(const IGameActionContext& location)
{
    using enum IGameActionContext::ELocationType;
    constexpr int Places[] = {Inventory, ContainerWithSlot, WorldMapCoordinateWithStackPosition, DepotSearchDepotItem,
                              DepotSearchInboxItem};
    return std::ranges::count(Places, location.getLocationType()) > 0;
}

}

void TUseWithGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    send(this, queue, &TUseWithGameActionHandler::sendUseTwoObjects, &TUseWithGameActionHandler::sendUseOnCreature);
}

void TUseWithGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    pendingUseWith.follow(pGameAction);
    act(pGameAction, this, &TUseWithGameActionHandler::useWith,
        on(EGameActionType::UseOnCreature, &TUseWithGameActionHandler::useOnCreature),
        on(EGameActionType::TargetSelected, &TUseWithGameActionHandler::completePendingUse));
}

void TUseWithGameActionHandler::useWith(const std::shared_ptr<TGameActionUseWith>& use)
{
    if (!use->targetLocationContext || !use->targetObjectContext) {
        pendingUseWith.begin(this, use);
    } else if (namesOneObject(*use->targetLocationContext)) {
        const protocol::TGameActionContextHelper helper;
        GameclientMessageUseTwoObjects message;
        helper.fillObjectPosition(*use->locationContext, message.mutable_source_position());
        helper.fillObjectIdentifier(*use->objectContext, message.mutable_source_object());
        helper.fillObjectPosition(*use->targetLocationContext, message.mutable_target_position());
        helper.fillObjectIdentifier(*use->targetObjectContext, message.mutable_target_object());
        emit sendUseTwoObjects(message);
    }
}

void TUseWithGameActionHandler::useOnCreature(const payload::TObjectAndCreature& use)
{
    auto message = messageAbout<GameclientMessageUseOnCreature>(use.locationContext, use.objectContext);
    message.set_creature_id(use.creatureId);
    emit sendUseOnCreature(message);
}

void TUseWithGameActionHandler::completePendingUse(const payload::TObject& target)
{
    const auto wish = pendingUseWith.take();
    if (!wish || !target.locationContext || !target.objectContext)
        return;

    if (const auto* creature = dynamic_cast<const TObjectCreatureGameActionContext*>(target.objectContext.get())) {
        emit publishGameAction(makeGameAction<TGameActionUseOnCreature>((*wish)->locationContext,
                                                                        (*wish)->objectContext, creature->creatureId));
        return;
    }
    // A new action: whoever made the first may publish it again, and must be asked for a target again then.
    const auto complete = std::make_shared<TGameActionUseWith>((*wish)->locationContext, (*wish)->objectContext);
    complete->setTarget(target.locationContext, target.objectContext);
    emit publishGameAction(complete);
}

}
