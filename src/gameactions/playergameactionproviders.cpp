#include "gameactions/playergameactionproviders.h"

#include "config/clientoptions.h"
#include "creatures/creature.h"
#include "creatures/creaturestorage.h"
#include "game/playerdata.h"
#include "input/gameactions.h"

namespace velmo::creatures {

using namespace input;

namespace {

void addNamedAction(TGameActionList& actions, int type, const TCreature& creature)
{
    addGameAction<TGameActionCreatureWithName>(actions, type, creature.getId(), creature.getName());
}

std::optional<int> partyActionBetween(const TCreature& player, const TCreature& other)
{
    using enum EPartyFlag;
    const EPartyFlag own = player.getPartyFlag();
    const EPartyFlag theirs = other.getPartyFlag();
    if (theirs == OtherParty)
        return std::nullopt;
    if (own == None || own == Invited)
        return theirs == Host ? EGameActionType::JoinParty : EGameActionType::InviteToParty;
    if (!player.isPartyLeaderOrHost())
        return std::nullopt;
    if (theirs == Invited)
        return EGameActionType::RevokePartyInvitation;
    if (own == Host)
        return std::nullopt;
    const bool isFollower = other.isPartyMember() && !other.isPartyLeaderOrHost();
    return isFollower ? EGameActionType::PassPartyLeadership : EGameActionType::InviteToParty;
}

}

TPartyGameActionProvider::TPartyGameActionProvider(std::shared_ptr<const TCreatureStorage> creatures,
                                                   std::shared_ptr<const game::TPlayerData> playerData)
    : creatures(std::move(creatures)), playerData(std::move(playerData))
{
}

void TPartyGameActionProvider::getGameActions(TGameActionList& actions, quint32 creatureId) const
{
    const auto player = creatures->getPlayerCreature();
    const auto other = creatures->getCreature(creatureId);
    if (!player || !other)
        return;

    if (other != player) {
        if (const auto type = partyActionBetween(*player, *other))
            addNamedAction(actions, *type, *other);
        if (other->isPartyMember())
            addNamedAction(actions, EGameActionType::JoinAggression, *other);
    } else if (player->isInPartyOrHost() && !playerData->isFighting()) {
        if (player->isPartyLeaderOrHost())
            addGameAction<TGameActionSetSharedExperience>(actions, !player->isSharingExperience());
        addGameAction<TGameActionSimple>(actions, EGameActionType::LeaveParty);
    }
}

TInspectPlayerGameActionProvider::TInspectPlayerGameActionProvider(
    std::shared_ptr<const TCreatureStorage> creatures, std::shared_ptr<const config::TClientOptions> options)
    : creatures(std::move(creatures)), options(std::move(options))
{
}

void TInspectPlayerGameActionProvider::getGameActions(TGameActionList& actions, quint32 creatureId) const
{
    using namespace EGameActionType;
    const auto other = creatures->getCreature(creatureId);
    if (!other || !other->isPlayer())
        return;

    const bool mayInspect = other->isPlayerCreature() || other->isInspectionAllowedByCreature();
    addNamedAction(actions, mayInspect ? InspectPlayer : AskToInspectPlayer, *other);
    if (other->isPlayerCreature() || options->getBoolOption(config::EClientOption::InspectPlayerAllowAllEnabled))
        return;

    if (other->isInspectionRequestedByCreature())
        addNamedAction(actions, AllowToInspectPlayer, *other);
    else
        addNamedAction(actions, other->isInspectionAllowedByPlayer() ? RevokeToInspectPlayer : InviteToInspectPlayer,
                       *other);
}

}
