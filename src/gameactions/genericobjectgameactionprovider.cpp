#include "gameactions/genericobjectgameactionprovider.h"

#include "appearances/objectappearanceinstance.h"
#include "appearances/specialappearances.h"
#include "creatures/creature.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "creatures/creaturestorage.h"
#include "game/premiumtimestorage.h"
#include "gameactions/genericchatgameactionprovider.h"
#include "gameactions/playergameactionproviders.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "quickloot/quicklootblackwhiteliststorage.h"
#include "store/storeopenparameters.h"

namespace velmo::input {

using namespace appearances;
using creatures::TCreature;

namespace {

enum ELenshelp { NoLenshelp = 0, CreatureLenshelp = 1000, OwnCharacterLenshelp = 1001, ContainerLenshelp = 1002 };
enum EOutfitPurpose { DressCharacter = 0, DressHireling = 2 };
constexpr int HirelingServicesCategory = 7;

}

/// An object or creature at its place.
struct TGenericObjectGameActionProvider::TThing {
    TThing(const TAppearanceInstance& instance, const payload::TContext& location)
        : type(instance.getAppearanceType()), location(location), object(createObjectContext(instance))
    {
        if (const auto* stack = dynamic_cast<const TCumulativeObjectAppearanceInstance*>(&instance))
            count = stack->getCount();
        if (const auto* placeholder = dynamic_cast<const TCreaturePlaceholderAppearanceInstance*>(&instance))
            creature = placeholder->getCreature();
        if (location->getLocationType() == IGameActionContext::WorldMapCoordinateWithStackPosition)
            field = coordinateOf(*location);
        slot = dynamic_cast<const TLocationContainerWithSlotGameActionContext*>(location.get());
    }

    template <typename Action, typename... Values>
    std::shared_ptr<IGameAction> add(TGameActionList& actions, Values... values) const
    {
        return addGameAction<Action>(actions, location, object, values...);
    }

    bool isSupplyStash() const { return type.id == specialMeaningAppearanceIds.supplyStash; }

    std::shared_ptr<IGameAction> addUseActions(TGameActionList& actions) const;
    void addHandlingActions(TGameActionList& actions) const;
    void addTargetAction(TGameActionList& actions) const;
    void addLenshelpAction(TGameActionList& actions) const;
    void addStashActions(TGameActionList& actions) const;

    const TAppearanceType& type;
    const payload::TContext location;
    const payload::TContext object;
    quint8 count = 1;
    /// These three are null unless it is a creature, lies on the map, lies in a container.
    std::shared_ptr<TCreature> creature;
    const worldmap::TWorldMapCoordinate* field = nullptr;
    const content::TContainerSlot* slot = nullptr;
};

/// Returns the one that using it means.
std::shared_ptr<IGameAction> TGenericObjectGameActionProvider::TThing::addUseActions(TGameActionList& actions) const
{
    if (!type.container)
        return type.multiuse ? add<TGameActionUseWith>(actions) : add<TGameActionUse>(actions);

    const auto open = add<TGameActionOpen>(actions);
    const auto openInNewWindow = isSupplyStash() ? nullptr : add<TGameActionOpenInNewWindow>(actions);
    addGameAction<TGameActionSimple>(actions, EGameActionType::OpenManageLootContainer);
    return openInNewWindow && !slot ? openInNewWindow : open;
}

void TGenericObjectGameActionProvider::TThing::addHandlingActions(TGameActionList& actions) const
{
    if (type.wrap)
        add<TGameActionWrap>(actions);
    else if (type.unwrap)
        add<TGameActionUnwrap>(actions);
    if (type.rotate)
        add<TGameActionRotate>(actions);
    if (type.take && !type.unmove)
        add<TGameActionPlayerTradeItem>(actions);
}

void TGenericObjectGameActionProvider::TThing::addTargetAction(TGameActionList& actions) const
{
    if (creature && !creature->isPlayerCreature())
        addGameAction<TGameActionTargetSelected>(actions, location,
                                                 std::make_shared<TObjectCreatureGameActionContext>(creature->getId()));
    else
        add<TGameActionTargetSelected>(actions);
}

void TGenericObjectGameActionProvider::TThing::addLenshelpAction(TGameActionList& actions) const
{
    int help = type.lenshelp;
    if (creature)
        help = creature->isPlayerCreature() ? OwnCharacterLenshelp : CreatureLenshelp;
    else if (help == NoLenshelp && type.container)
        help = ContainerLenshelp;
    if (field && help != NoLenshelp)
        addGameAction<TGameActionShowLenshelp>(actions, help, *field);
}

void TGenericObjectGameActionProvider::TThing::addStashActions(TGameActionList& actions) const
{
    if (type.isCumulativeMarketObject()) {
        add<TGameActionStashStowType>(actions);
        addGameAction<TGameActionStashOpenStowStackDialog>(
            actions, std::make_shared<TGameActionStashStowStack>(location, object, count));
    }
    if (type.container && !isSupplyStash())
        add<TGameActionStashStowContainerContent>(actions);
}

TGenericObjectGameActionProvider::TGenericObjectGameActionProvider(
    std::shared_ptr<const creatures::TCreatureStorage> creatures,
    std::shared_ptr<const TGenericChatGameActionProvider> chatProvider,
    std::shared_ptr<const creatures::TPartyGameActionProvider> partyProvider,
    std::shared_ptr<const creatures::TInspectPlayerGameActionProvider> inspectPlayerProvider,
    std::shared_ptr<const quickloot::TQuickLootBlackWhitelistStorage> lootList)
    : creatures(std::move(creatures))
    , chatProvider(std::move(chatProvider))
    , partyProvider(std::move(partyProvider))
    , inspectPlayerProvider(std::move(inspectPlayerProvider))
    , lootList(std::move(lootList))
{
}

// Objects

bool TGenericObjectGameActionProvider::isMonsterCorpse(const TAppearanceType& type)
{
    return type.container && type.corpse && !type.playerCorpse && type.category == EAppearanceCategory::Objects;
}

payload::TContext TGenericObjectGameActionProvider::createObjectContext(const TAppearanceInstance& instance)
{
    const TAppearanceType& type = instance.getAppearanceType();
    const auto* vessel = dynamic_cast<const TLiquidObjectAppearanceInstance*>(&instance);
    if (vessel && type.liquidcontainer)
        return std::make_shared<TLiquidObjectApperanceTypeGameActionContext>(type.id, quint8(vessel->getLiquidType()));
    return std::make_shared<TObjectApperanceTypeGameActionContext>(type.id);
}

void TGenericObjectGameActionProvider::addObjectGameActions(TGameActionList& actions,
                                                            const TAppearanceInstance& instance,
                                                            const payload::TContext& location, bool offerStashEntries,
                                                            bool offerMarketEntry) const
{
    const TThing thing(instance, location);
    const TAppearanceType& type = thing.type;

    const auto look = thing.add<TGameActionLook>(actions);
    if (type.take && !type.ignoreLook)
        addGameAction<TGameActionInspectObject>(actions, location);
    const auto use = thing.addUseActions(actions);
    thing.addHandlingActions(actions);
    addLootListAction(actions, type);
    if (type.cyclopediaType)
        addGameAction<TGameActionOpenCyclopedia>(actions, payload::TCyclopediaPage{.typeId = *type.cyclopediaType});
    thing.add<TGameActionMoveObject>(actions, thing.count);
    thing.addTargetAction(actions);
    thing.addLenshelpAction(actions);
    if (canBeQuickLooted(thing))
        thing.add<TGameActionQuickLoot>(actions);
    addGameAction<TGameActionSmartClick>(actions, chooseDefaultAction(thing, look, use));
    if (offerStashEntries)
        thing.addStashActions(actions);
    if (offerMarketEntry && type.getMarketProperties())
        addGameAction<TGameActionMarketBrowse>(actions, type.id);
}

void TGenericObjectGameActionProvider::addLootListAction(TGameActionList& actions, const TAppearanceType& type) const
{
    using namespace EGameActionType;
    if (lootList && type.take && !type.unmove && !type.corpse && !type.playerCorpse)
        addGameAction<TGameActionToggleBlackWhitelistStatus>(
            actions, lootList->containsObjectType(type.id) ? RemoveFromLootList : AddToLootList, type.id);
}

bool TGenericObjectGameActionProvider::canBeQuickLooted(const TThing& thing) const
{
    if (!thing.slot)
        return thing.field && isMonsterCorpse(thing.type);
    return (thing.slot->containerFlag && isMonsterCorpse(thing.type)) ||
           (thing.slot->isCorpseContainer && premium && premium->isPremium());
}

std::shared_ptr<IGameAction>
TGenericObjectGameActionProvider::chooseDefaultAction(const TThing& thing, const std::shared_ptr<IGameAction>& look,
                                                      const std::shared_ptr<IGameAction>& use) const
{
    if (thing.creature)
        return makeCreatureDefaultAction(*thing.creature);

    switch (thing.type.defaultAction.value_or(thing.type.usable ? EPlayerAction::Use : EPlayerAction::Look)) {
    case EPlayerAction::Use:
    case EPlayerAction::Open:
        return use;
    case EPlayerAction::AutowalkHighlight:
        return thing.field ? makeTargetCoordinateMovementAction(*thing.field, true) : look;
    default:
        return look;
    }
}

// Creatures

std::shared_ptr<TCreature> TGenericObjectGameActionProvider::findCreature(quint32 creatureId) const
{
    return creatures->getCreature(creatureId);
}

void TGenericObjectGameActionProvider::addCreatureGameActions(TGameActionList& actions, quint32 creatureId) const
{
    const auto creature = findCreature(creatureId);
    if (!creature) {
        addGameAction<TGameActionCreature>(actions, EGameActionType::HoverCreature);
        return;
    }

    if (creature->isPlayerCreature()) {
        addGameAction<TGameActionRequestOutfitsFromServer>(actions, DressCharacter);
        actions.push_back(creature->isMounted() ? makeGameAction<TGameActionUnmountPlayer>()
                                                : makeGameAction<TGameActionMountPlayer>());
        addGameAction<TGameActionOpenPreyDialog>(actions);
    } else {
        addOtherCreatureActions(actions, *creature);
    }
    if (creature->isPlayer())
        addPlayerActions(actions, *creature);

    addGameAction<TGameActionCreature>(actions, EGameActionType::CopyCreatureName, creatureId);
    addGameAction<TGameActionTargetSelected>(actions, std::make_shared<TLocationBattleListGameActionContext>(),
                                             std::make_shared<TObjectCreatureGameActionContext>(creatureId));
    addGameAction<TGameActionCreature>(actions, EGameActionType::LookAtCreature, creatureId);
    addGameAction<TGameActionSmartClick>(actions, makeCreatureDefaultAction(*creature));
    addGameAction<TGameActionCreature>(actions, EGameActionType::HoverCreature, creatureId);
}

void TGenericObjectGameActionProvider::addOtherCreatureActions(TGameActionList& actions,
                                                               const TCreature& creature) const
{
    using namespace EGameActionType;
    const quint32 id = creature.getId();
    actions.push_back(creature.isNpc() ? makeGameAction<TGameActionStartTalkingToNPC>(id) : makeAttackAction(id));
    if (creature.isHireling()) {
        addGameAction<TGameActionRequestOutfitsFromServer>(
            actions, payload::TOutfitRequest{.purpose = DressHireling, .creatureId = id});
        addGameAction<TGameActionReportHireling>(actions, creature.getName(), id);
        addGameAction<TGameActionBuyHirelingNameOrSexChange>(
            actions, store::TStoreOpenParameters::atCategoryType(HirelingServicesCategory));
    } else {
        addGameAction<TGameActionCreature>(actions,
                                           id == creatures->getFollowTargetId() ? StopFollowing : FollowCreature, id);
    }
}

void TGenericObjectGameActionProvider::addPlayerActions(TGameActionList& actions, const TCreature& player) const
{
    if (!player.isPlayerCreature()) {
        chatProvider->addPlayerNameGameActions(actions, player.getName());
        addGameAction<TGameActionReportCharacter>(actions, EGameActionType::ReportBot, player.getName());
    }
    partyProvider->getGameActions(actions, player.getId());
    inspectPlayerProvider->getGameActions(actions, player.getId());
}

std::shared_ptr<IGameAction>
TGenericObjectGameActionProvider::makeCreatureDefaultAction(const TCreature& creature) const
{
    if (creature.isNpc())
        return makeGameAction<TGameActionStartTalkingToNPC>(creature.getId());
    if (creature.isPlayerCreature() || creature.isPartyMember())
        return makeGameAction<TGameActionCreature>(EGameActionType::LookAtCreature, creature.getId());
    return makeAttackAction(creature.getId());
}

std::shared_ptr<IGameAction> TGenericObjectGameActionProvider::makeAttackAction(quint32 creatureId) const
{
    using namespace EGameActionType;
    return makeGameAction<TGameActionCreature>(
        creatureId == creatures->getAttackTargetId() ? StopAttacking : AttackCreature, creatureId);
}

}

void velmo::creatures::TBattleListGameActionProvider::getGameActions(input::TGameActionList& actions,
                                                                     quint32 creatureId) const
{
    objectProvider->addCreatureGameActions(actions, creatureId);
    input::addGameAction<input::TGameActionContextMenu>(actions);
}
