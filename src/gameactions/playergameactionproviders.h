#pragma once

#include "input/gameactionlists.h"

namespace velmo::config {
class TClientOptions;
}
namespace velmo::game {
class TPlayerData;
}

/// What the menus of players offer about parties and inspections. An unknown creature gets nothing.
namespace velmo::creatures {

class TCreatureStorage;

/// Inviting, joining, leading and leaving.
class TPartyGameActionProvider {
public:
    TPartyGameActionProvider(std::shared_ptr<const TCreatureStorage> creatures,
                             std::shared_ptr<const game::TPlayerData> playerData);

    void getGameActions(input::TGameActionList& actions, quint32 creatureId) const;

private:
    const std::shared_ptr<const TCreatureStorage> creatures;
    const std::shared_ptr<const game::TPlayerData> playerData;
};

/// Inspecting a player, and allowing another one to inspect the own character.
class TInspectPlayerGameActionProvider {
public:
    TInspectPlayerGameActionProvider(std::shared_ptr<const TCreatureStorage> creatures,
                                     std::shared_ptr<const config::TClientOptions> options);

    void getGameActions(input::TGameActionList& actions, quint32 creatureId) const;

private:
    const std::shared_ptr<const TCreatureStorage> creatures;
    const std::shared_ptr<const config::TClientOptions> options;
};

}
