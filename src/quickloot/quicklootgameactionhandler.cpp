#include "quickloot/quicklootgameactionhandler.h"

#include "config/clientoptions.h"
#include "input/gameactions.h"
#include "input/takinggameactions.h"
#include "quickloot/quicklootprotocolmessagehandler.h"

namespace velmo::quickloot {

using namespace input;

namespace {

appearances::EObjectCategory categoryOf(const payload::TLootCategory& kind)
{
    return appearances::EObjectCategory(kind.lootCategory);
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
    using namespace EGameActionType;
    using T = TQuickLootGameActionHandler;
    // clang-format off
    act(action, this
        , on(QuickLoot, &T::loot)
        , &T::selectContainer
        , on(ClearLootContainer, &T::clearContainer)
        , on(OpenLootContainer, &T::openContainer)
        , on(SetLootContainerFallback, &T::setFallback)
        , on(AddToLootList, &T::addToLootList)
        , on(RemoveFromLootList, &T::removeFromLootList)
    );
    // clang-format on
}

void TQuickLootGameActionHandler::loot(const payload::TObject& corpse)
{
    messages->requestQuickLoot(*corpse.locationContext, *corpse.objectContext,
                               clientOptions->getBoolOption(config::QuickLootAllCorpsesOnCoordinateEnabled));
}

void TQuickLootGameActionHandler::selectContainer(const TGameActionSelectLootContainer& action)
{
    messages->requestSelectLootContainer(categoryOf(action), *action.locationContext, *action.objectContext);
}

void TQuickLootGameActionHandler::clearContainer(const payload::TLootCategory& kind)
{
    messages->requestClearLootContainer(categoryOf(kind));
}

void TQuickLootGameActionHandler::openContainer(const payload::TLootCategory& kind)
{
    messages->requestOpenLootContainer(categoryOf(kind));
}

void TQuickLootGameActionHandler::setFallback(const payload::TEnabled& fallback)
{
    messages->requestSetLootContainerFallback(fallback.enabled);
}

void TQuickLootGameActionHandler::removeFromLootList(const payload::TObjectType& type)
{
    lootList->removeObjectType(type.typeId);
}

void TQuickLootGameActionHandler::addToLootList(const payload::TObjectType& type)
{
    if (!lootList->addObjectType(type.typeId))
        emit publishGameAction(
            makeGameAction<TGameActionSetStatusLine>(qtTrId("iteminfo_maximum_number_of_blacklisted_items")));
}

}
