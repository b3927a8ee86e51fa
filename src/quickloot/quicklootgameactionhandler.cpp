#include "quickloot/quicklootgameactionhandler.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "quickloot/quicklootprotocolmessagehandler.h"

namespace velmo::quickloot {

using namespace input;

namespace {

appearances::EObjectCategory categoryOf(const IGameAction& action)
{
    return appearances::EObjectCategory(dynamic_cast<const TGameActionLootContainer&>(action).lootCategory);
}

quint16 typeIdOf(const IGameAction& action)
{
    return dynamic_cast<const TGameActionToggleBlackWhitelistStatus&>(action).typeId;
}

}

TQuickLootGameActionHandler::TQuickLootGameActionHandler(std::shared_ptr<TQuickLootProtocolMessageHandler> messages,
                                                         std::shared_ptr<TQuickLootBlackWhitelistStorage> lootList,
                                                         std::shared_ptr<const config::TClientOptions> clientOptions)
    : messages(std::move(messages)), lootList(std::move(lootList)), clientOptions(std::move(clientOptions))
{
}

void TQuickLootGameActionHandler::handleGameAction(const std::shared_ptr<IGameAction>& action)
{
    if (!action)
        return;
    switch (action->getType()) {
    case EGameActionType::QuickLoot:
        return handleQuickLootAction(*action);
    case EGameActionType::SelectLootContainer:
        return handleSelectLootContainerAction(*action);
    case EGameActionType::ClearLootContainer:
        return messages->requestClearLootContainer(categoryOf(*action));
    case EGameActionType::OpenLootContainer:
        return messages->requestOpenLootContainer(categoryOf(*action));
    case EGameActionType::SetLootContainerFallback:
        return messages->requestSetLootContainerFallback(
            dynamic_cast<const TGameActionSetLootContainerFallback&>(*action).enabled);
    case EGameActionType::AddToLootList:
        return handleAddToBlackWhitelistStatusAction(*action);
    case EGameActionType::RemoveFromLootList:
        return lootList->removeObjectType(typeIdOf(*action));
    }
}

void TQuickLootGameActionHandler::handleQuickLootAction(const IGameAction& action)
{
    const auto& loot = dynamic_cast<const TGameActionQuickLoot&>(action);
    messages->requestQuickLoot(*loot.locationContext, *loot.objectContext,
                               clientOptions->getBoolOption(config::QuickLootAllCorpsesOnCoordinateEnabled));
}

void TQuickLootGameActionHandler::handleSelectLootContainerAction(const IGameAction& action)
{
    const auto& chosen = dynamic_cast<const TGameActionSelectLootContainer&>(action);
    messages->requestSelectLootContainer(categoryOf(action), *chosen.locationContext, *chosen.objectContext);
}

void TQuickLootGameActionHandler::handleAddToBlackWhitelistStatusAction(const IGameAction& action)
{
    if (!lootList->addObjectType(typeIdOf(action)))
        emit publishGameAction(
            makeGameAction<TGameActionSetStatusLine>(qtTrId("iteminfo_maximum_number_of_blacklisted_items")));
}

}
