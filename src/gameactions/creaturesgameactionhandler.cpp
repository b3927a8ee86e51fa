#include "gameactions/creaturesgameactionhandler.h"

#include "chat/chatchannelidentifier.h"
#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "creatures/creaturestorage.h"
#include "game/inspectplayerrequest.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "network/messageconnections.h"
#include "renderer/map/worldmaprenderprovider.h"
#include "shared/clipboardhelper.h"
#include "velmoprotobuf/protocol/clientchat.pb.h"
#include "velmoprotobuf/protocol/clientmovement.pb.h"
#include "velmoprotobuf/protocol/clientobjects.pb.h"

namespace velmo::creatures {

using namespace input;
using namespace protobuf::protocol;
using game::EInspectPlayerRequest;

namespace {

/// In fields.
constexpr int TalkingDistance = 3;

template <typename Message>
Message naming(quint32 creatureId)
{
    Message message;
    message.set_creature_id(creatureId);
    return message;
}

/// The sequence number isn't counted: it is the creature's id, too.
template <typename Message>
Message targeting(quint32 creatureId)
{
    auto message = naming<Message>(creatureId);
    message.set_sequence(creatureId);
    return message;
}

}

TCreaturesGameActionHandler::TCreaturesGameActionHandler(
    std::shared_ptr<TCreatureStorage> creatures, std::shared_ptr<shared::TVelmoClipboardHelper> clipboard,
    std::shared_ptr<worldmap::TWorldMapRenderProvider> renderProvider,
    std::shared_ptr<const config::TClientOptions> options)
    : creatures(std::move(creatures))
    , clipboard(std::move(clipboard))
    , renderProvider(std::move(renderProvider))
    , options(std::move(options))
{
}

void TCreaturesGameActionHandler::sendTo(const network::TProtocolMessageQueue& queue) const
{
    using THandler = TCreaturesGameActionHandler;
    send(this, queue, &THandler::sendAttack, &THandler::sendFollow, &THandler::sendLookAtCreature,
         &THandler::sendInspectPlayer, &THandler::sendInviteToParty, &THandler::sendJoinParty,
         &THandler::sendRevokeInvitation, &THandler::sendPassLeadership, &THandler::sendLeaveParty,
         &THandler::sendShareExperience, &THandler::sendGreet, &THandler::sendJoinAggression);
}

void TCreaturesGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& pGameAction)
{
    using THandler = TCreaturesGameActionHandler;
    using namespace EGameActionType;
    // clang-format off
    act(pGameAction, this
        , on(StopAttacking, &THandler::stopAttacking)
        , on(StopFollowing, &THandler::stopFollowing)
        , on(StopPlayer, [this] { stopAttacking(); stopFollowing(); })
        , on(UseOnTarget, &THandler::useOnTarget)
        , on(UseOnYourself, &THandler::useOnYourself)
        , on(LeaveParty, [this] { emit sendLeaveParty({}); })
        , on(SetSharedExperience, &THandler::setSharedExperience)
        , &THandler::placeTutorialMarkerOnCreature
    );
    // clang-format on
    if (const auto* creature = dynamic_cast<const payload::TCreature*>(pGameAction.get()))
        handleActionOnCreature(pGameAction->getType(), creature->creatureId);
}

void TCreaturesGameActionHandler::handleActionOnCreature(int type, quint32 id)
{
    switch (type) {
    case EGameActionType::HoverCreature:
        return hoverCreature(id);
    case EGameActionType::AttackCreature:
        return attackCreature(id);
    case EGameActionType::FollowCreature:
        return followCreature(id);
    case EGameActionType::LookAtCreature:
        return sendLookAtCreature(naming<GameclientMessageLookAtCreature>(id));
    case EGameActionType::CopyCreatureName:
        return copyCreatureName(id);
    case EGameActionType::StartTalkingToNPC:
        return startTalkingToNpc(id);
    case EGameActionType::InviteToInspectPlayer:
        return inspectPlayer(id, EInspectPlayerRequest::Invite);
    case EGameActionType::AskToInspectPlayer:
        return inspectPlayer(id, EInspectPlayerRequest::Ask);
    case EGameActionType::AllowToInspectPlayer:
        return inspectPlayer(id, EInspectPlayerRequest::Allow);
    case EGameActionType::InspectPlayer:
        return inspectPlayer(id, EInspectPlayerRequest::Inspect);
    case EGameActionType::RevokeToInspectPlayer:
        return inspectPlayer(id, EInspectPlayerRequest::Revoke);
    case EGameActionType::JoinAggression:
        return sendJoinAggression(naming<GameclientMessageJoinAggression>(id));
    case EGameActionType::InviteToParty:
        return sendInviteToParty(naming<GameclientMessageInviteToParty>(id));
    case EGameActionType::JoinParty:
        return sendJoinParty(naming<GameclientMessageJoinParty>(id));
    case EGameActionType::RevokePartyInvitation:
        return sendRevokeInvitation(naming<GameclientMessageRevokeInvitation>(id));
    case EGameActionType::PassPartyLeadership:
        return sendPassLeadership(naming<GameclientMessagePassLeadership>(id));
    }
}

// Targets

void TCreaturesGameActionHandler::attackCreature(quint32 id)
{
    creatures->setAttackTarget(id);
    emit sendAttack(targeting<GameclientMessageAttack>(id));
}

void TCreaturesGameActionHandler::followCreature(quint32 id)
{
    creatures->setFollowTarget(id);
    emit sendFollow(targeting<GameclientMessageFollow>(id));
}

void TCreaturesGameActionHandler::stopAttacking()
{
    if (creatures->getAttackTargetId() != 0)
        attackCreature(0);
}

void TCreaturesGameActionHandler::stopFollowing()
{
    if (creatures->getFollowTargetId() != 0)
        followCreature(0);
}

void TCreaturesGameActionHandler::hoverCreature(quint32 id)
{
    creatures->setHoveredCreature(id);
    const auto creature = creatures->getCreature(id);
    const bool lightsUp = creature && options->getBoolOption(config::EClientOption::MouseHighlightTarget);
    renderProvider->setHighlightedInstance(lightsUp ? creature->getPlaceholderInstance().get() : nullptr);
}

void TCreaturesGameActionHandler::useOnTarget(const payload::TObject& use)
{
    if (const quint32 target = creatures->getAttackTargetId())
        emit publishGameAction(
            makeGameAction<TGameActionUseOnCreature>(use.locationContext, use.objectContext, target));
    else
        emit publishGameAction(makeGameAction<TGameActionUseWith>(use.locationContext, use.objectContext));
}

void TCreaturesGameActionHandler::useOnYourself(const payload::TObject& use)
{
    if (const quint32 player = creatures->getPlayerId())
        emit publishGameAction(
            makeGameAction<TGameActionUseOnCreature>(use.locationContext, use.objectContext, player));
}

// Dealing with others

void TCreaturesGameActionHandler::copyCreatureName(quint32 id)
{
    if (const auto creature = creatures->getCreature(id))
        clipboard->copyText(creature->getName());
}

void TCreaturesGameActionHandler::inspectPlayer(quint32 id, EInspectPlayerRequest request)
{
    GameclientMessageInspectPlayer message;
    message.set_player_id(id);
    message.set_kind(int(request));
    emit sendInspectPlayer(message);
}

void TCreaturesGameActionHandler::startTalkingToNpc(quint32 id)
{
    const auto player = creatures->getPlayerCreature();
    const auto npc = creatures->getCreature(id);
    if (!player || !npc)
        return;

    const worldmap::TWorldMapExtent way = player->getPosition().extentTo(npc->getPosition());
    if (way.z != 0 || std::max(std::abs(way.x), std::abs(way.y)) > TalkingDistance) {
        emit publishGameAction(makeGameAction<TGameActionSetStatusLine>(qtTrId("you_are_too_far_away")));
        return;
    }
    emit publishGameAction(makeGameAction<TGameActionChatChannel>(EGameActionType::OpenChatChannel,
                                                                  chat::makeLocalChatChannelIdentifier()));
    emit sendGreet(naming<GameclientMessageGreet>(id));
}

void TCreaturesGameActionHandler::setSharedExperience(const payload::TEnabled& sharing)
{
    GameclientMessageShareExperience message;
    message.set_active(sharing.enabled);
    emit sendShareExperience(message);
}

/// A copy goes round, with the same number and the creature's field.
void TCreaturesGameActionHandler::placeTutorialMarkerOnCreature(const TGameActionAddGUITutorialMarker& marker)
{
    const auto* marked = dynamic_cast<const TObjectCreatureGameActionContext*>(marker.objectContext.get());
    if (!marked || !marker.locationContext || marker.locationContext->getLocationType() != IGameActionContext::WorldMap)
        return;
    if (const auto creature = creatures->getCreature(marked->creatureId)) {
        const auto onField = std::make_shared<TGameActionAddGUITutorialMarker>(marker);
        onField->locationContext = std::make_shared<TLocationWorldMapCoordinateContext>(creature->getPosition());
        emit publishGameAction(onField);
    }
}

}
