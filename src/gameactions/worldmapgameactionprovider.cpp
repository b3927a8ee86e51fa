#include "gameactions/worldmapgameactionprovider.h"

#include "creatures/creature.h"
#include "creatures/creatureplaceholderappearanceinstance.h"
#include "gameactions/genericobjectgameactionprovider.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/playermovementintent.h"
#include "renderer/map/worldmappicker.h"
#include "world/worldmapstorage.h"

namespace velmo::worldmap {

using namespace input;
using namespace EGameActionType;
using appearances::EPlayerAction;
using appearances::TWorldMapAppearanceInstance;
using creatures::TCreature;
using TAction = std::shared_ptr<IGameAction>;

namespace {

// What is asked of which object of the field.
constexpr int LookTypes[] = {Look, InspectObject, OpenCyclopedia, ShowLenshelp};
constexpr int LootListTypes[] = {AddToLootList, RemoveFromLootList};
constexpr int UseTypes[] = {Use,    UseWith, OpenInNewWindow, QuickLoot, Wrap,
                            Unwrap, Rotate,  PlayerTradeItem, SmartClick};
constexpr int MoveTypes[] = {MoveObject};
constexpr int MultiUseTypes[] = {TargetSelected};
constexpr int CorpseTypes[] = {QuickLoot};

TAction walkTo(const TWorldMapCoordinate& field)
{
    return makeTargetCoordinateMovementAction(field, true);
}

/// Null for any other action than a walk to a field.
const TWorldMapCoordinate* destinationOf(const IGameAction& action)
{
    const auto* movement = dynamic_cast<const TGameActionPlayerMovementIntent*>(&action);
    const auto* walk =
        movement ? dynamic_cast<const TMovementIntentTargetCoordinate*>(movement->intent.get()) : nullptr;
    return walk ? &walk->destination : nullptr;
}

/// Returns what it wraps.
TAction takeSmartClick(TGameActionList& actions)
{
    const auto click = findGameActionOfType<TGameActionSmartClick>(actions);
    std::erase(actions, click);
    return click ? click->action : nullptr;
}

std::shared_ptr<TCreature> topCreatureOf(const TWorldMapPickResult& picked)
{
    return picked.topCreature ? appearances::creatureOf(*picked.topCreature.instance) : nullptr;
}

/// Hirelings are used like furniture.
const TStackedObject& objectToUse(const TWorldMapPickResult& picked)
{
    if (const auto creature = topCreatureOf(picked); creature && creature->isHireling())
        return picked.topCreature;
    return picked.useObject ? picked.useObject : picked.lookObject;
}

bool invitesToWalk(const TStackedObject& object)
{
    const EPlayerAction action = object.instance->getAppearanceType().defaultAction.value_or(EPlayerAction::None);
    return action == EPlayerAction::None || action == EPlayerAction::AutowalkHighlight;
}

/// On the player's own floor a creature comes before the objects, but his own doesn't hide what it stands on. A click
/// that would only look walks instead, where the field isn't blocked and its objects have no other purpose.
TAction chooseSmartClick(const TWorldMapPickResult& picked, const TCreature* pointedAt, const TAction& onCreature,
                         const TAction& onObject)
{
    if (picked.coordinate.z != picked.centerFloorCoordinate.z)
        return walkTo(picked.centerFloorCoordinate);

    const auto standing = topCreatureOf(picked);
    const bool looksAtOwnField =
        onCreature && onCreature->getType() == LookAtCreature && standing && standing->isPlayerCreature();
    TAction chosen = onCreature && !looksAtOwnField ? onCreature : onObject;
    if (chosen->getType() == Look && picked.walkability != EWalkability::Blocked &&
        invitesToWalk(objectToUse(picked)) && invitesToWalk(picked.lookObject))
        chosen = walkTo(picked.coordinate);

    const TWorldMapCoordinate* destination = destinationOf(*chosen);
    if (looksAtOwnField && pointedAt->isPlayerCreature() && destination && *destination == pointedAt->getPosition())
        return onCreature;
    return chosen;
}

const TWorldMapAppearanceInstance* objectAt(const payload::TContext& location, const TWorldMapStorage& worldMap)
{
    const auto* place = dynamic_cast<const TLocationWorldMapCoordinateWithStackPositionContext*>(location.get());
    return place ? worldMap.getAppearanceInstance(place->coordinate, quint8(place->stackPosition)).get() : nullptr;
}

const TWorldMapAppearanceInstance* lookObjectAt(const TWorldMapCoordinate* coordinate, const TWorldMapStorage& worldMap)
{
    const TWorldMapField* field = coordinate ? worldMap.findField(*coordinate) : nullptr;
    return field ? field->getTopLookObject().instance.get() : nullptr;
}

}

TWorldMapGameActionProvider::TWorldMapGameActionProvider(
    std::shared_ptr<const TWorldMapPicker> picker,
    std::shared_ptr<const TGenericObjectGameActionProvider> objectProvider)
    : picker(std::move(picker)), objectProvider(std::move(objectProvider))
{
}

void TWorldMapGameActionProvider::getGameActions(TGameActionList& actions, QPoint point) const
{
    const auto picked = picker->pick(point);
    if (!picked) {
        objectProvider->addCreatureGameActions(actions, 0);
        return;
    }

    actions.push_back(walkTo(picked->centerFloorCoordinate));
    if (picked->lightness == 0) {
        const auto hint = addGameAction<TGameActionAddTextMessage>(actions, AddBeneathMiddleMessage,
                                                                   qtTrId("you_see_nothing"), Qt::green);
        addGameAction<TGameActionSmartClick>(actions, hint);
        objectProvider->addCreatureGameActions(actions, 0);
    } else if (picked->lookObject) {
        addFieldActions(actions, *picked, point);
    }
}

void TWorldMapGameActionProvider::addFieldActions(TGameActionList& actions, const TWorldMapPickResult& picked,
                                                  QPoint point) const
{
    const TStackedObject& used = objectToUse(picked);
    const TGameActionList looking = actionsOn(picked.lookObject, picked, LookTypes);
    TGameActionList usage = actionsOn(used, picked, UseTypes);

    const auto placeholder = picker->pickCreature(point);
    const auto pointedAt = placeholder ? placeholder->getCreature() : nullptr;
    TGameActionList onCreature;
    objectProvider->addCreatureGameActions(onCreature, pointedAt ? pointedAt->getId() : 0);

    addGameAction<TGameActionBrowseField>(actions,
                                          std::make_shared<TLocationWorldMapCoordinateContext>(picked.coordinate));
    if (mayReportBugs)
        addGameAction<TGameActionReportMapBug>(actions, picked.coordinate);
    addGameAction<TGameActionContextMenu>(actions);
    addGameAction<TGameActionSmartClick>(
        actions, chooseSmartClick(picked, pointedAt.get(), takeSmartClick(onCreature), takeSmartClick(usage)));

    const bool hasOtherCorpse = picked.corpseContainer.instance != used.instance;
    for (const TGameActionList& group :
         {looking, usage, actionsOn(picked.moveObject, picked, MoveTypes),
          actionsOn(picked.multiUseObject, picked, MultiUseTypes), onCreature,
          actionsOn(picked.lookObject, picked, LootListTypes),
          actionsOn(hasOtherCorpse ? picked.corpseContainer : TStackedObject(), picked, CorpseTypes)})
        actions.insert(actions.end(), group.begin(), group.end());
}

TGameActionList TWorldMapGameActionProvider::actionsOn(const TStackedObject& object, const TWorldMapPickResult& picked,
                                                       std::span<const int> types) const
{
    if (!object)
        return {};
    TGameActionList all;
    objectProvider->addObjectGameActions(
        all, *object.instance,
        std::make_shared<TLocationWorldMapCoordinateWithStackPositionContext>(picked.coordinate, object.stackPosition));
    return collectGameActionsByTypes(all, types);
}

const TWorldMapAppearanceInstance*
TWorldMapGameActionProvider::findGameActionTargetField(const TAction& action, const TWorldMapStorage& worldMap) const
{
    const auto placeholderOf = [this](quint32 creatureId) {
        const auto creature = objectProvider->findCreature(creatureId);
        return creature ? creature->getPlaceholderInstance().get() : nullptr;
    };

    switch (action ? action->getType() : 0) {
    case SmartClick:
        return findGameActionTargetField(dynamic_cast<const TGameActionSmartClick&>(*action).action, worldMap);
    case Use:
    case Wrap:
    case Unwrap:
    case Open:
    case OpenInNewWindow:
        return objectAt(dynamic_cast<const TGameActionUse&>(*action).locationContext, worldMap);
    case UseWith: {
        const auto& use = dynamic_cast<const TGameActionUseWith&>(*action);
        return objectAt(use.targetLocationContext ? use.targetLocationContext : use.locationContext, worldMap);
    }
    case UseOnCreature:
        return placeholderOf(dynamic_cast<const TGameActionUseOnCreature&>(*action).creatureId);
    case LookAtCreature:
    case AttackCreature:
    case StopAttacking:
    case FollowCreature:
    case StopFollowing:
    case HoverCreature:
    case CopyCreatureName:
    case StartTalkingToNPC:
        return placeholderOf(dynamic_cast<const payload::TCreature&>(*action).creatureId);
    case Look:
        return lookObjectAt(coordinateOf(*dynamic_cast<const TGameActionLook&>(*action).locationContext), worldMap);
    case PlayerMovementIntent: {
        const auto* object = lookObjectAt(destinationOf(*action), worldMap);
        return object && object->getAppearanceType().defaultAction == EPlayerAction::AutowalkHighlight ? object
                                                                                                       : nullptr;
    }
    default:
        return nullptr;
    }
}

}
