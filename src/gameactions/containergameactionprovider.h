#pragma once

#include "container/containertypes.h"
#include "input/gameactionlists.h"

#include <optional>

namespace velmo::appearances {
class TAppearancesManager;
}
namespace velmo::input {
class IGameActionContext;
class TGenericObjectGameActionProvider;
}

namespace velmo::container {

class TContainerStorage;
class TDepotSearchDetailListStorage;
class TStashStorage;

enum class EDepotSearchList { Depot, Inbox };

/// Lists what the player can do with an object in a slot, or with a type of objects that the stash or the depot search
/// names. Clicks, drags and menus choose from these lists. A free slot offers nothing.
class TContainerGameActionProvider {
public:
    TContainerGameActionProvider(std::shared_ptr<const TContainerStorage> containerStorage,
                                 std::shared_ptr<const TStashStorage> stashStorage,
                                 std::shared_ptr<const TDepotSearchDetailListStorage> detailList,
                                 std::shared_ptr<const input::TGenericObjectGameActionProvider> objectProvider,
                                 std::shared_ptr<const appearances::TAppearancesManager> appearancesManager);

    input::TGameActionList getGameActionsForInventorySlot(int slot) const;
    input::TGameActionList getGameActionsForContainerSlot(TContainerID id, quint32 index) const;
    input::TGameActionList getGameActionsForDepotSearchItem(EDepotSearchList list, int index) const;
    /// The source is a payload::TStashItem::ESource.
    input::TGameActionList getGameActionsForStashType(quint16 typeId, int source) const;
    input::TGameActionList getGameActionsForObjectType(quint16 typeId) const;

private:
    void addObjectActions(input::TGameActionList& actions, const TObjectPointer& object,
                          const std::shared_ptr<input::IGameActionContext>& location) const;
    input::TGameActionList actionsForType(quint16 typeId, std::optional<int> retrieveSource) const;
    quint32 countInStash(quint16 typeId) const;

    std::shared_ptr<const TContainerStorage> containerStorage;
    std::shared_ptr<const TStashStorage> stashStorage;
    std::shared_ptr<const TDepotSearchDetailListStorage> detailList;
    std::shared_ptr<const input::TGenericObjectGameActionProvider> objectProvider;
    std::shared_ptr<const appearances::TAppearancesManager> appearancesManager;
};

}
