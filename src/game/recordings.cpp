#include "game/recordings.h"

#include "config/characterconfigurationmanager.h"
#include "game/igamesession.h"

namespace velmo::game {

bool isRecording(const IGameSession& session)
{
    // A replay has let go of all settings. A live game has none until the player's creature is there.
    const auto settings = session.getCharacterConfigurationManager();
    return settings && !settings->isConfigurationLoaded();
}

}
