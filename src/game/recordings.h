#pragma once

namespace velmo::game {

class IGameSession;

/// True in a replay, and in a live game until the settings of its character are there.
bool isRecording(const IGameSession& session);

}
