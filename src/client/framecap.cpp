#include "client/framecap.h"

#include <algorithm>

namespace velmo::client {

qint64 TFrameCap::timeToWait(int framesPerSecond, qint64 now)
{
    if (framesPerSecond != limit) {
        limit = framesPerSecond;
        period = limit > 0 ? std::max(1'000, 1'000'000 / limit) : 0;
        gridOrigin = lastFrame = now;
    }
    return std::max<qint64>(0, lastFrame + period - now);
}

void TFrameCap::startFrame(qint64 now)
{
    if (period > 0)
        lastFrame = now - (now - gridOrigin) % period;
}

}
