#include "game/session/gamesessionbase.h"

namespace velmo::game {

void TGameSessionBase::createRenderProviders() {}

void TGameSessionBase::onPrepareNextFrameToRender([[maybe_unused]] qint64 nextFramePredictedTimestamp)
{
    ++frameCounter;
    processPerFrameTasks();
}

}
