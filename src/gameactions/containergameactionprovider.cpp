#include "gameactions/containergameactionprovider.h"

#include "appearances/appearancesmanager.h"
#include "appearances/objectappearanceinstance.h"
#include "container/containerstorage.h"
#include "container/depotsearchdetailliststorage.h"
#include "gameactions/genericobjectgameactionprovider.h"
#include "input/gameactioncontext.h"
#include "input/gameactions.h"

namespace velmo::container {

using namespace input;
using namespace input::EGameActionType;

namespace {

/// Not for what the character wears.
bool isForFurniture(const std::shared_ptr<IGameAction>& action)
{
    constexpr int Types[] = {Wrap, Unwrap, Rotate, StashStowType};
    return std::ranges::count(Types, action->getType()) != 0;
}

bool isMonsterCorpse(const TObjectPointer& object)
{
    return object && TGenericObjectGameActionProvider::isMonsterCorpse(object->getAppearanceType());
}

}

TContainerGameActionProvider::TContainerGameActionProvider(
    std::shared_ptr<const TContainerStorage> containerStorage, std::shared_ptr<const TStashStorage> stashStorage,
    std::shared_ptr<const TDepotSearchDetailListStorage> detailList,
    std::shared_ptr<const input::TGenericObjectGameActionProvider> objectProvider,
    std::shared_ptr<const appearances::TAppearancesManager> appearancesManager)
    : containerStorage(std::move(containerStorage))
    , stashStorage(std::move(stashStorage))
    , detailList(std::move(detailList))
    , objectProvider(std::move(objectProvider))
    , appearancesManager(std::move(appearancesManager))
{
}

void TContainerGameActionProvider::addObjectActions(TGameActionList& actions, const TObjectPointer& object,
                                                    const payload::TContext& location) const
{
    objectProvider->addObjectGameActions(actions, *object, location, containerStorage->isSupplyStashAvailable(),
                                         containerStorage->isMarketAvailable());
}

TGameActionList TContainerGameActionProvider::getGameActionsForInventorySlot(int slot) const
{
    TGameActionList actions;
    if (const TObjectPointer object = containerStorage->getInventoryContainer()->getObject(slot)) {
        addGameAction<TGameActionContextMenu>(actions);
        addObjectActions(actions, object, std::make_shared<TLocationInventoryGameActionContext>(slot));
        std::erase_if(actions, isForFurniture);
    }
    return actions;
}

TGameActionList TContainerGameActionProvider::getGameActionsForContainerSlot(TContainerID id, quint32 index) const
{
    const auto container = containerStorage->getContainer(id);
    const TObjectPointer object = container ? container->getObjectAt(index) : nullptr;
    if (!object)
        return {};

    const payload::TContext location = std::make_shared<TLocationContainerWithSlotGameActionContext>(
        id, int(container->toSlotIndex(index)), isMonsterCorpse(container->getObject()), container->isBrowseField());
    TGameActionList actions;
    if (container->hasParent() && !object->getAppearanceType().unmove)
        addGameAction<TGameActionMoveUp>(actions, location, objectProvider->createObjectContext(*object));
    addGameAction<TGameActionContextMenu>(actions);
    addObjectActions(actions, object, location);
    return actions;
}

TGameActionList TContainerGameActionProvider::getGameActionsForDepotSearchItem(EDepotSearchList list, int index) const
{
    const bool isDepot = list == EDepotSearchList::Depot;
    const TObjects& objects = isDepot ? detailList->getDepotObjects() : detailList->getInboxObjects();
    if (index < 0 || index >= std::ssize(objects))
        return {};

    payload::TContext location;
    if (isDepot)
        location = std::make_shared<TLocationDepotSearchDepotItemGameActionContext>(index);
    else
        location = std::make_shared<TLocationDepotSearchInboxItemGameActionContext>(index);
    TGameActionList actions;
    addObjectActions(actions, objects[index], location);
    addGameAction<TGameActionOpenParentContainer>(actions, location);
    addGameAction<TGameActionContextMenu>(actions);
    return actions;
}

TGameActionList TContainerGameActionProvider::getGameActionsForStashType(quint16 typeId, int source) const
{
    return actionsForType(typeId, source);
}

TGameActionList TContainerGameActionProvider::getGameActionsForObjectType(quint16 typeId) const
{
    return actionsForType(typeId, std::nullopt);
}

TGameActionList TContainerGameActionProvider::actionsForType(quint16 typeId, std::optional<int> retrieveSource) const
{
    TGameActionList actions;
    addGameAction<TGameActionContextMenu>(actions);
    const auto* type = appearancesManager->findObjectType(typeId);
    if (!type)
        return actions;

    if (type->cyclopediaType)
        addGameAction<TGameActionOpenCyclopedia>(actions, payload::TCyclopediaPage{.typeId = *type->cyclopediaType});
    if (const quint32 count = countInStash(typeId); retrieveSource && count != 0) {
        addGameAction<TGameActionStashOpenRetrieveDialog>(
            actions, std::make_shared<TGameActionStashRetrieve>(typeId, count, *retrieveSource));
    }
    objectProvider->addLootListAction(actions, *type);
    if (containerStorage->isMarketAvailable() && type->getMarketProperties())
        addGameAction<TGameActionMarketBrowse>(actions, typeId);
    return actions;
}

quint32 TContainerGameActionProvider::countInStash(quint16 typeId) const
{
    return stashStorage->getObjectCounts().contains(typeId)
               ? stashStorage->getObjectCount(typeId)
               : detailList->getStashCountStorage()->getObjectCount(typeId);
}

}
