#pragma once

#include "input/gameactionlists.h"

namespace velmo::appearances {
class TAppearanceInstance;
class TAppearanceType;
}
namespace velmo::creatures {
class TCreature;
class TCreatureStorage;
class TInspectPlayerGameActionProvider;
class TPartyGameActionProvider;
}
namespace velmo::game {
class IPremiumStatusProvider;
}
namespace velmo::quickloot {
class TQuickLootBlackWhitelistStorage;
}

namespace velmo::input {

class IGameActionContext;
class TGenericChatGameActionProvider;

/// What can be done with an object or a creature, wherever it is shown. It only lists: the map, the containers and
/// the battle list pick from the list what a menu, a click or a drag needs. What a plain click does comes wrapped in a
/// smart click.
class TGenericObjectGameActionProvider {
public:
    /// The loot list may be empty.
    TGenericObjectGameActionProvider(
        std::shared_ptr<const creatures::TCreatureStorage> creatures,
        std::shared_ptr<const TGenericChatGameActionProvider> chatProvider,
        std::shared_ptr<const creatures::TPartyGameActionProvider> partyProvider,
        std::shared_ptr<const creatures::TInspectPlayerGameActionProvider> inspectPlayerProvider,
        std::shared_ptr<const quickloot::TQuickLootBlackWhitelistStorage> lootList);

    /// Only premium accounts loot single things out of a corpse quickly.
    void setPremiumStatusSource(std::shared_ptr<const game::IPremiumStatusProvider> source)
    {
        premium = std::move(source);
    }

    /// The instance may be the placeholder of a creature.
    void addObjectGameActions(TGameActionList& actions, const appearances::TAppearanceInstance& instance,
                              const std::shared_ptr<IGameActionContext>& location, bool offerStashEntries = false,
                              bool offerMarketEntry = false) const;
    /// Always ends with the action that tells over which creature the mouse is; over none for an unknown id.
    void addCreatureGameActions(TGameActionList& actions, quint32 creatureId) const;
    /// The action puts the type on the loot list or takes it off. There is none for what can't be looted.
    void addLootListAction(TGameActionList& actions, const appearances::TAppearanceType& type) const;

    static bool isMonsterCorpse(const appearances::TAppearanceType& type);
    static std::shared_ptr<IGameActionContext> createObjectContext(const appearances::TAppearanceInstance& instance);
    std::shared_ptr<creatures::TCreature> findCreature(quint32 creatureId) const;

private:
    struct TThing;

    bool canBeQuickLooted(const TThing& thing) const;
    std::shared_ptr<IGameAction> chooseDefaultAction(const TThing& thing, const std::shared_ptr<IGameAction>& look,
                                                     const std::shared_ptr<IGameAction>& use) const;

    void addOtherCreatureActions(TGameActionList& actions, const creatures::TCreature& creature) const;
    void addPlayerActions(TGameActionList& actions, const creatures::TCreature& player) const;
    std::shared_ptr<IGameAction> makeCreatureDefaultAction(const creatures::TCreature& creature) const;
    std::shared_ptr<IGameAction> makeAttackAction(quint32 creatureId) const;

    const std::shared_ptr<const creatures::TCreatureStorage> creatures;
    const std::shared_ptr<const TGenericChatGameActionProvider> chatProvider;
    const std::shared_ptr<const creatures::TPartyGameActionProvider> partyProvider;
    const std::shared_ptr<const creatures::TInspectPlayerGameActionProvider> inspectPlayerProvider;
    const std::shared_ptr<const quickloot::TQuickLootBlackWhitelistStorage> lootList;
    std::shared_ptr<const game::IPremiumStatusProvider> premium;
};

}

namespace velmo::creatures {

/// What can be done with an entry of a battle list.
class TBattleListGameActionProvider {
public:
    explicit TBattleListGameActionProvider(
        std::shared_ptr<const input::TGenericObjectGameActionProvider> objectProvider)
        : objectProvider(std::move(objectProvider))
    {
    }

    void getGameActions(input::TGameActionList& actions, quint32 creatureId) const;

private:
    const std::shared_ptr<const input::TGenericObjectGameActionProvider> objectProvider;
};

}
