#include "battlelist/battlelistgameactionhandler.h"

#include "battlelist/battlelistrenderprovider.h"
#include "battlelist/battlelistselection.h"
#include "config/sidebaroptions.h"
#include "creatures/creaturestorage.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"

namespace velmo::creatures {

using namespace input;

TBattleListGameActionHandler::TBattleListGameActionHandler(
    std::shared_ptr<const config::TSidebarOptions> sidebarOptions,
    std::shared_ptr<const TCreatureStorage> creatureStorage, std::shared_ptr<TBattleListRenderProvider> renderProvider)
    : sidebarOptions(std::move(sidebarOptions))
    , creatureStorage(std::move(creatureStorage))
    , renderProvider(std::move(renderProvider))
{
}

void TBattleListGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    using T = TBattleListGameActionHandler;
    act(action, this, on(EGameActionType::AttackNextTarget, [this] { attackNextOrPreviousTarget(false); }),
        on(EGameActionType::AttackPreviousTarget, [this] { attackNextOrPreviousTarget(true); }),
        &T::handleAddGUITutorialMarkerAction,
        on(EGameActionType::RemoveAllTutorialMarkers, [this] { renderProvider->removeAllTutorialMarkers(); }));
}

void TBattleListGameActionHandler::attackNextOrPreviousTarget(bool previous)
{
    auto order = filterAndSortDrawCommands(renderProvider->getDrawCommands(),
                                           sidebarOptions->getPrimaryBattleListWidgetOptions());
    if (previous)
        std::ranges::reverse(order);

    const quint32 target = creatureStorage->getAttackTargetId();
    std::ranges::rotate(order, std::ranges::find(order, target, &TBattleListDrawCommand::creatureID));
    const auto next = std::ranges::find_if(order, [target](const TBattleListDrawCommand* entry) {
        return entry->creatureID != target && entry->creatureType != ECreatureType::Npc;
    });
    if (next != order.end())
        emit publishGameAction(
            makeGameAction<TGameActionCreature>(EGameActionType::AttackCreature, (*next)->creatureID));
}

void TBattleListGameActionHandler::handleAddGUITutorialMarkerAction(const TGameActionAddGUITutorialMarker& marker)
{
    const auto* creature = dynamic_cast<const TObjectCreatureGameActionContext*>(marker.objectContext.get());
    if (creature && marker.locationContext &&
        marker.locationContext->getLocationType() == IGameActionContext::BattleList)
        renderProvider->setTutorialMarker(creature->creatureId, marker.markerId);
}

}
