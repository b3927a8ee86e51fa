#include "config/actionbaroptions.h"
#include "config/characterconfigurationmanager.h"
#include "config/sidebaroptions.h"
#include "game/gamesessionmetainfo.h"
#include "game/session/gamesessionbase.h"

namespace velmo::game {

using std::make_shared;

void TGameSessionBase::createStorages([[maybe_unused]] const TGameSessionMetaInfo& metaInfo)
{
    // The world

    // Chat and friends

    // Containers and trades

    // The player

    // What is remembered for the character
    actionBarOptions = make_shared<config::TActionBarOptions>();
    sidebarOptions = make_shared<config::TSidebarOptions>();
    const std::vector<std::shared_ptr<config::ICharacterConfigurationBase>> remembered = {
        sidebarOptions,
        actionBarOptions,
    };
    characterConfigurationManager = make_shared<config::TCharacterConfigurationManager>(fileSystemHelper, remembered);
}

}
