#include "game/recordings.h"

#include "config/characterconfigurationmanager.h"
#include "game/igamesession.h"

namespace velmo::game {

bool isRecording(const IGameSession& session)
{
    // There no character's settings are loaded.
    const auto settings = session.getCharacterConfigurationManager();
    return settings && !settings->isConfigurationLoaded();
}

}
