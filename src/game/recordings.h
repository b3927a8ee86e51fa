#pragma once

namespace velmo::game {

class IGameSession;

/// What happens in a recording happens to nobody: it changes none of the player's settings.
bool isRecording(const IGameSession& session);

}
