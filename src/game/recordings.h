#pragma once

namespace velmo::game {

class IGameSession;

/// What happens in a recording happens to nobody: it changes none of the player's settings, and leaves no pictures.
bool isRecording(const IGameSession& session);

}
