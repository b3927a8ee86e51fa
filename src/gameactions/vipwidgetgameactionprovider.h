#pragma once

#include "game/worldtype.h"
#include "input/gameactionlists.h"

namespace velmo::exivaoptions {
class TExivaOptionsStorage;
}
namespace velmo::game {
class IPremiumStatusProvider;
}

namespace velmo::creatures {

class TVipStorage;

/// Tells what can be done in the VIP list. Its widget arranges that as a menu.
class TVipWidgetGameActionProvider {
public:
    TVipWidgetGameActionProvider(std::shared_ptr<TVipStorage> vipStorage,
                                 std::shared_ptr<exivaoptions::TExivaOptionsStorage> exivaOptions)
        : vipStorage(std::move(vipStorage)), exivaOptions(std::move(exivaOptions))
    {
    }

    /// Only premium accounts are offered changes of their groups.
    void setPremiumStatusProvider(std::shared_ptr<game::IPremiumStatusProvider> provider)
    {
        premium = std::move(provider);
    }

    /// Only worlds with optional PvP have a whitelist for the search spell.
    void setWorldType(game::EWorldType type) { worldType = type; }

    /// A name is empty where the click met no VIP, or no group.
    input::TGameActionList entriesForVip(const QString& vipName, const QString& groupName, bool offlineVipsHidden,
                                         bool groupsHidden) const;

private:
    void addGroupEntries(input::TGameActionList& actions, const QString& groupName) const;
    void addCharacterEntries(input::TGameActionList& actions, const QString& vipName) const;

    const std::shared_ptr<TVipStorage> vipStorage;
    const std::shared_ptr<exivaoptions::TExivaOptionsStorage> exivaOptions;
    game::EWorldType worldType = game::EWorldType::Unknown;
    std::shared_ptr<game::IPremiumStatusProvider> premium;
};

}
